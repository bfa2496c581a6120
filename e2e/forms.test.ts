/*
 * Drives the form pages in a browser and checks both what the page shows and what reaches the
 * backend. All tests share the one client started at the top: they open pages through it, make its
 * backend fail or answer late, and read or fill its store directly. A test acts through labels and
 * buttons, waits for the message that ends a step, and then looks into the store. That wait
 * matters, because reading the store does not wait for a save still on its way.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { input, named, said, startClient } from './harness';

const client = startClient();

/**
 * Without an id the path opens a new customer; customer('customer-in-change') adds
 * "&id=customer-in-change" and opens that document.
 */
const customer = (id = '') => `/FormPageByCode?code=exampleCustomer${id && `&id=${id}`}`;
/**
 * Kept to the form's own button bar, since a row's dialog can have a button of the same name, such
 * as 保存.
 */
const button = (page: Page, name: string) => page.locator('.form-buttons').getByRole('button', named(name));
/**
 * Reads the backend and not the page, and compares the whole name: 北方物流 does not find 北方物流二部.
 */
const stored = (name: string) =>
  client.backend.store.all('example_customer').filter(({ content }) => content.formData.custName === name);

/**
 * Leaves out the department, which is a picker and needs choose(), so a customer filled in by this
 * alone still fails the checks.
 */
async function fillIn(page: Page, name: string) {
  await input(page, 'custName').fill(name);
  await input(page, 'licenseNum').fill('91310000MA1FL0XX1C');
  await input(page, 'primaryMG').fill('张伟');
  await input(page, 'legalRepresentative').fill('李强');
  await input(page, 'registeredAddress').fill('漕溪北路1号');
  await input(page, 'telephone').fill('13812345678');
}

/** Takes the first item of those that drop down. */
async function choose(page: Page, picker: Locator) {
  // Ant Design leaves lists that were opened before in the page, hidden. Without the filter for
  // visible items, the first match could belong to another picker.
  await picker.click();
  await page.locator('.ant-select-item-option').filter({ visible: true }).first().click();
}

test('a customer is entered, saved for later, checked, saved, released, changed and compared', async () => {
  const page = await client.open({ user: 'zhangwei', path: customer() });
  await input(page, 'custName').fill('华东机械');
  await button(page, '暂存').click();
  await said(page, '暂存成功!');
  // The first save gives the document its id, and the address takes it up. Later saves then go to
  // this document and do not create another.
  await expect.poll(() => page.url()).toMatch(/#\/FormPageByCode\?code=exampleCustomer&id=\w/);
  await button(page, '保存').click();
  await page.getByText('所属部门不能为空').waitFor();
  // The refused save changed nothing: there is still exactly one document, marked as not validated
  // by 暂存, which skips the checks that 保存 makes.
  expect(stored('华东机械')).toMatchObject([{ content: { formData: { _isValidate: false, custCode: 'C00001' } } }]);

  await fillIn(page, '华东机械');
  await choose(page, input(page, 'department'));
  await page.getByRole('tab', { name: '联系人与账户' }).click();
  const contacts = page.locator('.form-panel', { hasText: '联系人' }).first();
  // Ant Design puts a space between the two characters of a short button label, hence the optional
  // white space in the pattern.
  await contacts.getByRole('button', { name: /新\s*增/ }).click();
  // The faulty row is now on a tab that is not shown. Waiting for its message below proves that a
  // failed save brings that tab to the front.
  await page.getByRole('tab', { name: '基本信息' }).click();
  await button(page, '保存').click();
  await contacts.getByText('姓名不能为空').waitFor();
  // The new contact lacks its name and its role, which makes two.
  await button(page, '2 项需要修改').waitFor();
  // Finds the input by its focus, so this also checks that the failed save put the cursor into the
  // first field to correct.
  await contacts.locator('.form-cell input:focus').fill('王小明');
  await choose(page, contacts.locator('.form-cell input').nth(1));
  await button(page, '保存').click();
  await said(page, '保存成功!');
  expect(stored('华东机械')).toMatchObject([
    { content: { formData: { _isValidate: true, contacts: [{ name: '王小明', role: '1' }] } } },
  ]);

  await button(page, '发布').click();
  await button(page, '新建版本').click();
  await page.getByRole('tab', { name: '基本信息' }).click();
  await input(page, 'primaryMG').fill('赵敏');
  await page.getByRole('tab', { name: '联系人与账户' }).click();
  await contacts.locator('.form-cell input').first().fill('王大明');
  await contacts.getByRole('button', { name: /新\s*增/ }).click();
  await contacts.locator('.form-cell input:focus').fill('陈静');
  // The index counts through all rows: the role was input 1 in the first row, and five inputs
  // further on, input 6 is the role in the second.
  await choose(page, contacts.locator('.form-cell input').nth(6));
  await button(page, '发布').click();
  await contacts.locator('.form-different', { hasText: '王大明' }).hover();
  await page.getByText('对比版本：王小明').waitFor();
  // The added contact has no counterpart in the earlier version, so its name is marked as
  // different in the row's dialog as well.
  await contacts.getByRole('row', { name: '陈静' }).getByRole('button').last().click();
  await page.getByRole('dialog').locator('.form-different', { hasText: '陈静' }).waitFor();
  // The open dialog would cover the tabs and keep the next click from reaching them.
  await page.keyboard.press('Escape');
  await page.getByRole('tab', { name: '基本信息' }).click();
  await page.locator('.form-different', { hasText: '赵敏' }).hover();
  await page.getByText('对比版本：张伟').waitFor();
});

test('what is typed while a check waits for its answer has to pass the checks, too', async () => {
  const page = await client.open({ user: 'zhangwei', path: customer('customer-in-change') });
  await input(page, 'custShortName').fill('检查');
  // The request is held until the name has been emptied, so the check was asked for with a name
  // and is answered when there is none. Continuing first would leave it to chance which comes
  // earlier.
  await page.route(/documents\/example/, async (check) => {
    await input(page, 'custName').fill('');
    await check.continue();
  });
  await button(page, '保存').click();
  await page.getByText('客户名称不能为空').first().waitFor();
  // A second check may still be on its way.
  await page.unrouteAll({ behavior: 'wait' });
  expect(stored('')).toHaveLength(0);
});

test('a save that fails says why and keeps what was typed; a double click creates one document', async () => {
  const page = await client.open({ user: 'zhangwei', path: customer() });
  await input(page, 'custName').fill('北方物流二部');
  // For the 422 it is enough that some text follows the failure message; the 500 has a fixed one.
  for (const [fault, reason] of [
    [{ path: '/document', status: 422 }, /暂存失败! ./],
    [{ path: '/document', status: 500 }, '暂存失败! 服务器出现错误'],
  ] as const) {
    await client.fail(fault);
    await button(page, '暂存').click();
    await said(page, reason);
  }
  // Called with nothing, this takes the fault away, so the next failure comes from the lost
  // network alone.
  await client.fail();
  await page.context().setOffline(true);
  await button(page, '暂存').click();
  await said(page, '暂存失败! 您的网络发生异常');
  await page.context().setOffline(false);
  expect(await input(page, 'custName').inputValue()).toBe('北方物流二部');

  // The slow answer leaves time for the second click and for typing while the first save is under
  // way. The short name typed then must not be overwritten by the answer.
  await client.fail({ path: '/document', delay: 800 });
  await button(page, '暂存').dblclick();
  await input(page, 'custShortName').fill('北方');
  await said(page, '暂存成功!');
  expect(await input(page, 'custShortName').inputValue()).toBe('北方');
  expect(stored('北方物流二部')).toHaveLength(1);

  // Just the part after # changes, so the browser stays on the loaded page and the client itself
  // has to switch to the other document.
  await page.goto(page.url().replace(/#.*/, `#${customer('customer-in-change')}`));
  // A check that gets no answer stops the release, and the form stays.
  await client.fail({ path: '/documents/example', status: 500 });
  await button(page, '发布').click();
  await page.getByText(/^服务器出现错误/).waitFor();
  // The new fault replaces the one before: the check gets its answer now, and the release is what
  // fails.
  await client.fail({ path: '/release', status: 500 });
  await button(page, '发布').click();
  await said(page, '发布失败! 服务器出现错误');
  // Only the answer is lost: the document is released, and a second time would be one too many.
  await client.fail({ path: '/release', status: 500, after: true });
  await button(page, '发布').click();
  await said(page, '发布成功!');
});

test('a document that could not be read can be tried again, and not be saved', async () => {
  // Set before the page opens, because the document is read while opening.
  await client.fail({ path: '/document/id', status: 500 });
  const page = await client.open({ user: 'zhangwei', path: customer('customer-for-later') });
  await page.getByText('读取失败').waitFor();
  // count() does not wait, so this has meaning only after the failure message has appeared.
  expect(await button(page, '保存').count()).toBe(0);
  await client.fail();
  await page.getByRole('button', named('重试')).click();
  await expect.poll(() => input(page, 'custName').inputValue()).toBe('北方物流');
});

test('two windows on one document keep each other’s work; what both changed is asked about', async () => {
  const path = customer('customer-for-later');
  // Both windows read the document before either saves, so the second to save works from an
  // outdated state.
  const [one, other] = [await client.open({ user: 'zhangwei', path }), await client.open({ user: 'admin', path })];
  const save = async (page: Page) => {
    await button(page, '暂存').click();
    await said(page, '暂存成功!');
  };
  await input(one, 'custShortName').fill('北物');
  await input(other, 'custEnglishName').fill('North Freight');
  await input(other, 'introducer').fill('李娜');
  await save(one);
  // The other window changed different fields, so its save goes through without a question and
  // brings in the short name saved by the first.
  await save(other);
  expect(await input(other, 'custShortName').inputValue()).toBe('北物');

  await input(one, 'introducer').fill('赵敏');
  // Not save(), which would wait for a success message: 李娜 was stored in the meantime, so a
  // question comes first.
  await button(one, '暂存').click();
  await one.getByText('您和他人都修改了以下内容').waitFor();
  // The row gives the field, then the value of this window, then the stored one.
  await one.getByRole('row', { name: '介绍人 赵敏 李娜' }).waitFor();
  await one.getByRole('button', { name: '以我的为准' }).click();
  // Choosing one's own side settles just the field in conflict; the English name from the other
  // window stays.
  await expect
    .poll(() => stored('北方物流')[0]?.content.formData)
    .toMatchObject({ custShortName: '北物', custEnglishName: 'North Freight', introducer: '赵敏' });
});

test('fields come with the data as the schema says, and the inputs of a row move with it', async () => {
  const text = (description: string) => ({ type: 'string', description });
  // Belongs to the dependency on kind: the field "which" appears once kind is "other".
  const asks = { kind: { enum: ['other'] }, which: text('哪一种') };
  const schema = {
    type: 'object',
    properties: {
      kind: text('种类'),
      term: { type: 'number', description: '期限', default: 12 },
      rows: { type: 'array', items: { type: 'object', properties: { name: text('名称') } } },
    },
    dependencies: { kind: { oneOf: [{ properties: asks }] } },
    buttons: [{ btnName: '暂存', onClick: 'saveButNotValidHandler' }],
  };
  // The page finds the template by its uniqueCode, and its documents go to the collection named in
  // the content.
  client.backend.store.put('sys_template', {
    uniqueCode: 'shapes',
    content: { collectionName: 'shapes', schema, formData: {} },
  });
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=shapes' });
  await input(page, 'kind').fill('other');
  await input(page, 'which').waitFor();

  const add = page.getByRole('button', { name: '新增' });
  await add.click();
  await add.click();
  await input(page, 'rows.0.name').fill('first');
  // Moves "first" from index 0 to 1. The input named rows.0.name must then be the empty row's, or
  // "second" would overwrite "first".
  await page.getByRole('button', { name: '下移' }).first().click();
  await input(page, 'rows.0.name').fill('second');
  const names = page.locator('.array-item input');
  expect(await names.evaluateAll((all) => all.map((one) => (one as HTMLInputElement).value))).toEqual([
    'second',
    'first',
  ]);

  // Else it would be 12 again when the document is opened.
  await input(page, 'term').fill('');
  await button(page, '暂存').click();
  await said(page, '暂存成功!');
  // The emptied number is stored as null and not left out, which tells it from a field that never
  // had a value.
  expect(client.backend.store.all('shapes')).toMatchObject([{ content: { formData: { term: null } } }]);
});

test.each([false, true])('the rules of a row see what was changed around its list; on a phone: %s', async (phone) => {
  const field = (description: string, widgetName: string, uiConfig = {}, rules: object[] = []) => ({
    description,
    uiSchema: { uiWidget: { widgetName, uiConfig }, rules },
  });
  // The rate lies outside the list, so the row's tax depends on a field of the form around it.
  const tax = { function: 'multiplyProcessor', params: { multiplier: 'parentFormData.rate' }, target: 'tax' };
  const row = {
    price: field('单价', 'InputWidget', { linkCalc: [tax] }),
    tax: field('税额', 'InputNumberWidget', { precision: 2 }, [{ max: 1 }]),
    reason: field('减免原因', 'InputWidget', { showExpression: '$:context.props.rootFormData.rate < 0.1' }),
  };
  const listSchema = { displayColumns: { price: {}, tax: {}, reason: {} } };
  const items = { type: 'object', properties: row, listSchema };
  const schema = {
    type: 'object',
    properties: {
      rate: field('税率', 'InputNumberWidget'),
      rows: { ...field('明细', 'SysDocumentListWidget'), type: 'array', items },
    },
  };
  const content = { collectionName: 'quotes', schema, formData: {} };
  client.backend.store.put('sys_template', { uniqueCode: 'quotes', content });
  const page = await client.open({ user: 'zhangwei', path: '/FormPageByCode?code=quotes', phone });
  await input(page, 'rate').fill('0.13');
  await page.getByRole('button', { name: /新\s*增/ }).click();
  // On a phone a new row opens in a dialog, which has to be closed before the rate behind it can
  // be changed.
  if (phone) await page.locator('.list-dialog').getByRole('button', named('保存')).click();
  await input(page, 'rate').fill('0.06');
  if (phone) await page.getByRole('button', { name: '打开' }).click();
  else await page.getByRole('columnheader', { name: '减免原因' }).waitFor();
  const cells = page.locator(phone ? '.list-dialog input' : '.form-cell input');
  await cells.first().fill('19.9');
  // 19.9 × 0.06 = 1.194, which is 1.19 at two decimals. With the old rate of 0.13 it would be
  // 2.59.
  await expect.poll(() => cells.nth(1).inputValue()).toBe('1.19');
  // In a cell, a value that comes from a rule is checked at once.
  if (!phone) await page.getByText('税额 must <= 1！').waitFor();
  // Without a price the tax has to be empty, too, and not 0 or the last result.
  await cells.first().fill('');
  await expect.poll(() => cells.nth(1).inputValue()).toBe('');
});

test.each([false, true])(
  'a row that lacks something opens with its message at the field; on a phone: %s',
  async (phone) => {
    const text = (description: string) => ({ type: 'string', description });
    const properties = { name: text('名称'), reason: text('原因') };
    // The reason is required but is not among the columns, so its message has no cell to stand in
    // and the row must open to show it.
    const items = { type: 'object', properties, required: ['reason'], listSchema: { displayColumns: { name: {} } } };
    const rows = {
      type: 'array',
      description: '明细',
      uiSchema: { uiWidget: { widgetName: 'SysDocumentListWidget' } },
      items,
    };
    const buttons = [{ btnName: '保存', onClick: 'saveHandler' }];
    const schema = { type: 'object', properties: { rows }, buttons };
    const content = { collectionName: 'lacking', schema, formData: {} };
    const { store } = client.backend;
    store.put('sys_template', { uniqueCode: 'lacking', content });
    const formData = {
      rows: [
        { id: 'a', name: '甲', reason: '有' },
        { id: 'b', name: '乙' },
      ],
    };
    // The second row, 乙, lacks its reason. Being put into the store directly, it gets there
    // without passing the form's checks.
    const { id } = store.put('lacking', { content: { formData } }, 'user-admin');
    const page = await client.open({ user: 'admin', path: `/FormPageByCode?code=lacking&id=${id}`, phone });
    await button(page, '保存').click();
    const dialog = page.locator('.list-dialog');
    await dialog.getByText('原因不能为空').waitFor();
    await input(dialog, 'reason').fill('补充');
    await dialog.getByRole('button', named('保存')).click();
    // The correction has to be back in the list before the form is saved again.
    await dialog.waitFor({ state: 'hidden' });
    await button(page, '保存').click();
    await said(page, '保存成功');
  },
);

test('on a phone the fields stand below each other and the buttons in reach', async () => {
  const page = await client.open({ user: 'zhangwei', path: customer('customer-for-later'), phone: true });
  const [name, short, save] = await Promise.all(
    [input(page, 'custName'), input(page, 'custShortName'), button(page, '保存')].map(async (one) => {
      // boundingBox() gives null for an element that is not visible, so each one is waited for
      // first.
      await one.waitFor();
      return one.boundingBox();
    }),
  );
  expect(short?.x).toBe(name?.x);
  // The same left edge and a top more than 40 pixels lower mean that the fields are stacked, not
  // side by side.
  expect(short?.y).toBeGreaterThan((name?.y ?? 0) + 40);
  expect((save?.y ?? 0) + (save?.height ?? 0)).toBeLessThanOrEqual(844);
  expect(await page.evaluate(() => document.documentElement.scrollWidth)).toBeLessThanOrEqual(390);
});

test('a new version is compared with the one it follows', async () => {
  const page = await client.open({ user: 'zhangwei', path: customer('customer-in-versions'), phone: true });
  await page.getByRole('tab', { name: '联系人与账户' }).click();
  const different = page.getByRole('tabpanel', { name: '联系人与账户' }).locator('.form-different');
  await different.getByText('周明').waitFor();
  await different.getByText('孙磊').waitFor();
  await button(page, '新建版本').click();
  // Shows that the new version can be edited. It starts out equal to the version it follows, so no
  // mark may remain.
  await button(page, '保存').waitFor();
  await expect.poll(() => different.count()).toBe(0);
});

test('what follows from an amount and from two quick changes of terms is there when the form is saved', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/NewFormPageByCode?code=exampleCharges' });
  await input(page, 'applicationAmount').fill('1000');
  const segments = page.locator('.form-panel', { hasText: '组合还款分段' }).getByRole('row');
  // Row 0 is the header. Ending the first segment at 10 makes the second start at 11; starting the
  // third at 20 makes the second end at 19. Neither change may undo the other.
  await segments.nth(1).getByRole('spinbutton').nth(1).fill('10');
  await segments.nth(3).getByRole('spinbutton').nth(0).fill('20');
  // Pressed without waiting for the values that follow from the input, since the save itself has
  // to include them.
  await button(page, '保存').click();
  await said(page, '保存成功!');
  const [document] = client.backend.store.all('example_charges');
  // The three payments must add up to 1000: 3 × 333.33 is 999.99, so the last one takes the
  // missing 0.01.
  expect(document?.content.formData).toMatchObject({
    inCapitals: '壹仟元',
    chargeList: [{ chargeAmount: 60 }, { chargeAmount: 15 }],
    grantPlan: [{ payAmount: 333.33 }, { payAmount: 333.33 }, { payAmount: 333.34 }],
    combinationRepaymentWay: [
      { startTerm: 1, endTerm: 10 },
      { startTerm: 11, endTerm: 19 },
      { startTerm: 20, endTerm: 36 },
    ],
  });
});
