/*
 * Plays a salesperson's work on a phone in one go: a visit is planned in the calendar and turned
 * into a visit record, then a phone call is recorded for an opportunity. The screens are checked
 * as they change, and the store is read once, to count the records that came of the plan.
 */
import { expect, test } from 'vitest';
import { button, goTo, input, said, startClient } from './harness';

const client = startClient();

const CUSTOMER = '苏州澄明医疗器械有限公司';
const HOSPITAL = '南京市云溪医院';

test('on a phone a visit is planned, takes place and is recorded once; an opportunity follows its latest talk', async () => {
  const page = await client.open({ user: 'wutong', phone: true, path: '/market/plan' });
  await button(page, '下个月').tap();
  // Each month has a 15th, so this finds a day whatever the date of the run.
  const day = page.locator('[data-day$="-15"]');
  await day.tap();
  await button(page, '新增').tap();
  await input(page, 'custName').tap();
  await page.getByRole('listitem').filter({ hasText: CUSTOMER }).getByText('选择', { exact: true }).tap();
  await page.locator('[data-field="plan"] textarea').fill('看仓库');
  await button(page, '保存').tap();

  // The locator is evaluated anew at each use, so the same entry can be seen first as not
  // synchronised and later as synchronised.
  const plan = page.locator('details', { hasText: CUSTOMER });
  await plan.getByText('未同步').waitFor();
  expect(await day.getAttribute('aria-label')).toContain(CUSTOMER);
  await button(plan, CUSTOMER).tap();
  await button(page, '转为拜访记录').tap();
  await said(page, '已将销售计划同步到拜访记录');
  await plan.getByText('已同步').waitFor();
  const records = client.backend.store.all('site_visits_record');
  // The record carries the text of the plan. Exactly one may have it: a second would mean that the
  // plan was turned twice.
  expect(records.filter(({ content }) => content.formData.sceneVisitLog === '看仓库')).toHaveLength(1);

  await goTo(page, '/Opportunity/Thrademark');
  await page.getByRole('listitem').filter({ hasText: HOSPITAL }).getByText(HOSPITAL).tap();
  const head = page.locator('header', { has: page.getByRole('heading', { name: HOSPITAL }) });
  await head.getByText('暂缓').waitFor();
  await button(page, '记录电话').tap();
  // The wheel begins with the first word.
  await input(page, 'advanceOpinions').tap();
  // Confirming without a turn takes that first word, which moves the opportunity from 暂缓 to 继续推进
  // below.
  await page.getByText('确定', { exact: true }).tap();
  await page.locator('[data-field="sceneVisitLog"] textarea').fill('院长办公会已同意');
  await button(page, '保存').tap();
  await head.getByText('继续推进').waitFor();
  await page.getByText('院长办公会已同意').waitFor();
});
