/*
 * Follows one discount label from its first release, through its assignment to a customer, to a
 * drawdown that uses it. One page belongs to the user who keeps the label, the other to the user
 * who applies for the drawdown, and the store of the shared client shows what was really written.
 * The order is essential: a label has to be saved, provided with a review file and released before
 * it can be assigned, and assigned before the drawdown can pick it up.
 */
import { expect, test } from 'vitest';
import { button, input, named, said, startClient } from './harness';

const client = startClient();

/**
 * Takes the current day from the shortcut of the date picker. The filter keeps out the same
 * shortcut in a picker that is in the page but closed.
 */
const today = async (page: Parameters<typeof input>[0], field: string) => {
  await input(page, field).click();
  await page.getByText('今天', { exact: true }).filter({ visible: true }).click();
};

test('a label is made and released, given to a customer, and used in a drawdown, which then holds it', async () => {
  const { store } = client.backend;
  const maker = await client.open({ user: 'wutong', path: '/quotationManage/discountLabel' });
  await button(maker, '发布').click();
  await said(maker, '请先保存折扣标签信息');
  await input(maker, 'discountLabelName').fill('年末促销');
  await today(maker, 'effectiveDate');
  await input(maker, 'dueDate').fill('2099-12-31');
  // Enter confirms the typed date; filling in the text alone does not yet make it the picker's
  // value.
  await input(maker, 'dueDate').press('Enter');
  await maker.locator('[data-field="discountMode"]').getByRole('combobox').click();
  await maker.getByTitle('保理费减免（%）').click();
  await input(maker, 'discountValue').fill('20');
  await button(maker, '保存').click();
  await said(maker, '保存成功');
  await button(maker, '发布').click();
  await said(maker, '请先上传标签审核文件');
  const review = { name: '审核意见.txt', mimeType: 'text/plain', buffer: Buffer.from('同意') };
  await maker.locator('input[type=file]').setInputFiles(review);
  await maker.getByText('审核意见.txt').first().waitFor();
  // A function rather than a list, so that the store is read anew at each check.
  const notices = () => store.all('_message').filter(({ content }) => /ZK0004/.test(String(content.formData.content)));
  // With the release answering 500, the page has to report the failure, and no notice about the
  // label may have been stored.
  await client.fail({ path: 'document/release', status: 500 });
  await button(maker, '发布').click();
  await said(maker, '发布失败');
  expect(notices()).toEqual([]);
  // Called without arguments, this ends the failure, and the next release succeeds.
  await client.fail();
  await button(maker, '发布').click();
  await said(maker, '发布成功');
  await button(maker, '发布').click();
  await said(maker, '请先保存折扣信息');
  const label = store.all('discountLabel_detailed_info_res').find(({ content }) => {
    return content.formData.discountLabelCode === 'ZK0004';
  });
  expect(label?.content.formData.discountLabelState).toBe('1');
  // Exactly one notice is expected after the failed and the successful attempt together. Polling
  // allows for its being written after the message has appeared.
  await expect.poll(notices).toHaveLength(1);
  // A change to a released label puts it back to unreleased, and it can't be assigned again until
  // the next release.
  await input(maker, 'discountValue').fill('25');
  await button(maker, '保存').click();
  await maker.getByText('未发布').waitFor();
  await maker.getByRole('tab', { name: '适用客户清单' }).click();
  await button(maker, '保存分配').click();
  await said(maker, '请将标签发布后,再进行分配');
  await maker.getByRole('tab', { name: '折扣信息' }).click();
  await button(maker, '发布').click();
  await maker.getByText('已发布').waitFor();

  await maker.getByRole('tab', { name: '适用客户清单' }).click();
  const customer = maker.getByRole('row', { name: /苏州澄明医疗器械/ });
  await customer.getByRole('combobox').click();
  await maker.getByTitle('ZK0004 年末促销').click();
  await button(maker, '保存分配').click();
  await maker.getByRole('dialog').getByRole('button', named('确定')).click();
  const mapping = () => store.all('discountLabel_distribution_mapping')[0]?.content.formData.mappinglist;
  // Just the two ids are compared, so the same matcher serves again at the end to show that the
  // assignment is unchanged.
  const given = expect.objectContaining({ custId: 'cust1003', discountLabelId: label?.id });
  await expect.poll(mapping).toContainEqual(given);
  await customer.getByText('吴桐').waitFor();
  // The wait for the download starts before the click, otherwise the event could pass before
  // anything listens for it.
  const [file] = await Promise.all([maker.waitForEvent('download'), button(maker, '导出').click()]);
  expect(file.suggestedFilename()).toBe('ZK0004客户资料清单.xlsx');

  const sales = await client.open({ user: 'huangbo', path: '/taskguide/start/drawdown' });
  await sales.getByRole('row', { name: 'L0004' }).getByRole('radio').check();
  await button(sales, '发起流程').click();
  // What is applied for is what is sold.
  const sold = sales.locator('.ant-collapse-item', { hasText: '发票号码' }).filter({ visible: true });
  await button(sold, '新增').click();
  await sold.getByRole('textbox').first().fill('TY2026-118');
  await sold.getByRole('spinbutton').fill('50000');
  await today(sales, 'startDate');
  await sales.getByRole('tab', { name: '报价' }).click();
  await sales.getByRole('switch', { name: '本次使用' }).click();
  await sales.getByRole('tab', { name: '保理申请表' }).click();
  await sales.getByText('ZK0004').waitFor();
  await button(sales, '保存').click();
  await said(sales, '请上传基础合同');
  // The application gets its id when it is saved, so it is found by the amount, which is that of
  // the one invoice: 50,000.
  const drawn = () =>
    store.all('contract_main_info').find(({ content }) => content.formData.applicationAmount === 50_000);
  // The basic contract, as if it had been uploaded.
  store.put('webfs_file', { content: { formData: { fileId: `${drawn()?.id}voucher1` } } });
  await button(sales, '保存').click();
  await sales.getByText('已完成').first().waitFor();
  await button(sales, '提交').click();
  await sales.getByRole('dialog').getByRole('button', named('提交')).click();
  await sales.getByText('提交成功').waitFor();
  expect(drawn()?.content.formData).toMatchObject({ discountLabelId: label?.id, discountLabelCode: 'ZK0004' });

  // The drawdown is submitted by now and holds the label, so choosing another one for this
  // customer is refused on saving.
  await customer.getByRole('combobox').click();
  await maker.getByTitle('ZK0002 苏州经销商').click();
  await button(maker, '保存分配').click();
  await said(maker, '苏州澄明医疗器械有限公司客户在DrawDown流程中，无法修改!');
  expect(mapping()).toContainEqual(given);
});
