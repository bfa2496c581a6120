/** What tests of adjustments begin with. */
import { findUser, signedIn } from '@backend/server/access';
import type { Stored } from '@backend/server/contract';
import type { TestBackend } from '@backend/testing';
import { start } from '@backend/workflow/engine';
import { ADJUSTMENTS } from './adjustedSchedules';

/** The adjustment of a loan, which 张伟 is filling in. */
export function adjustmentOf({ store }: TestBackend, formData: { loanId: string; adjDate: string }): string {
  const zhangwei = findUser(store, 'zhangwei');
  if (!zhangwei) throw new Error('zhangwei has left');
  const acting = { store, user: signedIn(store, zhangwei, ''), now: new Date() };
  start(acting, 'contractAdjustProcessZQCZ', { contractUniqueId: 'contract1' });
  const { id } = store.all(ADJUSTMENTS).at(-1) as Stored;
  return store.put(ADJUSTMENTS, { id, content: { formData } }).id;
}
