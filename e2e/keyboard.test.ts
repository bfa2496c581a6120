/*
 * Uses forms, dialogs and a search by keyboard and checks where the focus goes after each step.
 * Keys sent through `page.keyboard` reach whatever has the focus, so a focus in the wrong place
 * makes the following step fail.
 */
import { expect, test } from 'vitest';
import { startClient } from './harness';

const client = startClient();

test('a customer is found, opened and left again without the mouse', async () => {
  const page = await client.open({ user: 'admin' });
  // Passes once the element with this label has the focus, not when it merely exists.
  const focused = (name: string) => page.locator(`:focus[aria-label="${name}"]`).waitFor();
  await page.getByRole('menuitem', { name: '示例列表' }).click();
  await page.getByRole('menuitem', { name: '客户查询' }).click();
  await page.getByRole('button', { name: '编辑' }).first().waitFor();
  // The opened screen has the focus, so its first field is the next stop.
  await page.keyboard.press('Tab');
  await page.keyboard.type('C000003');
  await page.keyboard.press('Enter');
  await page.getByText('共1条记录').waitFor();

  await page.getByRole('button', { name: '编辑' }).press('Enter');
  await page.getByRole('dialog').getByLabel('客户名称').fill('改名公司');
  await page.keyboard.press('Escape');
  const question = page.getByText('尚未保存的内容将会丢失');
  await question.waitFor();
  // The selector asks for `:focus`, so the question must put the focus on the button that keeps
  // the text.
  await page.locator(':focus', { hasText: /返\s*回/ }).press('Enter');
  expect(await page.getByRole('dialog').getByLabel('客户名称').inputValue()).toBe('改名公司');
  // The question has to be gone before the next Escape, which is meant for the dialog beneath it.
  await question.waitFor({ state: 'detached' });
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: '放弃并继续' }).click();
  // With the dialog closed, the focus is back on a button named like the one that opened it.
  await focused('编辑');
});

test('dates and codes are typed over, left and emptied with the keyboard', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/NewFormPageByCode?code=exampleCustomer' });
  const date = page.getByLabel('首次接触日期');
  await date.focus();
  await page.keyboard.type('2026-12-3');
  await page.keyboard.press('Tab');
  // Leaving the field completes what was typed: 2026-12-3 becomes 2026-12-03.
  expect(await date.inputValue()).toBe('2026-12-03');
  // No button to clear the date stands between the fields.
  expect(
    await page.getByRole('textbox', { name: '介绍人' }).evaluate((field) => field === document.activeElement),
  ).toBe(true);
  await date.fill('');
  await page.keyboard.press('Tab');
  await expect.poll(() => date.inputValue()).toBe('');

  // The chosen country is shown as text beside the input, so the whole select is read instead of
  // the input's value.
  const country = page.locator('.ant-select', { has: page.getByLabel('国家和地区') });
  expect(await country.innerText()).toContain('中国');
  await page.getByLabel('国家和地区').focus();
  await page.keyboard.press('Delete');
  await expect.poll(() => country.innerText()).not.toContain('中国');
});

test('the key that takes a typed period over also searches for it', async () => {
  const path = '/QueryList/query?queryCode=exampleCustomerQuery&code=exampleCustomer';
  const page = await client.open({ user: 'zhangwei', path });
  await page.getByRole('button', { name: '编辑' }).first().waitFor();
  await page.locator('search [data-field="foundedOn"] input').first().focus();
  // Nothing is clicked between the two dates. The first Enter takes the start and moves on to the
  // end, the second takes the end and starts the search.
  for (const day of ['1949-10-01', '1949-10-02']) {
    await page.keyboard.type(day);
    await page.keyboard.press('Enter');
  }
  await page.getByText('没有符合条件的记录').waitFor();
});
