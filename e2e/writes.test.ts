/*
 * Browser tests of writes whose outcome the user can't be sure of, because the answer is lost or a
 * colleague was quicker. The first test runs the client through a proxy that loses answers and
 * notes the requests in its list of losses; after each kind of write, the store or the page must
 * show a single result. The other two tests talk to the backend without that proxy: one drops a
 * single answer on purpose, the other releases a document behind the user's back.
 */
import { Workbook } from 'exceljs';
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { button, input, named, said, startClient } from './harness';
import { type LosingProxy, startLosingProxy } from './losingProxy';

const client = startClient();
let proxy: LosingProxy;
beforeAll(async () => {
  // The address of the backend is read inside the hook, not while the module loads.
  proxy = await startLosingProxy(client.backend.url);
});
// Emptied in place, as the proxy holds on to this array. Losses of an earlier test could otherwise
// satisfy a later check.
beforeEach(() => void proxy.lost.splice(0));
// If the proxy failed to start there is nothing to stop, and the hook must not add an error of its
// own.
afterAll(() => proxy?.stop());

const stored = (collection: string, values: object) =>
  client.backend.store.all(collection).filter(({ content }) => {
    const entries = Object.entries(values);
    // Values are compared with ===, so they have to be plain strings or numbers, not objects or
    // lists.
    return entries.every(([name, value]) => content.formData[name] === value);
  });

/** What was written through the proxy must be there once, and its first answer must have been lost. */
async function once(write: RegExp, collection: string, values: object) {
  await expect.poll(() => stored(collection, values).length).toBeGreaterThan(0);
  // The answer comes a moment after the document is stored.
  await expect.poll(() => proxy.lost).toContainEqual(expect.stringMatching(write));
  // Counted after the loss has been seen: a repetition that was stored a second time by then makes
  // this 2.
  expect(stored(collection, values)).toHaveLength(1);
}
/**
 * The first row holds the column titles and the others the data. The result has the form in which
 * Playwright accepts a file that is not on disk.
 */
const workbook = async (...rows: string[][]) => {
  const book = new Workbook();
  book.addWorksheet('1').addRows(rows);
  const buffer = Buffer.from(await book.xlsx.writeBuffer());
  return { name: '1.xlsx', mimeType: 'application/octet-stream', buffer };
};

test('every write is done once, though its first answer is lost', async () => {
  const form = (id = '') => `/FormPageByCode?code=exampleCustomer${id}`;
  const page = await client.open({ user: 'admin', path: form(), at: proxy.url });
  // Each address leads through the proxy; opened at the backend itself, a page would lose no
  // answers and the test would prove nothing.
  const go = (path: string) => page.goto(`${proxy.url}/main.html#${path}`);
  const dialog = page.getByRole('dialog');
  /** Browsers repeat only what left through a connection that has brought something before. */
  const warm = () =>
    page.evaluate(() => Promise.all([1, 2, 3, 4].map((n) => fetch(`settings.js?${n}`, { cache: 'no-store' }))));

  await input(page, 'custName').fill('华东机械');
  await warm();
  await button(page, '暂存').click();
  await said(page, '暂存成功!');
  await once(/^POST .*\/document\?/, 'example_customer', { custName: '华东机械' });

  // A release changes a document that exists already, so counting that document would not reveal a
  // repetition. The number of entries in its history does: it must grow by exactly one.
  const versions = () => client.backend.store.all('example_customer_his').length;
  const before = versions();
  await go(form('&id=customer-in-change'));
  await warm();
  await button(page, '发布').click();
  await said(page, '发布成功!');
  expect(proxy.lost).toContainEqual(expect.stringMatching(/^PUT .*\/release/));
  expect(versions()).toBe(before + 1);

  await go('/QueryList/query?queryCode=exampleCustomerQuery&code=exampleCustomer');
  // The event is awaited before the click that causes it, or it could pass unnoticed.
  const chooser = page.waitForEvent('filechooser');
  await button(page, '导入').click();
  // Here the import starts as soon as the file is chosen, so the connections are warmed up before
  // that.
  await warm();
  await (await chooser).setFiles(await workbook(['客户编号', '客户名称'], ['N1', '导入有限公司']));
  await page.getByText('已导入1行').waitFor();
  await once(/^POST .*\/documents\?/, 'example_customer', { custCode: 'N1' });

  await go('/QueryList/query?queryCode=exampleContractSearch&code=exampleContract');
  await page.locator('.user-define-sets').getByRole('button', { name: '新增' }).click();
  await dialog.getByRole('textbox', { name: '名称' }).fill('我的合同');
  await warm();
  await dialog.getByRole('button', named('保存')).click();
  await button(page, '我的合同').waitFor();
  // This write is checked on the page: stored twice, it would show as two buttons.
  expect(await button(page, '我的合同').count()).toBe(1);

  await go('/FileManagement/FileCatalog');
  await page.getByRole('tree').getByText('root').click();
  await page.getByRole('tab', { name: '下级目录' }).click();
  await page.getByRole('tabpanel').getByRole('button', named('新增')).click();
  await dialog.getByRole('textbox').first().fill('保险单');
  await warm();
  await dialog.getByRole('button', named('保存')).click();
  await once(/^POST .*fileManagement/, 'fileManagement', { showName: '保险单' });

  // A template with one upload field is put straight into the store, together with an empty
  // document to open, so that the upload is the write under test.
  const files = { type: 'string', description: '附件', uiSchema: { uiWidget: { widgetName: 'FileUploadWidget' } } };
  const content = { title: '附件', collectionName: 'with_files', schema: { properties: { files } }, formData: {} };
  client.backend.store.put('sys_template', { uniqueCode: 'withFiles', content });
  const { id } = client.backend.store.put('with_files', { content: { formData: {} } });
  await go(`/FormPageByCode?code=withFiles&id=${id}`);
  await page.getByText('上传附件').click();
  const file = { name: '合同.txt', mimeType: 'text/plain', buffer: Buffer.from('正文') };
  await warm();
  await dialog.locator('input[type=file]').setInputFiles(file);
  await once(/^POST .*fileupload/, 'webfs_file', { name: '合同.txt' });
  await dialog.locator('.ant-modal-close').click();

  await go('/Langs/dictionary');
  await page.getByRole('tab', { name: '导入' }).click();
  const langs = page.waitForEvent('filechooser');
  await button(page, '选择工作簿').click();
  await (await langs).setFiles(await workbook(['Chinese', 'English'], ['资金方', 'Funder']));
  // In the dictionary, choosing the workbook sends no import yet; the button below does, so the
  // warming up comes after the file.
  await warm();
  // antd puts a space between the two characters of a short Chinese caption, which the pattern
  // allows for. The 1 is the number of rows to import.
  await page.getByRole('button', { name: /导\s*入.*1/ }).click();
  await once(/^POST .*langs/, 'langs', { Chinese: '资金方' });
});

test('after a lost answer the list says what was done, and a changed try that it was', async () => {
  const page = await client.open({ user: 'wangqiang', path: '/InstrumentManage/InvoiceManage' });
  await input(page, 'singleFactorProtocolCode').fill('F0001');
  await button(page, '查询').click();
  const fee = page.getByRole('row', { name: 'F0001 手续费' });
  await button(fee, '开发票').click();
  const dialog = page.getByRole('dialog').first();
  await input(dialog, 'applyInvoiceMoney').fill('10000');
  // The request is carried out and its answer dropped afterwards. The page can only say that the
  // work may be done, and the dialog stays open for another try.
  await client.fail({ path: 'batchApply', drop: true, after: true, times: 1 });
  await button(dialog, '提交申请').click();
  await said(page, '操作可能已经完成');
  // A changed amount is not taken for a repetition of the first try: instead of applying for 5,000
  // more, the page reports the 10,000.00 applied for before.
  await input(dialog, 'applyInvoiceMoney').fill('5000');
  await button(dialog, '提交申请').click();
  await said(page, '此前已申请10,000.00');
  await button(dialog, '取消').click();
  await button(page, '放弃并继续').click();
  // The row has to show the new amount without the test pressing the query button again.
  await fee.getByText('70,000.00').waitFor();
});

test('what is typed while a colleague releases the document goes into a new version', async () => {
  const { id } = client.backend.store.put('example_customer', { content: { formData: { custName: '同时发布' } } });
  // Read from the store at each call, so the same function serves before and after the new version
  // is made.
  const formData = () => client.backend.store.find('example_customer', id)?.content.formData;
  const page = await client.open({ user: 'zhangwei', path: `/FormPageByCode?code=exampleCustomer&id=${id}` });
  await input(page, 'custShortName').fill('同发');
  const address = `${client.backend.url}/api/archive/document/release?collectionName=example_customer&id=${id}`;
  // The release goes to the backend directly, under another user's sign-in, while the open page
  // still holds unsaved input.
  await fetch(address, { method: 'PUT', headers: await client.backend.signIn('admin'), body: '{}' });

  await button(page, '暂存').click();
  await page.getByText('他人已发布此单据').waitFor();
  // The draft that was refused must not have touched the released document.
  expect(formData()).not.toHaveProperty('custShortName');
  await page.getByRole('dialog').getByRole('button', named('新建版本')).click();
  await said(page, '暂存成功!');
  // The id is still the one from the start: the new version is found under it and carries what was
  // typed before the release.
  expect(formData()).toMatchObject({ custShortName: '同发' });
});
