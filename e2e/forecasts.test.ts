import exceljs from 'exceljs';
import { expect, test } from 'vitest';
import { button, input, said, startClient } from './harness';

const client = startClient();

test('planned business comes from a workbook, and the rents that it would bring are computed', async () => {
  const page = await client.open({ user: 'tangli', path: '/quotationManage/forecastTool' });
  await button(page, '测算').click();
  await said(page, '请导入新业务数据');
  await button(page, '基础设定').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: /新增/ }).first().click();
  for (const [place, text] of ['稳健', '6', '12'].entries()) {
    await dialog.locator('tbody input:not([type="checkbox"]):not([type="radio"])').nth(place).fill(text);
  }
  await button(dialog, '保存').click();
  await dialog.waitFor({ state: 'detached' });

  const workbook = new exceljs.Workbook();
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
  await page.getByText('1,239,').first().waitFor();
  const rows = client.backend.store.all('forecast_amort');
  expect(rows).toHaveLength(13);
  expect(new Set(rows.map(({ content }) => content.formData.receiverId))).toEqual(new Set(['user-tangli']));
});
