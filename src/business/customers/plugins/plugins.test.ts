/*
 * Runs the processors of four plugin modules by name, without a server or a screen. `run` builds
 * the call that a processor gets, with a fake page whose `formChangeHandler` is `written`; what a
 * processor returns is its answer, and what it writes beside that is seen in `written`. Lookups of
 * documents all go through `found` and parameter lists come from `ITEMS`, so a test sets up its
 * data there first and then runs. The large table covers answers that follow from the input; the
 * tests after it cover answers that depend on lookups, writes or messages.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { paramUtil } from '@/admin/params';
import type { FormValues } from '@/core/documents';
import type { PluginServices, ProcessorCall } from '@/engine/rules/pluginContract';
import { linkCalc as categories } from './categories';
import { linkCalc as company } from './company';
import { linkCalc as persons } from './persons';
import { linkCalc as signatures } from './signatures';

/**
 * One flat table by name: if two modules held the same name, the later one here would hide the
 * other.
 */
const rules = { ...categories, ...company, ...persons, ...signatures };

/**
 * The one group code that is known: '123' is found below, while '124' gets an empty second answer.
 */
const GROUPS = [{ name: '123' }];
/**
 * `parentId` points to an `id`: 1100 has parent 1, which is 1000, so its answer begins with both
 * short names. 1300 has no parent and answers with its own name alone.
 */
const PRODUCTS = [
  { id: 1, parentId: 0, name: '1000', shortName: '租赁' },
  { id: 2, parentId: 1, name: '1100', shortName: '直租' },
  { id: 3, parentId: 0, name: '1300', shortName: '保理' },
];
const ROLES = [{ name: 'Sales', state: '有效' }];
/**
 * A parameter type that isn't listed here is answered with `ROLES`.
 */
const ITEMS: Record<string, object[]> = { GlobalGroupCode: GROUPS, productList: PRODUCTS };
vi.spyOn(paramUtil, 'get').mockImplementation(async (type) => (ITEMS[type] ?? ROLES) as never);

const error = vi.fn();
const tellFailure = vi.fn();
/**
 * One mock stands behind all three lookups, so a test needn't know which of them a processor uses,
 * but it must give the shape that this one expects: a list or a single document.
 */
const found = vi.fn();
const services = {
  message: { error },
  tellFailure,
  user: () => ({ userRole: [{ code: 'Sales' }] }),
  strict: { getDocumentsByIds: found, getDocumentsByCondition: found, getDocumentById: found },
} as unknown as PluginServices;

/** What the document gets beside the targets. */
const written = vi.fn();

/**
 * The order of the spreads matters. `call` may replace `params` and `formData`, but `refData`
 * comes last, so that a call with reference data of its own still keeps `_rootComponent`. An
 * unknown name gives undefined instead of an error.
 */
function run(name: string, call: object, data: FormValues = {}) {
  const page = { props: {}, getFormData: () => data, formChangeHandler: written };
  const refData = { _rootComponent: page, ...(call as { refData?: object }).refData };
  return rules[name]?.({ params: {}, formData: data, ...call, refData } as unknown as ProcessorCall, services);
}

const headers = (...records: FormValues[]) => records.map((formData) => ({ content: { formData } }));

beforeEach(() => {
  // This forgets the calls but keeps the implementation of `paramUtil.get`. `found` needs its
  // default again, since tests replace its answer.
  vi.clearAllMocks();
  found.mockResolvedValue([]);
});

/**
 * The settings name the fields to read: '1' in a and '23' in b make '123'. A '4' in c lengthens
 * the code to '1234', yet the group is still '123'.
 */
const DIGITS = { Descriptionof1stDigit: 'a', Descriptionof2nd3rdDigit: 'b', LegalStatusDigit: 'c' };
const GROUP_B = ['CAT', 'B', 'CatB', undefined];
const SIGNED = { params: { signatureMethod: 'way' }, parentFormData: { businessType: '0' } };
/**
 * Six places, the signatory first. Whoever signs in its own name gets '' there and keeps the other
 * five, hence `slice(1)` in the table.
 */
const APART = Array(6).fill('--');

// Each row is name, call, form data and exact answer. `await` serves processors that answer at
// once as well as those that look something up. Neighbouring rows often mark a limit: a principal
// of 10,000,000 still gives the small lease '3', one cent more leaves '1'.
test.each<[name: string, call: object, data: FormValues, answer: unknown]>([
  ['composeGlobalGroupCode', { params: DIGITS }, { a: '1', b: '23' }, ['123', '123']],
  ['composeGlobalGroupCode', { params: DIGITS }, { a: '1', b: '23', c: '4' }, ['1234', '123']],
  ['composeGlobalGroupCode', { params: DIGITS }, { a: '1', b: '24' }, ['124', '']],
  ['composeGlobalGroupCode', { params: DIGITS }, { a: '1' }, ['', '']],
  ['productMixCategory', {}, { productMix: '1100' }, ['租赁', '直租', 'CAT', 'A1.3', 'CatA1', 'CatA1.3']],
  ['productMixCategory', {}, { productMix: 1300 }, ['保理', undefined, '', '', undefined, undefined]],
  ['productMixCategory', {}, { productMix: '9' }, []],
  ['customerCategory', { changedValue: '19' }, { productMix: '1299' }, ['', '', 'CatB', undefined]],
  ['customerCategory', { changedValue: '19' }, { productMix: '1300' }, GROUP_B],
  ['customerCategory', { changedValue: '2' }, { productMix: '1300' }, ['CAT', 'A1.3', 'CatA1', 'CatA1.3']],
  ['splitCategoryCode', { params: { filedName: 'Cat' }, changedValue: 'CatC' }, {}, ['Cat', 'C']],
  ['splitCategoryCode', { params: { filedName: 'CatDetail' }, changedValue: 'CatA2.1' }, {}, ['Cat', 'A2.1']],
  ['salesManagerCheckFlag', {}, { _isValidate: '1', _isValidateSa: true }, false],
  ['salesManagerCheckFlag', {}, { _isValidate: '1', _isValidateSa: 1, primaryMG: 'user-zhangwei' }, true],
  ['salesManagerCheckFlag', {}, {}, undefined],
  ['bdManagerCheckFlag', {}, { _isValidate: true, custRole: ['5'] }, false],
  ['bdManagerCheckFlag', {}, { _isValidate: true, custRole: ['0'] }, true],
  ['genderFromIdNum', { changedValue: '320199196804123516' }, {}, 'male'],
  ['genderFromIdNum', { changedValue: '320199197009254626' }, {}, 'Female'],
  ['genderFromIdNum', { changedValue: '3201991970092' }, {}, undefined],
  ['birthDateFromIdNum', { changedValue: '320199199002284626' }, { typeCertify: '10' }, '1990-02-28'],
  ['birthDateFromIdNum', { changedValue: '320199199002304626' }, { typeCertify: '10' }, ''],
  ['birthDateFromIdNum', { changedValue: '320199199002284626' }, { typeCertify: '11' }, undefined],
  ['smallMicroLeaseType', lesseeOf('微型'), { leaseType: '1', principal: 10_000_000 }, '3'],
  ['smallMicroLeaseType', lesseeOf('微型'), { leaseType: '1', principal: 10_000_000.01 }, '1'],
  ['smallMicroLeaseType', lesseeOf('大型'), { leaseType: '0' }, '0'],
  ['smallMicroLeaseType', lesseeOf('02'), { leaseType: '5' }, ''],
  ['smallMicroLeaseType', {}, { leaseType: '5' }, '5'],
  ['payeeNameByDirection', { parentFormData: { custName: '甲' } }, { collectOrExpend: '1' }, '甲'],
  ['payeeNameByDirection', { refData: { manufacturerName: '乙' } }, { collectOrExpend: '2' }, '乙'],
  ['payeeNameByDirection', {}, {}, ''],
  ['scopeCustList', { params: { scopeApplication: 'a', custList: 'b' } }, { a: '1', b: ['cust1001'] }, []],
  ['scopeCustList', { params: { scopeApplication: 'a', custList: 'b' } }, { a: '2', b: ['cust1001'] }, ['cust1001']],
  ['signatureFieldDefaults', SIGNED, signing('BLGS', '1'), ['', ...APART.slice(1)]],
  ['signatureFieldDefaults', SIGNED, signing('ZQR', '1'), ['', ...APART.slice(1)]],
  ['signatureFieldDefaults', { ...SIGNED, parentFormData: { businessType: '1' } }, signing('ZQR', '1'), APART],
  ['signatureFieldDefaults', SIGNED, signing('BLGS', '2'), APART],
  ['signatureFieldDefaults', SIGNED, signing('DB', '1'), APART],
])('%s with %j in %j: %j', async (name, call, data, answer) => expect(await run(name, call, data)).toEqual(answer));

/**
 * A declaration, not a constant: the table above calls it while the module loads, before a
 * constant down here would have its value.
 */
function lesseeOf(customerSize: string) {
  return { refData: { projectBasicInfo: { content: { formData: { customerSize } } } } };
}
/**
 * The two values lie at different depths: `way` is a field of the form itself, named by
 * `signatureMethod` in `SIGNED`, while `custType` sits in the nested document.
 */
function signing(custType: string, way: string) {
  return { way, content: { formData: { custType } } };
}

test('the category of receivables follows their creditors', async () => {
  const call = { changedValue: '19', refData: { creditorIdList: ['cust1007'] } };
  // Takes the second item, the detail such as 'A2.1'. The optional access is for the failed
  // lookup, which may give no list at all.
  const categoryOf = async () => ((await run('customerCategory', call, { productMix: '1300' })) as string[])?.[1];
  // One creditor is marked as supplier and another as customer, which gives A2.1; the supplier
  // alone gives A2.2.
  found.mockResolvedValue(headers({ QuorlenSupplier: '1' }, { QuorlenCustomer: '1' }));
  expect(await categoryOf()).toBe('A2.1');
  found.mockResolvedValue(headers({ QuorlenSupplier: '1' }));
  expect(await categoryOf()).toBe('A2.2');
  // A failed lookup leaves the category open and is told once. The count spans all three runs, so
  // the two before must have told nothing.
  found.mockRejectedValue(new Error('offline'));
  expect(await categoryOf()).toBeUndefined();
  expect(tellFailure).toHaveBeenCalledOnce();
});

test('who controls itself bears its own name as controller, and gets back the released one after that', async () => {
  // `changedValue` is either the list of roles or a name, because the processor answers to changes
  // of both fields.
  const controller = (changedValue: unknown, data: FormValues) =>
    run('realControlPersonByRole', { changedValue, auditFormData: { uniqueId: 'own' } }, { custId: 'ZL1', ...data });
  found.mockResolvedValue(headers({ realControlPerson: '沈国华', realControlPersonId: 'person2001' }));

  // Role '8' among the new roles makes the customer its own controller, with the id from
  // `auditFormData`.
  expect(await controller(['0', '8'], { custName: '甲' })).toBe('甲');
  expect(written).toHaveBeenLastCalledWith({ realControlPersonId: 'own' });
  expect(await controller('乙', { custName: '乙', custRole: ['8'], realControlPerson: '甲' })).toBe('乙');
  // Without role '8' its own name can't stay as controller, so the released one returns with its
  // id. The last case holds another name, '丙', which is kept.
  expect(await controller(['0'], { custName: '乙', realControlPerson: '乙' })).toBe('沈国华');
  expect(written).toHaveBeenLastCalledWith({ realControlPersonId: 'person2001' });
  expect(await controller(['0'], { custName: '乙', realControlPerson: '丙' })).toBe('丙');
});

test.each([
  ['0', {}, { belongToSector: 'IND' }],
  ['1', { publicInstitutionCode: '1232' }, { belongToSector: 'HC', licenseNum: '' }],
  ['4', { publicInstitutionCode: '' }, { belongToSector: 'TEC' }],
  ['', {}, { belongToSector: '' }],
])('business field "%s" with %j gives %j', async (businessUnit, data, values) => {
  // The unit is passed as the form data of the call, and `data` is what the page returns from
  // `getFormData`. The written object is compared whole, so an emptied `licenseNum` in any other
  // row would fail.
  await run('sectorByBusinessUnit', { formData: { businessUnit } }, data);
  expect(written).toHaveBeenCalledWith(values);
});

test('industry and transport have one related industry', async () => {
  const choose = (businessUnit: string) =>
    run('singleIndustryCheck', { changedValue: ['0', '2'] }, { businessUnit, custRole: ['0'] });
  // Two industries pass under unit '1' without a message; under '4' the choice is emptied and one
  // error shown.
  expect(await choose('1')).toEqual(['0', '2']);
  expect(error).not.toHaveBeenCalled();
  expect(await choose('4')).toEqual([]);
  expect(error).toHaveBeenCalledOnce();
});

test('the tax data of a customer that is not found leave the document alone', async () => {
  // A single document here, not a list as in the tests above.
  found.mockResolvedValue({ content: { formData: { billType: '0', taxBank: '工商银行' } } });
  await run('customerTaxInfo', {}, { customerId: 'cust1001' });
  expect(written).toHaveBeenCalledWith(expect.objectContaining({ vatType: '0', taxAccOpenName: '工商银行' }));
  // Without this the write of the first run would still be counted, and the last expectation would
  // fail.
  written.mockClear();
  found.mockResolvedValue(undefined);
  await run('customerTaxInfo', {}, { customerId: 'cust1001' });
  expect(written).not.toHaveBeenCalled();
});
