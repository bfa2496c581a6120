import { publish, withFields } from '@backend/store/versions';
import { expect, test } from 'vitest';
import { businessDate } from '@/core/clock';
import { startServer } from '@/testing';
import type { WorkItem } from '@/workflow/records';
import { ratingDates, recordRatingApproval, recordRatingVeto, refreshRatingDates } from '../limits/followUps';
import { limitsAfter, limitsOf, toldToProcess } from '../limits/limits';
import { checkLimitRatings, checkNurelNo, type RatedParty, ratingObstacle } from '../limits/obstacles';
import { chosenQuotationObstacle, quotationObstacle, valueDateOf } from '../limits/quotations';
import { FLOW } from '../records';

const server = startServer({ user: 'zhangwei' });

const rated = (custRole: string, ratingResult: string, requestedLimit = 100): RatedParty => ({
  custName: `客户${custRole}`,
  custRole,
  totalAmount: 100,
  rating: { ratingResult, requestedLimit },
});
const unrated = (custName: string): RatedParty => ({ custName, custRole: '3' });

test.each<[what: string, parties: RatedParty[], number: number | undefined, refusal: RegExp | undefined]>([
  ['one covers its total exactly', [rated('1', '5'), rated('3', 'NR', 99)], 1, undefined],
  [
    'nobody covers the total',
    [rated('1', '5', 99)],
    2,
    /^额度2相关.*request limit.*：客户1（评级99.00，授信100.00），请重新发起/,
  ],
  ['two without a rating', [rated('1', '5'), unrated('甲'), unrated('乙')], undefined, /^请为'甲、乙'发起/],
  ['nothing but NR', [rated('1', 'NR'), rated('2', 'NR')], undefined, /^请确保授信客户中/],
  ['nobody who has the limit', [unrated('甲')], 3, /^请先为额度3选择客户/],
  ['no customer at all', [], undefined, undefined],
])('ratings of a limit: %s', (_, parties, number, refusal) => {
  const [chinese, english] = ratingObstacle(parties, number) ?? [];
  if (refusal) expect(chinese).toMatch(refusal);
  else expect(chinese).toBeUndefined();
  if (english && number) expect(english).toContain(`limit ${number}`);
});

test('a group above the threshold needs its numbers, and the limits ratings', async () => {
  const limits = await limitsOf('apply7');
  expect(await checkNurelNo(limits)).toBeUndefined();
  expect(await checkLimitRatings(limits)).toBeUndefined();

  const { store } = server.backend;
  for (const id of ['cust1006', 'cust1008']) {
    const company = store.find('customer_basic_info_res', id);
    if (company) store.put('customer_basic_info_res', withFields(company, { NurelNo: '' }));
  }
  expect((await checkNurelNo(limits))?.[0]).toMatch(
    /^(苏州.*医院有限公司、南京.*集团有限公司|南京.*集团有限公司、苏州.*医院有限公司)缺少/,
  );
  // Its 1,800,000 are below it.
  expect(await checkNurelNo(await limitsOf('apply4'))).toBeUndefined();
});

test('an amendment is decided on by what its limit will be', async () => {
  const { store } = server.backend;
  const formData = {
    applyId: 'apply4',
    limitCreditUniqueId: 'limit4',
    totalLimitAmountAfter: 5_000_000,
    guaranteesAfter: [{ guarantorId: 'cust1008', guarantorType: 'BP', guaranteeType: '1' }],
  };
  store.put('limit_amend_info', { id: 'amendment4', content: { formData } });
  const told = await toldToProcess(await limitsAfter('apply4', FLOW.amendment));
  expect(told).toMatchObject({ totalCreditAmount: 5_000_000, guarantorId: '["cust1008"]' });
  expect(await toldToProcess(await limitsAfter('apply4', FLOW.review))).toMatchObject({ totalCreditAmount: 1_800_000 });
});

test.each([
  ['2024-02-10', 6, '2024-08-31'],
  ['2024-02-10', undefined, '2025-02-28'],
])('a rating of %s is reviewed after %s months, on %s', (ratingDate, dateNextReview, nextReviewDate) => {
  expect(ratingDates({ ratingDate, dateNextReview })).toEqual({ ratingDate, nextReviewDate });
});

test.each([
  ['2024-03-10', 15, '2024-03-15'],
  ['2024-03-20', 15, '2024-04-15'],
  ['2024-01-31', 31, '2024-01-31'],
  ['2024-01-31', 30, '2024-02-29'],
  ['2024-04-10', 31, '2024-04-30'],
])('on %s, payments that begin on day %d begin on %s', (today, day, valueDate) => {
  expect(valueDateOf(today, day)).toBe(valueDate);
});

test.each([
  [{}, {}, undefined],
  [{ minPeriod: 1, leasePeriod: 36 }, {}, '期限'],
  [{ selledReceivables: 100 + 5e-8 }, { forfaitingAmount: 100 }, '不一致'],
  [{ selledReceivables: 100 + 5e-8 }, { limitCreditUniqueId: 'limit1', forfaitingAmount: 100 }, '请更新'],
  [{ selledReceivables: 100 + 2e-7 }, { limitCreditUniqueId: 'limit1', forfaitingAmount: 100 }, '不一致'],
  [
    { selledReceivables: 90, startDate: valueDateOf(businessDate(), 15) },
    { limitCreditUniqueId: 'limit1', forfaitingAmount: 100, forfaitingAmountAfter: 90 },
    undefined,
  ],
])('the quotation %o for %o: %s', async (quotation, limit, refusal) => {
  const [chinese] = (await quotationObstacle(quotation, limit)) ?? [];
  if (refusal) expect(chinese).toContain(refusal);
  else expect(chinese).toBeUndefined();
});

test('a quotation is refused once the amount of its limit is another one', async () => {
  const [limit] = await limitsOf('apply4');
  const known = limit?.content.formData ?? {};
  expect(known.pricingUniqueId).toBeDefined();
  expect(await chosenQuotationObstacle(known)).toBeUndefined();
  const raised = { ...known, forfaitingAmount: Number(known.forfaitingAmount) + 1 };
  expect((await chosenQuotationObstacle(raised))?.[0]).toContain('保理额度不一致');
});

test('each task has one say on the ratings of a review; until its end the customers keep their grades', async () => {
  const { store } = server.backend;
  const formData = { applyId: 'applyR', custId: 'cust1002', ratingResult: '4', ratingDate: '2024-02-10' };
  publish(store, 'customer_rating_info', store.put('customer_rating_info', { id: 'ratingR', content: { formData } }));
  const rating = () => store.find('customer_rating_info', 'ratingR')?.content.formData;
  const work = (id: string) => ({ id, activityDefinitionEntity: { name: '审批' } }) as WorkItem;
  const passed = (id: string) => ({ applyId: 'applyR', work: work(id) });
  const grade = () => store.find('customer_basic_info', 'cust1002')?.content.formData.interiorRating;
  const before = grade();
  // The CFO approves ratings, but doesn't change customers.
  await server.signIn('tangli');

  await recordRatingVeto(passed('a'));
  await recordRatingVeto(passed('a'));
  await recordRatingApproval(passed('b'));
  expect(rating()?.opinionList).toMatchObject([{ opinion: 'veto' }, { opinion: 'approve' }]);
  expect(grade()).toBe(before);

  await refreshRatingDates(passed('b'));
  expect(rating()).toMatchObject({ ratingDate: '2024-02-10', nextReviewDate: '2025-02-28' });
});
