/*
 * Starts drawdowns and the processes around a limit, and compares what the pages show with what
 * the store holds. The tests share one client, so what one of them stores is there for those after
 * it; they work mostly on different limits and find their own records by id or by date. Two of
 * them prepare a limit in the store before a page is opened. Amounts are followed from input to
 * result: into the limit's available amount, and from an imported workbook into the application.
 */
import type { Stored } from '@backend/server/contract';
import { changeInPlace, withFields } from '@backend/store/versions';
import { Workbook } from 'exceljs';
import { expect, test } from 'vitest';
import { button, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/**
 * Reads the released copy of the limit at each call, so it can be polled while an application is
 * submitted or refused.
 */
const availableIn = (limit: string) =>
  client.backend.store.find('limit_credit_info_res', limit)?.content.formData.availableAmount;

test('a customer draws on the own limit by phone; it is used up once, and free again after a refusal', async () => {
  // With two creditors the seller is not settled by the limit and has to be picked in the form.
  // The page is opened afterwards, so it finds both.
  changeInPlace(client.backend.store, 'limit_credit_info', 'limit3b', { creditor: ['cust1007', 'cust1009'] });
  const phone = await client.open({ user: 'partner', phone: true, path: '/taskguide/start/drawdown' });
  // Of two limits one is chosen; for that of a single kind nothing more is asked.
  await phone.getByRole('listitem').filter({ hasText: 'L0004' }).getByRole('button', { name: '选择' }).click();
  // A double click must not start two applications; the amount used up below would show it.
  await button(phone, '发起流程').dblclick();
  await phone.getByText('未完成').click();
  // What is applied for is what is sold.
  await button(phone, '新增').click();
  const receivable = phone.getByRole('dialog');
  await input(receivable, 'ContractNo').fill('TY2026-118');
  await input(receivable, 'FFAmount').fill('1500000.5');
  await button(receivable, '保存').click();
  await receivable.waitFor({ state: 'detached' });
  await input(phone, 'startDate').click();
  await phone.getByText('今天', { exact: true }).click();
  // The limit serves two sellers.
  await phone.getByRole('combobox', { name: '卖方' }).click();
  await phone.getByText('上海拓研医疗设备股份有限公司').last().click();
  await button(phone, '保存').click();
  // Until the contract is there, the step is open and says so.
  await said(phone, '请上传基础合同');
  await phone.getByText('缺 1 项').waitFor();
  await phone.getByRole('button', { name: '打开' }).first().click();
  await phone.getByText('上传附件').click();
  const contract = { name: '基础合同.txt', mimeType: 'text/plain', buffer: Buffer.from('买卖合同') };
  await phone.getByRole('dialog').last().locator('input[type=file]').setInputFiles(contract);
  await phone.getByText('基础合同.txt').waitFor();
  await phone.goBack();
  await phone.getByText('已上传').waitFor();
  // The upload was made inside the step, so the step is saved and its dialog gone before the
  // application itself is saved again.
  await button(phone.getByRole('dialog'), '保存').click();
  await phone.getByRole('dialog').waitFor({ state: 'detached' });
  // What was uploaded is stored with the application, and its task comes back.
  await button(phone, '保存').click();
  await button(phone, '提交').click();
  await phone.getByRole('dialog').getByRole('button', named('提交')).click();
  // The receivable of 1,500,000.50 is taken once from 2,000,000, which leaves 499,999.50. Taken
  // twice it would not fit.
  await expect.poll(() => availableIn('limit3b')).toBe(499_999.5);

  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, /王芳/);
  await operations.getByText('1,500,000.50').first().waitFor();
  await operations.getByText('用款申请', { exact: true }).filter({ visible: true }).first().click();
  await button(operations, 'Credit Report').click();
  await operations.getByRole('dialog').getByText('苏州澄明医疗器械有限公司_授信报告.docx').waitFor();
  await operations.keyboard.press('Escape');
  await operations.getByRole('radio', { name: '不同意' }).check();
  await operations.getByLabel('意见').last().fill('发票已转让给他人');
  await button(operations, '否决').click();
  await operations.getByRole('dialog').getByRole('button', named('否决')).click();
  // The refusal gives the whole amount back, so the limit stands at 2,000,000 again.
  await expect.poll(() => availableIn('limit3b')).toBe(2_000_000);
});

test('the contracts that secure a limit are drawn up from its guarantees, each with its document', async () => {
  const { store } = client.backend;
  const limit = store.find('limit_credit_info_res', 'limit10') as Stored;
  const guarantees = limit.content.formData.guarantees as object[];
  const added = { guarantorId: 'cust1001', guarantorName: '江宁安和医院有限公司', guaranteeType: '1' };
  // Puts a released copy in place that keeps the existing guarantees and gains one. The process
  // draws up a contract for each, and the added one becomes F0010G02.
  store.releases.put('limit_credit_info_res', withFields(limit, { guarantees: [...guarantees, added] }));

  const legal = await client.open({ user: 'zhaolei', path: '/taskguide/start/contractAccessoryProcess' });
  await legal.getByRole('row', { name: /L0010/ }).getByRole('radio').check();
  await button(legal, '发起流程').click();
  await legal.getByRole('row', { name: /F0010G02.*合同文件/ }).waitFor();
  await button(legal, '保存').click();
  const row = legal.getByRole('row', { name: /江宁安和医院/ }).filter({ visible: true });
  await row.getByRole('combobox', { name: '决议方式' }).click();
  await legal.getByTitle('董事会决议').click();
  // The row has to show the chosen form of resolution before the step is completed, since the
  // document is written accordingly.
  await legal.getByRole('row', { name: /江宁安和医院.*董事会决议/ }).waitFor();
  await button(legal, '完成此步骤').click();

  const contract = legal.getByRole('row', { name: /F0010G02/ }).filter({ visible: true });
  await contract.getByText('合同文件').waitFor();
  // The preview writes the document and offers it as a download. Its name contains the resolution
  // chosen in the step before.
  const [file] = await Promise.all([legal.waitForEvent('download'), button(contract, '合同预览').click()]);
  expect(file.suggestedFilename()).toBe('F0010G02_董事会决议（单笔）.pdf');
  // The note 合同文件 marks a contract whose document is not written yet, so it goes away with the
  // preview.
  await contract.getByText('合同文件').waitFor({ state: 'detached' });
  // The others are written when the step is completed.
  await button(legal, '完成此步骤').click();
  await legal.getByText('已完成').nth(2).waitFor();
  await button(legal, '提交').click();
  await legal.getByRole('dialog').getByRole('button', named('提交')).click();
  await legal.getByText('提交成功').waitFor();

  const check = await client.open({ user: 'gaofei', path: TASKS });
  await openTask(check, /担保合同签订/);
  await button(check, '批准').click();
  await check.getByRole('dialog').getByRole('button', named('批准')).click();
  await check.getByText('批准成功').waitFor();

  const seals = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(seals, /担保合同签订/);
  await button(seals, '保存').click();
  await seals.getByRole('radio', { name: '同意', exact: true }).check();
  // The order of the codes matters: the message names the first contract without a sealed copy,
  // F0010G01, and F0010G02 once that one is signed.
  for (const code of ['F0010G01', 'F0010G02']) {
    const sealed = seals.getByRole('row', { name: new RegExp(code) }).filter({ visible: true });
    // Nothing goes on without the sealed copy; the parties take their time.
    await button(seals, '提交').click();
    await seals.getByRole('dialog').getByText(`请上传${code}的盖章版合同!`).waitFor();
    await button(seals, '知道了').click();
    await button(sealed, '电子签章').click();
    await button(sealed, '同步签署状态').click();
    await said(seals, '等待各方签署');
    // The first request for the state finds the parties still signing, the second one finds them
    // done, and the note about signatures leaves the row.
    await button(sealed, '同步签署状态').click();
    await sealed.getByText('各方签字').waitFor({ state: 'detached' });
  }
  await button(seals, '提交').click();
  await seals.getByRole('dialog').getByRole('button', named('提交')).click();
  await seals.getByText('提交成功').waitFor();
  const [list] = client.backend.store
    .all('contract_accessory_list_res')
    .filter(({ content }) => content.formData.creditUniqueId === 'limit10');
  // toMatchObject() also compares the length of an array, so there must be these two contracts in
  // this order. The guarantee added above has no amount of its own, yet 3,000,000 is stored with
  // its contract.
  expect(list?.content.formData.contractList).toMatchObject([
    { contractCode: 'F0010G01' },
    { contractCode: 'F0010G02', guaranteeAmount: 3_000_000 },
  ]);
});

test('a new search ends the choice of a limit, and takes the only one that it finds', async () => {
  const page = await client.open({ user: 'huangbo', path: '/taskguide/start/drawdown' });
  // Looks up the row anew each time, as the search and the reset replace the rows.
  const limit = (code: string) => page.getByRole('row', { name: code }).getByRole('radio');
  await limit('L0005').check();
  await input(page, 'limitCode').fill('L0003');
  await button(page, '查询').click();
  // L0003 is checked without a click: being the only result, it is chosen by the page, and L0005
  // from before no longer counts.
  await expect.poll(() => limit('L0003').isChecked()).toBe(true);
  // It serves two kinds of business. Of two clicks the second one falls beside the dialog that asks for the kind.
  await button(page, '发起流程').dblclick();
  await page.getByRole('dialog').getByText('业务种类').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await button(page, '重置').click();
  await limit('L0005').waitFor();
  // The reset brings the whole list back but no choice with it, so the process can't be started.
  await button(page, '发起流程').click();
  await said(page, '请先选择一条额度信息');
});

test('a payment goes on once each of its conditions is met and proved', async () => {
  const page = await client.open({ user: 'chenjing', path: '/taskguide/start/paymentTermsFulfilled' });
  // The name of a row is made of the texts of its cells with spaces between them, so the pattern
  // reaches from the code into the next cell.
  await page
    .getByRole('row', { name: /F00070003 3/ })
    .getByRole('radio')
    .check();
  await button(page, '发起流程').click();
  const rows = page.getByRole('row', { name: '上传附件' });
  // all() returns what is there at that moment, so the conditions have to be loaded before the
  // loops below go over them.
  await rows.first().waitFor();
  await page.getByText('800,000.00').first().waitFor();
  await page.getByRole('radio', { name: '同意', exact: true }).check();
  await button(page, '保存').click();
  // The save checks two things in turn: first that each condition is marked as met, then that each
  // has its proof attached.
  await said(page, 'check列未完成!');
  for (const row of await rows.all()) await row.getByRole('radio', { name: '是' }).check();
  await button(page, '保存').click();
  await said(page, '请上传附件!');
  for (const row of await rows.all()) {
    await button(row, '上传附件').click();
    const proof = { name: '登记证明.txt', mimeType: 'text/plain', buffer: Buffer.from('已登记') };
    await page.getByRole('dialog').locator('input[type=file]').setInputFiles(proof);
    await page.getByRole('dialog').getByText('登记证明').first().waitFor();
    await page.keyboard.press('Escape');
    // Waiting for the row itself to change makes sure that the proof belongs to this condition
    // before the next one is opened.
    await row.getByText('已上传').waitFor();
  }
  await button(page, '保存').click();
  await page.getByText('已完成').first().waitFor();
  await button(page, '提交').click();
  await page.getByRole('dialog').getByRole('button', named('提交')).click();
  await page.getByText('提交成功').waitFor();

  const check = await client.open({ user: 'gaofei', path: TASKS });
  await openTask(check, /付款条件落实/);
  await check.getByText('已上传').first().waitFor();
});

test('receivables come in the workbook that is offered, as a whole or not at all, and are what is applied for', async () => {
  const page = await client.open({ user: 'huangbo', path: '/taskguide/start/drawdown' });
  await page.getByRole('row', { name: 'L0004' }).getByRole('radio').check();
  await button(page, '发起流程').click();
  const [file] = await Promise.all([page.waitForEvent('download'), button(page, '下载模板').click()]);
  const offered = await new Workbook().xlsx.readFile(await file.path());
  const heads = offered.worksheets[0]?.getRow(1).values;
  // ExcelJS counts cells from 1, so the first entry of the values is empty. The slice in bring()
  // drops it before the heads are written into a new workbook.
  expect(heads).toEqual([undefined, '合同编号', '发票号码', '开票日期', '发票金额', '到期日']);
  // Builds a workbook with the heads of the offered template and imports it. The wait for the file
  // chooser starts together with the click, so that its event isn't missed.
  const bring = async (...rows: unknown[][]) => {
    const book = new Workbook();
    book.addWorksheet('应收账款').addRows([(heads as unknown[]).slice(1), ...rows]);
    const buffer = Buffer.from(await book.xlsx.writeBuffer());
    const mimeType = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, '导入').click()]);
    await chooser.setFiles({ name: '应收账款.xlsx', mimeType, buffer });
  };
  // The second row has no contract number. The whole file is refused for it, and the table stays
  // empty although the first row is complete.
  await bring(['TY2026-118', '04210032', '', 100], [undefined, '04210033', '', 200]);
  await said(page, '请确认导入模板的合同编号全部存在!');
  await page.getByText('暂无数据').first().waitFor();
  await bring(['TY2026-118', '04210032', '', 100], ['TY2026-118', '04210033', '', 200.5]);
  await said(page, '已导入: 2');
  // The discount counts as a percentage: 100 + 200.5 gives 300.5 applied for, and 98 % of that,
  // 294.49, is what the transfer comes to.
  await input(page, 'discount').fill('2');
  await page.getByRole('combobox', { name: '卖方' }).click();
  await page.getByText('上海拓研医疗设备股份有限公司').last().click();
  await input(page, 'startDate').fill('2099-01-15');
  await input(page, 'startDate').press('Enter');
  await button(page, '保存').click();
  await said(page, '保存成功');
  const drawn = client.backend.store.all('contract_main_info').map(({ content }) => content.formData);
  // The start date in 2099 tells this application from the others in the store. The planned
  // payment is the full 300.5, without the discount.
  expect(drawn.find(({ startDate }) => startDate === '2099-01-15')).toMatchObject({
    applicationAmount: 300.5,
    accountsReceivableTransfer: 294.49,
    grantPlan: [{ payAmount: 300.5 }],
    accountsReceivableListThird3: [{ invoiceNo: '04210032' }, { invoiceNo: '04210033', FFAmount: 200.5 }],
  });
});
