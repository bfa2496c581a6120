/*
 * Covers two planning tools: a forecast computed from an imported workbook, and a department's
 * yearly plan. The forecast needs a simulation type, imported business and a chosen type, in that
 * order, and the test asks for a computation too early twice to see what is missing. The plan
 * passes from one user, who submits it, to another, who confirms it.
 */
import exceljs from 'exceljs';
import { expect, test } from 'vitest';
import { button, goTo, input, said, startClient } from './harness';
import { dialog } from './steps';

const client = startClient();

test('planned business comes from a workbook, and the rents that it would bring are computed', async () => {
  const page = await client.open({ user: 'tangli', path: '/quotationManage/forecastTool' });
  await button(page, '测算').click();
  await said(page, '请导入新业务数据');
  await button(page, '基础设定').click();
  // Within this test the name hides the imported helper, which the next test uses.
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: /新增/ }).first().click();
  // Places count text inputs only, since checkboxes and radio buttons in the same rows would shift
  // them.
  for (const [place, text] of ['稳健', '6', '12'].entries()) {
    await dialog.locator('tbody input:not([type="checkbox"]):not([type="radio"])').nth(place).fill(text);
  }
  await button(dialog, '保存').click();
  await dialog.waitFor({ state: 'detached' });

  const workbook = new exceljs.Workbook();
  // The second heading has to be the name of the type set up above; the amount below it belongs to
  // that type.
  workbook.addWorksheet('Sheet1').addRows([
    ['No.', '稳健'],
    [1, 1_200_000],
  ]);
  const chooser = page.waitForEvent('filechooser');
  await button(page, '导入新业务').click();
  const buffer = Buffer.from(await workbook.xlsx.writeBuffer());
  await (await chooser).setFiles({ name: 'plan.xlsx', mimeType: 'application/vnd.ms-excel', buffer });
  await said(page, '导入成功');

  await button(page, '测算').click();
  await said(page, '请选择模拟类型');
  await input(page, 'senario').click();
  await page.getByTitle('稳健').last().click();
  await page.keyboard.press('Escape');
  await button(page, '测算').click();
  // 1,200,000 at 6 percent a year, repaid in 12 equal monthly rents, comes to about 1,239,357.
  await page.getByText('1,239,').first().waitFor();
  const rows = client.backend.store.all('forecast_amort');
  expect(rows).toHaveLength(13);
  // Every computed row carries the user who started the computation.
  expect(new Set(rows.map(({ content }) => content.formData.receiverId))).toEqual(new Set(['user-tangli']));
});

test('a department gets its plan for the year, which others agree to', async () => {
  const LIST = '/PerformanceAppraisal/DepartmentPlan';
  const page = await client.open({ user: 'tangli', path: LIST });
  const plan = page.getByRole('row', { name: '医疗事业部' }).filter({ visible: true });
  await button(page, '新增').click();
  for (const at of [0, 1, 2, 3]) await plan.getByRole('spinbutton').nth(at).fill('50');
  await button(page, '保存').click();
  await said(page, '保存成功');
  await goTo(page, LIST);
  await button(plan, '编辑').click();
  await dialog(page).getByLabel('客户数').fill('9');
  await button(dialog(page), '保存').click();
  await plan.getByText('9', { exact: true }).waitFor();
  await button(plan, '提交').click();
  await plan.getByText('已提交').waitFor();

  const head = await client.open({ user: 'zhoumin', path: LIST });
  const submitted = head.getByRole('row', { name: '医疗事业部' });
  await button(submitted, '确认').click();
  await submitted.getByText('有效').waitFor();
});
