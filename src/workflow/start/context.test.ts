/*
 * Pins down what each form of source in a stored context map yields for the same three records,
 * and which answers of a check count as a refusal.
 */
import { expect, test } from 'vitest';
import { contextFrom, refuses } from './context';

const row = (custName: string, amount?: number) => ({ content: { formData: { custName, amount } } });
/**
 * The amounts are 0, 3 and absent: zero has to survive as '0', while the absent one becomes null
 * in the list.
 */
const records = [{ ...row('安和医院', 0), queryFormData: { year: 2026 } }, row('云岭公交', 3), row('澄明医疗')];

test.each([
  ['C:', ''],
  ['C:lease', 'lease'],
  ['content.formData.custName', '安和医院'],
  ['content.formData.amount', '0'],
  ['content.formData.none', ''],
  ['queryFormData.year', '2026'],
  ['$:records.length', '3'],
  [['content.formData.amount'], '[0,3,null]'],
  [['rolecode', 'CEO'], ''],
  [['custName', 'other'], ''],
  [{ path: 'custName' }, ''],
])('the source %j gives %j', (source, value) => expect(contextFrom({ key: source }, records)).toEqual({ key: value }));

test('a check refuses by its answer, and never by having none', () => {
  expect([false, 0, '', '0'].every(refuses)).toBe(true);
  expect([undefined, null, true, 1, {}].some(refuses)).toBe(false);
});
