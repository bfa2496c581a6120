/*
 * Drives the accounting pages through a browser as one user and checks what they show after each
 * action. The tests share a single client, and each opens its own page from it. Two of them also
 * use the backend's store directly, to prepare data or to confirm in the books what the page has
 * reported. Messages on the page serve as the sync points: a test waits for one before it goes on
 * or reads the store.
 */
import { entriesIn } from '@backend/business/accounting/entries';
import { trialBalance } from '@backend/business/accounting/rows';
import { verify } from '@backend/business/receipts/flows';
import { flowOf, itemsOf } from '@backend/business/receipts/items';
import dayjs from 'dayjs';
import { Workbook } from 'exceljs';
import { expect, test } from 'vitest';
import { sumOf } from '@/core/money';
import { button, input, named, said, startClient } from './harness';

const client = startClient();
const open = (path: string) => client.open({ user: 'wangqiang', path: `/Accounting/${path}` });

test('entries show their lines, are sent and put into a file, which is taken to finance', async () => {
  const page = await open('entries');
  await page.getByRole('row', { name: '0000000067' }).getByRole('button', { name: '查看' }).click();
  await page.getByRole('dialog').getByText('手续费收入').first().waitFor();
  await page.keyboard.press('Escape');
  await button(page, '发送凭证').click();
  const preview = page.getByRole('dialog');
  await preview.getByRole('row', { name: '0000000067' }).first().waitFor();
  // The wait for the download starts before the click and is awaited after it, otherwise a quick
  // download could fire before anyone listens.
  const sheet = page.waitForEvent('download');
  await button(preview, '导出4411上传文档').click();
  expect((await sheet).suggestedFilename()).toMatch(/^4411上传文档_\d{12}\.xlsx$/);
  await button(preview, '生成上传文档').click();
  await said(page, '生成上传文档成功');
  // The same button is pressed twice on purpose: the second answer, that nothing unsent is left,
  // shows that the first press took all the entries.
  await button(preview, '生成上传文档').click();
  await said(page, '当前没有需要生成上传文档的未发送数据');
  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: '上传文档下载' }).click();
  const file = page.waitForEvent('download');
  await page.getByRole('button', { name: /^voucher_\d{14}\.txt$/ }).click();
  expect((await file).suggestedFilename()).toMatch(/^voucher_/);
});

test('a reversed entry gives its money back to the receipt, and payments aren’t reversed', async () => {
  const { store } = client.backend;
  // Verifying in the store before the page opens provides the 21,600.00 entry that is reversed
  // below.
  verify(store, 'inflow3term1', itemsOf(store, 'inflow3term1'), { now: new Date() });
  const page = await open('reversals');
  await page
    .getByRole('row', { name: /付款凭证/ })
    .first()
    .getByRole('button', { name: '反冲' })
    .click();
  await said(page, 'KZ类型的凭证不能被反冲');
  await page
    .getByRole('row', { name: /21,600\.00/ })
    .getByRole('button', { name: '反冲' })
    .click();
  await page.getByRole('dialog').getByRole('button', named('反冲')).click();
  await said(page, '反冲成功');
  await page
    .getByRole('row', { name: /21,600\.00/ })
    .getByText('已反冲')
    .waitFor();
  // The full amount is open again, so the reversal has undone the verification as well as the
  // booking.
  expect(flowOf(store, 'inflow3term1').unVerifiedAmount).toBe(21_600);
  expect(sumOf(trialBalance(store, '', '9999'), 'ends')).toBe(0);
});

test('what is entered by hand is booked once it balances', async () => {
  const { store } = client.backend;
  // Later counts are relative to this one, so the test doesn't depend on how many entries the
  // store starts with.
  const before = entriesIn(store).length;
  const page = await open('manualEntries');
  await button(page, '新增').click();
  const entry = page.getByRole('dialog').first();
  await input(entry, 'summary').fill('银行手续费');
  // Rows and cells count from zero, and the lines start at row 1. The account picker opens as a
  // further dialog over the entry, hence first() for the entry and last() for the picker.
  const line = async (at: number, side: string, account: string, amount: string) => {
    await button(entry, '新增').click();
    const row = entry.getByRole('row').nth(at);
    await row.getByRole('cell').nth(1).getByRole('combobox').click();
    await page.getByTitle(side, { exact: true }).last().click();
    await row.getByRole('cell').nth(2).getByRole('combobox').click();
    const accounts = page.getByRole('dialog').last();
    await accounts.getByRole('row', { name: account }).getByRole('radio').check();
    await accounts.getByRole('button', named('选择')).click();
    await row.getByRole('cell').nth(4).getByRole('spinbutton').fill(amount);
  };
  await line(1, '借', '605103', '80');
  // One cent short of the 80 on the other side, so even the smallest difference must be refused
  // and leave the store unchanged.
  await line(2, '贷', '100201', '79.99');
  await button(entry, '入账').click();
  await said(page, '借贷不平');
  expect(entriesIn(store).length).toBe(before);
  await entry.getByRole('row').nth(2).getByRole('spinbutton').fill('80');
  await button(entry, '入账').click();
  await said(page, '入账成功');
  await page.getByRole('row', { name: /银行手续费/ }).waitFor();
  // The two lines together count as one entry.
  expect(entriesIn(store).length).toBe(before + 1);

  const workbook = new Workbook();
  const day = dayjs().format('YYYY-MM-DD');
  workbook.addWorksheet('1').addRows([
    ['凭证序号', '入账日期', '借贷', '科目', '金额', '摘要'],
    ...[1, 2].flatMap((number) => [
      [number, day, '借', '660201', number * 10, '审计费'],
      [number, day, '贷', '100201', number * 10, '审计费'],
    ]),
  ]);
  const chooser = page.waitForEvent('filechooser');
  await button(page, '导入').click();
  const buffer = Buffer.from(await workbook.xlsx.writeBuffer());
  await (await chooser).setFiles({ name: 'entries.xlsx', mimeType: 'application/vnd.ms-excel', buffer });
  await said(page, '导入成功');
  expect(entriesIn(store).length).toBe(before + 3);
  // Debits and credits cancel out across the accounts, so the sum stays zero only if every booking
  // balanced.
  expect(sumOf(trialBalance(store, '', '9999'), 'ends')).toBe(0);
});

test('the comparison of last month is made anew, and tells what it consists of', async () => {
  const page = await open('comparison');
  await page
    .getByRole('row', { name: /累计付款.*8,000\.00/ })
    .getByRole('button')
    .last()
    .click();
  await page.getByRole('dialog').getByText('8,000.00').first().waitFor();
  await page.keyboard.press('Escape');
  // Starting anew has to be confirmed in a dialog before it runs.
  await button(page, '重新对账').click();
  await page.getByRole('dialog').getByRole('button', named('确定')).click();
  await said(page, '对账完成');
});
