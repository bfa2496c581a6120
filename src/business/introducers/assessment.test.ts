/*
 * Checks introducer assessments against a test server: records are put into its store, then read
 * back through the functions that a page would use. The first tests cover the facts about
 * customers, the next ones what openAssessment takes over from earlier assessments and how it
 * copies fields for each customer. The last one needs no records, as the checklist summary and the
 * stamps are worked out from their arguments.
 */
import { expect, test } from 'vitest';
import type { DocumentSchema, TemplateRecord } from '@/admin/templates/types';
import { businessDate } from '@/core/clock';
import type { FormValues } from '@/core/documents';
import { startServer } from '@/testing';
import { summaryOf } from './checklist';
import {
  getContactInfo,
  getCustomerHisInfoByCustId,
  getCustomerInfoByCustId,
  getRatingInfo,
  getSellVolumeInfo,
  getShareholderInfo,
} from './facts';
import { openAssessment } from './opening';
import type { Kind } from './records';
import { stampsOf } from './stamps';

const server = startServer({ user: 'wutong' });
const APPLICANT = { isFirstStep: true, isCA: false };
/**
 * What is in `more` lies beside `content`, not in the form. That matters because some queries look
 * at `uniqueId` on the document itself, others at fields of `formData`.
 */
const put = (collection: string, formData: FormValues, more: object = {}) =>
  server.backend.store.put(collection, { ...more, content: { formData } });

test('what is known of customers: names, shares, ratings in force and last year’s targets', async () => {
  const ids = ['cust1003', 'cust1010'];
  const customers = await getCustomerInfoByCustId([...ids, 'nobody']);
  const year = Number(businessDate().slice(0, 4));
  const rating = (ratingResult: string, nextReviewDate: string) =>
    put('customer_rating_info_res', {
      customerUniqueId: 'cust1010',
      ratingResult,
      ratingDate: '2020-01-01',
      nextReviewDate,
    });
  // This rating was due for review in 2020, so it doesn't count and the second customer still has
  // none.
  rating('1', '2020-12-31');
  expect((await getRatingInfo(ids)).map(({ ratingResult }) => ratingResult)).toEqual(['7级', 'N/A']);
  // Both ratings are in force and have the same rating date, so the one stored later has to win.
  rating('4', '9999-12-31');
  rating('5', '9999-12-31');
  expect((await getRatingInfo(ids)).map(({ ratingResult }) => ratingResult)).toEqual(['7级', '5级']);

  // The share is rounded to two places, 33.333 to 33.33. A missing one becomes N/A, but the
  // percent sign after it stays.
  put('customer_shareholder_info_res', { customerId: 'nobody', custShareholderName: '甲', shareholdingRatio: 33.333 });
  put('customer_shareholder_info_res', { customerId: 'nobody', custShareholderName: '乙' });
  expect(await getShareholderInfo(['nobody', 'nothing'])).toMatchObject([
    { share: '甲(33.33%),乙(N/A%)' },
    { share: 'N/A' },
  ]);
  expect(await getContactInfo(['nothing'])).toEqual(['N/A']);

  // The year is stored as text in `age`, and the code under test turns it into a number before it
  // compares.
  const target = (customerId: string, age: number, sellTarget: number) =>
    put('customer_sellvolume_info_res', { customerId, customerUniqueId: customerId, age: String(age), sellTarget });
  // Last year's two targets add up to 100.3, and the 50 of the year before is left out. With the
  // other customer's 30 the total is 130.3.
  target('cust1003', year - 1, 100.1);
  target('cust1003', year - 1, 0.2);
  target('cust1003', year - 2, 50);
  target('cust1010', year - 1, 30);
  expect(await getSellVolumeInfo(ids, customers)).toMatchObject({
    targets: '苏州澄明医疗器械有限公司:100.3，南京市云溪医院:30',
    sellTarget: 130.3,
  });
});

test('a customer has moved when any earlier version says another address, if it was changed within a year', async () => {
  const customers = await getCustomerInfoByCustId(['cust1010']);
  expect(await getCustomerHisInfoByCustId(customers)).toEqual({ registeredAddressIsChange: '1', desc: '' });
  // The customer's id goes beside the form, where the search for earlier versions expects it. From
  // here on '0' means moved, while '1' above meant not moved.
  put('customer_basic_info_his', { registeredAddress: '旧址' }, { uniqueId: 'cust1010' });
  expect(await getCustomerHisInfoByCustId(customers)).toEqual({
    registeredAddressIsChange: '0',
    desc: '南京市云溪医院',
  });
  // The old address is still in the history, but a last change in 2020 is more than a year ago, so
  // the history isn't asked.
  const untouched = customers.map((one) => ({ ...one, alteredTime: '2020-01-01 00:00:00' }));
  expect(await getCustomerHisInfoByCustId(untouched)).toMatchObject({ registeredAddressIsChange: '1' });
});

test.each([
  ['of the same kind and more customers', 'fullAssessment', ['cust1007'], ['overview1_3', 'AdverseInformationCheck']],
  ['of another kind', 'lightCheck', ['cust1007'], ['AdverseInformationCheck']],
  ['of sellers', 'sellerDD', ['cust1003'], ['overview1_3', 'ratingReview']],
  ['of some of the customers only', 'fullAssessment', ['cust1007', 'cust1009'], ['AdverseInformationCheck']],
] as const)('an earlier assessment %s', async (_, kind: Kind, ids, taken) => {
  // This record has a `visitDate` on purpose: it isn't among the fields that sellers take over, so
  // it must not turn up in the seller case.
  const seller = {
    custIds: ['cust1003', 'cust1004'],
    overview1_3: '器械',
    ratingReview: '良好',
    visitDate: '2026-01-01',
  };
  put('introducer_assessment_info_res', seller, { schemaUniqueCode: 'sellerDD' });
  const { known } = await openAssessment(kind, ids, APPLICANT);
  expect(Object.keys(known)).toEqual(expect.arrayContaining([...taken]));
  // Only the single customer of a full assessment has an earlier one of the same kind to take the
  // date from. With cust1009 added, no earlier assessment covers both.
  expect('visitDate' in known).toBe(kind === 'fullAssessment' && ids.length === 1);
  // The adverse-information check is set afresh even where nothing else is taken over; a seller
  // assessment that follows another has none.
  expect('AdverseInformationCheck' in known).toBe(kind !== 'sellerDD');
});

test('each customer has fields of its own; some only the last one', async () => {
  const field = { type: 'string' as const, orderNum: 5 };
  const names = ['bpName', 'purposeOfRequest', 'yearOfFirstCooperation', 'dateOfNextReview', 'isRating', 'remarks'];
  const schema: DocumentSchema = {
    properties: Object.fromEntries(names.map((name) => [name, field])),
    required: ['purposeOfRequest', 'remarks'],
  };
  const template = { id: '', uniqueCode: 'fullAssessment', content: { schema } } as TemplateRecord;
  // A name that begins with a dollar sign would be read as an expression if it were used as a
  // default unchanged.
  put('customer_basic_info_res', { custName: '$公司' }, { id: 'custOdd', uniqueId: 'custOdd' });
  const opened = await openAssessment('fullAssessment', ['cust1009', 'custOdd'], { isFirstStep: false, isCA: true });
  const { properties = {}, required } = opened.wrapSchema(template).content.schema;
  const configOf = (name: string) => properties[name]?.uiSchema?.uiWidget?.uiConfig;
  // Five of the six fields are copied for two customers, which makes ten, and `remarks` stays
  // single.
  expect(Object.keys(properties)).toHaveLength(11);
  expect(required).toEqual(['purposeOfRequest1', 'purposeOfRequest2', 'remarks']);
  // The order number is 5 + 2 - 1 = 6 for the first of two customers; the second keeps 5.
  expect(properties.bpName1).toMatchObject({ group: '上海启衡新能源有限公司', orderNum: 6 });
  expect(configOf('bpName2')).toEqual({ defaultValue: '$"$公司"' });
  // The first customer isn't the last one, so these two copies exist but are hidden.
  expect(['purposeOfRequest1', 'dateOfNextReview1'].map((name) => configOf(name)?.showExpression)).toEqual([
    'false',
    'false',
  ]);
  expect(configOf('yearOfFirstCooperation2')).toEqual({ showExpression: "rootFormData.purposeOfRequest2 == '1'" });
  expect(configOf('isRating1')).toEqual({ showExpression: 'true', isMust: true });
});

test('what is not as it should be is summed up, and who checked first stays', () => {
  // The first fourteen answers are '0' and the rest '1', so at this point nothing is unwanted.
  const answers = Array.from({ length: 25 }, (_, at) => ({ item: `问题${at + 1}`, result: at < 14 ? '0' : '1' }));
  Object.assign(answers[2] ?? {}, { result: '1', desc: '孵化器' });
  // Index 15 is statement 16, which should be false. It gets no explanation, so its line ends
  // right after the colon.
  Object.assign(answers[15] ?? {}, { result: '0' });
  // Statement 25 lies beyond both parts of the checklist, so it must not appear in the summary
  // whatever its answer is.
  Object.assign(answers[24] ?? {}, { result: '0' });
  expect(summaryOf(answers)).toBe(
    'Details with regard to Appendix Checklist: \n3.问题3\nFalse:孵化器\n\n16.问题16\nTrue:\n',
  );
  const at = (act: number, participantName: string) => ({
    actDefId: `introducerAccess_Act${act}`,
    parameters: { participantName, participantGroupId: 'org-risk' },
  });
  const applied = stampsOf({}, at(1, '吴桐'), 'ZL001009');
  expect(applied).toMatchObject({ BpNumber: 'ZL001009' });
  // Each result is spread over the earlier stamps, as a later step would do. A second checker with
  // another number must therefore not bring new values for the name or the number.
  const checked = { ...applied, ...stampsOf(applied, at(3, '李娜'), 'ZL001009') };
  expect({ ...checked, ...stampsOf(checked, at(3, '何军'), 'ZL1') }).toMatchObject({
    CAname: '李娜',
    BpNumber: 'ZL001009',
  });
});
