/*
 * Checks that amounts move between limits completely, once, and by the server alone. What follows
 * from typed amounts, and what is objected to, is tested without requests. The next tests save a
 * form directly, let `write` carry it out, then read the form's `isMoved` and the limits from the
 * store of the test server. The amounts that a form began with matter: it is refused once the
 * limits have changed since. The last tests go past the forms and try such changes through plain
 * document requests, which have to fail.
 */
import { expect, test, vi } from 'vitest';
import { type FormValues, formFields, strict, where } from '@/core/documents';
import { sumOf } from '@/core/money';
import { installNotices, type Notices } from '@/core/notices';
import { startServer } from '@/testing';
import { LIMIT, type LimitDocument } from '../records';
import { BORROW, type Found, type Kind, SPLIT } from './amountMoves';
import { write } from './moving';

const server = startServer({ user: 'huangbo' });

test('what one limit borrows is free in the others', () => {
  const lender = { limitUniqueId: 'other', limitFreeAmount: 6_000_000 };
  // Each argument becomes one lender's row, and undefined is a row left blank.
  const lending = (...amounts: unknown[]) => ({
    borrowAmount: 100,
    totalLimitAmount: 500,
    forfaitingAmount: 400,
    forfaitingUsedAmount: 50,
    shareCustomers: amounts.map((borrowAmount) => ({ ...lender, borrowAmount })),
  });
  // The blank row counts as nothing, so 2,000,000 is added to each amount: 500 becomes 2,000,500.
  // What is available is the new forfaiting amount less the used one, 2,000,400 - 50 = 2,000,350.
  expect(BORROW.follow?.(lending(2_000_000, undefined))).toEqual({
    borrowAmountNew: 2_000_100,
    totalLimitAmountNew: 2_000_500,
    forfaitingAmountNew: 2_000_400,
    forfaitingAvailableAmountNew: 2_000_350,
  });
  const isRefused = (...amounts: unknown[]) => Boolean(BORROW.objection?.(lending(...amounts)));
  // Exactly the free 6,000,000 may be taken, and blank or zero rows do no harm as long as another
  // row borrows something.
  expect([isRefused(6_000_000), isRefused(1, undefined, ''), isRefused(1, 0)]).toEqual([false, false, false]);
  // A cent too much, nothing borrowed at all, or a negative amount beside a valid one is each
  // enough for an objection.
  expect([isRefused(6_000_000.01), isRefused(0), isRefused(undefined), isRefused(1, -1)]).toEqual(Array(4).fill(true));
});

const inForce = (id: string) => server.backend.store.find('limit_credit_info_res', id) as LimitDocument;

/**
 * Stores the form without the validation that `fillIn` gives to `openForm`, so the server also
 * meets values that the page would have objected to.
 */
async function save(kind: Kind, formData: FormValues): Promise<string> {
  const schema = { uniqueCode: kind.code, content: kind };
  const { id } = await strict.createDocument({ schema, content: { formData }, serviceName: 'credit' });
  return id;
}
/**
 * Undefined until the server has decided, then '1' for moved and '0' for refused. As '0' is a
 * non-empty string, `move` takes a refused form for settled and doesn't offer to finish it.
 */
const stateOf = (kind: Kind, id: string) =>
  server.backend.store.find(kind.collectionName, id)?.content.formData.isMoved;

test('a split changes all copies of a limit, and none once the form is out of date', async () => {
  const limitId = 'limit3';
  // Begun once and reused by each `split` below, so after the one that succeeds it holds amounts
  // of the past.
  const begun: FormValues = { ...SPLIT.begin({ ...inForce(limitId).content.formData }, []), limitId };
  const [totalLimitAmount, used] = [Number(begun.totalLimitAmount), Number(begun.forfaitingUsedAmount)];
  const [forfaiting, leasing] = [totalLimitAmount - 500_000, 500_000];
  const split = async (forfaitingAmountNew: number, leasingAmountNew: number) => {
    const id = await save(SPLIT, { ...begun, forfaitingAmountNew, leasingAmountNew });
    await write(SPLIT, id);
    return stateOf(SPLIT, id);
  };
  // The parts add up to 1 more than the total.
  expect(await split(totalLimitAmount, 1)).toBe('0');
  // These parts do add up, but forfaiting would get 1 less than is already used.
  expect(await split(used - 1, totalLimitAmount - used + 1)).toBe('0');
  // Read before the split: the copies are expected to keep this commit, and the history copy is
  // found by it.
  const { commitId } = inForce(limitId) as { commitId?: string };
  // The answer is lost, so the server is asked once more.
  const [success, error] = [vi.fn(), vi.fn()];
  installNotices({ message: { success, error, destroy: () => {} } } as unknown as Notices);
  // Only the answer is dropped, after the work is done. `write` is then in doubt and repeats the
  // request under the same `once`, which must not move the amounts twice.
  await server.backend.fail({ path: SPLIT.service, after: true, drop: true, times: 1 });
  expect(await split(forfaiting, leasing)).toBe('1');
  // The second answer settles the doubt, so the user hears of one success and no error.
  expect([success, error].map(({ mock }) => mock.calls.length)).toEqual([1, 0]);
  // A correct sum doesn't help, as the form still carries the amounts from before the split.
  expect(await split(totalLimitAmount, 0)).toBe('0');
  for (const [copies, id] of [
    ['limit_credit_info', limitId],
    ['limit_credit_info_res', limitId],
    ['limit_credit_info_his', commitId ?? ''],
  ] as const) {
    expect(server.backend.store.find(copies, id), copies).toMatchObject({
      commitId,
      status: 'RELEASE',
      content: {
        formData: {
          totalLimitAmount,
          forfaitingAmount: forfaiting,
          leasingAmount: leasing,
          forfaitingAvailableAmount: forfaiting - used,
        },
      },
    });
  }
});

test('limits lend each other amounts once for each form, all of it or nothing', async () => {
  const { store } = server.backend;
  const fields = { custId: 'own', custName: '甲', limitStatus: '1', totalLimitAmount: 500, forfaitingAmount: 500 };
  const lender = {
    custId: 'other',
    custName: '乙',
    limitStatus: '1',
    totalLimitAmount: 10_000_000,
    leasingAmount: 3_000_000,
    forfaitingUsedAmount: 1_000_000,
    shareCustomers: [{ custId: 'own' }],
  };
  const company = { custId: 'C9001', primaryMG: 'user-huangbo' };
  store.put('customer_basic_info', { id: 'own', content: { formData: company } });
  const ids = ['own', 'first', 'second'];
  for (const [at, formData] of [fields, lender, lender].entries()) {
    for (const copies of ['limit_credit_info', 'limit_credit_info_res']) {
      store.put(copies, { id: ids[at], status: 'RELEASE', version: 1, content: { formData } });
    }
  }
  // Lending only shifts amounts, so this sum has to stay 500 + 10,000,000 + 10,000,000 =
  // 20,000,500.
  const total = () => sumOf(ids.map(inForce), ({ content }) => content.formData.totalLimitAmount);
  const form = (...amounts: number[]) => {
    const found = ids.map((id) => ({ limitUniqueId: id, limitContent: inForce(id).content }) as Found);
    const begun = BORROW.begin({ ...inForce('own').content.formData }, found.slice(1));
    const rows = begun.shareCustomers as FormValues[];
    // Amounts go to the rows by position; a row without one stays blank.
    const shareCustomers = rows.map((row, at) => ({ ...row, borrowAmount: amounts[at] }));
    return { ...begun, limitId: 'own', shareCustomers };
  };
  const before = total();
  // Both forms begin before either is carried out, so `late` is out of date as soon as `once` has
  // moved its amounts.
  const [once, late] = [await save(BORROW, form(2_000_000)), await save(BORROW, form(1, 1))];

  await server.backend.fail({ path: BORROW.service, status: 500 });
  await write(BORROW, once);
  expect([stateOf(BORROW, once), inForce('own').content.formData.totalLimitAmount]).toEqual([undefined, 500]);
  await server.backend.fail();
  // Who doesn't look after the customer moves nothing, and the form stays as it is.
  await server.signIn('zhangwei');
  await write(BORROW, once);
  expect(stateOf(BORROW, once)).toBeUndefined();
  await server.signIn();
  // Now it goes through. This also settles `late` as refused, though `write` hasn't been called
  // for it yet.
  await write(BORROW, once);
  await server.signIn('lina');
  await write(BORROW, once);
  expect(inForce('own').content.formData).toMatchObject({ borrowAmount: 2_000_000, totalLimitAmount: 2_000_500 });
  // It began with other amounts.
  expect(stateOf(BORROW, late)).toBe('0');
  // The lender's total falls by 2,000,000 to 8,000,000. Its leasing part of 3,000,000 stays, which
  // leaves 5,000,000 for forfaiting, and 4,000,000 of that after the 1,000,000 in use.
  expect(inForce('first').content.formData).toMatchObject({
    borrowAmount: -2_000_000,
    totalLimitAmount: 8_000_000,
    availableAmount: 8_000_000,
    forfaitingAmount: 5_000_000,
    forfaitingAvailableAmount: 4_000_000,
  });
  await server.signIn();

  // The second of two people, one who takes too much, twice the same lender, and somebody else's limit.
  const [row] = form(1).shareCustomers;
  // In the second form the last 0.01 is too much: 10,000,000 less 3,000,000 for leasing and
  // 1,000,000 in use leaves 6,000,000. Its other row, a mere 1, must not move either.
  for (const id of [
    late,
    await save(BORROW, form(1, 6_000_000.01)),
    await save(BORROW, { ...form(), shareCustomers: [row, row] }),
    await save(BORROW, { ...form(), shareCustomers: [{ ...row, limitUniqueId: 'limit3' }] }),
  ]) {
    await write(BORROW, id);
    expect(stateOf(BORROW, id)).toBe('0');
  }
  // The sum alone would miss a shift from one limit to another, so the second lender is checked by
  // itself.
  expect([total(), inForce('second').content.formData.totalLimitAmount]).toEqual([before, 10_000_000]);

  // While somebody decides on a lender, it lends nothing.
  const busy = store.all('flow_business_record').find(({ content }) => content.formData.applyId === 'apply7');
  expect(busy?.content.flowState).toBe('R');
  // Only this copy gets the application; the released one put above still has none.
  store.put('limit_credit_info', { id: 'second', content: { formData: { ...lender, applyId: 'apply7' } } });
  const refused = await save(BORROW, form(1));
  await write(BORROW, refused);
  expect([stateOf(BORROW, refused), total()]).toEqual(['0', before]);
});

test('nobody changes limits in force by hand, or says of a form that it was carried out', async () => {
  const limit = inForce('limit3');
  const { formData } = limit.content;
  const { totalLimitAmount = 0 } = formData;
  // Total and borrowed amount rise together by 100, so the values agree with each other and are
  // refused all the same.
  const raised = { ...formData, totalLimitAmount: totalLimitAmount + 100, borrowAmount: 100 };
  await expect(
    strict.release({ ...LIMIT, id: limit.id, schemaUniqueCode: 'creditInfo', commitData: { formData: raised } }),
  ).rejects.toThrow();
  const change = (collectionName: string, id: string, values: FormValues) =>
    strict.updateFields({
      ...LIMIT,
      collectionName,
      searchFactors: where({ uniqueId: id }),
      fieldFactors: formFields(values),
    });
  for (const copies of ['limit_credit_info', 'limit_credit_info_res', 'limit_credit_info_his']) {
    await expect(change(copies, limit.id, { leasingAmount: 1 }), copies).rejects.toThrow();
  }
  const id = await save(SPLIT, { limitId: limit.id });
  // Even the user who saved the form may not set its outcome; that is left to the service behind
  // `write`.
  await expect(change(SPLIT.collectionName, id, { isMoved: '1' })).rejects.toThrow();
  await server.signIn('lina');
  await expect(change(SPLIT.collectionName, id, { leasingAmountNew: 1 })).rejects.toThrow();
  await server.signIn();
  expect(inForce(limit.id)).toEqual(limit);
});

test('others neither change an application nor what it asks for', async () => {
  // 张伟 works on it.
  const { serviceName } = LIMIT;
  const applyId = 'apply7';
  const fieldFactors = [{ fieldName: 'content.formData.totalLimitAmount', fieldValue: 1e9 }];
  // The limits are found by the application they belong to, the application by its own id.
  for (const [collectionName, conditionKey] of [
    ['limit_credit_info', 'content.formData.applyId'],
    ['limit_credit_apply', 'id'],
  ] as const) {
    const searchFactors = [{ conditionKey, operation: 'is' as const, conditionValue: applyId }];
    await expect(strict.updateFields({ serviceName, collectionName, searchFactors, fieldFactors })).rejects.toThrow();
  }
});
