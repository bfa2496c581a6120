/*
 * Takes a drawdown from acceptance to payment, and two supplementary agreements to a refusal and
 * an approval. Users hand the task on by submitting or approving, and the next one opens it from
 * the task list. The store is read through small functions, so that each check sees its state at
 * that moment. Several steps are first tried too early, to show that the message about what is
 * lacking appears, and then done properly. The last two tests start from the same contract, the
 * second after the first has put it back as it was.
 */
import { expect, test } from 'vitest';
import { button, input, named, openTask, said, startClient, TASKS } from './harness';

const client = startClient();

/**
 * A PDF in name, type and header alone; that is enough for the uploads here, which are checked by
 * their names.
 */
const scan = (name: string) => ({
  name: `${name}.pdf`,
  mimeType: 'application/pdf',
  buffer: Buffer.from('%PDF-1.4'),
});

test('a drawdown is accepted, its contracts are drawn up, signed and filed before the payment is approved', async () => {
  const { store } = client.backend;
  // Presses the button, confirms by the button of the same name in the dialog, and waits for the
  // message, such as 批准成功 for 批准. The wait matters, since the next user looks for the task right
  // afterwards.
  const sendOn = async (page: Awaited<ReturnType<typeof client.open>>, how: string) => {
    await button(page, how).click();
    await page.getByRole('dialog').getByRole('button', named(how)).click();
    await page.getByText(`${how}成功`).waitFor();
  };

  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, /朗川/);
  // The terms are those of the limit's quotation: four quarters at 6.6 %. Charges and deposits have buttons of their own.
  const charges = operations.locator('.ant-collapse-item', { hasText: '费用类型' }).filter({ visible: true });
  await button(charges, '新增').click();
  await charges.getByRole('combobox').first().click();
  await operations.getByTitle('保理费').click();
  await charges.getByRole('spinbutton').first().fill('0.1');
  await button(operations, '确认受理').click();
  await said(operations, '已受理');
  const list = operations.getByRole('row', { name: /付款流程确认函/ }).filter({ visible: true });
  // Ticking the confirmation letter makes it one of the documents to be signed; its row turns up
  // again among the contracts to be sealed.
  await list.getByRole('checkbox').check();
  await button(operations, '保存').click();
  await operations.getByRole('row', { name: /债权人/ }).waitFor();
  await button(operations, '保存').click();
  // nth() counts from 0, so this waits for the fourth completed step, and the one after the next
  // save for the fifth.
  await operations.getByText('已完成').nth(3).waitFor();
  await button(operations, '保存').filter({ visible: true }).first().click();
  await operations.getByText('已完成').nth(4).waitFor();
  await sendOn(operations, '批准');
  const drawdown = () => store.find('contract_main_info', 'contract4b');
  // The contract code and the charge are worked out by the application: the test typed a rate of
  // 0.1, and 2,400 is stored.
  expect(drawdown()?.content.formData).toMatchObject({
    singleFactorProtocolCode: 'F00080016',
    confirmButton: '1',
    chargeList: [{ chargeAmount: 2_400 }],
  });

  const check = await client.open({ user: 'gaofei', path: TASKS });
  await openTask(check, /朗川/);
  await sendOn(check, '批准');

  const signing = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(signing, /朗川/);
  await signing.getByText('合同签署', { exact: true }).last().click();
  await signing.getByRole('row', { name: /F00080016/ }).waitFor();
  // count() doesn't wait, so the row of the contract has to be there first. Otherwise a table
  // still loading would also give 0.
  expect(await signing.getByRole('row', { name: /担保人通知书/ }).count()).toBe(0);
  await button(signing, '保存').filter({ visible: true }).first().click();
  await signing.getByRole('radio', { name: '同意', exact: true }).check();
  // An agreement alone is not enough: without the sealed copy the submission ends in a message
  // that names the contract.
  await button(signing, '提交').click();
  await signing.getByRole('dialog').getByText('请上传F00080016的盖章版合同!').waitFor();
  await button(signing, '知道了').click();
  await button(signing, '附件查看').click();
  // The pattern includes 未上传, so this locator stops matching once the file is there. The row is
  // then looked for by 已上传.
  const filed = signing.getByRole('dialog').getByRole('row', { name: /协议.*未上传/ });
  await button(filed, '打印二维码').waitFor();
  await button(filed, '上传').click();
  await signing.getByRole('dialog').last().locator('input[type=file]').setInputFiles(scan('协议扫描件'));
  await signing.getByText('协议扫描件').first().waitFor();
  // This closes the upload, the second Escape the list of attachments behind it. The rows of the
  // contracts are used next.
  await signing.keyboard.press('Escape');
  await signing.getByRole('row', { name: /协议.*已上传/ }).waitFor();
  await signing.keyboard.press('Escape');
  // Paper goes out with its label and comes back as a scan.
  for (const row of [/F00080016/, /付款流程确认函/]) {
    const contract = signing.getByRole('row', { name: row }).filter({ visible: true });
    await button(contract, '打印二维码').click();
    await signing.getByRole('dialog', { name: '打印二维码' }).waitFor();
    await signing.keyboard.press('Escape');
    // The note 盖章版合同 in a row says that the sealed copy is still wanted, and it disappears after
    // the upload. Its absence is the proof that the scan has arrived.
    await contract.getByText('盖章版合同').waitFor();
    await button(contract, '盖章文件').click();
    await signing.getByRole('dialog').locator('input[type=file]').setInputFiles(scan('盖章扫描件'));
    await signing.getByRole('dialog').getByText('盖章扫描件').first().waitFor();
    await signing.keyboard.press('Escape');
    await contract.getByText('盖章版合同').waitFor({ state: 'detached' });
  }
  await sendOn(signing, '提交');

  const payment = await client.open({ user: 'gaofei', path: TASKS });
  await openTask(payment, /朗川/);
  await button(payment, '退回').click();
  // The step to go back to is chosen by its row. After signing is submitted again, the payment's
  // approver has the task once more.
  await payment
    .getByRole('dialog')
    .getByRole('row', { name: /合同签署/ })
    .click();
  await payment.getByRole('dialog').getByLabel('退档意见').fill('付款改到下周');
  await button(payment.getByRole('dialog'), '按原流程提交').click();
  await payment.getByText('退回成功').waitFor();

  // The payment moves, and with it the plan that was signed.
  const again = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(again, /朗川/);
  // The start date belongs to the acceptance step, so that step is opened again before the task
  // moves on from signing.
  await again.getByText('受理', { exact: true }).first().click();
  await input(again, 'startDate').fill('2099-01-15');
  await input(again, 'startDate').press('Enter');
  await button(again, '保存').click();
  await said(again, '保存成功');
  await again.getByText('合同签署', { exact: true }).first().click();
  // Moving the start date to 2099-01-15 brings up one more document, the changed repayment plan,
  // and it needs a seal of its own before the submission goes through.
  await again.getByText('还款计划变更表').first().waitFor();
  await again.getByRole('radio', { name: '同意', exact: true }).check();
  await button(again, '提交').click();
  await again.getByRole('dialog').getByText('请上传还款计划变更表的盖章版!').waitFor();
  await button(again, '知道了').click();
  // The contracts sealed earlier come first, so the last button is that of the changed plan.
  await button(again, '盖章文件').last().click();
  await again.getByRole('dialog').locator('input[type=file]').setInputFiles(scan('还款计划变更表'));
  await again.getByRole('dialog').getByText('还款计划变更表').first().waitFor();
  await again.keyboard.press('Escape');
  await sendOn(again, '提交');
  await openTask(payment, /朗川/);
  await sendOn(payment, '批准');
  expect(drawdown()?.status).toBe('RELEASE');
  expect(
    store.all('contract_accessory_list_res').some(({ content }) => content.formData.factorUniqueId === 'contract4b'),
  ).toBe(true);
});

test('a supplementary agreement that is refused leaves the contract as it was', async () => {
  const contract = () => client.backend.store.find('contract_main_info', 'contract3')?.content.formData;
  // Taken before the process starts, as the state that the refusal has to restore.
  const before = contract();
  const sales = await client.open({ user: 'huangbo', path: '/taskguide/start/SupplementaryAgreement' });
  await sales
    .getByRole('row', { name: /F00070003/ })
    .getByRole('radio')
    .check();
  await button(sales, '发起流程').click();
  await sales.locator('[data-field="supplementReason"] textarea').fill('更换一张发票');
  await button(sales, '保存').click();
  await sales.getByRole('row', { name: /单个保理协议/ }).waitFor();
  // The first save draws up the agreement; the second is refused until a contract is ticked for
  // signing.
  await button(sales, '保存').click();
  await said(sales, '请勾选需要重新签署的合同');
  await sales
    .getByRole('row', { name: /单个保理协议/ })
    .getByRole('checkbox')
    .check();
  await button(sales, '保存').click();
  await sales.getByText('已完成').nth(1).waitFor();
  await button(sales, '提交').click();
  await sales.getByRole('dialog').getByRole('button', named('提交')).click();
  await sales.getByText('提交成功').waitFor();
  // While the process runs, the contract itself already carries the reason, so the refusal really
  // has something to undo.
  expect(contract()?.supplementReason).toBe('更换一张发票');

  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, /补充协议/);
  await operations.getByRole('radio', { name: '不同意' }).check();
  await operations.getByLabel('意见').last().fill('发票未验真');
  await button(operations, '否决').click();
  await operations.getByRole('dialog').getByRole('button', named('否决')).click();
  // No message is awaited after the refusal, so the store is polled until the contract equals its
  // earlier state. toEqual() compares by value, field by field.
  await expect.poll(contract).toEqual(before);
});

test('a supplementary agreement changes terms and receivables, and the plan with them; what was paid out keeps its own', async () => {
  const { store } = client.backend;
  const released = () => store.find('contract_main_info_res', 'contract3')?.content.formData;
  // A repayment plan is found by the id it was made for. The contract and what was paid out under
  // it, contract3 and loan3, have a plan each.
  const rentsOf = (id: string) =>
    store.all('rent_collection').find(({ content }) => content.quotationId === id)?.content.rentSchedule;
  const before = rentsOf('loan3');
  const sales = await client.open({ user: 'huangbo', path: '/taskguide/start/SupplementaryAgreement' });
  await sales
    .getByRole('row', { name: /F00070003/ })
    .getByRole('radio')
    .check();
  await button(sales, '发起流程').click();
  await sales.locator('[data-field="supplementReason"] textarea').fill('一张发票已撤销');
  await input(sales, 'annualInterestRate').fill('7.5');
  const invoices = sales.locator('.ant-collapse-item', { hasText: '发票号码' }).filter({ visible: true });
  await invoices
    .getByRole('row', { name: /04180002/ })
    .getByRole('checkbox')
    .check();
  await button(invoices, '删除').click();
  await button(sales.getByRole('dialog'), '删除').click();
  // Deleting the invoice lowers the transferred amount without a save. The field holds formatted
  // text, '2,200,000.00', while the store later holds the number 2,200,000.
  await expect.poll(() => input(sales, 'accountsReceivableTransfer').inputValue()).toBe('2,200,000.00');
  await button(sales, '保存').click();
  // Saving makes a new plan from the changed terms, and the message shows that this has happened
  // before the contract is ticked.
  await said(sales, '生成还款计划表成功!');
  const single = sales.getByRole('row', { name: /单个保理协议/ });
  await single.getByRole('checkbox').check();
  await button(sales, '保存').click();
  await sales.getByText('已完成').nth(1).waitFor();
  await button(sales, '提交').click();
  await sales.getByRole('dialog').getByRole('button', named('提交')).click();
  await sales.getByText('提交成功').waitFor();

  const operations = await client.open({ user: 'chenjing', path: TASKS });
  await openTask(operations, /补充协议/);
  await operations.getByText('合同签署', { exact: true }).last().click();
  const contract = operations.getByRole('row', { name: /单个保理协议/ }).filter({ visible: true });
  await button(contract, '盖章文件').click();
  await operations.getByRole('dialog').locator('input[type=file]').setInputFiles(scan('补充协议'));
  await operations.getByRole('dialog').getByText('补充协议').first().waitFor();
  await operations.keyboard.press('Escape');
  await button(operations, '保存').filter({ visible: true }).first().click();
  await operations.getByRole('radio', { name: '同意', exact: true }).check();
  await button(operations, '提交').click();
  await operations.getByRole('dialog').getByRole('button', named('提交')).click();
  await operations.getByText('提交成功').waitFor();

  const check = await client.open({ user: 'gaofei', path: TASKS });
  await openTask(check, /补充协议/);
  await button(check, '批准').click();
  await check.getByRole('dialog').getByRole('button', named('批准')).click();
  await check.getByText('批准成功').waitFor();
  // The released copy is compared after the last approval. It has the new interest rate and the
  // lower amount of receivables.
  expect(released()).toMatchObject({ accountsReceivableTransfer: 2_200_000, annualInterestRate: 7.5, principal: 3e6 });
  expect(rentsOf('contract3')).toBeDefined();
  // The plan of what was paid out must be the same as before the process, although the contract
  // now has another rate.
  expect(rentsOf('loan3')).toEqual(before);
});
