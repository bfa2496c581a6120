/*
 * Loads the real rules and runs the display functions against a test server. Each case is shown
 * twice, first in Chinese and then in English, and compares the texts. The parameter type stored
 * before the tests gives the cases for codes a small tree of items to read. The surroundings of
 * the field, such as roles, page and form, are the same for all cases.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { findRule, loadRules } from '@/engine/rules/plugins';
import { startServer } from '@/testing';

/**
 * Started before the hook below, which writes into its store.
 */
const server = startServer({ user: 'lina' });

beforeAll(async () => {
  await loadRules();
  const item = (name: string, enName: string, parentId: string) => ({
    id: `id${name}`,
    name,
    shortName: `第${name}`,
    enName,
    parentId,
  });
  // A chain: 3 lies under 2, and 2 under 1. The parent "0" of the first belongs to no item, which
  // ends the climb.
  const items = [item('1', 'one', '0'), item('2', 'two', 'id1'), item('3', 'three', 'id2')];
  server.backend.store.put('pm_param', { content: { formData: { typeName: 'levels', name: '层级', items } } });
});

const levels = { paramCode: 'levels' };
const customers = { serviceName: 'customer', collectionName: 'customer_basic_info', displayFiledName: 'custName' };
/**
 * The setting is an expression kept as text: the parameter type, the codes that call for a remark,
 * and the field of the remark. So "9" shows the remark and "1" the item's name.
 */
const otherField = "['levels', ['9', '8'], 'remark']";
/**
 * The first entry must be skipped, as only checkAgree carries opinion texts.
 */
const agreed = [{ function: 'other' }, { function: 'checkAgree', params: { 1: '同意' } }];

test.each<[string, unknown, object | undefined, unknown, unknown]>([
  ['getArrayConvertString', ['a', '', 0, 'b'], undefined, 'a、b', 'a, b'],
  ['getArrayConvertString', 'a', undefined, '', ''],
  ['getUserNamesByUsersId', ['user-lina', 'user-nobody', 'user-zhangwei'], undefined, '李娜、、张伟', '李娜, , 张伟'],
  ['getUserNamesByUsersId', 'user-lina', undefined, '', ''],
  ['getRoleInfoIdByName', 'total', undefined, 'Sum COF / Total', 'Sum COF / Total'],
  ['getRoleInfoIdByName', 'c2', undefined, 'O2', 'O2'],
  ['getObligorName', 'c2', undefined, 4, 4],
  ['getObligorName', 'c3', undefined, 0, 0],
  ['getOpinionAgreeNameById', '1', { linkCalc: agreed }, '同意', '同意'],
  ['getParamName', 3, levels, '第3', 'three'],
  ['getParamName', '3', { ...levels, showAllName: true }, '第1/第2/第3', 'one/two/three'],
  ['getParamName', '7', levels, '', ''],
  ['getParamNames', ['1', '7', '2'], levels, '第1、、第2', 'one, , two'],
  ['getParamsName', '1,7', levels, '第1、', '第1、'],
  ['getParamRemarkName', '9', { otherField }, '其他说明', '其他说明'],
  ['getParamRemarkName', '1', { otherField }, '第1', 'one'],
  ['getParamRemarkName', '1', { otherField: 'alert(1)' }, '', ''],
  ['getDocumentByUniqueId', 'cust1001', customers, '江宁安和医院有限公司', 'Jiangning Anhe Hospital'],
  ['getDocumentByUniqueId', 'nobody', customers, 'nobody', 'nobody'],
  [
    'getDocumentsByUniqueIds',
    ['cust1010', 'cust1009'],
    { ...customers, displayFiledName: 'custId' },
    'ZL001010、ZL001009',
    'ZL001010, ZL001009',
  ],
])('%s shows %j with %j', async (name, value, uiConfig, chinese, english) => {
  const roleInfoList = [{ custUniqueId: 'c2', obligorId: 'O2' }];
  // c2 stands in the second and the fourth row; the expected 4 shows that the last one counts. c3
  // is in none and gives 0.
  const rows = ['c1', 'c2', 'c1', 'c2'].map((custUniqueId) => ({ custUniqueId }));
  const refData = { roleInfoList, _page: { state: { code: 'x' }, roleInfoList: { state: { dataSource: rows } } } };
  const schema = { uiSchema: { uiWidget: { uiConfig } } };
  const call = { value, schema, refData, rootFormData: { remark: '其他说明' } } as never;
  // Looks the rule up and runs it anew on each call, so the second run meets the changed language.
  const show = () => findRule('displayFun', name)?.(call);
  expect(await show()).toBe(chinese);
  vi.stubGlobal('localStorage', { getItem: () => 'en-US' });
  expect(await show()).toBe(english);
  // Back to Chinese, because the next case expects that language first.
  vi.stubGlobal('localStorage', { getItem: () => 'zh-CN' });
});
