/*
 * Checks the statistics charts in a browser: that the chart above a list follows the search and
 * reports a failed read, and that on a phone it fits the screen and answers a touch.
 */
import { expect, test } from 'vitest';
import { button, input, startClient } from './harness';

const client = startClient();
const REPAYMENTS = '/Receipts/repaymentStatistics';

test('the chart above a list shows what the list is searched for, and says its values', async () => {
  const page = await client.open({ user: 'lina', path: REPAYMENTS });
  const columns = page.getByRole('img', { name: '图表' });
  // Hovers one band, counted from 0, and reads the box that then shows its values.
  const valuesOf = async (month: number) => {
    await columns.locator('rect[class*=band]').nth(month).hover();
    return page.locator('dl', { hasText: '已收' }).innerText();
  };
  const all = await valuesOf(1);
  await input(page, 'custName').fill('江宁安和');
  await button(page, '查询').click();
  // The chart changes some time after the click, so every attempt hovers and reads again.
  await expect.poll(() => valuesOf(0)).toContain('726,604.23');
  expect(all).not.toContain('726,604.23');

  // From here the list's query answers with status 500, so the next search has to end in an alert.
  await client.fail({ path: 'data/page/query', status: 500 });
  await input(page, 'custName').fill('南京');
  await button(page, '查询').click();
  await page.getByRole('alert').filter({ hasText: '读取失败' }).first().waitFor();
});

test('on a phone a chart is as wide as the screen and tells what is touched', async () => {
  const page = await client.open({ user: 'lina', path: '/Loan/industryLoanChart', phone: true, language: 'en-US' });
  const ring = page.getByRole('img', { name: 'Shares' });
  await ring.tap({ position: { x: 290, y: 160 } });
  await page.getByText(/^\d+(\.\d)?%$/).waitFor();
  const { width = 0 } = (await ring.boundingBox()) ?? {};
  expect(width).toBeLessThanOrEqual(390);
});
