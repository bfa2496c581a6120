/*
 * Releases each borrowing as a contract, on its first day and under its own id.
 */
import { released } from '@backend/story/records';
import { borrowings, fieldsOfContract } from './parts/borrowing';

export const examples = borrowings.map((one) =>
  released(one.id, fieldsOfContract(one), { by: 'wangqiang', on: one.from, schemaUniqueCode: 'financingContract' }),
);
