/*
 * Runs `afterSave` over a table of saves, one test for each row, and compares the step it picks.
 * Several rows would fit more than one rule, so they pin the order of the rules as well as their
 * codes.
 */
import { expect, test } from 'vitest';
import { afterSave } from './afterSave';

test.each<[Parameters<typeof afterSave>, ReturnType<typeof afterSave>['next'], string?]>([
  [['lease', { algTemplate: '1', rentalFrequency: '3' }], 'generate'],
  [['lease', { algTemplate: '11', rateSubsection: 1 }], 'plan', '请重新维护灵活报价!'],
  [['lease', { algTemplate: '0' }], 'plan', '请重新维护约定还款明细!'],
  // A single rent is asked for before the workbook is.
  [['lease', { algTemplate: '9', rentalFrequency: '101' }], 'plan', '请重新维护灵活报价信息!'],
  [['lease', { algTemplate: '9' }], 'import', '请手动导入租金表重新计算收益率！'],
  [['factoring', { financeRepayMethod: '01', repaymentMethod: '0' }], 'generate'],
  [['factoring', { financeRepayMethod: '02', repaymentMethod: '0' }], 'plan', '请重新保存约定还本明细!'],
  [['factoring', { financeRepayMethod: '02', repaymentMethod: '1' }], 'done'],
  [['factoring', {}], 'done'],
  [['financing', { algTemplate: '8' }], 'generate'],
  [['financing', { algTemplate: '01' }], 'plan'],
  [['withdrawal', { algTemplate: '01', withdrawalStatus: '1' }], 'generate'],
  [['withdrawal', { algTemplate: '03' }], 'import', '请维护还本付息表!'],
  [['withdrawal', { algTemplate: '01', withdrawalStatus: '2' }], 'done'],
])('after the save of %j comes: %s', (saved, next, says) => {
  // `toMatchObject` ignores properties that aren't listed, so a row without a text passes whatever
  // `says` holds. Where a text is given, the Chinese has to match exactly and the English may be
  // any string.
  expect(afterSave(...saved)).toMatchObject({ next, ...(says && { says: [says, expect.any(String)] }) });
});
