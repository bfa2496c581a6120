/*
 * Runs the register processors of `linkCalc` against mocked answers and compares the positional
 * arrays or single values they give back. `answerOf` completes a partial call, lets pending writes
 * finish and hands over the answer. The first test carries one form through several company names,
 * so each step builds on the fields the former ones left. The others check the share of the real
 * controller and how an address becomes province and city.
 */
import { expect, test, vi } from 'vitest';
import type { FormValues } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import { finishPendingWrites } from '@/engine/pendingWrites';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { enterpriseDataApi } from '../client';
import { linkCalc } from './registers';

const message = { loading: vi.fn(), success: vi.fn(), error: vi.fn(), warning: vi.fn() };
// The same `message` goes in twice: here as the installed notices, and in `answerOf` as a service.
// A toast is counted whichever way a processor reaches it.
installNotices({ message } as unknown as Notices);

/** What a processor answers once the user saves. */
async function answerOf(name: string, call: Partial<ProcessorCall>, services: Partial<PluginServices> = {}) {
  // A call that names its own `rootFormData` keeps it, because the spread comes last; otherwise
  // the form itself is the root.
  const given = { rootFormData: call.formData, ...call } as ProcessorCall;
  const answer = linkCalc[name]?.(given, { message, tellFailure: vi.fn(), ...services } as unknown as PluginServices);
  // The processor has started but isn't awaited yet. Its promise is returned after the pending
  // writes are done, and the async function unwraps it.
  await finishPendingWrites();
  return answer;
}

test('the register fills in what nobody has typed, and takes it back when another company is named', async () => {
  const companies: Record<string, object> = {
    甲公司: { code: 'A', person: '张三', capital: '100万' },
    乙公司: { code: 'B', person: '李四', capital: '200万' },
  };
  const ask = vi.spyOn(enterpriseDataApi, 'companyBaseInfo');
  // A name that `companies` lacks is still answered with code 0, only without a result. That is a
  // different case from no answer at all, which comes at the end of the test.
  ask.mockImplementation(async (name) => ({ response: { error_code: 0, result: companies[name] } }));
  // One object serves all the calls of this test, so whatever is kept on it between two names
  // survives.
  const refData = { _rootComponent: {} } as ProcessorCall['refData'];
  const params = {
    mapValues: { licenseNum: 'code', legalPerson: 'person', registeredCapital: 'capital' },
    transforms: { registeredCapital: 'figure' },
  };
  let form: FormValues = {};
  const name = async (custName: string, typed: FormValues = {}) => {
    form = { ...form, ...typed, custName };
    const call = { changedValue: custName, params, formData: form, refData };
    const answer = (await answerOf('licenseNumEnterpriseInfo', call)) as unknown[] | undefined;
    // The positions follow the order of `mapValues`: licence number, legal person, capital.
    const [licenseNum, legalPerson, registeredCapital] = answer ?? [];
    // Without an answer the form stays as it was; with one, an `undefined` in it empties the
    // field.
    if (answer) form = { ...form, licenseNum, legalPerson, registeredCapital };
    return [form.licenseNum, form.legalPerson, form.registeredCapital];
  };

  expect(await name('甲公司')).toEqual(['A', '张三', 100]);
  expect(await name('乙公司', { legalPerson: '王五' })).toEqual(['B', '王五', 200]);
  // The register knows nothing of this name: its own 'B' and 200 go, while the typed 王五 stays.
  expect(await name('丙公司')).toEqual([undefined, '王五', undefined]);
  // What was stored before stays, although the register says the same.
  form = { licenseNum: '甲公司', legalPerson: '张三' };
  // The new name isn't in `companies`, yet 100 arrives: the stored licence number counts as typed,
  // so the lookup goes by 甲公司 instead of the name.
  expect(await name('甲公司（南京）')).toEqual(['甲公司', '张三', 100]);
  expect(await name('丁公司', { licenseNum: '无' })).toEqual(['无', '张三', undefined]);
  ask.mockResolvedValue(undefined);
  await name('甲公司');
  // Once for the whole test, so the unknown companies above gave no warning; only the absent
  // answer did.
  expect(message.warning).toHaveBeenCalledOnce();
});

test('the share of the real controller is said to be read only when it was found', async () => {
  const items = [
    { name: '张三', percent: '12.34567%' },
    { name: '李四', percent: 0.5 },
  ];
  const ask = vi.spyOn(enterpriseDataApi, 'finalBeneficiary').mockResolvedValue({ response: { result: { items } } });
  const params = { apiName: 'finalBeneficiary', tianYanChaDataSourceLocation: 'response.result', isRole: '1' };
  // With `isRole` '1' the changed value is read as the list of roles, and '8' is one that lets the
  // question be asked.
  const shareOf = (realControlPerson: string, roles = ['8']) =>
    answerOf('finalBeneficiaryShare', {
      changedValue: roles,
      params,
      formData: { custName: '甲公司', realControlPerson, finalEarningsShare: 7 },
    });
  // '12.34567%' is read as a fraction and comes back in percent with two decimals, 12.35.
  expect(await shareOf('张三')).toBe(12.35);
  expect(message.success).toHaveBeenCalledOnce();
  expect(await shareOf('王五')).toBeUndefined();
  ask.mockResolvedValue(undefined);
  expect(await shareOf('张三')).toBeUndefined();
  expect(message.success).toHaveBeenCalledOnce();
  // One error is for 王五, who isn't among the items, the other for the missing answer.
  expect(message.error).toHaveBeenCalledTimes(2);
  // Without the role nobody is asked, and the stored 7 comes back unchanged.
  expect(await shareOf('张三', ['0'])).toBe(7);
});

/**
 * `contactPhone` and `contactAdd` are left out on purpose of the comparison: kept contacts show up
 * as `undefined`, cleared ones as `null`.
 */
const own = {
  custName: '甲',
  receiptProvinces: '江苏省',
  receiptCity: '苏州市',
  custUniqueId: 'c',
  contactName: '王',
  at: 'x',
};

// A single level serves as province and city alike, and a third level is dropped. An empty answer
// gives two nulls for the plain region, but the form's own region and contact for receipts.
test.each([
  ['findAddressRegion', '上海市', ['上海市', '上海市']],
  ['findAddressRegion', '江苏省/南京市/江宁区', ['江苏省', '南京市']],
  ['findAddressRegion', '', [null, null]],
  ['receiptAddressRegion', '江苏省/南京市', ['江苏省', '南京市', 'c', null, null, null]],
  ['receiptAddressRegion', '', ['江苏省', '苏州市', 'c', '王', undefined, undefined]],
])('%s where the address is in "%s"', async (name, levels, expected) => {
  const post = vi.fn().mockResolvedValue(levels);
  // 乙 differs from the form's own 甲, otherwise `receiptAddressRegion` would answer without asking.
  // Both settings name the field `at`, so one call suits either processor.
  const call = { changedValue: '乙', params: { location: 'at', location1: 'at' }, formData: own };
  expect(await answerOf(name, call, { post })).toEqual(expected);
  expect(post.mock.calls[0]?.[0]).toBe('/api/financing/findAddress/home?name=x');
});
