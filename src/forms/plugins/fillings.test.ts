/*
 * Runs hooks that fill in fields or write to other documents, against a test server with its own
 * store. `save` hands a hook the form's data and gives back its answer, the values it filled in
 * and the steps it left for later. Tests of filling compare these directly; tests of writing pass
 * the steps to `writeInSteps` and then read the store. The rules have to be loaded before any hook
 * can be found by name.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import dayjs from '@/core/dayjs';
import type { FormValues } from '@/core/documents';
import { installNotices, type Notices } from '@/core/notices';
import type { Step } from '@/core/steps';
import { writeInSteps } from '@/core/steps';
import type { BeforeSaveCall, GeneratorCall } from '@/engine/rules/pluginContract';
import { findRule, loadRules } from '@/engine/rules/plugins';
import { startServer } from '@/testing';

const server = startServer({ user: 'lina' });
const warning = vi.fn();
// Only `warning` is provided, the one notice that these tests look at.
installNotices({ message: { warning } } as unknown as Notices);
beforeAll(loadRules);
beforeEach(() => server.backend.fail());

/**
 * Two kinds of reference data are kept apart: `refData` goes into the page's state, `passed` into
 * the props as their `refData`.
 */
interface Saving {
  params?: unknown;
  schema?: object;
  refData?: FormValues;
  passed?: FormValues;
  /** The document as it is stored. */
  id?: string;
}

/** Runs a hook over a form's data; what it fills in, and what it writes elsewhere once the document is stored. */
async function save(
  name: string,
  currentFormData: FormValues,
  { params, schema = {}, refData, passed, id }: Saving = {},
) {
  // Kept apart from the data, so a test sees just what the hook filled in and not what was there
  // before.
  const filled: FormValues = {};
  const writes: Step[] = [];
  // Without an id there is no `auditFormData` at all, as for a document that is not stored yet.
  const state = { currentFormData, refData: refData ?? {}, id, auditFormData: id ? { id, uniqueId: id } : undefined };
  const call = {
    data: { ...currentFormData },
    fill: (values: FormValues) => void Object.assign(filled, values),
    // The step is only kept. Nothing reaches the store until a test runs the steps.
    afterSave: (step: Step) => void writes.push(step),
    schema,
    params,
    props: { refData: passed },
    state,
  };
  // An unknown name gives undefined, which doesn't equal the true or false that the tests expect.
  const answer = await findRule('beforeSave', name)?.(call as unknown as BeforeSaveCall);
  return { answer, filled, writes };
}

/**
 * The number at the end of a key ties a prefix to its pattern. Type '1' takes LS and 00, which
 * gives LS01; without a type the pair 0 applies, ED and 0000, which gives ED0001. The url stands
 * in plain quotes, so its placeholders stay as text.
 */
const limitCodes = {
  function: 'checkLimitCode',
  limitType0: 'ED',
  limitTypePattern0: '0000',
  limitType1: 'LS',
  limitTypePattern1: '00',
  url: '/api/param/serialNumber?moduleCode=test${limitTypeValue}&pattern=${limitTypePattern}',
};
const page = (widgetName?: string) => ({ uiSchema: { uiWidget: { widgetName } } });
/**
 * One field for each case that matters: two inputs, a field without a widget name and a parameter
 * selection. The report hook fills b and d but not c, the request hook fills c but not b.
 */
const report = {
  properties: { a: page('InputWidget'), b: page(), c: page('SelectParamWidget'), d: page('InputWidget') },
};
/**
 * The columns that a row of the list should have: a row with only x gets y as 'N/A'.
 */
const lists = { rows: ['x', 'y'] };

// The last column holds only what the hook fills in, so {} means that it left the form alone. A
// limit code of one's own is kept. A receipt number of ' ' is replaced by a new number while ''
// stays ''. The report hook leaves an empty a as it is and fills only what is absent; the request
// hook fills the empty a too. Of the dates and texts, only the dayjs value is formatted.
test.each<[string, FormValues, Saving, FormValues]>([
  ['checkLimitCode', { limitType: '1' }, { schema: { beforeSave: [limitCodes] } }, { limitCode: 'LS01' }],
  ['checkLimitCode', {}, { schema: { beforeSave: [limitCodes] } }, { limitCode: 'ED0001' }],
  ['checkLimitCode', { limitCode: 'own' }, { schema: { beforeSave: [limitCodes] } }, {}],
  ['receiptApply', { receiptNo: ' ' }, {}, { receiptNo: '100023' }],
  ['receiptApply', { receiptNo: '' }, {}, { receiptNo: '' }],
  [
    'projectNoCreate',
    { isCommonLessee: '1', CommonLessee: ['cust1006'] },
    { params: { fieldName: 'name' }, passed: { custName: '安和' }, id: 'p' },
    { name: '安和、苏州安和妇儿医院有限公司' },
  ],
  ['projectNoCreate', {}, { params: { fieldName: 'name' }, passed: { custName: '安和' } }, {}],
  [
    'custOP',
    { primaryMG: 'user-zhangwei', bdMG: 'user-wutong' },
    {},
    { shareMG: ['user-chenjing', 'user-gaofei'], _isValidateSa: true, _isValidateBD: true },
  ],
  ['custOP', { primaryMG: 'user-nobody' }, {}, { _isValidateSa: true }],
  [
    'factorProtocolCode',
    { businessType: '0' },
    { refData: { debtUniqueId: 'cust1007' } },
    { factorProtocolCode: 'F0007' },
  ],
  ['factorProtocolCode', { businessType: '1' }, {}, { factorProtocolCode: '' }],
  [
    'factorProtocolCode',
    { businessType: '2', factorType: '1' },
    { refData: { debtUniqueId: 'cust1007', factorUniqueId: 'unknown' } },
    { factorProtocolCode: 'F0008' },
  ],
  ['formatDateToYYYYMMDD', { on: dayjs('2024-03-05'), text: 'x' }, { params: 'YYYY/MM' }, { on: '2024/03' }],
  [
    'credit/initReportPageData',
    { a: '', rows: [{ x: '' }] },
    { schema: report, params: lists },
    { b: 'N/A', d: 'N/A', rows: [{ x: '', y: 'N/A' }] },
  ],
  ['credit/initRequestPageData', { a: '', d: 'typed' }, { schema: report, params: lists }, { a: 'N/A', c: 'N/A' }],
])('%s of %j', async (name, data, saving, filled) => {
  // The empty `writes` matters as well: these hooks change the form and no other document.
  expect(await save(name, data, saving)).toEqual({ answer: true, filled, writes: [] });
});

test('without a serial nothing is filled in and the save stops', async () => {
  // The number service refuses, and the hook must reject rather than answer, so the save can't go
  // on without a number.
  await server.backend.fail({ path: 'serialNumber', status: 422 });
  await expect(save('receiptApply', {})).rejects.toThrow('编号生成失败');
});

/**
 * Reads the store directly and gives undefined for a document that isn't there.
 */
const stored = (collection: string, id: string) => server.backend.store.find(collection, id)?.content.formData;

test('nobody applies for an invoice whose receiver the tax office does not know', async () => {
  const bill = { custName: '安和', taxIdentNum: '9132' };
  // An empty tax number is enough to stop the save with a warning, although the name is there.
  // With both, the hook passes and fills in nothing.
  expect((await save('invoiceApply', { ...bill, taxIdentNum: '' })).answer).toBe(false);
  expect(warning).toHaveBeenCalledWith('请在BP中完善开票信息！');
  expect(await save('invoiceApply', bill)).toEqual({ answer: true, filled: {}, writes: [] });
});

const CUSTOMERS = { serviceName: 'customer', collectionName: 'customer_basic_info' };

test.each([
  [CUSTOMERS, 'cust1010'],
  [{ serviceName: 'archive', collectionName: 'Opportunity_Info' }, 'opportunity1010'],
])(
  'the state of %o is what the latest visit recommends, and no visit stands in its own way',
  async (params, customerId) => {
    const visited = (id: string, visitDate: string, advanceOpinions: string) => {
      const formData = { customerId, visitDate, advanceOpinions };
      // The customer is part of the id, so the visits of one round don't overwrite those of the
      // other.
      server.backend.store.put('site_visits_record', { id: `${id} ${customerId}`, content: { formData } });
    };
    await server.signIn('wutong');
    visited('before', '2998-01-01', '1');
    visited('last', '2998-01-02', '2');
    // The three calls work on the same store, so each expectation sees the state written by its
    // own call over the one before.
    const stateAfter = async (visitDate: string, id?: string) => {
      const visit = { customerId, visitDate, advanceOpinions: 'this' };
      await writeInSteps((await save('updataInformation', visit, { params, id })).writes);
      return stored(params.collectionName, customerId)?.BPState;
    };
    // The visit being saved is older than both stored ones, so the stored visit of 2998-01-02
    // decides: '2'.
    expect(await stateAfter('1999-01-01')).toBe('2');
    // Now the visit being saved is the latest, and its own opinion counts although it isn't in the
    // store.
    expect(await stateAfter('2999-01-01')).toBe('this');
    // The visit 'last' is moved back to 1999. Its stored version still says 2998-01-02 and must be
    // ignored, which leaves 'before' as the latest: '1'.
    expect(await stateAfter('1999-01-01', `last ${customerId}`)).toBe('1');
    // Ends the session of the other user, so the tests that follow don't inherit it.
    await server.signIn();
  },
);

test('a rating goes into the customer and, if it is bad, prohibits business', async () => {
  const rate = async (ratingResult: string) => {
    // Nobody writes a grade that wasn't approved.
    const formData = { customerId: 'cust1004', ratingResult };
    // The grade has to be in the store before the hook runs. Each grade has a record of its own.
    server.backend.store.put('customer_rating_info_res', { id: `rating${ratingResult}`, content: { formData } });
    const { writes } = await save('ratingResult', formData, { params: CUSTOMERS });
    await writeInSteps(writes);
    // The params name customer_basic_info, but the result is read from the collection with `_res`
    // at the end.
    return stored('customer_basic_info_res', 'cust1004');
  };
  expect(await rate('')).toMatchObject({ prohibitedRelationship: '0' });
  // 20 is the last grade that still allows business and 21 the first that prohibits it, so the
  // pair fixes the limit from both sides.
  expect(await rate('20')).toMatchObject({ interiorRating: '20', prohibitedRelationship: '0' });
  expect(await rate('21')).toMatchObject({ interiorRating: '21', prohibitedRelationship: '1' });
});

test("a factoring agreement's new code reaches the contract, its list and the counter, which only rises", async () => {
  const { store } = server.backend;
  const put = (collection: string, id: string, formData: FormValues) =>
    store.put(collection, { id, content: { formData } });
  await server.signIn('chenjing');
  put('contract_main_info', 'factoring', { singleFactorProtocolCode: 'old' });
  // Only the entry of type '4' takes the new code. The other one must keep its 'G', which shows
  // that the list isn't overwritten as a whole.
  const contractList = [{ contractType: '4' }, { contractType: '1', contractCode: 'G' }];
  put('contract_accessory_list', 'list', { factorUniqueId: 'factoring', contractList });
  // The second code is lower on purpose: the contract and the list follow it down to F0100, the
  // counter does not.
  for (const ContractCode of ['F0123', 'F0100']) {
    await writeInSteps((await save('updateCotractFactorCode', { factorUniqueId: 'factoring', ContractCode })).writes);
    expect(stored('contract_main_info', 'factoring')).toMatchObject({ factorProtocolCode: ContractCode });
    expect(stored('contract_accessory_list', 'list')?.contractList).toMatchObject([
      { contractCode: ContractCode },
      { contractCode: 'G' },
    ]);
  }
  // The highest code was 123, so the next number is 124. A counter that followed the last code
  // would give 101.
  expect(store.nextNumber('serial:contractAccessoryOrang$F')).toBe(124);
});

test('an opportunity is marked when what came of it is stored', async () => {
  await server.signIn('wutong');
  const writes: Step[] = [];
  const data = { formData: {} };
  const state = { currentFormData: { opportunityId: 'opportunity1010' } };
  // Built by hand, because `save` looks only among the before-save hooks.
  const call = { data, state, afterSave: (step: Step) => void writes.push(step) } as unknown as GeneratorCall;
  // The hook must hand back the very same object, not a copy.
  expect(await findRule('beforeCreate', 'updateOpportunity')?.(call)).toBe(data);
  // The mark is still '0' after the hook has answered; it changes only when the steps run, so a
  // failed save would leave the opportunity unmarked.
  expect(stored('Opportunity_Info', 'opportunity1010')?.isBP).toBe('0');
  await writeInSteps(writes);
  expect(stored('Opportunity_Info', 'opportunity1010')?.isBP).toBe('1');
});
