/*
 * Opens a contract made from a template in two users' windows and lets both change it. The first
 * save makes version 2, so the second user, who still works on the older text, has to bring the
 * changes into the new version before saving version 3. That version is then downloaded and read
 * as a Word file, to see that the edits are in the document itself.
 */
import { readFile } from 'node:fs/promises';
import { readWord } from '@backend/office/wordContent';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { named, startClient } from './harness';

const client = startClient();

const request = { templateSign: 'exampleContractText', uniqueId: 'example-contract-1' };

/** What a screen's button does: asks for the document and opens it. */
async function openDocument(page: Page): Promise<Page> {
  // The wait begins before the dispatch, since a window that opens before anybody listens would be
  // missed.
  const opened = page.waitForEvent('popup');
  // The function runs in the browser, where `request` of this module does not exist; it is
  // therefore handed over as an argument.
  await page.evaluate(async (asked) => {
    const { dispatch } = (window as unknown as { application: { store: { dispatch(action: object): unknown } } })
      .application.store;
    const key = await dispatch({ type: 'loan/apiPath', docPath: { 1: asked } });
    await dispatch({ type: 'pageoffice/poPreviewWord', key });
  }, request);
  return opened;
}

const paragraph = (page: Page, text: string) => page.locator('p', { hasText: text });

test('a contract is made from its template, changed and saved; two who have it open lose nothing', async () => {
  const page = await client.open({ user: 'zhangwei' });
  const own = await openDocument(page);
  // The token of the window's address goes no further.
  await own.waitForURL(/#\/OfficeDocument/);
  expect(own.url()).not.toContain('token');
  // Its rents stand on a page of their own, and each page says which it is.
  await own.locator('section footer').first().waitFor();
  const feet = await own.locator('section footer').allTextContents();
  expect(feet.length).toBeGreaterThan(1);
  // The expected text is built from the position: with three pages the feet read 第1页 共3页, 第2页 共3页
  // and 第3页 共3页.
  expect(feet).toEqual(feet.map((_, at) => `第${at + 1}页 共${feet.length}页`));
  await paragraph(own, '双方没有其他约定').fill('租金按月支付。');
  // The second window must open before the first one saves, or there would be no older version to
  // work on.
  const other = await openDocument(await client.open({ user: 'lina' }));
  await paragraph(other, '双方没有其他约定').fill('租金按季支付。');
  // Only this user changes this paragraph, so it has to survive beside the one that both have
  // changed.
  await paragraph(other, '合同编号').fill('合同编号：NEW-1');
  // Stands in for the screen's own callback: the title changes once the document window calls it.
  await page.evaluate(() =>
    Object.assign(window, { contract: { handePageOffice: () => (document.title = '已刷新') } }),
  );
  await own.getByRole('button', named('保存')).click();
  await own.getByText('第 2 版').waitFor();
  // The screen that opened the window shows what has changed.
  await expect.poll(() => page.title()).toBe('已刷新');
  await other.getByRole('button', named('保存')).click();
  await other.getByText('已保存了新版本').waitFor();
  await other.getByRole('button', { name: '把我的修改放入新版本' }).click();
  // Both have rewritten the paragraph on other agreements, and this notice says so.
  await other.getByText('处双方都修改过').waitFor();
  await other.getByRole('button', named('保存')).click();
  await other.getByText('第 3 版').waitFor();
  const download = other.waitForEvent('download');
  await other.getByRole('button', { name: /下载$/ }).click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('融资租赁合同.docx');
  const text = JSON.stringify(readWord(await readFile(await file.path())));
  // Where both made changes, the text of the one who saved last stands.
  expect(text).toContain('租金按季支付');
  expect(text).toContain('NEW-1');
});
