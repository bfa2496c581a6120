/*
 * Takes one legal fee through its payment: begun, aborted, begun again, approved step by step and
 * answered by the bank. After the main stages it reads the fee itself, since its flag, days and
 * open amount decide whether it can be requested again. The steps share one store and build on
 * each other, so their order matters.
 */
import { need, save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { start, stop } from '@backend/workflow/engine';
import { actingAs, agree } from '@backend/workflow/testing';
import dayjs from 'dayjs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { FEES } from '@/business/litigation/records';
import type { Result } from '@/business/receipts/payments';
import { instructionsOf, PAYMENTS, recordResult } from './payments';

let backend: TestBackend;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.stop());

const now = new Date();
const as = (username: string) => actingAs(backend.store, username, now);
const fee = () => need(backend.store.find(FEES.collectionName, 'agency5fee02')).content.formData;
const begin = (lawFeeUniqueId: string) => need(start(as('zhaolei'), 'LawFeePaymentApply', { lawFeeUniqueId })[0]);
const pass = (username: string, processId: string) => agree(as(username), processId);

test('a legal fee is paid once, into the account of its payee, and owed again when the bank has cancelled that', () => {
  const { store } = backend;
  // The list is refused as a whole. The first fee can be begun alone right after, so it is the
  // second one that is in a process already, and the refusal has left the first untouched.
  expect(() => begin('agency5fee02,agency5fee04')).toThrow('已在付款流程中');
  const first = begin('agency5fee02');
  expect(() => begin('agency5fee02')).toThrow('已在付款流程中');
  stop(as('zhaolei'), first, 'aborted', { id: 'abort', name: '取消' });
  expect(fee()).toMatchObject({ isLawFeeFlow: '0', planCollectDate: '', unCollectAmount: 8000 });

  const { processId } = begin('agency5fee02');
  const { payoutId } = need(store.find('flow_business_record', processId)).content.formData;
  const request = () => need(store.find(PAYMENTS, String(payoutId)));
  const own = instructionsOf(request());
  const change = (fields: object) => save(store, PAYMENTS, withFields(request(), fields));
  const [today, planned] = [0, 10].map((days) => dayjs(now).add(days, 'day').format('YYYY-MM-DD'));
  // Ten days ahead, so that the planned day can be told from the day on which the bank's answer is
  // recorded.
  change({ paymentDate: planned });
  // No fee has this account number, so the approval has to fail until the original instructions
  // are put back.
  change({ bankInstructionsList: own.map((one) => ({ ...one, bankAccountNo: '1' })) });
  expect(() => pass('zhaolei', processId)).toThrow('与法律费用不一致');
  change({ bankInstructionsList: [...own] });
  pass('zhaolei', processId);
  pass('hejun', processId);
  const { postInstructionList } = request().content.formData;
  const [first3 = {}, ...others] = postInstructionList as object[];
  // Only the amount of the first posting is emptied: the message has to name that line.
  change({ postInstructionList: [{ ...first3, rmbValue: '' }, ...others] });
  expect(() => pass('zhaolei', processId)).toThrow('第1条RMB value为空');
  change({ postInstructionList });
  pass('zhaolei', processId);
  pass('wangqiang', processId);
  // The fee counts as paid from the last approval on, before the bank has answered, and with the
  // planned day.
  expect(fee()).toMatchObject({ isLawFeeFlow: '1', unCollectAmount: 0, collectDate: planned });

  const instructionId = String(instructionsOf(request())[0]?.uniqueId);
  const answer = (result: Result) => recordResult(store, { paymentId: request().id, instructionId, result }, { now });
  // A success moves the day of the fee to today; the cancellation after it clears both days and
  // opens the full 8000 again.
  answer('0');
  expect(fee().collectDate).toBe(today);
  answer('2');
  expect(fee()).toMatchObject({ planCollectDate: '', collectDate: '', unCollectAmount: 8000 });
});
