/*
 * Runs credit limits through their processes on the example data and checks what is in force
 * afterwards. Most tests take a limit into an application or use the example review, save changes
 * to the working copy or its amendment, settle the outcome and then read the released copy. The
 * last two go through the workflow itself, by agreeing step by step or by asking who may take a
 * station. Every test starts its own backend and stops it at the end, so changes to the example
 * data stay within one test.
 */
import { limitsBehind, relieveSecurity } from '@backend/business/loans/security';
import type { Stored } from '@backend/server/contract';
import { changeInPlace, save, statesAt, withFields } from '@backend/store/versions';
import { startBackend } from '@backend/testing';
import type { Sent } from '@backend/workflow/definition';
import { stationOf } from '@backend/workflow/definitions';
import { describeItem } from '@backend/workflow/describe';
import { start } from '@backend/workflow/engine';
import { candidatesOf } from '@backend/workflow/people';
import type { WorkItem } from '@backend/workflow/records';
import { actingAs, agree } from '@backend/workflow/testing';
import { pick } from 'lodash-es';
import { expect, test } from 'vitest';
import { FLOW, type Guarantee } from '@/business/credit/records';
import { demandSoundLimits, ofApplication, renewAmendments, settleLimits, takeLimits } from './limitLife';
import { vacate } from './services/limitAmounts';

test.each(['approved', 'vetoed'] as const)(
  'the steps of an application that was %s show it as it was',
  async (outcome) => {
    // The backend reads this variable through a closure, so assigning it later moves the clock
    // between the typing and the settlement.
    let now = new Date('2027-03-01T10:00:00');
    const { store, stop } = await startBackend({ now: () => now });
    const record = store.find('flow_business_record', 'process1');
    const applyId = String(record?.content.formData.applyId);
    const limit = store.find('limit_credit_info', 'limit1');
    if (!record || limit?.content.formData.applyId !== applyId) throw new Error('The example review has no limit');
    // The released limit has 8,000,000, all of it used. Asking for 8,000,077 must therefore leave
    // exactly 77 free, a figure that cannot come from the typed `availableAmount` of 9e9.
    const asked = { totalLimitAmount: 8_000_077, forfaitingAmount: 77 };
    // What is used isn't typed.
    save(store, 'limit_credit_info', withFields(limit, { ...asked, usedAmount: 0, availableAmount: 9e9 }));
    // This report has never been released, so a veto has nothing to restore it to and leaves it as
    // it is.
    save(store, 'limit_credit_report', { id: 'report', content: { formData: { limitId: 'limit1' } } });
    now = new Date('2027-03-02T10:00:00');
    settleLimits({ outcome, context: { applyId }, record, store, now });

    // Noon on the first day lies between the saving and the settlement, so both outcomes must show
    // the figures that were asked for.
    const shown = (collection: string, id: string) =>
      statesAt(store, collection, '2027-03-01 12:00:00').filter((state) => state.id === id);
    expect(shown('limit_credit_info', 'limit1')).toMatchObject([{ content: { formData: asked } }]);
    expect(shown('limit_credit_report', 'report')).toHaveLength(1);
    const after = store.find('limit_credit_info', 'limit1')?.content.formData;
    // `limit` was read before anything was saved, so it still holds the amounts to which a veto
    // has to return.
    const { totalLimitAmount, forfaitingAvailableAmount } = limit.content.formData;
    expect(after).toMatchObject(
      outcome === 'approved'
        ? { ...asked, usedAmount: 8_000_000, availableAmount: 77, forfaitingAvailableAmount: 77 }
        : { totalLimitAmount, forfaitingAvailableAmount },
    );
    await stop();
  },
);

test('a limit ends when its analyst, or its application, says, and keeps its end', async () => {
  const now = new Date('2027-03-02T10:00:00');
  const { store, stop } = await startBackend({ now: () => now });
  const record = store.find('flow_business_record', 'process1');
  const applyId = String(record?.content.formData.applyId);
  const application = store.find('limit_credit_apply', applyId);
  if (!record || !application) throw new Error('The example review has no application');
  // An analysis with a term would count before the application, so the analyses go first to let
  // the term of the application show.
  store.remove(
    'limit_analysis_info',
    store.all('limit_analysis_info').map(({ id }) => id),
  );
  // Saves the term and the end date, settles and returns the released end. The limit has to be
  // saved anew each time, because settling skips a limit whose working copy is already released.
  const endAfter = (applied: object, before?: string): unknown => {
    save(store, 'limit_credit_apply', withFields(application, applied));
    const limit = store.find('limit_credit_info', 'limit1');
    if (limit) save(store, 'limit_credit_info', withFields(limit, { limitEndDate: before }));
    settleLimits({ outcome: 'approved', context: { applyId }, record, store, now });
    return store.find('limit_credit_info_res', 'limit1')?.content.formData.limitEndDate;
  };
  // Without a term the usual 36 months count from 2027-03-02, which gives 2030-03-02; a term of 12
  // gives 2028-03-02.
  expect([endAfter({ term: undefined }), endAfter({ term: 12 })]).toEqual(['2030-03-02', '2028-03-02']);
  // The limit was in force before and has an end date of its own, so the term is not used.
  expect(endAfter({ term: 12 }, '2027-06-30')).toBe('2027-06-30');
  // Now the analysis says 24 months and the application 12: the end is 2029-03-02, two years on.
  save(store, 'limit_analysis_info', { content: { formData: { applyId, term: 24 } } });
  expect(endAfter({ term: 12 })).toBe('2029-03-02');

  // The check reads nothing but the store and the application's id, so the cast stands in for a
  // whole submit.
  const handIn = () => demandSoundLimits({ store, context: { applyId } } as unknown as Sent);
  expect(handIn).not.toThrow();
  const limit = store.find('limit_credit_info', 'limit1');
  // Each faulty value is put on the same sound copy, so the faults don't add up and every message
  // can be told apart.
  if (limit) save(store, 'limit_credit_info', withFields(limit, { leasingAmount: 9e9 }));
  expect(handIn).toThrow('超过额度总额');
  // Nor does one limit make up for another.
  for (const leasingAmount of [-1, 0.001]) {
    if (limit) save(store, 'limit_credit_info', withFields(limit, { leasingAmount }));
    expect(handIn).toThrow('精确到分');
  }
  // The amounts are in order again here, since they are checked first and would hide the complaint
  // about the ROE. 99 matches neither a kept calculation nor the released limit.
  if (limit) save(store, 'limit_credit_info', withFields(limit, { roe: 99 }));
  expect(handIn).toThrow('ROE须重新测算');
  await stop();
});

test('all of a limit is free for factoring if it serves nothing else, and nobody has split it', async () => {
  const { store, stop } = await startBackend();
  const record = store.find('flow_business_record', 'process1');
  const applyId = String(record?.content.formData.applyId);
  const limit = store.find('limit_credit_info', 'limit1');
  if (!record || !limit) throw new Error('The example review has no limit');
  const freeAfter = (fields: object, usedAmount = 0) => {
    // Settling takes the used amount from the released limit and ignores what is saved on the
    // working copy, so it has to be changed in place.
    changeInPlace(store, 'limit_credit_info', 'limit1', { usedAmount });
    save(store, 'limit_credit_info', withFields(limit, { forfaitingAmount: undefined, leasingAmount: 0, ...fields }));
    settleLimits({ outcome: 'approved', context: { applyId }, record, store, now: new Date() });
    return store.find('limit_credit_info_res', 'limit1')?.content.formData.forfaitingAvailableAmount;
  };
  expect(freeAfter({ businessType: ['1'] })).toBe(8_000_000);
  // A factoring part equal to the released one counts as untouched. It therefore follows the total
  // up to 9,000,000 instead of leaving 1,000,000 to the other part.
  expect(freeAfter({ businessType: ['1'], forfaitingAmount: 8_000_000, totalLimitAmount: 9_000_000 })).toBe(9_000_000);
  // Whoever gives it less leaves the rest to the other part.
  expect(freeAfter({ businessType: ['1'], forfaitingAmount: 5_000_000, totalLimitAmount: 9_000_000 })).toBe(5_000_000);
  // The settlement works this out itself, as 9,000,000 less 5,000,000, because the leasing part
  // was 0 and the factoring part differs from the released one.
  expect(store.find('limit_credit_info_res', 'limit1')?.content.formData.leasingAmount).toBe(4_000_000);
  // Any amount for leasing, even 5, means that somebody has split the limit, so factoring no
  // longer gets the whole by default.
  expect(freeAfter({ businessType: ['1'], leasingAmount: 5 })).toBe(0);
  expect(freeAfter({ businessType: ['lease', '1'] }, 8_000_000)).toBe(0);
  await stop();
});

test.each(['approved', 'vetoed'] as const)('a report goes on with an amendment that is %s', async (outcome) => {
  const { store, stop } = await startBackend();
  const now = new Date();
  const record = store.find('flow_business_record', 'process1');
  const reportNow = () => store.find('limit_credit_report', 'creditreport2')?.content.formData ?? {};
  const user = { id: 'user-zhangwei', roleCodes: ['Sales'], may: () => true, isPartner: false } as never;
  if (!record) throw new Error('there is no such process');
  // The example review of this limit is over.
  store.remove('flow_business_record', ['process2']);
  // Taking the limit makes the application and reopens the report written on it. It would be
  // refused while another process on the limit is running.
  const context = takeLimits({
    processId: '',
    store,
    user,
    now,
    definitionId: FLOW.amendment,
    context: { limitId: 'limit2' },
  });
  expect(reportNow()).toMatchObject({ reGetValues: true, _isValidate: false });
  const report = store.find('limit_credit_report', 'creditreport2');
  if (report) save(store, 'limit_credit_report', withFields(report, { risks: 'other', _isValidate: true }));
  settleLimits({ outcome, context, record, store, now });
  // Approval publishes the edited report; a veto brings back the released one, with its old text
  // and its mark of completeness.
  expect(reportNow().risks).toBe(outcome === 'approved' ? 'other' : '补贴到账晚于季末。');
  expect(reportNow()._isValidate).toBe(true);
  await stop();
});

test('additions and amendments leave what was asked for, and nothing that nobody named', async () => {
  const { store, stop } = await startBackend();
  const now = new Date();
  const user = { id: 'user-zhangwei', roleCodes: ['Sales'], may: () => true, isPartner: false } as never;
  const record = store.find('flow_business_record', 'process1');
  if (!record) throw new Error('there is no such process');
  store.remove('flow_business_record', ['process1']);
  const change = (collection: string, formData: object, applyId: unknown) => {
    const found = store.all(collection).find(({ id, content }) => [id, content.formData.applyId].includes(applyId));
    if (found) save(store, collection, withFields(found, formData));
  };
  // Takes the limit, fills in the fields, approves, and returns what is released. Each call builds
  // on the limit that the one before it left.
  const settled = (definitionId: string, collection: string, fields: object) => {
    const context = takeLimits({ processId: '', store, user, now, definitionId, context: { limitId: 'limit1' } });
    change(collection, fields, context.applyId);
    settleLimits({ outcome: 'approved', context, record, store, now });
    return {
      limit: store.find('limit_credit_info_res', 'limit1')?.content.formData ?? {},
      totalCreditAmount: store.find('limit_credit_apply_res', String(context.applyId))?.content.formData
        .totalCreditAmount,
    };
  };
  // 8,500,000 less the 8,000,000 taken over makes 500,000 asked for, and the application's total
  // is that of its only limit.
  const added = settled(FLOW.addition, 'limit_credit_info', { totalLimitAmount: 8_500_000 });
  expect(added).toMatchObject({ limit: { applyLimitAmount: 500_000 }, totalCreditAmount: 8_500_000 });
  // Nothing is added here, so the difference is 0 and the 500,000 approved before is kept.
  expect(settled(FLOW.addition, 'limit_credit_info', {}).limit.applyLimitAmount).toBe(500_000);

  const { guarantees = [], creditor } = added.limit;
  const terms = { limitEndDate: '2031-01-01', shareCustomers: [], creditor: ['cust1003'] };
  // The amendment carries new terms but names no kind of change, so none of them reaches the
  // limit.
  const unnamed = settled(FLOW.amendment, 'limit_amend_info', terms);
  const kept = ['totalLimitAmount', 'applyLimitAmount', 'limitEndDate', 'shareCustomers', 'creditor', 'guarantees'];
  expect(pick(unnamed.limit, kept)).toEqual(pick(added.limit, kept));
  const { length } = store.all('_message');
  // Two kinds of change are named now: the end date and the sharing customers go through, while
  // the creditor stays as it was. The total isn't raised, so the 500,000 stays too.
  const named = settled(FLOW.amendment, 'limit_amend_info', {
    ...terms,
    counterPartyChanges: ['2'],
    ExtensionChanges: ['1'],
    guaranteesAfter: guarantees.slice(1),
  });
  expect(named.limit).toMatchObject({ ...terms, creditor, applyLimitAmount: 500_000 });
  // Only messages added by this settlement are compared; dropping the first guarantor is what
  // causes one.
  expect(store.all('_message').slice(length)).toMatchObject([
    { content: { formData: { receivers: ['user-chenjing'], content: expect.stringContaining('担保方担保') } } },
  ]);
  await stop();
});

test.each([
  [FLOW.amendment, 'limit_amend_info', 'guaranteesAfter'],
  [FLOW.addition, 'limit_credit_info', 'guarantees'],
])(
  'who was released while somebody worked on a limit doesn’t stand in for it again: %s',
  async (flow, collection, field) => {
    const { store, stop } = await startBackend();
    const now = new Date();
    const user = { id: 'user-huangbo', roleCodes: ['Sales'], may: () => true, isPartner: false } as never;
    const record = store.find('flow_business_record', 'process1');
    const context = takeLimits({ processId: '', store, user, now, definitionId: flow, context: { limitId: 'limit5' } });
    const asked = ofApplication(store, collection, context.applyId)[0];
    if (!record || !asked) throw new Error('the example has gone');
    const before = asked.content.formData[field] as Guarantee[];
    const another = { guarantorId: 'cust1008', guarantorType: 'BP', guaranteeType: '1' } as const;
    save(store, collection, withFields(asked, { [field]: [...before, another] }));
    // The old guarantors are released after the working copy was saved with them, so that copy
    // still names people who no longer stand in.
    relieveSecurity(store, limitsBehind(store, 'cust1005'), before, { by: '', at: now });
    // Whoever decides reads it, too.
    renewAmendments({ store, context, user, now });
    // An addition has no amendment to renew, so there the release itself must have reached the
    // working copy of the limit.
    expect(ofApplication(store, collection, context.applyId)[0]?.content.formData[field]).toEqual([another]);
    settleLimits({ outcome: 'approved', context, record, store, now });
    expect(store.find('limit_credit_info_res', 'limit5')?.content.formData.guarantees).toEqual([another]);
    await stop();
  },
);

test('whoever lowers a limit below its use is told, and nothing is left of it until enough was given back', async () => {
  const { store, stop } = await startBackend();
  const as = (username: string) => actingAs(store, username);
  const [{ processId }] = start(as('huangbo'), 'LimitAmend', { limitIds: 'limit3' }) as [WorkItem];
  const applyId = store.find('flow_business_record', processId)?.content.formData.applyId;
  const [amendment] = ofApplication(store, 'limit_amend_info', applyId) as [Stored];
  const after = { totalLimitAmountAfter: 3_200_000, forfaitingAmountAfter: 3_200_000 };
  save(store, 'limit_amend_info', withFields(amendment, after));
  const step = agree(as('huangbo'), processId) as WorkItem;
  // The remark must appear while the process is still running, as nothing is said about
  // applications without a running process.
  expect(describeItem(as('zhoumin'), step, true).remarks).toEqual([
    [expect.stringContaining('L0003已用3,500,000.00'), expect.stringContaining('only 3,200,000.00')],
  ]);
  // The order follows the stations, and the last agreement ends the process and settles the limit.
  for (const username of ['zhoumin', 'lina', 'hejun', 'chenjing']) agree(as(username), processId);
  const left = () =>
    Object.values(
      pick(store.find('limit_credit_info_res', 'limit3')?.content.formData, [
        'availableAmount',
        'forfaitingAvailableAmount',
      ]),
    );
  // 3,200,000 less the 3,500,000 used would be below zero, so 0 is shown.
  expect(left()).toEqual([0, 0]);
  vacate(store, 'contract3b');
  // The contract gives back 500,000, which brings the use down to 3,000,000 and leaves 200,000 of
  // 3,200,000.
  expect(left()).toEqual([200_000, 200_000]);
  await stop();
});

test('ratings of a review go to those whom the authorities name, once each, or to everybody with the roles', async () => {
  const { store, stop } = await startBackend();
  const asked = (RatingAuthorityHolder: string) =>
    candidatesOf(store, stationOf('LimitAnnualReview', 8), { RatingAuthorityHolder });
  expect(asked('user-tangli,user-tangli')).toEqual(['user-tangli']);
  // No authority names this user yet, so the choice is passed over and the answer is the same as
  // for an empty one.
  const all = asked('user-zhaolei');
  expect(all).toEqual(expect.arrayContaining(['user-hejun', 'user-tangli', 'user-songtao']));
  expect(asked('')).toEqual(all);
  const formData = { role: 'Rating Authority', approver: 'user-zhaolei' };
  // Only with this record does the same choice narrow the candidates to one, so it has to come
  // after the checks above.
  store.put('limit_credit_authority', { id: 'authority', content: { formData } });
  expect(asked('user-zhaolei')).toEqual(['user-zhaolei']);
  await stop();
});
