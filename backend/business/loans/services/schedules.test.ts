/*
 * Runs the schedule calls against a backend started once for all tests, with its clock held at 20
 * May 2026. Requests go over HTTP through call, or through press where an action needs a key of
 * its own; some tests also reach into the store or use the functions directly. Data and sign-in
 * are shared: what one test stores is there for the next, and headers holds whoever signed in
 * last. Two tests therefore undo part of what they did when they finish.
 */
import { importSchedule } from '@backend/business/schedules/importing';
import { scheduleSheet, withPaid } from '@backend/business/schedules/sheets';
import { scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { save, withFields } from '@backend/store/versions';
import { startBackend, type TestBackend } from '@backend/testing';
import { stop } from '@backend/workflow/engine';
import { itemsOf, type WorkItem } from '@backend/workflow/records';
import { actingAs } from '@backend/workflow/testing';
import { Workbook, type Worksheet } from 'exceljs';
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest';
import type { OverdueLine } from '@/business/schedules/overdue';
import {
  type FinancingSchedule,
  isRent,
  type RentSchedule,
  type ScheduleDocument,
  type ScheduleReply,
} from '@/business/schedules/records';
import type { AgreedRow } from '@/business/schedules/terms';
import { roundTo, sumOf } from '@/core/money';
import { ADJUSTMENTS } from '../adjustedSchedules';
import { adjustmentOf } from '../testing';

let backend: TestBackend;
let headers: Record<string, string>;
beforeAll(async () => {
  // Months count from zero here, so 4 is May.
  backend = await startBackend({ now: () => new Date(2026, 4, 20) });
  headers = await backend.signIn('zhangwei');
});
afterAll(() => backend.stop());

/**
 * The status isn't looked at: a refusal comes back as its parsed body, which the tests then
 * compare. An empty answer gives undefined.
 */
async function call<T>(request: string, body?: unknown, more?: Record<string, string>): Promise<T> {
  const [method = '', path] = request.split(' ');
  const init = {
    method,
    headers: { ...headers, ...more },
    body: body === undefined ? undefined : JSON.stringify(body),
  };
  const text = await (await fetch(backend.url + path, init)).text();
  return (text ? JSON.parse(text) : undefined) as T;
}
/**
 * Counted across all tests, so that no two presses share a key and a repeated request, such as
 * createRent, is a new press each time.
 */
let presses = 0;
const press = <T>(request: string, body?: unknown) =>
  call<T>(request, body, { 'Idempotency-Key': `press ${++presses}` });

/**
 * Goes behind a path as it stands; where the id is a query parameter, its question mark is
 * replaced by an ampersand.
 */
const quotation = 'quotation1010?collectionName=quotation_collection';

test('a schedule follows its quotation: from saved rows, at a press, and into a release', async () => {
  const rents = (reply: ScheduleReply) =>
    reply.rentCells?.filter(({ term }) => term > 0).map((cell) => cell.currentRent);
  const first = await call<RentSchedule>('GET /api/rent/queryRentById/quotation1010');
  expect(rents(first)?.slice(-2)).toEqual([547_513.29, 547_513.33]);
  // Sent through call, and so without a key, the request gets a message and no schedule.
  expect(await call(`GET /api/rent/createRent/${quotation}`)).toMatchObject({
    message: expect.stringContaining('手动'),
  });

  const algTemplate = '11';
  const { content } = await call<{ content: { formData: object } }>(
    `GET /api/rent/document/id?id=${quotation.replace('?', '&')}`,
  );
  // The form data goes back whole, as it was read, with one field changed.
  await press(`PUT /api/rent/document?id=${quotation.replace('?', '&')}`, {
    formData: { ...content.formData, algTemplate },
  });
  // Far too much for a term: the rows are saved all the same, and only making the schedule refuses
  // them, naming the principal of term 2. The next save replaces them.
  const rows = [{ startTerm: 1, endTerm: 11, agreedRent: 6_000_001 }];
  await press(`POST /api/rent/saveAgreedRepayMent/${quotation}`, rows);
  const refused = await press<ScheduleReply>(`GET /api/rent/createRent/${quotation}`);
  expect(refused).toEqual({ message: expect.stringContaining('第2期本金') });

  await press(`POST /api/rent/saveAgreedRepayMent/${quotation}`, [{ startTerm: 1, endTerm: 11, agreedRent: 400_000 }]);
  const second = await press<RentSchedule>(`GET /api/rent/createRent/${quotation}`);
  expect(rents(second)?.slice(0, 2)).toEqual([400_000, 400_000]);
  // A schedule that is made anew keeps the ids of its rows.
  expect(second.rentCells.map(({ id }) => id)).toEqual(first.rentCells.map(({ id }) => id));

  const released = await press<{ commitId: string }>(
    `PUT /api/rent/document/release?id=${quotation.replace('?', '&')}`,
    {},
  );
  const commit = `quotationCommitId=${released.commitId}`;
  const kept = await call<ScheduleDocument>(`GET /api/rent/queryRentByQuotation/quotation1010?${commit}`);
  // Limits take over what it yields.
  expect(backend.store.find('quotation_collection_res', 'quotation1010')?.content.formData).toMatchObject({
    xirr: roundTo(second.profit?.xirr),
  });
  expect([released.commitId, kept.status, rents(kept.content.rentSchedule)]).toEqual([
    'quotation1010_2',
    'RELEASE',
    rents(second),
  ]);

  // Once its amount is another one, it says so until its schedule is made anew, and doesn't go out.
  const changed = backend.store.find('quotation_collection', 'quotation1010');
  if (!changed) throw new Error('the quotation has gone');
  // Written straight to the store, so that the amount changes while the schedule stays as it was.
  save(backend.store, 'quotation_collection', withFields(changed, { principal: 5_000_000 }));
  const read = () => call<RentSchedule>('GET /api/rent/queryRentById/quotation1010');
  expect((await read()).outdated).toContain('重新生成');
  save(backend.store, 'quotation_collection', withFields(changed, { principal: 5_000_000, algTemplate: '9' }));
  const release = `PUT /api/rent/document/release?id=${quotation.replace('?', '&')}`;
  expect(await press(release, {})).toMatchObject({ message: expect.stringContaining('本金合计') });
});

test('a schedule that was downloaded can be changed and imported by the adjustment of its loan, but for what was paid', async () => {
  const place = 'loan4?collectionName=contract_loan_info';
  const adjustment = adjustmentOf(backend, { loanId: 'loan4', adjDate: '2026-05-20' });
  // Its contract has one adjustment at a time.
  const process = backend.store.all('flow_business_record').at(-1)?.id ?? '';
  // The next test adjusts the same loan, and would meet this process if it stayed.
  onTestFinished(() => void backend.store.remove('flow_business_record', [process]));
  const before = await call<RentSchedule>('GET /api/rent/queryRentById/loan4');
  const download = await fetch(`${backend.url}/api/rent/downLoadRent/${place}`, { headers });
  const sheet = new Workbook();
  await sheet.xlsx.load(await download.arrayBuffer());
  // The workbook is loaded once and each change stays in it: the third sending still has what the
  // second changed.
  const send = async (change: (rows: Worksheet) => void) => {
    const [rows] = sheet.worksheets;
    if (rows) change(rows);
    const body = new FormData();
    body.set('file', new File([await sheet.xlsx.writeBuffer()], 'rents.xlsx'));
    // Only the token is passed on, as fetch has to set the content type itself, with the boundary
    // of the form.
    const { token = '' } = headers;
    const reply = await fetch(`${backend.url}/api/rent/contractAdjImportRent/${adjustment}`, {
      method: 'POST',
      headers: { token },
      body,
    });
    const { data, ...told } = (await reply.json()) as { data?: { response: RentSchedule } };
    return { ...told, data: data?.response };
  };
  expect((await send(() => undefined)).data?.rentCells).toEqual(before.rentCells);
  // Rows: the head, the loan day, the fee, four rents.
  const moved = await send((rows) => {
    // Row 4 is the first rent. Its principal drops to 200,000 and no other term takes up the
    // difference, so the import is refused over the unpaid principal.
    rows.getCell('D4').value = 200_000;
    rows.getCell('C4').value = null;
  });
  expect(moved).toMatchObject({ code: 50001, message: expect.stringContaining('未还本金') });
  const settled = await send((rows) => {
    // The last rent takes what the first gave up, which keeps the sum of the principals: had term
    // 1 been 500,000, row 7 would get 300,000 more. Index 2 is term 1, behind the loan day and the
    // fee.
    rows.getCell('D7').value = Number(rows.getCell('D7').value) + (before.rentCells[2]?.principal ?? 0) - 200_000;
    rows.getCell('C7').value = null;
  });
  expect(settled.data?.rentCells[2]).toMatchObject({ id: 'receivable4term1', principal: 200_000 });
  expect(settled.data?.profit?.xirr).toBeGreaterThan(6.6);
});

test('a workbook counts no more when the work was given up while it was read', async () => {
  const { store } = backend;
  const adjustment = adjustmentOf(backend, { loanId: 'loan4', adjDate: '2026-05-20' });
  const { user } = actingAs(store, 'zhangwei');
  const sheet = await scheduleSheet(
    { store, headers: {} },
    scheduleDocumentOf(store, 'loan4')?.content.rentSchedule.rentCells ?? [],
  );
  const body = new FormData();
  body.set('file', new File([new Uint8Array(sheet)], 'rents.xlsx'));
  const sent = new Request(backend.url, { method: 'POST', body });
  const asked = {
    ...{ store, internals: { store }, user, params: { id: adjustment }, raw: Buffer.from(await sent.arrayBuffer()) },
    headers: { 'content-type': sent.headers.get('content-type') },
  };
  // Not awaited: stop below has to run while the workbook is still being read. Were the right to
  // change it asked for only at the start, this would end in 'written'.
  const importing = importSchedule(asked as never, () => 'written', ADJUSTMENTS);
  const process = store.all('flow_business_record').at(-1)?.id ?? '';
  stop(actingAs(store, 'zhangwei'), itemsOf(store, process)[0] as WorkItem, 'aborted', { id: 'abort', name: '' });
  await expect(importing).rejects.toMatchObject({ status: 403 });
});

test('neither the day nor the amount of a paid term changes, nor what was due before an adjustment', () => {
  const paid = { id: 'paid', term: 1, payStatus: '1', payDate: '2026-03-10', principal: 100, payer: 'cust1' };
  const open = { id: 'open', term: 2, payStatus: '0', payDate: '2026-04-10', principal: 100 };
  const late = { ...open, payDate: '2026-05-10' };
  // The paid status comes from what is stored, though the imported row says unpaid. Without a
  // date, the open term may move from 10 April to 10 May.
  expect(withPaid([{ ...paid, payStatus: '0' }, late], [paid, open])).toEqual([paid, late]);
  // With an adjustment on 20 April, the term of 10 April was due before it, and moving it throws.
  expect(() => withPaid([paid, late], [paid, open], '2026-04-20')).toThrow();
  expect(() => withPaid([{ ...paid, payDate: '2026-03-11' }, open], [paid, open])).toThrow();
});

test('the firm repays what it has borrowed on the agreed days, or all at the end', async () => {
  const others = headers;
  headers = await backend.signIn('wangqiang');
  onTestFinished(() => {
    headers = others;
  });
  const [startDate, dueDate] = ['2026-01-01', '2026-06-30'];
  const formData = { financingAmount: 6_400_000, annualInterestRate: 3.6, startDate, dueDate };
  backend.store.put('financing_contract_info', { id: 'fincontract', content: { formData } });
  const place = 'fincontract?collectionName=financing_contract_info';
  const rents = async () => {
    const plan = await press<ScheduleDocument<FinancingSchedule>>(
      `GET /api/financing/createRepaymentPlan/${place}&calStage=0`,
    );
    return plan.content.rentSchedule.rentCell.filter(isRent).map((cell) => cell.currentRent);
  };
  // All at the end: 6,400,000 at 3.6 % for 180 of 360 days makes 115,200 of interest.
  expect(await rents()).toEqual([6_515_200]);
  await press(`POST /api/financing/saveAgreedRepayMentFactor/${place}`, [
    { payDate: '2026-04-01', agreedPrincipal: 3_200_000 },
    { payDate: dueDate, agreedPrincipal: 3_200_000 },
  ]);
  // The first 90 days cost 57,600 on 6,400,000, the other 90 only 28,800 on the 3,200,000 left;
  // each is added to a principal of 3,200,000.
  expect(await rents()).toEqual([3_257_600, 3_228_800]);
});

test('an adjustment keeps the terms before it and spreads the rest as agreed', async () => {
  headers = await backend.signIn('zhangwei');
  const adjust = adjustmentOf(backend, { loanId: 'loan2', adjDate: '2026-05-25' });
  const rows = await press<AgreedRow[]>(`POST /api/rent/getContractAdjAgreedRepayMentList/${adjust}`);
  const fixed = rows.filter(({ payStatus }) => payStatus === '1').length;
  // The paid terms go back untouched, or the save would be refused as it is for the spoilt rows.
  const changed = rows.map((row, at) => (at < fixed ? row : { ...row, agreedPrincipal: 0 }));
  const spoilt = rows.map((row) => ({ ...row, agreedPrincipal: 0 }));
  expect(await press(`POST /api/rent/saveContractAdjAgreedRepayMent/${adjust}`, spoilt)).toHaveProperty('message');
  expect(await press(`POST /api/rent/saveContractAdjAgreedRepayMent/${adjust}`, changed)).toEqual({});
  const { content } = await press<ScheduleDocument>(`GET /api/rent/contractAdjCreateRent/${adjust}`);
  const principals = content.rentSchedule.rentCells.filter(isRent).map(({ principal }) => principal);
  // With 3 paid terms, say: three times 400,000, twenty zeros, and 8,400,000 in the last term.
  // That one takes all that is left although 0 was agreed for it, and the sum stays 9,600,000.
  expect(principals).toEqual([...Array(fixed).fill(400_000), ...Array(23 - fixed).fill(0), 400_000 * (24 - fixed)]);
  // Nothing is repaid until the end, so that its interest is that of the first open term.
  const interests = content.rentSchedule.rentCells.filter(isRent).map(({ interest }) => interest);
  // Only rents are in the list, so the index fixed is that of the first open term.
  expect(interests.at(-1)).toBe(interests[fixed]);
});

test('late rents and what they cost on a day', async () => {
  const late = await call<OverdueLine[]>(
    'GET /api/rent/overdue/overdueCalculate?contractId=contract5&planOverdueDate=2026-05-20',
  );
  expect([sumOf(late, 'overduePayment'), sumOf(late, 'planOverdueInterest')]).toEqual([397_200, 9075]);
  // The second call must come to the same sums as the lines of the first. Counted back from 20
  // May, 95 days lead to 14 February.
  const sums = { overdueRent: 397_200, overdueInterest: 9075, overdueDays: 95 };
  expect(await call('GET /api/contract/packageOverdueInfo?id=contract5&ldrId=')).toEqual(sums);
});
