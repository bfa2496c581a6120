/*
 * Checks the rules by which requests and reports get their form, their rows and their totals, and
 * how reading copes with failures. The pure functions are called with small literals; the readers
 * go through factsOf to a test server that is started once for the file. Two tests make a path of
 * that server fail and look at what gather still returns. The last ones sign in as different
 * users, because what a limit leads to depends on who asks.
 */
import { expect, test, vi } from 'vitest';
import { startServer } from '@/testing';
import type { LimitDocument } from '../records';
import { getMajorInfo } from './addendum';
import { getTemplateSign, limitInformationOf } from './CreditReportLink';
import { type Facts, factsOf } from './facts';
import { getRatingInfo, getRatingTimeList, getThreeFinancialReport } from './figures';
import { gather } from './gather';
import { amendedRows, getLimitType, getLimitTypeList, getNewListInfo } from './overview';
import {
  getCompanyNature,
  getFKCondition,
  getGroupAndNew,
  getInitialIPP,
  getShareholderInfo,
  getYearRate,
} from './parties';
import { isRequested, limitStateOf, reportCodeFor, requestFormFor, withoutCopy } from './records';
import { obligorsIn, readersFor } from './reportReaders';
import { changeVisitRecord } from './requestParts';

const server = startServer({ user: 'lina' });

/**
 * The cast lets a test give only the fields it is about. Limits share the uniqueId "limit" unless
 * another is passed.
 */
const limit = (formData: LimitDocument['content']['formData'], uniqueId = 'limit') =>
  ({ id: uniqueId, uniqueId, content: { formData } }) as LimitDocument;

// Both bounds belong to the smaller form: exactly 4,000,000 is still short, and 30,000,000.01 is
// the first amount here to get the "1". A missing amount becomes NaN, which fails both comparisons
// and so ends at the longest form.
test.each([
  [4_000_000, 'Hospitals', 'CreditReportLessFourM'],
  [30_000_000, 'Hospitals', 'CreditReportHC'],
  [30_000_000.01, 'Hospitals', 'CreditReportHC1'],
  [4_000_000.01, '', 'CreditReportNoHC'],
  [undefined, 'bus', 'CreditReportNoHC1'],
])('a limit of %s for "%s" is reported on with %s', (amount, property, code) => {
  expect(reportCodeFor(amount, property)).toBe(code);
});

test('requests have the form of their amount and business', () => {
  const large = { totalCreditAmount: 4_000_001 };
  // An empty amount counts as 0 here and asks for the short form, unlike the missing amount of a
  // report above.
  expect(requestFormFor({ totalCreditAmount: '' })).toBe('LM');
  expect(requestFormFor({ ...large, businessUnit: '1', custProperty: 'Hospitals' })).toBe('HC');
  expect(requestFormFor({ ...large, businessUnit: '4', custProperty: 'bus' })).toBe('Trans');
  // Business unit and property must match together: "4" with hospitals fits neither pair and falls
  // through to IND.
  expect(requestFormFor({ ...large, businessUnit: '4', custProperty: 'Hospitals' })).toBe('IND');
  expect(withoutCopy('CreditReportLessFourM_Copy')).toBe('CreditReportLessFourM');
  expect(withoutCopy('CreditRequestINDCopy')).toBe('CreditRequestIND');
});

test('a request tells of all limits of its application, and is open again once one of them has changed', () => {
  const [own, other] = [{ applyLimitAmount: 1 }, { applyLimitAmount: 2 }];
  // The state is built in the opposite order on purpose: limitStateOf sorts its texts, so the
  // order of the limits doesn't matter. Without a schemaCode the form isn't compared.
  const request = { _isValidate: true, limitAmount: 1, limitState: limitStateOf(other, own) };
  expect(isRequested(own, request, { limits: [own, other] })).toBe(true);
  // The limit's own amount still equals the request's; it is the other one, now 3 instead of 2,
  // that makes the state differ.
  expect(isRequested(own, request, { limits: [own, { applyLimitAmount: 3 }] })).toBe(false);
});

test('what the system knows of a customer is read from its records', async () => {
  const facts = factsOf([limit({ custId: 'cust1001', guarantees: [] })]);
  const [owners] = await getShareholderInfo(facts, ['cust1001']);
  expect(owners?.[0]).toMatchObject({ id: 0, custName: '江宁安和医院有限公司', shareholdingRatio: 80 });
  // The list follows the customers asked for, so the second entry belongs to the second id, which
  // has no rating to tell.
  expect((await getRatingInfo(facts, ['cust1001', 'cust1010']))[1]).toBe('N/A');
  expect((await getRatingInfo(facts, ['cust1001']))[0]).toMatch(/^Rating: .+, Rating Method: .+, .+: \d\d-\d\d-\d{4}$/);
  expect(await getRatingTimeList(facts, 'cust1001')).toHaveLength(3);
  expect((await getThreeFinancialReport(facts, 'cust1001')).suites.every(Boolean)).toBe(true);
  expect((await getMajorInfo(facts, ['cust1001']))[0]?.split('\n')).toHaveLength(10);
  expect(await getGroupAndNew(facts, { realControlPersonId: 'person2001' })).toMatch(/^\d\d-\d\d-\d{4}$/);
  expect(await getYearRate(facts)).toBe('Subject to standardized pricing or approval');
});

test('the nature of several limits is told one by one', async () => {
  // An entry for the map of companies, with only the field that the nature depends on.
  const company = (uniqueId: string, custClassify: string) => [uniqueId, { content: { formData: { custClassify } } }];
  const companies = new Map([company('public', '1'), company('private', '2')] as never);
  const natureOf = (...obligors: string[][]) => {
    // The first id of each list is the limit's customer and the others share the limit. The
    // position serves as the customer's name, which is why the expected texts begin with "0:" and
    // "1:".
    const limits = obligors.map(([custId, ...others], at) =>
      limit({ custId, custName: `${at}`, shareCustomers: others.map((one) => ({ custId: one })) }),
    );
    // Only the limits and the companies are put in, so nothing is read from the server.
    return getCompanyNature({ limits, companies: async () => companies } as unknown as Facts);
  };
  expect(await natureOf(['public'], ['public'])).toBe('Government Entity');
  // Limits of one nature are told without names, even if a public company shares a private
  // customer's limit.
  expect(await natureOf(['private'], ['private', 'public'])).toBe('Non-government Entity');
  expect(await natureOf(['public'], ['private'])).toBe('0:Government Entity,1:Non-government Entity');
  // A public customer who shares with a private company has neither nature, so the second limit is
  // left out and the first is told by name.
  expect(await natureOf(['public'], ['public', 'private'])).toBe('0:Government Entity');
});

test('security becomes conditions and kinds', async () => {
  // Two guarantees of the same type from a person and a company, and one that rests on an asset:
  // they select the first, second and fifth of the seven conditions.
  const guarantees = [
    { guaranteeType: '1', guarantorType: 'person' as const, guarantorId: 'p', guarantorName: '沈国华' },
    { guaranteeType: '1', guarantorType: 'BP' as const, guarantorId: 'c', guarantorName: '安和' },
    { guaranteeType: '2', assetsType: '2' },
  ];
  const facts = factsOf([limit({ guarantees })]);
  const [rows = []] = getFKCondition(facts);
  expect(rows.map(({ select }) => select)).toEqual([true, true, false, false, true, false, false]);
  // The ids are each followed by a comma, even a single one.
  expect(rows[0]).toMatchObject({ conditions: 'Personal Guarantee(s) from 沈国华', idItem: 'p,' });
  expect(await getInitialIPP(facts)).toBe('PG,CG,others');
});

test('an overview is added up by what its parties owe', () => {
  const row = { custId: 'a', obligor: 'a', existingLimits: 100.1, limitChange: 0.2, newLimits: 100.3 };
  // The same amounts stand in an "F" and a "G" row, so a total that wrongly added the guarantee
  // would be 200.6.
  const rows = [
    { ...row, limitType: 'F' },
    { ...row, custId: 'b', obligor: 'b', limitType: 'G' },
  ];
  // Two limits of one customer must not count its row twice: the total stays 100.3.
  const both = [limit({ custId: 'a' }), limit({ custId: 'a' })];
  expect(getLimitTypeList(rows, both).at(-1)).toMatchObject({ new: 100.3 });
  expect(getLimitType(rows, 'CreditReportLessFourM')).toMatchObject([{ limitType: 'Sum COF / Total', new: 100.3 }]);

  // From 100 to 150 gives the customer's row a change of 50 in the cases below.
  const amended = { totalLimitAmountBefore: 100, totalLimitAmountAfter: 150 };
  const guarantor = { guarantorType: 'BP' as const, guarantorId: 'b' };
  const changes = (more: object, isCounterparty = true) =>
    amendedRows(rows, { ...amended, ...more }, isCounterparty).map(({ limitChange }) => limitChange);
  // A guarantor who is new keeps the change of its row only if the counterparties change;
  // otherwise, or if it guaranteed before, its change is 0.
  expect(changes({ guaranteesAfter: [guarantor] })).toEqual([50, 0.2]);
  expect(changes({ guaranteesAfter: [guarantor] }, false)).toEqual([50, 0]);
  expect(changes({ guaranteesAfter: [guarantor], guaranteesBefore: [guarantor] })).toEqual([50, 0]);
  // An amount of 0 afterwards gives a change of 0, not one of -100.
  expect(changes({ totalLimitAmountAfter: 0 })).toEqual([0, 0]);
});

test('an overview that is read anew keeps what people wrote', () => {
  const read = { sysCreate: true, limitChange: 10 };
  // One row for each fate: "a" is read again, "gone" is the system's but no longer read, "own" was
  // added by a person, and "old" is a former sum.
  const before = [
    { ...read, uniqueId: 'a', bu: 'HC', limitChange: 5 },
    { ...read, uniqueId: 'gone' },
    { uniqueId: 'own', existingLimits: 0.1, limitChange: 0.2 },
    { uniqueId: 'old', _sum: true, limitChange: 99 },
  ];
  const fresh = [
    { ...read, uniqueId: 'new', isObligor: '1' },
    { ...read, uniqueId: 'a' },
  ];
  const rows = getNewListInfo(before, fresh);
  // Fresh rows come first and in their order, then people's own, then a new sum in place of the
  // old one.
  expect(rows.map(({ uniqueId }) => uniqueId)).toEqual(['new', 'a', 'own', expect.any(String)]);
  expect(rows[1]).toMatchObject({ bu: 'HC', limitChange: 10 });
  // The row with isObligor "1" isn't counted: 10 from "a" and 0.2 from "own" make 10.2, and the
  // existing 0.1 brings newLimits to 10.3.
  expect(rows[3]).toMatchObject({ _sum: true, obligor: 'total', limitChange: 10.2, newLimits: 10.3 });
  // With nothing read, the system's rows go and the person's row stays with its sum. Without any
  // rows there is no sum either.
  expect(getNewListInfo(rows, [])).toHaveLength(2);
  expect(getNewListInfo([], [])).toEqual([]);
});

test('what could not be read is named and leaves the other values', async () => {
  // Only the shareholders fail; the conditions come from the limit alone and need no request.
  await server.backend.fail({ path: 'customer_shareholder_info_res', status: 500 });
  vi.spyOn(console, 'error').mockReturnValue();
  const readers = [
    { title: 'owners', read: async (facts: Facts) => ({ owners: await getShareholderInfo(facts, ['cust1001']) }) },
    { title: 'conditions', read: async (facts: Facts) => ({ conditions: getFKCondition(facts) }) },
  ];
  const { values, unread } = await gather(readers, factsOf([limit({})]));
  // A part that failed leaves no key at all, so it can't overwrite a stored value with an empty
  // one.
  expect(Object.keys(values)).toEqual(['conditions']);
  expect(unread.map(({ title }) => title)).toEqual(['owners']);
});

test('the overview still knows the names of customers whose ratings can’t be read', async () => {
  // The ratings fail while the names can still be read, which is the case that PartlyRead is for.
  await server.backend.fail({ path: 'customer_rating_info', status: 500 });
  vi.spyOn(console, 'error').mockReturnValue();
  const on = { limit: limit({ custId: 'cust1001', guarantees: [] }), code: 'CreditReportHC', isNew: true };
  const readers = readersFor(on).filter(({ part }) => part === 'parties');
  const { values, unread } = await gather(readers, factsOf([on.limit]));
  // Still reported as unread although the names arrived.
  expect(unread).toHaveLength(1);
  expect(obligorsIn(values, on.code)[0]).toEqual({ uniqueId: 'cust1001', name: '1 江宁安和医院有限公司' });
});

test('a limit leads to the files on which it was granted, whatever process has it now; customers and named roles get none of them', async () => {
  const filesOf = async (limitId: string) => {
    const found = await limitInformationOf(limitId);
    return found?.flowFile?.map(({ content }) => content.formData.name);
  };
  expect(await filesOf('limit1')).toContain('江宁安和医院有限公司_授信报告.docx');
  expect(await getTemplateSign('apply3', 'report')).toBe('creditReport');
  const { store } = server.backend;
  const barred = store.find('pm_param', 'param-noCreditReport');
  const items = [{ name: '1', shortName: 'OP' }];
  // Put back as a copy with other items, so the rest of the parameter stays as it was. This has to
  // come after the checks above, which expect files and a sign.
  store.put('pm_param', { ...barred, content: { formData: { ...barred?.content.formData, items } } });
  for (const user of ['partner', 'chenjing']) {
    await server.signIn(user);
    // The user is passed as the message, so a failure in the loop tells whose it is.
    expect(await filesOf('limit3'), user).toBeUndefined();
    expect(await getTemplateSign('apply3', 'report'), user).toBe('');
  }
});

test('a visit fills in the meeting of a request', async () => {
  // Signs in again instead of relying on whoever an earlier test left signed in.
  await server.signIn();
  expect(await changeVisitRecord('visit1010b')).toMatchObject({
    meetingDate: expect.stringMatching(/^\d{4}-\d\d-\d\d$/),
    VorbParticipant: '吴桐',
    customerNameAndPosition: '许文彬 院长',
    issue: '与设备科讨论租赁方案',
  });
});
