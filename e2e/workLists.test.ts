/*
 * One task is followed through two sessions, the desk of the user who sent it on and the phone of
 * the agent. It is taken back, handed to the agent, opened there and withdrawn again. Each step
 * starts from the state the one before has left, so none can be moved or left out.
 */
import { expect, test } from 'vitest';
import { button, named, startClient } from './harness';

const client = startClient();

test('work is taken back, handed to an agent, found on the phone and taken back again', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/taskguide/passUnClosedWorkList' });
  const press = (name: string) => button(page, name).first().click();
  const row = (text: string) => page.getByRole('row', { name: text }).filter({ visible: true });
  const goTo = (entry: string) => page.getByRole('menuitem', { name: entry }).click();

  // Sent on by mistake.
  const review = row('江宁安和医院有限公司 年审审批流程');
  await review.getByRole('button', named('追回')).click();
  await page.getByRole('dialog').getByRole('button', named('确定')).click();
  await page.getByText('追回成功').waitFor();
  await press('返回待办任务');
  await row('年审审批流程').waitFor();

  await goTo('事中代理');
  await row('年审审批流程').getByRole('button', named('设置代理')).click();
  // Confirming without an agent is refused; the dialog stays open and the choice is made in it
  // afterwards.
  await page.getByRole('dialog').getByRole('button', named('确定')).click();
  await page.getByText('请选择代理人').last().waitFor();
  await page.getByRole('dialog').getByRole('combobox').click();
  // This dialog opens while the first is still there, so it is addressed by name.
  const users = page.getByRole('dialog', { name: '用户选择' });
  await users.getByRole('textbox', { name: '姓名' }).fill('黄波');
  await users.getByRole('button', named('查询')).click();
  // Once the search is down to one record, the radio button below is unambiguous.
  await users.getByText('共1条记录').waitFor();
  await users.getByRole('radio').check();
  await users.getByRole('button', named('确定')).click();
  await page.getByRole('dialog').getByRole('button', named('确定')).click();
  await page.getByText('设置代理人成功').waitFor();

  // The agent finds it on the phone.
  const phone = await client.open({ user: 'huangbo', phone: true, path: '/taskguide/workList' });
  const card = phone.getByRole('listitem').filter({ visible: true, hasText: '年审审批流程' });
  await card.getByRole('button', { name: '打开' }).click();
  await phone.getByText('年审审批流程 - 年审申请').waitFor();
  // Opening the task and going back must not take it off the agent's list.
  await phone.goBack();
  await card.waitFor();

  await goTo('代理任务');
  const held = row('年审审批流程');
  await held.getByText('黄波').waitFor();
  await held.getByRole('checkbox').check();
  await press('批量代理回收');
  await page.getByRole('dialog').getByRole('button', named('回收')).click();
  await page.getByText('没有由他人代理的任务').waitFor();
  await phone.reload();
  // count() does not wait and would also give 0 while the list is loading, so one of the two texts
  // that end a list has to appear first.
  await phone.getByText('没有更多数据了').or(phone.getByText('暂无数据')).filter({ visible: true }).first().waitFor();
  expect(await card.count()).toBe(0);
});
