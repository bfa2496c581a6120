/*
 * Turns each withdrawal of the story into a released record, dated by its own `on`.
 */
import { fieldsOfWithdrawal, withdrawals } from '../../story/financing';
import { released } from '../../story/records';

export const examples = withdrawals.map((one) =>
  released(one.id, fieldsOfWithdrawal(one), { by: 'wangqiang', on: one.on, schemaUniqueCode: 'financingWithdrawal' }),
);
