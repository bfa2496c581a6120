/*
 * Tries the rules for lawsuits on a running backend: `write` saves documents through the API as a
 * user would, and the results are read straight from the store. Both tests share one backend that
 * isn't reset between them; the first makes a lawsuit of its own, the second works on case5 and
 * case0. The forms refuse the date that marks a payment, so the tests set it in the store or
 * through `takeFees`.
 */
import { startBackend, type TestBackend } from '@backend/testing';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { AGENCIES, CASES, ENFORCEMENTS, FEES } from '@/business/litigation/records';
import { takeFees } from './feePayments';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const { collectionName: cases } = CASES;

/** Saves a document as its form does; a refusal is answered by its sentence. */
async function write(
  user: string,
  collection: string,
  formData: object,
  id = '',
): Promise<{ id: string; refusal?: string }> {
  // A change is laid over the stored fields, so a test names just what differs.
  const before = id ? backend.store.find(collection, id)?.content.formData : {};
  // With an empty id the second part is an empty string, and the request has no id parameter.
  const path = `/api/contract/document?collectionName=${collection}${id && `&id=${id}`}`;
  const reply = await backend.ask(user, `${id ? 'PUT' : 'POST'} ${path}`, { formData: { ...before, ...formData } });
  const said = (await reply.json()) as { id?: string; message?: string; msg?: string };
  // An accepted save has no `refusal` at all, while a refused one has at least an empty string. So
  // toBeDefined tells the two apart, even without a message.
  return reply.ok ? { id: String(said.id) } : { id, refusal: said.message ?? said.msg ?? '' };
}
/**
 * Pairs of fee type and open amount, such as ['04', 5000].
 */
const feesOf = (litigationUniqueId: string) =>
  backend.store
    .all(FEES.collectionName)
    .filter(({ content }) => content.formData.litigationUniqueId === litigationUniqueId)
    .map(({ content: { formData } }) => [formData.feeType, formData.unCollectAmount]);

test('what lawyers get follows from their engagement, once, and stays from its payment on', async () => {
  const lawsuit = await write('zhaolei', cases, { custId: 'cust1005', isAgent: '1', isSecurityGuard: '1' });
  const litigationUniqueId = lawsuit.id;
  // One amount is a number and the other a text, as forms may send either; both have to end up as
  // numbers.
  const firm = { litigationUniqueId, agency: '衡准律师事务所', lawsuitAgencyFee: 5000, securityAgencyFee: '800.50' };
  const { id } = await write('zhaolei', AGENCIES.collectionName, firm);
  expect(feesOf(litigationUniqueId)).toEqual([
    ['04', 5000],
    ['02', 800.5],
  ]);
  // The engagement is saved again: the lawsuit fee is made anew with 6000, and the one for the
  // preservation goes because its amount is 0.
  await write('zhaolei', AGENCIES.collectionName, { lawsuitAgencyFee: 6000, securityAgencyFee: 0 }, id);
  expect(feesOf(litigationUniqueId)).toEqual([['04', 6000]]);

  const paid = { planCollectDate: '2027-01-01' };
  // The fee came from an engagement, and planCollectDate can't be set by a form, so this is
  // refused.
  expect((await write('zhaolei', FEES.collectionName, paid, `${id}fee04`)).refusal).toBeDefined();
  const fee = backend.store.find(FEES.collectionName, `${id}fee04`);
  // Begins the payment behind the form's back, keeping all other fields.
  if (fee)
    backend.store.put(FEES.collectionName, { ...fee, content: { formData: { ...fee.content.formData, ...paid } } });
  expect((await write('zhaolei', AGENCIES.collectionName, { lawsuitAgencyFee: 1 }, id)).refusal).toContain(
    '已在付款流程中',
  );
  // The remark isn't among the fields that a payment relies on, so it can still be changed.
  expect(await write('zhaolei', AGENCIES.collectionName, { remark: '已签' }, id)).toEqual({ id });
  await write('zhaolei', cases, { isAgent: '0' }, litigationUniqueId);
  // Without lawyers the engagement goes, but its fee is in payment and stays.
  expect(backend.store.find(AGENCIES.collectionName, id)).toBeUndefined();
  expect(feesOf(litigationUniqueId)).toEqual([['04', 6000]]);
});

test('a preservation whose lawyers are being paid stays, and a case is kept by whom it belongs to until it is over', async () => {
  const fee = backend.store.find(FEES.collectionName, 'agency5fee02');
  const formData = { ...fee?.content.formData, planCollectDate: '2027-01-01' };
  if (fee) backend.store.put(FEES.collectionName, { ...fee, content: { formData } });
  expect((await write('zhaolei', cases, { isSecurityGuard: '0' }, 'case5')).refusal).toContain(
    '是否保全字段不可再修改',
  );
  const enforcement = { litigationUniqueId: 'case5', executionFee: 100, courtBank: '澄江商业银行' };
  // A fee of 100 with a bank but no account number couldn't be paid.
  expect((await write('zhaolei', ENFORCEMENTS.collectionName, enforcement)).refusal).toContain('法院账号');
  const { id } = await write('zhaolei', ENFORCEMENTS.collectionName, { ...enforcement, courtBankAcc: '1' });
  // 05 is the type of an enforcement fee; its id is made of the enforcement's id and that type.
  takeFees(backend.store, `${id}fee05`, '2027-01-01');
  expect((await write('zhaolei', ENFORCEMENTS.collectionName, { courtBankAcc: '2' }, id)).refusal).toContain('执行费');
  // One is below 0, the other finer than a cent.
  for (const feeMoney of [-5, 0.001]) {
    const fee = { litigationUniqueId: 'case5', feeMoney };
    expect((await write('zhaolei', FEES.collectionName, fee)).refusal).toContain('精确到分');
  }
  expect((await write('makai', cases, { remark: '' }, 'case5')).refusal).toBeDefined();
  // The debtor is part of what was decided on, so even the keeper of the case can't exchange it.
  expect((await write('zhaolei', cases, { custId: 'cust1001' }, 'case5')).refusal).toBeDefined();
  // The stored state counts and not the one being sent, so a closed case isn't opened by its own
  // form.
  expect((await write('zhaolei', cases, { isCaseOver: '0' }, 'case0')).refusal).toBeDefined();
});
