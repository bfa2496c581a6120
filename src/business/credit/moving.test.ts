/*
 * Tests how amounts move between limits: first the arithmetic of BORROW alone, then write against
 * a test server, with documents created as the form would save them. The last two tests expect the
 * server to refuse amounts that are written past these moves. Since write reports failures to the
 * user and doesn't return them, the tests read the stored documents afterwards.
 */
import { expect, test } from 'vitest';
import { strict } from '@/core/documents';
import { startServer } from '@/testing';
import { BORROW, type Found, SPLIT } from './amountMoves';
import { write } from './moving';
import { LIMIT, type LimitDocument } from './records';

const server = startServer({ user: 'huangbo' });

/**
 * Free to lend are 10,000,000 - 3,000,000 for leasing - 1,000,000 used = 6,000,000.
 */
const lender = {
  limitUniqueId: 'other',
  limitBorrowAmount: 0,
  limitTotalLimitAmount: 10_000_000,
  limitLeasingAmount: 3_000_000,
  limitForfaitingUsedAmount: 1_000_000,
};

test('what one limit borrows, the others lend, and never more than is free', () => {
  // The second share names no amount to borrow, so no move may come of it.
  const form = {
    limitId: 'own',
    borrowAmount: 100,
    totalLimitAmount: 500,
    forfaitingAmount: 400,
    forfaitingUsedAmount: 50,
    shareCustomers: [{ ...lender, borrowAmount: 2_000_000 }, lender],
  };
  // As in write, what follow computes is laid over the form before the moves are made. The own
  // limit gains 2,000,000 on each amount, and 2,000,400 - 50 used leaves 2,000,350 available. The
  // lender keeps 8,000,000; less 3,000,000 for leasing that is 5,000,000, and less 1,000,000 used
  // 4,000,000.
  const moves = BORROW.moves({ ...form, ...BORROW.follow?.(form) });
  expect(moves.map(({ limitId, after }) => [limitId, after])).toEqual([
    [
      'own',
      {
        borrowAmount: 2_000_100,
        totalLimitAmount: 2_000_500,
        forfaitingAmount: 2_000_400,
        forfaitingAvailableAmount: 2_000_350,
      },
    ],
    [
      'other',
      {
        borrowAmount: -2_000_000,
        totalLimitAmount: 8_000_000,
        forfaitingAmount: 5_000_000,
        forfaitingAvailableAmount: 4_000_000,
      },
    ],
  ]);
  const lending = (borrowAmount: number) => BORROW.objection?.({ shareCustomers: [{ ...lender, borrowAmount }] });
  // Exactly what is free may be lent; a cent more, zero and a negative amount are objected to.
  expect([lending(6_000_000), lending(6_000_000.01), lending(0), lending(-1)].map(Boolean)).toEqual([
    false,
    true,
    true,
    true,
  ]);
});

test('a split changes all copies of a limit, and nothing once a process or somebody else has it', async () => {
  const read = async (collectionName: string) =>
    (await strict.getDocuments<LimitDocument>({ ...LIMIT, collectionName, condition: { limitCode: 'L0004' } }))[0];
  // Read once and used for both splits, so the second one starts from amounts that are out of date
  // by then.
  const row = await read('limit_credit_info_res');
  const split = async (values: object) => {
    const schema = { uniqueCode: SPLIT.code, content: SPLIT };
    // The given values come last and replace the new amounts that begin has proposed.
    const formData = { ...SPLIT.begin({ ...row?.content.formData }, []), limitId: row?.id, custName: 'x', ...values };
    const { id } = await strict.createDocument({ schema, content: { formData }, serviceName: 'credit' });
    await write(SPLIT, row as never, id, formData);
    // The mark tells how it ended: "1" when everything was written, "0" when write refused before
    // the first step.
    return (await strict.getDocumentById({ ...SPLIT, serviceName: 'credit', id }))?.content.formData.isMoved;
  };
  expect(await split({ forfaitingAmountNew: 1_500_000, leasingAmountNew: 500_000 })).toBe('1');
  for (const copy of ['limit_credit_info', 'limit_credit_info_res', 'limit_credit_info_his']) {
    expect((await read(copy))?.content.formData, copy).toMatchObject({
      forfaitingAmount: 1_500_000,
      leasingAmount: 500_000,
      forfaitingAvailableAmount: 1_500_000,
    });
  }
  // The form was opened before the first split.
  expect(await split({ forfaitingAmountNew: 1, leasingAmountNew: 1_999_999 })).toBe('0');
  // The refused split would have made this 1,999,999; the amount of the first one stays.
  expect((await read('limit_credit_info'))?.content.formData.leasingAmount).toBe(500_000);
});

test('limits lend each other amounts, but nobody raises an approved one by hand', async () => {
  // A limit whose application is still in a running flow would make write refuse, so such limits
  // are left out.
  const flows = server.backend.store.all('flow_business_record').filter(({ content }) => content.flowState === 'R');
  const busy = flows.map(({ content }) => content.formData.applyId);
  const all = await strict.getDocuments<LimitDocument>({ ...LIMIT, collectionName: 'limit_credit_info_res' });
  const [own, other] = all.filter(({ content }) => !busy.includes(content.formData.applyId));
  if (!own || !other) throw new Error('Two limits are needed');
  const found = [own, other].map((one) => ({ limitUniqueId: one.id, limitContent: one.content }) as Found);
  // The own limit comes first in found, and begin gets only the others.
  const begun = BORROW.begin({ ...own.content.formData }, found.slice(1));
  const [row] = begun.shareCustomers as object[];
  const form = { ...begun, limitId: own.id, custName: 'x', shareCustomers: [{ ...row, borrowAmount: 100 }] };
  // Reads the released copies anew at each call, so that it shows what was really stored.
  const totals = async () =>
    Promise.all(
      [own, other].map(async ({ id }) => {
        const limit = await strict.getReleasedDocumentById<LimitDocument>({ ...LIMIT, id });
        return Number(limit?.content.formData.totalLimitAmount);
      }),
    );
  const [mine = 0, theirs = 0] = await totals();
  const schema = { uniqueCode: BORROW.code, content: BORROW };
  const { id } = await strict.createDocument({ schema, content: { formData: form }, serviceName: 'credit' });
  await write(BORROW, own as never, id, form);
  // Finishing the same document again must change nothing: the limits already have the amounts
  // after the move, which write accepts, and 100 is not moved twice.
  await write(BORROW, own as never, id, form, true);
  expect(await totals()).toEqual([mine + 100, theirs - 100]);

  // Neither releasing a version with a higher total nor writing the field directly into one of the
  // three copies may succeed.
  const raised = { formData: { ...own.content.formData, totalLimitAmount: 1e9 } };
  await expect(
    strict.release({ ...LIMIT, id: own.id, schemaUniqueCode: 'creditInfo', commitData: raised }),
  ).rejects.toThrow();
  const fieldFactors = [{ fieldName: 'content.formData.totalLimitAmount', fieldValue: 1e9 }];
  const searchFactors = [{ conditionKey: 'uniqueId', operation: 'is' as const, conditionValue: own.id }];
  for (const collectionName of ['limit_credit_info', 'limit_credit_info_res', 'limit_credit_info_his']) {
    await expect(strict.updateFields({ ...LIMIT, collectionName, searchFactors, fieldFactors })).rejects.toThrow();
  }
  // The refused attempts have left no trace in the released amounts.
  expect(await totals()).toEqual([mine + 100, theirs - 100]);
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
