/*
 * Drives a browser through entering a company, releasing it and changing it, while a second
 * session looks at the released copy. Both sessions and the store behind client.backend belong to
 * the one client of the file, so what the first page releases is what the second one opens. The
 * steps build on each other: the lists are filled in after the company is saved, and the release
 * goes through once a shareholder is there.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, input, said, startClient } from './harness';

const client = startClient();

/**
 * The field is looked up inside the given place, which may be a dialog, but the option on the
 * whole page, because Ant Design hangs its dropdowns on the body by default. Dropdowns used before
 * can stay in the page hidden, hence the filter on visible ones.
 */
async function choose(place: Page | Locator, page: Page, field: string, option: string) {
  await input(place, field).click();
  await page.locator('.ant-select-item-option', { hasText: option }).filter({ visible: true }).first().click();
}

/** Adds a row to one of the customer's lists. Of boxes to tick, the first one is. */
async function add(page: Page, tab: string, texts: Record<string, string>, choices: Record<string, string> = {}) {
  await page.getByRole('tab', { name: tab, exact: true }).click();
  await button(page, '新增').click();
  const dialog = page.getByRole('dialog');
  for (const [field, text] of Object.entries(texts)) await input(dialog, field).fill(text);
  for (const [field, option] of Object.entries(choices)) {
    // An empty option stands for a box to tick: { executCategory: '' } ends in check(), {
    // contactRole: '经办人' } in choose().
    if (option) await choose(dialog, page, field, option);
    else await input(dialog, field).check();
  }
  await button(dialog, '保存').click();
  await dialog.waitFor({ state: 'detached' });
  // The new row is recognised by the first of the texts, so their order matters: for the bank
  // account it is '6200001'.
  await page
    .locator('tr.ant-table-row', { hasText: Object.values(texts)[0] })
    .filter({ visible: true })
    .first()
    .waitFor();
}

const NAME = '扬州新禾康复医院有限公司';

test('a new company is released with what belongs to it; others see a change only after the next release', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/Customer/customers' });
  const basics = page.getByRole('tab', { name: '基本信息' });
  await button(page, '新增').click();
  await input(page, 'custName').fill(NAME);
  await page.getByRole('checkbox', { name: '债务人' }).check();
  await choose(page, page, 'businessUnit', '工业');
  await input(page, 'officeAdd').fill('文昌路1号');
  await button(page, '保存').click();
  await basics.waitFor();
  // The next new customer doesn't overwrite this one.
  await page.goBack();
  await button(page, '新增').click();
  // inputValue() reads at once, so the heading of the saved customer has to be gone before the
  // field is checked.
  await page.getByRole('heading', { name: NAME }).waitFor({ state: 'hidden' });
  expect(await input(page, 'custName').inputValue()).toBe('');
  await page.goBack();
  await page.getByRole('row', { name: NAME }).getByText(NAME).click();
  await basics.waitFor();

  await add(page, '联系人', { contact: '姚静', cellNum: '13700000121' }, { contactRole: '经办人' });
  await add(page, '账户信息', { bankAccountNo: '6200001', openingBank: '澄江商业银行' }, { accountSort: '债务人' });
  await basics.click();
  await button(page, '发布').click();
  await said(page, '请维护股东信息');
  await add(page, '股东信息', { custShareholderName: '姚静', shareholdingRatio: '100' });
  await add(page, '高管信息', { name: '姚静' }, { executCategory: '' });
  await basics.click();
  await button(page, '发布').click();
  await said(page, '发布成功');

  const [released] = client.backend.store
    .all('customer_basic_info_res')
    .filter(({ content }) => content.formData.custName === NAME);
  const other = await client.open({ user: 'lina', path: `/Customer/CustEdition?id=${released?.id}` });
  const address = other.locator('[data-field="officeAdd"]');
  await address.getByText('文昌路1号').waitFor();
  await other.getByRole('tab', { name: '联系人' }).click();
  await other.getByText('姚静').filter({ visible: true }).waitFor();

  await input(page, 'officeAdd').fill('文昌路2号');
  await button(page, '保存').click();
  await page.getByText('未发布', { exact: true }).waitFor();
  // Saving touched the draft alone, so even after a reload the other user still reads the old
  // address.
  await other.reload();
  await address.getByText('文昌路1号').waitFor();

  await button(page, '发布').click();
  await page.getByText('已发布', { exact: true }).waitFor();
  await other.reload();
  const changed = address.locator('.form-different');
  await changed.getByText('文昌路2号').waitFor();
  await changed.hover();
  await other.getByRole('tooltip', { name: /文昌路1号/ }).waitFor();
  // The address is all that differs between the two releases, so one mark is expected on the whole
  // page.
  expect(await other.locator('.form-different').count()).toBe(1);
});
