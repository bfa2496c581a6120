/*
 * Releases each withdrawal under its own id, on the day it was drawn.
 */
import { released } from '@backend/story/records';
import { fieldsOfWithdrawal, withdrawals } from './parts/borrowing';

export const examples = withdrawals.map((one) =>
  released(one.id, fieldsOfWithdrawal(one), { by: 'wangqiang', on: one.on, schemaUniqueCode: 'financingWithdrawal' }),
);
