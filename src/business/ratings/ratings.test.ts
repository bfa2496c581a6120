/*
 * Checks how ratings are found, calculated and reported to the process. Several tests first write
 * documents into the store of one server that the whole file shares, each under customers or
 * applications of its own; the one on units relies on the reports that the server already holds.
 * The others pass plain values straight to the functions.
 */
import { expect, test } from 'vitest';
import type { Suite } from '@/business/reports';
import type { SheetCell } from '@/forms/grid/sheet';
import { startServer } from '@/testing';
import { getRatingDefaultValue, getRatingSubstantiation } from './figures/manufacturer';
import { getCustRatingInfo, getCustRatingList, getGroupInfo, getPersonSince, getRequestedLimit } from './history';
import { kindOf } from './kinds';
import { followInterim, getAllName } from './publicHospital';
import { toldByRequest } from './requests';
import { getFinancialReportList } from './statements';
import { toldOfRating } from './telling';

const server = startServer();

/**
 * Writes a released document; the collections named here end in `_res`. Drafts go to `store.put`
 * directly, under the name without that ending.
 */
const put = (collection: string, id: string, formData: Record<string, unknown>, createdTime?: string) =>
  server.backend.store.releases.put(collection, { id, createdTime, content: { formData } });

test('former ratings come by their day, or by the time of writing; undated ones are none', async () => {
  const rate = (id: string, ratingDate: string | undefined, createdTime: string) =>
    put('customer_rating_info_res', id, { customerUniqueId: 'rated', ratingResult: id, ratingDate }, createdTime);
  // Dated before rating 2 but written after it, so the two orders differ. Rating 3 is the last one
  // written and has no date, which keeps it out of both results.
  rate('1', '2021-03-15', '2023-01-01 10:00:00');
  rate('2', '2022-07-01', '2022-07-01 10:00:00');
  rate('3', undefined, '2024-01-01 10:00:00');
  expect(await getCustRatingInfo('rated')).toEqual([
    { ratingResult: '2', ratingDate: 'Jul-2022', orgRatingDate: '2022-07-01' },
    { ratingResult: '1', ratingDate: 'Mar-2021', orgRatingDate: '2021-03-15' },
  ]);
  // The list goes by the time of writing, 2023 before 2022, where the information above goes by
  // the rating's day.
  expect((await getCustRatingList('rated')).map(({ id }) => id)).toEqual(['1', '2']);
  expect(await getCustRatingInfo('nobody')).toEqual([]);
});

test('the requested limit counts own limits that are in force, and each one that the customer guarantees once', async () => {
  const guarantee = { guarantorId: 'head', guaranteeType: '1', guarantorType: 'BP' };
  put('limit_credit_info_res', 'own', { custId: 'head', totalLimitAmount: 5_000_000, reportApproveDate: '2019-11-05' });
  put('limit_credit_info_res', 'settled', { custId: 'head', totalLimitAmount: 3_000_000, limitStatus: '3' });
  const of = (id: string, guarantees: object[]) =>
    server.backend.store.put('limit_credit_info', {
      id,
      content: { formData: { custId: 'other', totalLimitAmount: 2_000_000, guarantees } },
    });
  of('twice', [guarantee, guarantee]);
  of('pledged', [{ ...guarantee, guaranteeType: '2' }]);
  // 5,000,000 of `own` and 2,000,000 of `twice`, whose guarantee is entered two times but counts
  // once. `settled` drops out by its status, `pledged` by its type of guarantee.
  expect(await getRequestedLimit('head')).toBe(7_000_000);

  put('customer_basic_info_res', 'head', { custName: 'Head', custRole: ['7'], realControlPersonId: '' });
  put('customer_basic_info_res', 'owned', { custName: 'Owned', realControlPersonId: 'owner' });
  expect(await getGroupInfo('head')).toBe('Head');
  put('limit_credit_info_res', 'ownedLimit', { custId: 'owned', reportApproveDate: '2019-11-05' });
  // The person has no date of their own: it comes from the limit of `owned`, the customer that
  // names this person, and is turned to month, day, year.
  expect(await getPersonSince('owner')).toBe('11-05-2019');
  expect(await getPersonSince('nobody')).toBeNull();
});

/** A report whose sheets hold these subjects. */
function report(year: number, figures: Record<string, number>): Suite {
  // The first cell stays empty, the subject's name stands in the second and its figure in the
  // third.
  const row = ([name, value]: [string, number]): SheetCell[] => [{}, { value: name }, { value, type: 'number' }];
  return {
    content: {
      formData: { reportIssueYear: year },
      panes: [{ key: '1', content: { sheetData: Object.entries(figures).map(row) } }],
    },
  } as Suite;
}

test('years without a report are empty, and averages are always those of three years', () => {
  // Reports come newest first, while rows follow the order of the years. The average is (300 + 0 +
  // 600) / 3 = 300; dividing by the two reported years would give 450.
  const rows = getRatingSubstantiation(
    [report(2021, { 营业收入: 600 }), report(2019, { Sales: 300 })],
    [2019, 2020, 2021],
  );
  expect(rows.map(({ year, revenues }) => [year, revenues])).toEqual([
    [2019, 300],
    [2020, ''],
    [2021, 600],
    ['Average', 300],
  ]);
});

test('a manufacturer is rated by its size, its debts and its largest buyer', () => {
  const newest = report(2021, {
    营业收入: 3000,
    '四、净利润': 100,
    折旧与摊销: 50,
    长期借款: 200,
    短期借款: 100,
    担保: 100,
  });
  const reports = [newest, report(2020, { 营业收入: 2000 }), report(2019, { 营业收入: 1000 })];
  const customer_list = [30, 55, 15].map((customer_revenueShare) => ({ customer_revenueShare }));
  // Size is the mean revenue, (3000 + 2000 + 1000) / 3. The debt figure sets 100 profit plus 50
  // depreciation against a sum that begins with the loans, 200 + 100, and comes to 0.3. The
  // largest of the three shares is 55.
  expect(getRatingDefaultValue(reports, { showCustomer: '1', customer_list }, [], 150_000)).toEqual({
    size: 2000,
    debt: 150 / (300 + 150 + 50),
    dependencies: 55,
  });
  // The buyers are still passed in, but with `showCustomer` at 0 they give no figure.
  expect(getRatingDefaultValue([], { showCustomer: '0', customer_list }, [], 0)).toEqual({});
});

test('reports in different units are compared in one', async () => {
  const reports = await getFinancialReportList('cust1001');
  const revenues = getRatingSubstantiation(
    reports,
    reports.map(({ content }) => Number(content.formData.reportIssueYear)),
  );
  expect(reports).toHaveLength(4);
  // The slice leaves out the average after the four years. With a precision of 0 the quotient may
  // differ from 1 by less than 0.5, so amounts between 200,000 and 600,000 pass; a mistaken unit
  // would miss that by far.
  for (const { revenues: amount } of revenues.slice(0, 4)) expect(Number(amount) / 400_000).toBeCloseTo(1, 0);
});

// A kind is found by its name or by its code, as the first two rows show. The review page serves
// an empty template, and also a chosen review while a template is named.
test.each([
  [{ ratingTemplate: 'Manufacturer' }, 'ManufacturerRatingPage'],
  [{ ratingTemplate: '5' }, 'ManufacturerRatingPage'],
  [{ ratingTemplate: '7' }, 'CustomerGroupInfo'],
  [{ ratingTemplate: '' }, 'RatingReviewPage'],
  [{ ratingTemplate: '1', chooseRatingReport: { RatingReview: '1' } }, 'RatingReviewPage'],
])('%j is rated on %s', (choice, page) => expect(kindOf(choice).page).toBe(page));

test('the process learns who approves; a review of limits asks the authorities of all its ratings', async () => {
  const rating = { RtngAuthHolderId: ['u1', '', 'u2', 'u1'] };
  // The empty holder and the second `u1` are dropped before the rest are joined.
  expect(await toldOfRating('RatingApproval:RatingApproval', { id: 'r', rating })).toMatchObject({
    RatingAuthorityHolder: 'u1,u2',
    ratingUniqueId: 'r',
  });
  for (const [id, RtngAuthHolderId] of [
    ['a', ['a']],
    ['b', ['b', 'a']],
  ] as const) {
    server.backend.store.put('customer_rating_info', {
      id,
      content: { formData: { applyId: 'review', RtngAuthHolderId } },
    });
  }
  // The holders come from the stored ratings of the application, `a` and then `b, a`, not from the
  // `u1` and `u2` of the rating passed in.
  const told = await toldOfRating('LimitAnnualReview:LimitAnnualReview', { id: 'b', rating, applyId: 'review' });
  expect(told.RatingAuthorityHolder).toBe('a,b');
  expect(told).not.toHaveProperty('ratingUniqueId');
  // Once posts are chosen, the holders are no longer told.
  const chosen = { id: 'b', rating, applyId: 'review', posts: 'posts1' };
  expect(await toldOfRating('LimitAnnualReview:LimitAnnualReview', chosen)).not.toHaveProperty('RatingAuthorityHolder');
});

test('the interim grade of a public hospital gives its result, its first external rating and the comment', () => {
  const items = [
    { id: 'a', name: '1', enName: 'A', parentId: '0' },
    { id: 'b', name: '2', enName: 'B', parentId: 'a' },
    { id: 'c', name: '3', enName: 'C', parentId: 'b' },
  ] as never;
  // `3` is the name of item `c`, whose parents `b` and `a` come before it in the path.
  expect([getAllName(items, '3'), getAllName(items, 'nowhere')]).toEqual(['A/B/C', 'nowhere']);
  // The interim grade is matched with `shortName`, and the result is that item's `name`. Only the
  // first row of the table takes the grade.
  const followed = followInterim(
    { customerAndRating: [{ id: 'first' }, { id: 'second' }] },
    '3级',
    { enName: 'Grade III A' },
    [{ name: '3', shortName: '3级' }] as never,
  );
  expect(followed).toMatchObject({
    ratingResult: '3',
    customerAndRating: [{ ratingHistory3: '3级' }, { id: 'second' }],
  });
  expect(followed.comments).toMatch(/^Obligor was rated as a Grade III A hospital\..*assigned at rating 3级\.$/);
});

// The form of the request decides which fields are read. In the third row the business unit makes
// `HCBusinessModel` count instead of `businessModel`; what is missing becomes an empty string.
test.each([
  [{ schemaCode: 'CreditRequestHC', shareholderRecord: '集团控股' }, ['集团控股', '']],
  [{ schemaCode: 'CreditRequestINDCopy', actualController: '孙敏', businessModel: '经销' }, ['孙敏', '经销']],
  [
    { schemaCode: 'CreditRequestIND', refBusinessUnit: '1', HCBusinessModel: '配送', businessModel: '经销' },
    ['', '配送'],
  ],
  [{ schemaCode: 'CreditRequestTransaction', mainBusinessType: 'none' }, ['', '']],
])('a rating takes from the request %o: %j', async (request, told) => {
  const { store } = server.backend;
  // The request carries no customer itself: it is reached through the limit, which matches
  // customer and application and whose id is the request's `limitId`.
  store.put('limit_credit_info', { id: 'asked', content: { formData: { custId: 'asking', applyId: 'now' } } });
  store.put('limit_credit_request', { id: 'request', content: { formData: { ...request, limitId: 'asked' } } });
  const { shareholderStructure, shortDescriptionOfMainBusiness } = await toldByRequest({
    custId: 'asking',
    applyId: 'now',
  });
  expect([shareholderStructure, shortDescriptionOfMainBusiness]).toEqual(told);
});
