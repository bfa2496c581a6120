/*
 * Releases a schedule for each contract and withdrawal, computed by scheduleAt for today.
 */
import { released } from '@backend/story/records';
import { borrowings, scheduleAt, withdrawals } from './parts/borrowing';

export const examples = (today: Date) =>
  [...borrowings, ...withdrawals].map((one) => {
    const content = { quotationId: one.id, quotationCommitId: `${one.id}_1`, ...scheduleAt(today, one) };
    // Only a withdrawal names a contract, which tells the two apart.
    const on = 'contract' in one ? one.on : one.from;
    return released(`plan${one.id}`, { ownerId: one.id }, { by: 'wangqiang', on, content });
  });
