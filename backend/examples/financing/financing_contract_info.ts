/*
 * Turns each borrowing of the story into a released contract record, dated by its `from`.
 */
import { borrowings, fieldsOfContract } from '../../story/financing';
import { released } from '../../story/records';

export const examples = borrowings.map((one) =>
  released(one.id, fieldsOfContract(one), { by: 'wangqiang', on: one.from, schemaUniqueCode: 'financingContract' }),
);
