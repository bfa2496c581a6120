/*
 * Runs the plans, their synchronising and the sales log against one test server, signed in as the
 * author of the plans at first. The order of the tests matters: the one about an opportunity's
 * state reckons with the call that an earlier one made of a plan.
 */
import { afterEach, expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { startServer } from '@/testing';
import { getCounts, getMarketPlanList, removeMarketPlanById } from './plans';
import { LOG, type LogDocument, OPPORTUNITY, PLAN } from './records';
import { formOf, latestOf, removeLogs } from './salesLogs';
import { getCustomerInfo, synchronise, syncToVisit } from './synchronising';

const server = startServer({ user: 'wutong' });
// Lifts a failure that a broken-off test may have left in force, so that it does not reach the
// next one.
afterEach(() => server.backend.fail());

const HOSPITAL = '南京市云溪医院';
/**
 * Puts a plan straight into the store, past the form and its checks. Given fields win over the
 * defaults, because they are spread last.
 */
const planned = async (id: string, formData: object) => {
  const plan = { date: '2027-03-01', custName: HOSPITAL, way: '1', plan: 'a', ...formData };
  await server.backend.store.put('market_plan_info', {
    id,
    uniqueId: id,
    createdUserId: 'user-wutong',
    content: { formData: plan },
  });
  return id;
};
const recordsOf = (planId: string) => strict.getDocuments({ ...LOG, condition: { planId } });

test('a name stands for a customer, for an opportunity, for whoever was picked, or for nobody', async () => {
  expect(await getCustomerInfo(HOSPITAL)).toMatchObject({
    type: 'BP',
    result: { custId: 'cust1010', BPNo: 'ZL001010' },
  });
  expect(await getCustomerInfo(HOSPITAL, 'opportunity1010')).toMatchObject({ opportunityId: 'opportunity1010' });
  // This one is found by name alone and still proves to be an opportunity.
  expect(await getCustomerInfo('镇江润和康复医院有限公司')).toMatchObject({ opportunityId: 'opportunity0' });
  expect(await getCustomerInfo('无')).toBe(false);
});

test('a plan becomes the record of a visit or a call, once, whatever breaks off', async () => {
  const visit = await planned('visited', { contacts: '许文彬', contactInfo: '137', followUp: 'b' });
  // The first attempt breaks off at the update of fields. The second must finish the work, and the
  // empty `others` below shows that the two did not leave two records.
  await server.backend.fail({ path: 'updateFields', method: 'PUT', status: 500 });
  await expect(synchronise(visit)).rejects.toThrow();
  await server.backend.fail();
  expect(await synchronise(visit)).toBe('BP');
  // No outcome means that nothing was left to do.
  expect(await synchronise(visit)).toBeUndefined();
  const [record, ...others] = await recordsOf(visit);
  expect(others).toEqual([]);
  expect(record?.content.formData).toMatchObject({
    customerId: 'cust1010',
    visitRecordNo: expect.stringMatching(/^V\d{9}$/),
    visitorList: [{ visitor: '许文彬', visitorLink: '137' }],
    followNotice: 'b',
    telephoneRecord: 'a',
  });
  await expect(syncToVisit({ planId: visit })).rejects.toThrow();

  // The way is a number here and a text by default, since both occur. The picked opportunity wins
  // over the name, which is still that of the hospital.
  const call = await planned('called', { way: 0, customerId: 'opportunity1010' });
  expect(await synchronise(call)).toBe('Opportunity');
  expect((await recordsOf(call)).map(({ content }) => content.formData)).toEqual([
    expect.objectContaining({
      customerId: 'opportunity1010',
      classification: '0',
      visitRecordNo: expect.stringMatching(/^T\d{9}$/),
    }),
  ]);
  expect(await synchronise(await planned('nobodys', { custName: '无' }))).toBe('unknown');
  // The plan stays unmarked, so it can be synchronised once its customer is put right.
  expect((await strict.getDocumentById({ ...PLAN, id: 'nobodys' }))?.content.formData.syncFlag).toBeUndefined();
});

test('a month shows a longer plan on each of its days; only its author changes it', async () => {
  await planned('journey', { date: '2027-04-29', endDate: '2027-05-02', planDuration: '1' });
  const mark = expect.objectContaining({ id: 'journey', lastDay: '2027-05-02' });
  // Of 29 April to 2 May only the two days in April are counted, though each mark still knows the
  // true last day.
  expect(await getCounts('2027-04-10', 'user-wutong')).toEqual({ '2027-04-29': [mark], '2027-04-30': [mark] });
  expect((await getMarketPlanList('2027-05-02', 'user-wutong')).map(({ id }) => id)).toEqual(['journey']);
  expect(await getMarketPlanList('2027-05-02', 'user-zhangwei')).toEqual([]);
  await server.signIn('zhangwei');
  await expect(removeMarketPlanById('journey')).rejects.toThrow();
  await expect(syncToVisit({ planId: 'journey' })).rejects.toThrow();
  // A log is protected like a plan: only its author deletes it.
  await expect(strict.deleteDocument({ ...LOG, id: 'visit1010' })).rejects.toThrow();
  await server.signIn();
  await removeMarketPlanById('journey');
  expect(await getCounts('2027-05-10', 'user-wutong')).toEqual({});
});

const log = (visitDate: string, createdTime: string) =>
  ({ createdTime, content: { formData: { visitDate } } }) as LogDocument;

test('the latest talk gives an opportunity its state, also when others are deleted', async () => {
  // Both talks are of one day, so the time of writing decides. The third was written down later
  // but held earlier, and the fourth has no real date and is left out.
  const [older, newer] = [log('2026-02-01', '2026-02-01 09:00:00'), log('2026-02-01', '2026-02-01 10:00:00')];
  expect(latestOf([newer, older, log('2026-01-01', '2026-03-01 09:00:00'), log('长期', '2026-03-01 09:00:00')])).toBe(
    newer,
  );

  const stateOf = async () =>
    (await strict.getDocumentById({ ...OPPORTUNITY, id: 'opportunity1010' }))?.content.formData.BPState;
  // This fails the query by which `removeLogs` reads the logs. It comes before any writing, so the
  // state must still be "2" afterwards.
  await server.backend.fail({ path: 'configCode=information', status: 500 });
  await expect(removeLogs(['visit1010c'], 'opportunity1010')).rejects.toThrow();
  await server.backend.fail();
  expect(await stateOf()).toBe('2');
  // The call that was planned has no opinion yet.
  const talks = await strict.getDocuments({
    ...LOG,
    condition: { customerId: 'opportunity1010', classification: '0' },
  });
  // If a talk without an opinion were the latest, the state would become empty. The calls
  // therefore go too, and an older opinion shows.
  await removeLogs(['visit1010c', ...talks.map(({ id }) => id)], 'opportunity1010');
  expect(await stateOf()).toBe('1');
  await removeLogs(['visit1010', 'visit1010b'], 'opportunity1010');
  expect(await stateOf()).toBe('');
});

// Codes come as texts, as numbers or not at all. In the second row 1 becomes "1", which is on
// site, and "3" is a prospect, hence `siteVisitsRecord`; an undefined kind falls to the sales
// form.
test.each([
  ['2', '0', 'OpportunityTd'],
  ['3', 1, 'siteVisitsRecord'],
  ['2', '2', 'siteVisitsRecordSales'],
  ['0', 0, 'OpportunityTdSales'],
  [undefined, '1', 'siteVisitsRecordSales'],
])('a talk of the kind %s by way %s opens in %s', (classification, visitMethod, form) =>
  expect(formOf({ classification, visitMethod })).toBe(form),
);
