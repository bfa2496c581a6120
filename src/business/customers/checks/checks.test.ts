/*
 * Tests the checks of a customer from the rights on single fields up to the complete answer of
 * `checkCustomerData`. The rule sheets come as plain rows from a mocked lookup, the roles from an
 * object that the tests change, and notices end in a mocked `sendMessage`. The field rules are
 * loaded once for all tests. The last test gives the lookup another sheet, so tests that need the
 * field rules belong before it.
 */
import { afterEach, beforeAll, expect, test, vi } from 'vitest';
import type { TemplateRecord } from '@/admin/templates/types';
import { getAllBusinessRuleConfig } from '@/core/lookups';
import { keepLangs } from '@/core/utilsI18n';
import { sendMessage } from '@/home/messages/service';
import { startServer } from '@/testing';
import { getFieldPermissionConfig, withFieldRights } from './flags';
import { checkCustomerData } from './index';
import { type CheckResult, checkCustomerFieldExist } from './missing';
import { generateCheckResultMessage, generateEnCheckResultMessage } from './notices';
import { loadBusinessRuleConfig } from './sheets';

/**
 * Vitest moves `vi.mock` above the imports, so what its factory uses must be hoisted as well.
 * Tests replace the property and keep the object, which the mock reads at each call.
 */
const user = vi.hoisted(() => ({ roles: [] as string[] }));
vi.mock('@/core/user', async (original) => ({
  ...(await original<object>()),
  signedInUser: () => ({ currentUser: { id: 'user-zhangwei' }, userRole: user.roles.map((code) => ({ code })) }),
}));
// Only the lookup of the rules is replaced; the rest of the module stays real.
vi.mock('@/core/lookups', async (original) => ({ ...(await original<object>()), getAllBusinessRuleConfig: vi.fn() }));

vi.mock('@/home/messages/service', () => ({ sendMessage: vi.fn() }));

startServer({ user: 'zhangwei' });
const rules = vi.mocked(getAllBusinessRuleConfig);

const HEADERS = ['', '模板code', '字段英文名', '检查时点', '检查是否有值', '通知角色', 'Sales', 'BD', 'CA'];
/**
 * The rows cover a plain 'Y', a formula cell whose result counts, an expression after `$:` and a
 * rule for another event. The last row names `a` a second time without a time or flags, and the
 * tests expect the first row to hold.
 */
const fields = [
  HEADERS,
  ['', 'custBasicInfo', 'a', 'T', 'Y', 'Sales', 'W', 'R', 'H'],
  ['', 'custBasicInfo', 'b', 'T', { formula: '=1', result: 'Y' }, 'Sales'],
  ['', 'custBasicInfo', 'c', 'T', "$:context.custBasicInfo.kind == 'x' ? 1 : 0", 'Sales'],
  ['', 'custBasicInfo', 'hidden', 'T', 'Y', 'Sales'],
  ['', 'custBasicInfo', 'later', 'other', 'Y', 'Sales'],
  ['', 'custBasicInfo', 'a', '', '', 'BD'],
];
beforeAll(async () => {
  rules.mockResolvedValue({ 客户字段权限配置: fields });
  await loadBusinessRuleConfig();
});
afterEach(() => {
  user.roles = [];
});

// CA has H and BD has R for field `a`, and R has the higher order. BD gets the W of Sales only for
// a customer with role '5'. A role without a column falls back to S, while no role at all gives no
// flag.
test.each([
  [['nobody'], undefined, 'S'],
  [['CA', 'BD'], undefined, 'R'],
  [['BD'], { custRole: ['5'] }, 'W'],
  [['BD'], { custRole: ['0'] }, 'R'],
  [[], undefined, undefined],
])('the roles %j, for a customer %j: flag %s', (roles, formData, flag) => {
  user.roles = roles;
  expect(getFieldPermissionConfig('custBasicInfo', 'a', formData)?.flag).toBe(flag);
});

const template = (properties: object) =>
  ({
    uniqueCode: 'custBasicInfo',
    content: { title: '客户信息', schema: { properties } },
  }) as unknown as TemplateRecord;

test('a closed field is locked or gone', () => {
  // The template is built anew for each call, since `withFieldRights` changes the one it is given.
  const configOf = () =>
    withFieldRights(template({ a: {} })).content.schema.properties?.a?.uiSchema?.uiWidget?.uiConfig;
  user.roles = ['BD'];
  expect(configOf()).toEqual({ disabled: true });
  user.roles = ['CA'];
  expect(configOf()).toEqual({ showExpression: 'false' });
});

test('what is due now, shown and empty is missing', () => {
  const shown = template({
    a: { description: '甲' },
    b: { description: "eval:rootFormData.kind == 'x' ? '乙' : ''" },
    c: { description: '丙' },
    hidden: { uiSchema: { uiWidget: { uiConfig: { showExpression: "rootFormData.kind != 'x'" } } } },
  });
  const missing = (formData: object) =>
    checkCustomerFieldExist('T', 'custBasicInfo', formData as never, shown, formData as never).map(
      (one) => one.fieldName,
    );
  // An empty list, an empty text and false all count as missing. `hidden` must have a value by its
  // rule but isn't reported, as its expression is false for kind 'x'.
  expect(missing({ kind: 'x', a: [], b: '', c: false })).toEqual(['甲', '乙', '丙']);
  // Zero, a filled list and an object with a key count as values.
  expect(missing({ kind: 'x', a: 0, b: ['1'], c: { d: 1 } })).toEqual([]);
});

test('one notice names fields by their forms, and how many documents there must be', () => {
  keepLangs(
    [
      ['甲', 'First'],
      ['客户信息', 'Customer'],
      ['联系人', 'Contacts'],
    ].map(([Chinese, English]) => ({ Chinese, English })),
  );
  const field = { type: 'fieldEmptyCheck', schemaName: '客户信息', fieldName: '甲' } as CheckResult;
  const count = { type: 'dataSizeCheck', minSize: 2, schema: { content: { title: '联系人' } } } as CheckResult;
  const customer = { content: { formData: { custName: '安和', custEnglishName: 'Anhe' } } };
  const told = (checkResult: CheckResult[]) => ({ checkResult: { u: checkResult }, notifyUserId: 'u', customer });
  expect(generateCheckResultMessage(told([field, count]))).toEqual({
    title: '客户"安和"信息待补充',
    content: '请填写客户"安和"下"客户信息"中"甲"信息, 并填写"联系人"至少2条信息',
  });
  expect(generateEnCheckResultMessage(told([field, count]))).toEqual({
    enTitle: 'Complete customer "Anhe"',
    enContent: 'Please complete "First" in "Customer" and complete at least 2 data of "Contacts"',
  });
  expect(generateCheckResultMessage(told([count])).content).toBe('请填写客户"安和"下"联系人"至少2条信息');
  // The translations are shared by the module, so they are emptied again for the tests that
  // follow.
  keepLangs([]);
});

test('a customer is complete when it lacks neither values nor documents; one that nobody has released is no answer', async () => {
  // The arguments fill the cells for extra condition, minimum, time and whether to check, in this
  // order.
  const asking = async (...count: unknown[]) => {
    const headers = ['', '模板code', '附加查询条件', '最低条数', '检查时点', '是否检查', '通知角色'];
    rules.mockResolvedValue({ 客户数据条数检查配置: [headers, ['', 'customerContactInfo', ...count, 'Sales']] });
    return checkCustomerData('cust1001', 'partyRelation', 'T');
  };
  expect(await asking('{"contactRole":"3"}', 1, 'T', 'Y')).toBe(1);
  expect(await asking('{"contactRole":"3"}', 2, 'T', 'Y')).toBe(0);
  // A single call over both checks shows that the passed one sent nothing.
  expect(vi.mocked(sendMessage).mock.calls).toMatchObject([[{ recvUserIdList: ['user-zhangwei'] }]]);
  // The minimum of 9 would fail if it were looked at, but the check is switched off here and
  // belongs to another event in the next line.
  expect(await asking('', 9, 'T', 'N')).toBe(1);
  expect(await asking('', 9, 'other', 'Y')).toBe(1);
  await expect(checkCustomerData('nobody', 'partyRelation', 'T')).rejects.toThrow();
});
