import type { Page } from 'playwright-core';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { named, startClient } from './harness';
import { type LosingProxy, startLosingProxy } from './losingProxy';

const client = startClient();
let proxy: LosingProxy;
beforeAll(async () => {
  proxy = await startLosingProxy(client.backend.url);
});
beforeEach(() => void proxy.lost.splice(0));
afterAll(() => proxy?.stop());

const input = (page: Page, field: string) => page.locator(`[data-field="${field}"] input`).first();
const button = (page: Page, name: string) => page.getByRole('button', named(name));
const said = (page: Page, text: string) => page.locator('.ant-message-notice', { hasText: text }).first().waitFor();
const stored = (collection: string, values: object) =>
  client.backend.store.all(collection).filter(({ content }) => {
    const entries = Object.entries(values);
    return entries.every(([name, value]) => content.formData[name] === value);
  });

test('a document and its releases are there once, though every first answer is lost', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/FormPageByCode?code=exampleCustomer', at: proxy.url });
  await input(page, 'custName').fill('华东机械');
  await button(page, '暂存').click();
  await said(page, '暂存成功!');
  expect(proxy.lost).toContainEqual(expect.stringMatching(/^POST .*\/document\?/));
  expect(stored('example_customer', { custName: '华东机械' })).toHaveLength(1);
});
