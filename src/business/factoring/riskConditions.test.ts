/*
 * Two decisions are covered: which form suits a contract, and which notice, if any, holds a
 * payment back. Both conditions and proofs are plain data, with a single id that counts as having
 * a file.
 */
import { expect, test } from 'vitest';
import { conditionFault, conditionForm } from './riskConditions';

test.each([
  [{ ifMorePayment: '1' }, 'RiskConditionMoreRetsn'],
  [{ ifMorePayment: '0', DeliveryMethod: '1' }, 'RiskConditionOther'],
  [{ ifMorePayment: '1', DeliveryMethod: '1' }, 'RiskCondition'],
  [undefined, 'RiskCondition'],
])('the conditions of %o are filled in with %s', (contract, form) => {
  expect(conditionForm(contract)).toBe(form);
});

const proved = { id: 'proved', check: '1', deadline: '1' };
const unproved = { id: 'unproved', check: '1', deadline: '1' };
const open = { id: 'open', check: '0', deadline: '2' };
const later = { id: 'later', check: '0', deadline: '4' };

// In the third case the unproved row comes first in its list and hides the open one behind it. In
// the fourth they stand in separate lists, and the open one wins.
test.each([
  [[proved, later], [], undefined],
  [[open], [], 'check列未完成!'],
  [[unproved, open], [], '请上传附件!'],
  [[unproved], [open], 'check列未完成!'],
  [[proved], [unproved], '请上传附件!'],
])('of the conditions %o and %o is said: %s', (riskConditionList, riskConditionLists, said) => {
  expect(conditionFault({ riskConditionList, riskConditionLists }, ({ id }) => id === 'proved')?.[0]).toBe(said);
});
