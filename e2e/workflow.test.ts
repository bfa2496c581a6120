/*
 * Browser tests of how tasks of a process travel between users: submitting, sending back,
 * approving, asking somebody for advice, and what becomes of an opinion that is typed but not
 * sent. Every user has a page of their own, and a step taken on one page shows up as a task or a
 * message on another. The store of the backend is used to check what was saved and to end a
 * process while somebody still has it open.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, named, openTask, said, startClient, TASKS } from './harness';
import { openStep } from './steps';

const client = startClient();

/**
 * Actions of a task sit in the footer, and a dialog may repeat their names. press and confirm
 * therefore search in separate places: submitting is press followed by confirm, both with 提交.
 */
const press = (page: Page, name: string) => page.locator('footer').getByRole('button', named(name)).click();
const dialog = (page: Page) => page.getByRole('dialog');
const confirm = (page: Page, name: string) => dialog(page).getByRole('button', named(name)).click();

test('a process is started, sent back, comes straight back, and is approved', async () => {
  const zhangwei = await client.open({ user: 'zhangwei', path: '/taskguide/start/sincerityApprovalProcess' });
  await zhangwei.getByLabel('客户名称').fill('苏州澄明医疗器械有限公司');
  await zhangwei.getByLabel('申请事项').fill('诚意金');
  await zhangwei.getByLabel('金额').fill('10000');
  await zhangwei.getByRole('button', named('发起流程')).click();
  await zhangwei.getByText('流程创建成功').waitFor();

  await openTask(zhangwei, '诚意金审批流程');
  // The unit waits until its document was saved.
  await press(zhangwei, '提交');
  await said(zhangwei, '业务单元【申请信息】未完成，请点击页面保存按钮完成此项');
  await zhangwei.getByRole('button', named('保存')).click();
  await zhangwei.getByText('已完成').first().waitFor();
  await press(zhangwei, '提交');
  await confirm(zhangwei, '提交');
  await zhangwei.getByText('提交成功').waitFor();

  const zhoumin = await client.open({ user: 'zhoumin', path: TASKS });
  await openTask(zhoumin, '诚意金审批流程');
  await press(zhoumin, '退回');
  await dialog(zhoumin).getByText('张伟').click();
  await dialog(zhoumin).getByLabel('退档意见').fill('请补充车辆清单');
  // Sent back this way, the task returns to the person picked next, 周敏, as soon as 张伟 submits it
  // again.
  await confirm(zhoumin, '点对点提交');
  await dialog(zhoumin).getByText('周敏').click();
  await confirm(zhoumin, '确定');
  await zhoumin.getByText('退回成功').waitFor();

  await openTask(zhangwei, '诚意金审批流程');
  await zhangwei.getByText('周敏退回：请补充车辆清单').waitFor();
  await press(zhangwei, '提交');
  await confirm(zhangwei, '提交');
  // The message of the first submission may still be on the page, so the last one counts.
  await zhangwei.getByText('提交成功').last().waitFor();

  await openTask(zhoumin, '诚意金审批流程');
  await zhoumin.getByLabel('意见').last().fill('同意放款');
  await zhoumin.getByRole('radio', { name: '同意', exact: true }).check();
  // The form is stored, but the engine hears of the opinion at the second press only.
  await client.fail({ path: '/saveOpinion$', status: 500, times: 1 });
  // The failure is set for one request, so this press ends in the error and no dialog is
  // confirmed. The next press gets through to the dialog.
  await press(zhoumin, '批准');
  await zhoumin.getByText('服务器出现错误').waitFor();
  await press(zhoumin, '批准');
  await confirm(zhoumin, '批准');
  await zhoumin.getByText('批准成功').waitFor();
  // The opinion must have reached the store in spite of the failed first attempt.
  const opinions = client.backend.store.all('_opinion').map(({ content }) => content.formData.opinion);
  expect(opinions).toContain('同意放款');

  await goTo(zhangwei, '/taskguide/passClosedWorkList');
  await zhangwei.getByRole('row', { name: '诚意金审批流程' }).filter({ visible: true }).waitFor();
});

test('whoever decides sees how much it is and says something; whoever is asked sees the question', async () => {
  const zhoumin = await client.open({ user: 'zhoumin', path: TASKS, phone: true });
  const card = zhoumin.getByRole('listitem').filter({ hasText: '年审审批流程' }).first();
  await card.getByRole('button', { name: '打开' }).click();
  await zhoumin.getByText('申请额度').waitFor();
  await zhoumin.getByText('9,600,000.00').filter({ visible: true }).first().waitFor();
  await press(zhoumin, '提交指定人');
  // Passing the task on without an opinion is refused on the phone as well.
  await said(zhoumin, '请在岗位意见中填写意见');

  const lina = await client.open({ user: 'lina', path: TASKS });
  await openTask(lina, '授信审批流程');
  await press(lina, '征询意见');
  await dialog(lina).getByLabel('征询人员').fill('赵磊');
  await lina.getByTitle(/赵磊/).click();
  await dialog(lina).getByLabel('征询问题').fill('抵押是否有效？');
  await confirm(lina, '发送');
  await lina.getByText('征询意见成功').waitFor();

  const zhaolei = await client.open({ user: 'zhaolei', path: TASKS });
  await openTask(zhaolei, '授信审批流程');
  await zhaolei.getByText('李娜征询：抵押是否有效？').waitFor();
  // Somebody ends the case meanwhile.
  const { store } = client.backend;
  // The state is changed directly in the store, so the page of zhaolei still shows a task that can
  // be answered. Spreading the old form data keeps the other fields of the process.
  const ended = store.all('_process').filter(({ content }) => content.formData.key === 'newCreditApproval');
  for (const { id, content } of ended) {
    store.put('_process', { id, content: { formData: { ...content.formData, state: 'closed.terminated' } } });
  }
  await press(zhaolei, '回复');
  await said(zhaolei, '该流程已结束');
  // After the refusal the page leaves the dead task for the work list by itself.
  await zhaolei.waitForURL(/workList/);
});

test('a task that is open already is found again with what was typed there, and else read anew', async () => {
  const page = await client.open({ user: 'zhoumin', path: TASKS });
  const task = page.getByRole('tab', { name: /广州云岭公共交通/ });
  const opinion = page.getByLabel('意见').filter({ visible: true }).last();
  await openTask(page, '年审审批流程');
  // Waiting starts before the click, as a quick response would otherwise be missed. Nothing has
  // been typed yet, so opening the task again must load it anew.
  const reading = page.waitForResponse(/initWorkSpace/);
  await openTask(page, '年审审批流程');
  await reading;
  await opinion.fill('half a sentence');
  // Kept without its "#", so that it can be passed to goTo after the page has moved on.
  const address = new URL(page.url()).hash.slice(1);
  await openTask(page, '年审审批流程');
  // A single tab shows that the open task was reused, and the text that it was not loaded over.
  expect([await opinion.inputValue(), await task.count()]).toEqual(['half a sentence', 1]);
  // The browser's "back" leaves the task as it is, and a link from elsewhere finds it.
  await page.goBack();
  await page.waitForURL(/workList/);
  // Everything from "&history=" on is cut off: "/a?id=1&history=2" becomes "/a?id=1". The link
  // thus differs from the address of the open task and must still lead to it.
  await goTo(page, address.replace(/&history=.*/, ''));
  await expect.poll(() => opinion.inputValue()).toBe('half a sentence');
  expect(await task.count()).toBe(1);
});

test('on a phone the back key asks before an opinion goes', async () => {
  const page = await client.open({ user: 'zhoumin', path: TASKS, phone: true });
  const card = page.getByRole('listitem').filter({ hasText: '年审审批流程' }).first();
  await card.getByRole('button', { name: '打开' }).click();
  await openStep(page, '意见');
  const opinion = page.getByRole('textbox').last();
  await opinion.fill('half a sentence');
  await page.goBack();
  // The first answer stays with the task and must keep the text; the second, below, gives it up.
  await dialog(page).getByRole('button', named('返回')).click();
  expect(await opinion.inputValue()).toBe('half a sentence');
  await page.goBack();
  await button(page, '放弃并继续').click();
  // Detached means gone from the DOM, not merely hidden.
  await opinion.waitFor({ state: 'detached' });
});
