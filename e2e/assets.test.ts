import { need, save, withFields } from '@backend/store/versions';
import { Workbook } from 'exceljs';
import { test } from 'vitest';
import { button, openTask, said, startClient, TASKS } from './harness';

const client = startClient();
test('an import replaces the impairment of its reporting date, which is the end of a month', async () => {
  const page = await client.open({ user: 'wangqiang', path: '/Assets/Impairment' });
  await button(page, '导入').waitFor();
  const give = async (rows: unknown[][]) => {
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, '导入').click()]);
    const sheet = new Workbook();
    sheet.addWorksheet('1').addRows(rows);
    await chooser.setFiles({
      name: 'x.xlsx',
      mimeType: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
      buffer: Buffer.from(await sheet.xlsx.writeBuffer()),
    });
  };
  const heads = ['客户名称', '借据编号', '剩余本金', '风险分类', '减值比例（%）', '减值金额', '导入人'];
  await give([heads, ['甲', 'FK0001', 100, '正常', 1, 1, '某人']]);
  await said(page, '请先维护报告日期!');
  const day = page.locator('[data-field="reportingdate"] input').filter({ visible: true }).first();
  await day.fill('2026-12-30');
  await day.press('Enter');
  await give([heads, ['甲', 'FK0001', 100, '正常', 1, 1, '某人']]);
  await said(page, '请选择月末!');
  await day.fill('2026-12-31');
  await day.press('Enter');
  await give([heads, ['甲', 'FK0001', 100, '正常', 1, 1, '某人'], ['乙', 'FK0002', 200, '关注', 5, 10, '某人']]);
  await said(page, '已导入2行');
  await give([heads, ['丙', 'FK0001', 100, '正常', 1, 1, '某人']]);
  await said(page, '已导入1行');
  await give([
    ['合同', '金额'],
    ['F0001', 1],
  ]);
  await said(page, '文件中没有本列表的列');
  await give([heads]);
  await page.getByRole('dialog').getByRole('button').last().click();
  await said(page, '已导入0行');
});
const ASSETS = 'assets_recognition_info';
test('the assets of a quarter are classified, not over what a colleague said meanwhile, and approved', async () => {
  const page = await client.open({ user: 'lina', path: '/taskguide/start/assetsRecognitionProcess' });
  await button(page, '发起流程').waitFor();
  await button(page, '发起流程').click();
  await page.getByRole('row', { name: 'FK0006' }).filter({ visible: true }).waitFor();
  await button(page, '完成此步骤').click();
  await said(page, '请认定');
  await button(page, '批量认定').click();
  await said(page, '请先勾选资产');
  await page.locator('thead input[type=checkbox]').filter({ visible: true }).first().check();
  await button(page, '批量认定').click();
  await page.getByRole('dialog').getByRole('combobox').click();
  await page.getByTitle('关注', { exact: true }).last().click();
  const { store } = client.backend;
  const asset = need(store.all(ASSETS).findLast(({ content }) => content.formData.loanNum === 'FK0006'));
  save(store, ASSETS, withFields(asset, { riskResult: '3' }));
  await button(page.getByRole('dialog'), '保存').click();
  await page.getByRole('row', { name: /FK0006 · 风险分类 关注 次级/ }).waitFor();
  await button(page, '以我的为准').click();
  await said(page, '认定成功');
  await button(page, '完成此步骤').click();
  await said(page, '业务单元完成');
  await button(page, '提交').click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /提\s*交/ })
    .click();
  await page.getByText('提交成功').waitFor();
  const cro = await client.open({ user: 'hejun', path: TASKS });
  await openTask(cro, /季度/);
  await cro.getByRole('radio', { name: '同意', exact: true }).filter({ visible: true }).first().check();
  await button(cro, '批准').click();
  await cro
    .getByRole('dialog')
    .getByRole('button', { name: /批\s*准/ })
    .click();
  await cro.getByText('批准成功').waitFor();
  const list = await client.open({ user: 'hejun', path: '/Assets/Recognition' });
  await list.getByRole('row', { name: 'FK0009' }).waitFor();
});
