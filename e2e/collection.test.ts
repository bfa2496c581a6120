/*
 * Walks through debt collection as different employees see it: notes and reports on a phone,
 * corrections, handing a customer over, letters to manufacturers, a joint check of two customers
 * and a saved workbench. The tests share one client, and each opens its pages as the user whose
 * part it plays. Where two people are involved, the first one's step has to be finished before the
 * second opens a page.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, openTask, said, startClient, TASKS } from './harness';
import { press } from './steps';

const client = startClient();

const CUSTOMER = '苏州澄明医疗器械有限公司';
const OVERDUE = '南京远途冷链物流有限公司';

test('on a phone a collector calls whoever is late, notes what was said, and takes the report along', async () => {
  const page = await client.open({ user: 'xulin', phone: true, path: '/Collection/CollectionDesk' });
  // Hers are those whom nobody collects from yet.
  await page.getByText('共1条记录').waitFor();
  await page.getByText(CUSTOMER).tap();
  const dialog = page.getByRole('dialog').filter({ visible: true });
  // Asked for before anything is saved, the report is refused with a message. The same button
  // gives the file further down, once the note is stored.
  await button(dialog, '催收报告').tap();
  await said(page, '请先点击保存');
  await dialog.locator('[data-field="traceType"] input').tap();
  await page.getByText('确定', { exact: true }).tap();
  await dialog.locator('[data-field="traceDetails"] textarea').fill('向阳说明天付款');
  await button(dialog, '保存').tap();
  await said(page, /成功/);
  // The wait for the download is set up before the tap; the other way round the event could pass
  // before anyone listens.
  const [report] = await Promise.all([page.waitForEvent('download'), button(dialog, '催收报告').tap()]);
  expect(report.suggestedFilename()).toBe(`${CUSTOMER}-催收报告.docx`);
  await dialog.locator('.ant-modal-close').tap();
  // With the dialog closed, the new note has to show on the page behind it.
  await page.getByText('向阳说明天付款').waitFor();
});

test('whoever has written a record puts it right, with the figures of today', async () => {
  const page = await client.open({ user: 'makai', path: '/Collection/CollectionDetail' });
  // Without a customer it has nothing to show.
  await page.getByRole('row', { name: OVERDUE }).getByRole('button', { name: OVERDUE }).click();
  // A locator looks its rows up anew at each use, so the same one also finds the row after it has
  // been changed.
  const rows = page.getByRole('row').filter({ visible: true });
  await rows.filter({ hasText: '谭丽承诺尽快还款' }).waitFor();
  // `count` doesn't wait, so the line above first makes sure that the records are there. Two of
  // them can be changed by this user.
  expect(await button(page, '修改').count()).toBe(2);
  await button(rows.filter({ hasText: '现场仍在正常经营' }), '修改').click();
  const dialog = page.getByRole('dialog').filter({ visible: true });
  await dialog.locator('[data-field="traceDetails"] textarea').fill('冷库照常经营');
  await button(dialog, '保存').click();
  // Text and figure are looked for in the same row, which shows that the corrected record carries
  // the amount.
  await rows.filter({ hasText: '冷库照常经营' }).getByText('602,600.00').waitFor();
});

/**
 * Takes the visible radio, as the page may also hold hidden ones with the same label.
 */
const agree = (page: Page) =>
  page.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).first().check();

test('a customer goes over to another collector once the CRO agrees, and stands at that desk then', async () => {
  const phones = await client.open({ user: 'xulin', path: '/Collection/CollectionDesk' });
  await phones.getByRole('row', { name: CUSTOMER }).getByRole('radio').check();
  await button(phones, '移交').click();
  await button(phones, '发起流程').click();
  await phones.locator('[data-field="transferReason"] textarea').fill('需要上门');
  await phones.locator('[data-field="collectorNew"]').click();
  await phones.getByRole('dialog').getByRole('row', { name: '马凯' }).getByRole('radio').check();
  await button(phones.getByRole('dialog'), '选择').click();
  await button(phones, '保存').click();
  // The step has to be shown as completed before the request is submitted.
  await phones.getByText('已完成').first().waitFor();
  await press(phones, '提交');
  const head = await client.open({ user: 'hejun', path: TASKS });
  await openTask(head, /案件移交/);
  await agree(head);
  await press(head, '批准');
  const visits = await client.open({ user: 'makai', path: '/Collection/CollectionDesk' });
  // The row has to name the new collector on his own desk, so the approval has moved the customer
  // and not just closed the task.
  await visits.getByRole('row', { name: CUSTOMER }).getByText('马凯').waitFor();
});

test('manufacturers get the letter that fits the days late', async () => {
  const page = await client.open({ user: 'zhaolei', path: '/Collection/ManufacturerCollection' });
  // The third isn't late enough.
  await page.getByRole('row', { name: '120,000.00' }).waitFor();
  // Two buttons for three manufacturers. The wait for a row comes first, since a count taken on a
  // table still empty would be 0.
  expect(await page.getByRole('button', { name: '催收律师函' }).count()).toBe(2);
  const [letter] = await Promise.all([
    page.waitForEvent('download'),
    page.getByRole('button', { name: '催收律师函' }).first().click(),
  ]);
  expect(letter.suggestedFilename()).toBe('催收律师函.docx');
});

test('several customers are checked together, each with a report and findings of its own', async () => {
  const page = await client.open({ user: 'makai', path: '/taskguide/start/afterRentCheckProcess' });
  for (const name of [OVERDUE, CUSTOMER]) await page.getByRole('row', { name }).getByRole('checkbox').check();
  await button(page, '发起流程').click();
  const dialog = page.getByRole('dialog');
  for (const [field, choice] of [
    ['checkQuarter', '第四季度'],
    ['checkKind', '保理'],
  ] as const) {
    await dialog.locator(`[data-field="${field}"] .ant-select`).click();
    // Options open outside the dialog, so they are looked for on the whole page. `last` takes the
    // latest match in the document where a title occurs more than once.
    await page.getByTitle(choice, { exact: true }).last().click();
  }
  await button(dialog, '发起流程').click();
  // One document for each customer chosen; the count is polled because they appear only after the
  // process has started.
  await expect.poll(() => button(page, '打开文档').count()).toBe(2);
  await page.getByText('检查信息').first().click();
  // Resolved at each use, so within the loop it means the findings under the customer's tab that
  // is open then.
  const fields = page.locator('[data-field="findings"] textarea').filter({ visible: true });
  for (const [name, state] of [
    [OVERDUE, '冷库照常经营'],
    [CUSTOMER, '仓库库存正常'],
  ] as const) {
    // Each customer is opened, filled in and saved before the next, so that both sets of findings
    // are stored separately.
    await page.getByRole('tab', { name }).last().click();
    await page.locator('[data-field="businessState"] .ant-select').filter({ visible: true }).click();
    await page.getByTitle('正常', { exact: true }).last().click();
    await fields.fill(state);
    await button(page, '保存').click();
    await said(page, /成功/);
  }
  await page.getByText('已完成').first().waitFor();
});

test('what collectors have worked out for a customer is found again', async () => {
  const page = await client.open({ user: 'makai', path: '/Collection/Workbench?id=cust1005' });
  await page.locator('[data-field="situation"] textarea').fill('回款稳定');
  await page.locator('[data-field="plan"] textarea').fill('分四期偿还');
  await button(page, '保存').click();
  await said(page, /成功/);
  // The reload drops what the form holds, so the text found afterwards has to come from what was
  // saved.
  await page.reload();
  // Polled, as the field is there before its value has been read.
  await expect.poll(() => page.locator('[data-field="plan"] textarea').inputValue()).toBe('分四期偿还');
});
