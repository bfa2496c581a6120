/*
 * Drives contracts, drawdowns, lenders and forecasts through the document functions against a test
 * server, so that refusals and limits are checked from end to end. The steps of a test build on
 * each other: the schedule is made before the release, the release comes before the drawdowns, and
 * `signIn` changes who is acting in between.
 */
import { expect, test } from 'vitest';
import { type FormValues, strict } from '@/core/documents';
import { startServer } from '@/testing';
import { storedForecast, storeForecast } from './forecast';
import { createRepaymentPlan } from './quotationFactor';
import { CONTRACT, LENDER, WITHDRAWAL } from './records';

const server = startServer({ user: 'wangqiang' });

type Place = typeof CONTRACT | typeof LENDER | typeof WITHDRAWAL;
const create = async ({ serviceName, collectionName }: Place, formData: FormValues) =>
  (await strict.createDocument({ serviceName, schema: { content: { collectionName } }, content: { formData } })).id;
/**
 * The cast gets this short payload past the parameter type, so the compiler won't tell when
 * `release` comes to need another field.
 */
const release = (place: Place, id: string, formData: FormValues) =>
  strict.release({ ...place, id, commitData: { formData }, schemaUniqueCode: '' } as never);

const TERMS = { startDate: '2026-01-01', dueDate: '2026-12-31', annualInterestRate: 3.6, algTemplate: '01' };

test('a contract comes into force by its head alone, and only with the schedule of its own terms', async () => {
  const terms = { ...TERMS, financingCustId: 'lender2', financingAmount: 1_000_000 };
  const id = await create(CONTRACT, terms);
  await createRepaymentPlan({ id, collectionName: CONTRACT.collectionName, calStage: '0' });
  await expect(release(CONTRACT, id, terms)).rejects.toThrow();
  await server.signIn('tangli');
  // The schedule was made at a rate of 3.6, so committing 4 is refused even for the user whose
  // release with unchanged terms passes next.
  await expect(release(CONTRACT, id, { ...terms, annualInterestRate: 4 })).rejects.toThrow('还本付息表尚未生成');
  await release(CONTRACT, id, terms);
  await server.signIn();
  // 5,000,000 are the credit line, 3,000,000 of them taken.
  await expect(create(CONTRACT, { ...terms, financingAmount: 2_000_000.01 })).rejects.toThrow('剩余可用额');
  const drawn = { contractId: id, withdrawalDate: '2026-01-01', withdrawalEndDate: '2026-12-31' };
  // The contract is for 1,000,000 with nothing drawn yet: one cent more is refused, while the
  // exact sum below still passes.
  await expect(create(WITHDRAWAL, { ...drawn, withdrawalAmount: 1_000_000.01 })).rejects.toThrow('合同可用余额');
  await expect(create(WITHDRAWAL, { ...drawn, withdrawalAmount: 1_000_000 })).resolves.toBeTruthy();
});

test('a lender is changed by its primary manager, and a period has one forecast', async () => {
  await server.signIn('tangli');
  await expect(create(LENDER, { custName: '某银行', primaryMG: 'user-wangqiang' })).rejects.toThrow('主管经理');
  await server.signIn();
  await expect(create(LENDER, { custName: '某银行', primaryMG: 'user-wangqiang' })).resolves.toBeTruthy();
  const span = { startDate: '2026-01-01', endDate: '2026-01-31' };
  // Both saves start together, so both may find nothing stored and try to create. Either may win,
  // hence the sorting before the comparison.
  const saved = await Promise.all(['一', '二'].map((note) => storeForecast(span, { list: [], note })));
  expect(saved.toSorted()).toEqual(['changed', 'created']);
  expect(await storedForecast(span)).toBeDefined();
  // Counted in the store itself, because `storedForecast` takes the first match and wouldn't show
  // a second one.
  expect(server.backend.store.all('fm_capital_balance_porecast')).toHaveLength(1);
});
