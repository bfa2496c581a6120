/*
 * Plays a debt collection through the browser as several users: a call and letters to a customer
 * and its guarantor, then the lawsuit, the judgment and the payment of the law firm. Every page is
 * opened on the one client, so what one user submits turns up in the task list of the next. The
 * tests share the back end's store and must run in the order written. What happened is judged by
 * the texts on the pages, and at the end by the fees in the store as well.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { FEES } from '@/business/litigation/records';
import { button, goTo, input, openTask, said, startClient, TASKS } from './harness';
import { press } from './steps';

const client = startClient();
const DEBTOR = '南京远途冷链物流有限公司';

/** The steps of the task that are done then. */
const save = async (page: Page, done = 1) => {
  // nth counts from 0, so done = 2 waits for the second 已完成. With the default, the label of a step
  // finished before would end the wait at once, though this save was still under way.
  await button(page, '保存').click();
  await page
    .getByText('已完成')
    .nth(done - 1)
    .waitFor();
};
const approve = async (page: Page, operation: string) => {
  // Hidden radios of the same name are dropped before first() chooses, since check() would wait
  // for them in vain.
  await page.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).first().check();
  await press(page, operation);
};
const agree = async (user: string, task: RegExp, operation: string) => {
  const page = await client.open({ user, path: TASKS });
  await openTask(page, task);
  await approve(page, operation);
};

// The chapters of one story: each goes on where the former has ended.
test('a customer who doesn’t pay is called, and gets letters as the guarantor does; the desk tells of both', async () => {
  const collector = await client.open({ user: 'makai', path: '/Collection/CollectionDesk' });
  await button(collector, '发函').click();
  await said(collector, '请先勾选客户');
  await collector.getByRole('row', { name: DEBTOR }).getByRole('radio').check();
  await button(collector, '登记催收').click();
  const call = collector.getByRole('dialog').filter({ visible: true });
  await call.locator('[data-field="traceType"]').getByRole('combobox').click();
  await collector.getByTitle('拒绝还款', { exact: true }).last().click();
  await call.locator('[data-field="traceDetails"] textarea').fill('孟强不再接听电话');
  await button(call, '保存').click();
  await said(collector, /成功/);
  await call.locator('.ant-modal-close').click();
  await collector.getByRole('row', { name: DEBTOR }).getByText('孟强不再接听电话').waitFor();
  // check() does nothing on a radio that is already checked, so this holds whether or not the
  // selection outlived the saving of the call.
  await collector.getByRole('row', { name: DEBTOR }).getByRole('radio').check();
  await button(collector, '发函').click();
  // The start page finds the customer in its address.
  await collector.getByRole('checkbox', { checked: true }).filter({ visible: true }).first().waitFor();
  await button(collector, '发起流程').click();
  const guarantor = collector.getByRole('row', { name: '孟强' }).filter({ visible: true });
  await guarantor.getByRole('checkbox').last().check();
  // The id is matched by its end alone, whatever stands before _address. The address found there
  // is kept, because the refusal of an empty one is tried first and the letter then needs it back.
  const address = guarantor.locator('input[id$="_address"]');
  const known = await address.inputValue();
  await address.fill('');
  await button(collector, '保存').click();
  await said(collector, '孟强: 请填写寄送地址');
  await address.fill(known);
  await button(collector, '保存').click();
  await collector.getByText('已完成').first().waitFor();
  await press(collector, '提交');
  const lawyer = await client.open({ user: 'zhaolei', path: TASKS });
  await openTask(lawyer, /催收函/);
  await approve(lawyer, '批准');
  await openTask(collector, /催收函/);
  await button(collector, '完成此步骤').click();
  await said(collector, /请上传附件/);
  const inputs = collector.locator('input[type=file]');
  for (const at of [0, 1]) {
    // The number in the name keeps the two letters apart: waiting for 催收函1.docx can't be satisfied
    // by 催收函0.docx, which is already on the page.
    const letter = { name: `催收函${at}.docx`, mimeType: 'application/octet-stream', buffer: Buffer.from('催收函') };
    await inputs.nth(at).setInputFiles(letter);
    await collector.getByText(letter.name).first().waitFor();
  }
  await button(collector, '完成此步骤').click();
  await collector.getByText('业务单元完成！').waitFor();
  await approve(collector, '提交');
  await goTo(collector, '/Collection/CollectionDesk');
  await collector.getByText(`已向${DEBTOR}、孟强寄出催收函`).waitFor();
});

test('then the customer is sued, from the application to the judgment, and its lawyers are paid once', async () => {
  const collector = await client.open({ user: 'makai', path: '/Collection/CollectionDesk' });
  await collector.getByRole('row', { name: DEBTOR }).getByRole('radio').check();
  await button(collector, '起诉').click();
  await button(collector, '发起流程').waitFor();
  await collector
    .getByRole('row', { name: DEBTOR })
    .getByRole('radio', { checked: true })
    .filter({ visible: true })
    .waitFor();
  await button(collector, '发起流程').click();
  await collector.getByRole('row', { name: 'F00080005' }).waitFor();
  await collector.locator('[data-field="remark"] textarea').filter({ visible: true }).fill('逾期超过 90 天');
  await save(collector);
  await press(collector, '提交');

  const counsel = await client.open({ user: 'zhaolei', path: TASKS });
  // Both parts must be in the task's name, in either order.
  await openTask(counsel, new RegExp(`诉讼申请.*${DEBTOR}|${DEBTOR}.*诉讼申请`));
  await counsel.getByText('诉讼申请表').filter({ visible: true }).first().click();
  for (const question of ['还在运营吗', '将债权人作为', '将担保人/担保公司作为', '资产保全']) {
    await counsel.getByRole('row', { name: question }).getByRole('combobox').click();
    await counsel.getByTitle('是', { exact: true }).last().click();
  }
  await save(counsel, 2);
  // The first submission is only answered with a dialog asking for the preview; the one after the
  // download goes through.
  await button(counsel, '提交').click();
  await counsel.getByRole('dialog').getByText('请预览 Application Form').waitFor();
  await button(counsel, '知道了').click();
  // The wait for the download begins together with the click; begun after it, a quick download
  // could be missed.
  const [form] = await Promise.all([counsel.waitForEvent('download'), button(counsel, '预览申请表').click()]);
  expect(form.suggestedFilename()).toContain('诉讼申请表');
  await press(counsel, '提交');
  await agree('hejun', /诉讼申请/, '批准');

  await goTo(counsel, '/Lease/LitigationManagement');
  await counsel.getByRole('row', { name: DEBTOR }).first().getByText(DEBTOR).click();
  await counsel.getByText('案件信息').filter({ visible: true }).waitFor();
  for (const field of ['isAgent', 'isSecurityGuard']) {
    await counsel.locator(`[data-field="${field}"]`).getByRole('radio', { name: '是' }).check();
  }
  await button(counsel, '保存').click();
  // Adds one record on a tab of the case. Choices are made first, then the fields are filled in
  // the order they are written, each left with Tab as a user would. It returns once the dialog is
  // gone, since the next call looks for the one dialog of the page and two would make that lookup
  // fail.
  const add = async (panel: string, fields: Record<string, string>, choices: Record<string, string> = {}) => {
    await counsel.getByRole('tab', { name: panel }).click();
    await button(counsel, '新增').click();
    const dialog = counsel.getByRole('dialog');
    for (const [field, option] of Object.entries(choices)) {
      await dialog.locator(`[data-field="${field}"]`).getByRole('combobox').click();
      await counsel.getByTitle(option, { exact: true }).last().click();
    }
    for (const [field, value] of Object.entries(fields)) {
      await input(dialog, field).fill(value);
      await input(dialog, field).press('Tab');
    }
    await button(dialog, '保存').click();
    await dialog.waitFor({ state: 'detached' });
  };
  await add(
    '代理',
    {
      agency: FIRM,
      vendorID: 'V000900',
      eachCost: '20000',
      preserveCost: '5000',
      taxBank: '澄江商业银行',
      taxBankAcc: '6200',
    },
    { litigiousStage: '诉讼' },
  );
  await counsel.getByRole('tab', { name: '法律费用' }).click();
  // Nobody entered this fee on the tab: it comes from eachCost of the agency above, 20000 shown as
  // 20,000.00.
  await counsel.getByRole('row', { name: '20,000.00' }).waitFor();
  const remove = async (panel: string, row: string) => {
    await counsel.getByRole('tab', { name: panel }).click();
    await counsel.getByRole('row', { name: row }).getByRole('checkbox').check();
    await button(counsel, '删除').click();
  };
  await remove('法律费用', '20,000.00');
  await said(counsel, '不能删除');
  await add('立案', {
    fileDate: '2026-12-01',
    court: '鼓楼区人民法院',
    caseNumber: '苏0106民初1号',
    claimAmount: '602600',
  });
  await add('开庭审理', { openDate: '2026-12-20' });
  await remove('立案', '苏0106民初1号');
  await said(counsel, '选中的立案信息不能删除');
  await add(
    '判决',
    { documentNumber: '苏0106民初1号', getJudgmentDate: '2026-12-28', judgmentAmount: '602600' },
    { documentType: '判决书' },
  );
  await counsel.getByRole('row', { name: '602,600.00' }).waitFor();

  await goTo(counsel, '/taskguide/start/LawFeePaymentApply');
  // hasText finds parts of a text too, which works as 5,000.00 isn't contained in 20,000.00. The
  // firm's name keeps out the fees of others.
  for (const amount of ['20,000.00', '5,000.00']) {
    await counsel
      .getByRole('row', { name: FIRM })
      .filter({ hasText: amount, visible: true })
      .getByRole('checkbox')
      .check();
  }
  await button(counsel, '发起流程').click();
  await counsel.getByText('付款金额').filter({ visible: true }).first().waitFor();
  await save(counsel);
  await press(counsel, '提交');
  await agree('hejun', /法律付款/, '批准');
  const posting = await client.open({ user: 'zhaolei', path: TASKS });
  await openTask(posting, PAYMENT);
  await posting.getByText('入账信息').filter({ visible: true }).last().click();
  await posting.getByRole('row', { name: '1221010000' }).first().waitFor();
  await save(posting, 2);
  await press(posting, '提交');
  await agree('wangqiang', PAYMENT, '确认付款');
  const paid = client.backend.store
    .all(FEES.collectionName)
    .filter(({ content }) => content.formData.payeeName === FIRM);
  expect(paid.map(({ content }) => [content.formData.feeMoney, content.formData.unCollectAmount])).toEqual([
    [20_000, 0],
    [5000, 0],
  ]);
  // The 8,000.00 of another payee is awaited first. It shows that the list has loaded; before
  // that, a count of 0 for the firm would prove nothing.
  const unpaid = await client.open({ user: 'zhaolei', path: '/taskguide/start/LawFeePaymentApply' });
  await unpaid.getByRole('row', { name: '8,000.00' }).waitFor();
  expect(await unpaid.getByRole('row', { name: FIRM }).count()).toBe(0);
});
/** The newest stands first. */
const PAYMENT = /法律付款/;
/**
 * PAYMENT and FIRM stand below the tests that use them. That works because the bodies of the tests
 * run after the whole module was evaluated.
 */
const FIRM = '明衡律师事务所';
