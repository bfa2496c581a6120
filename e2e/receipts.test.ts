/*
 * Follows incoming money from a bank statement to its end: import, claim against a rent,
 * verification, reversal, and return of what is left over. Users act in the browser, while the
 * store behind the same client is read for checks and also written directly to save repeating
 * steps on the screen. standing() gives three views of one rent, which must move together as the
 * first test goes on. The second test frees a receipt, verifies it again and ends when a deposit
 * refund appears as a task.
 */
import { entriesIn } from '@backend/business/accounting/entries';
import { claim, reverse } from '@backend/business/receipts/flows';
import { flowOf, flowsIn, itemsOf } from '@backend/business/receipts/items';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { BOOKED, PK } from '@/business/accounting/records';
import { AMOUNT_TYPE } from '@/business/receipts/receivables';
import { sumOf } from '@/core/money';
import { button, goTo, input, named, openTask, said, startClient, TASKS } from './harness';
import { refund } from './refunding';

const client = startClient();

const VERIFICATION = '/receiptAndPaymentManage/verificationManage';
const RECEIPTS = '/receiptAndPaymentManage/transactionFlow';

const PARTS = 2808;
/** The rent that lacks 70,200.00: 25 parts of it come with the statement. */
const TERM = { loanId: 'loan5', debtId: 'receivable5term8', amountType: AMOUNT_TYPE.rent };
/**
 * Told apart by the amount alone and read afresh at each call, so the result reflects the latest
 * changes.
 */
const parts = () => flowsIn(client.backend.store).filter(({ transAmount }) => transAmount === PARTS);

/** What has come in for that rent, as receipts, the term and the books say it. */
function standing() {
  const { store } = client.backend;
  // If the term weren't found, the second figure would become NaN and the comparison would fail
  // rather than pass as 0.
  const term = receivableOf(store, TERM.loanId)?.content.debt.find(({ id }) => id === TERM.debtId);
  const flows = parts().map(({ flowid }) => flowid);
  const own = term?.collectItemInfo.filter(({ flowid = '' }) => flows.includes(flowid)) ?? [];
  // Entries name the item they were booked for, not the receipt, so the way from receipt to entry
  // leads through its items.
  const items = new Set(own.map(({ itemId }) => itemId));
  const lines = entriesIn(store)
    .map(({ content }) => content.formData)
    .filter(({ functionName }) => functionName === BOOKED.collected)
    .filter(({ reverseState, bookedFor = '' }) => reverseState === '0' && items.has(bookedFor))
    .flatMap(({ entryList }) => entryList)
    .filter((line) => line.PK === PK.debit);
  // In order: verified on the receipts, collected on the term beyond the 40,000 it had before, and
  // booked. Debit lines alone are summed, as the credit side would count the same money twice;
  // reversed entries were filtered out above.
  return [sumOf(parts(), 'verifiedAmount'), Number(term?.collectedAmount) - 40_000, sumOf(lines, 'amount')];
}

async function statement() {
  const headers = await client.backend.signIn('tangli');
  const response = await fetch(`${client.backend.url}/api/webfs/filedownload?id=statement`, { headers });
  const buffer = Buffer.from(await response.arrayBuffer());
  return { name: 'statement.xlsx', mimeType: 'application/octet-stream', buffer };
}

/**
 * The row is found by part of its name; where several receipts have the same amount, the first
 * visible one is taken.
 */
const actionIn = (page: Page, row: string, name: string) =>
  page.getByRole('row', { name: row }).filter({ visible: true }).first().getByRole('button', { name });

test('a statement is imported, its receipts are claimed and verified, one entry is reversed, and a rest goes back', async () => {
  const page = await client.open({ user: 'wangqiang', path: VERIFICATION });
  const upload = page.locator('input[type=file]').last();
  await upload.setInputFiles(await statement());
  await said(page, /已导入25条流水，以下流水号已存在/);
  // The same file again must add nothing, as its flow numbers are known by now.
  await upload.setInputFiles(await statement());
  await said(page, /已导入0条流水/);
  expect([parts().length, ...standing()]).toEqual([25, 0, 0, 0]);

  // Whoever looks after the customer says what they are for; one on the screen, the others alike.
  const manager = await client.open({ user: 'huangbo', path: RECEIPTS });
  await actionIn(manager, '2,808.00', '认款').click();
  const claiming = manager.getByRole('dialog');
  const amount = claiming.getByLabel('收取金额').first();
  // One cent more than the receipt's balance of 2,808.00, so the claim is refused.
  await amount.fill('2808.01');
  await button(claiming, '确认认款').click();
  await said(manager, '计划收取金额之和不能超过交易余额！');
  await amount.fill('2808');
  await button(claiming, '确认认款').click();
  await said(manager, '操作成功！');
  await claiming.waitFor({ state: 'detached' });
  const { store } = client.backend;
  for (const { flowid, verificationStatus } of parts()) {
    // Status '2' leaves out the receipt just claimed on the screen; the other 24 are claimed
    // directly in the store.
    if (verificationStatus === '2') {
      claim(store, flowid, [{ ...TERM, thisCollectAmount: PARTS }], { now: new Date(), by: 'user-huangbo' });
    }
  }
  // Claiming says what the money is for; nothing is collected or booked by it yet.
  expect(standing()).toEqual([0, 0, 0]);

  // All at once. When the answer is lost, the dialog stays, and the second press books nothing twice.
  await goTo(page, RECEIPTS);
  await page.getByLabel('付款户名').filter({ visible: true }).first().fill('远途冷链');
  await button(page, '查询').click();
  // The twentieth row has to be there before .all() below, which takes what is on the page at that
  // moment and doesn't wait.
  await page.getByRole('row', { name: '2,808.00' }).filter({ visible: true }).nth(19).waitFor();
  for (const box of await page.getByRole('row', { name: '未核销已确认' }).getByRole('checkbox').all())
    await box.check();
  await button(page, '批量核销').click();
  await button(page.getByRole('dialog'), '确定').click();
  // Set just before saving, so that the saving request is the one that is carried out and loses
  // its answer.
  await client.fail({ path: 'mutilfinanceVerification', after: true, drop: true, times: 1 });
  const entering = page.getByRole('dialog', { name: '批量核销确认' });
  await button(entering, '保存').click();
  await page
    .getByText(/连接|网络/)
    .first()
    .waitFor();
  // Twenty receipts were ticked, 20 × 2,808 = 56,160; five of the 25 stay unverified.
  const first = 20 * PARTS;
  expect(standing()).toEqual([first, first, first]);
  await button(entering, '保存').click();
  await said(page, '批量核销确认成功');
  expect(standing()).toEqual([first, first, first]);

  // One was meant for something else: its entry is reversed, and the receipt has its money again.
  await goTo(page, '/Accounting/reversals');
  await actionIn(page, '2,808.00', '反冲').click();
  await page.getByRole('dialog').getByRole('button', named('反冲')).click();
  await said(page, '反冲成功');
  expect(standing()).toEqual([19 * PARTS, 19 * PARTS, 19 * PARTS]);
  // The five that were not ticked, and the one just reversed.
  expect(parts().filter(({ unVerifiedAmount }) => unVerifiedAmount === PARTS)).toHaveLength(6);

  // One brought more than was owed: what is left goes back to the customer.
  const at = { now: new Date(), by: 'user-zhangwei' };
  const tenth = { loanId: 'loan2', debtId: 'receivable2term10', amountType: AMOUNT_TYPE.rent };
  // Of the 429,500 received, 429,000 is claimed, which leaves 500 to dispose of.
  claim(store, 'inflow2term10', [{ ...tenth, thisCollectAmount: 429_000 }], at);
  await goTo(page, RECEIPTS);
  await button(page, '重置').click();
  await button(page, '查询').click();
  await actionIn(page, '429,500.00', '核销确认').click();
  const verifying = page.getByRole('dialog', { name: '核销确认' });
  const lastDay = verifying.locator('.ant-picker-range input').last();
  // An end date this early finds nothing to verify; the reset further down brings the rent back.
  await lastDay.fill('2020-01-01');
  await lastDay.press('Escape');
  await button(verifying, '查询').click();
  await said(page, '未查询到待核销数据！');
  await button(verifying, '重置').click();
  await button(verifying, '查询').click();
  await verifying.getByText('429,000.00').first().waitFor();
  await button(verifying, '核销所选').click();
  await said(page, '请选择需要核销的数据！');
  await verifying.getByLabel('全选').check();
  await button(verifying, '核销所选').click();
  await said(page, '操作成功！');
  await button(verifying, '余额处置').click();
  const disposing = page.getByRole('dialog', { name: '余额处置' });
  // What is returned and what is carried over must together equal the balance of 500 exactly, so
  // 499.99 is refused.
  await disposing.getByLabel('退还金额').fill('499.99');
  await button(disposing, '确认').click();
  await said(page, '退还金额+转下期金额不等于交易余额,请重新维护！');
  await disposing.getByLabel('退还金额').fill('500');
  await button(disposing, '确认').click();
  await said(page, '确认成功!');
  const { verifiedAmount, backAmount, unVerifiedAmount, verificationStatus } = flowOf(store, 'inflow2term10');
  // 429,000 verified and 500 to return use up the 429,500, so 0 is left.
  expect([verifiedAmount, backAmount, unVerifiedAmount, verificationStatus]).toEqual([429_000, 500, 0, '6']);
  await refund(client, { amount: /500\.00/, payer: '广州云岭公共交通有限公司' });
});

test('when nothing is owed on a loan any more, its deposit begins to go back, by whoever looks after the customer', async () => {
  const { store } = client.backend;
  const at = { now: new Date(), by: 'user-wangqiang' };
  const flowid = 'inflow6term11';
  // Read before the reversal, because its fields are spread into the new claim once the receipt is
  // free again.
  const [item] = itemsOf(store, flowid);
  reverse(store, String(item?.itemId), '2027-01-01', at);
  claim(store, flowid, [{ ...item, thisCollectAmount: 106_369.46 }], at);
  // The refund that is under way in the story was given up.
  store.remove('flow_business_record', ['process6']);

  const page = await client.open({ user: 'wangqiang', path: RECEIPTS });
  await input(page, 'custName').fill('苏州安和妇儿医院');
  await button(page, '查询').click();
  await page.getByRole('row', { name: '106,369.46' }).filter({ hasText: '未核销已确认' }).getByRole('checkbox').check();
  await button(page, '批量核销').click();
  await button(page.getByRole('dialog'), '确定').click();
  await button(page.getByRole('dialog', { name: '批量核销确认' }), '保存').click();
  await said(page, '批量核销确认成功');
  const manager = await client.open({ user: 'zhangwei', path: TASKS });
  // Matches whether the task names the process or the customer first.
  await openTask(manager, /保证金退还.*苏州安和|苏州安和.*保证金退还/);
  await manager.getByText('120,000.00').filter({ visible: true }).first().waitFor();
});
