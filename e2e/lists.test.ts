/*
 * Tests the general lists and the forms around them, on a desktop and on a phone: searching,
 * selecting, editing in place, export and import, kept conditions, failures of the server and the
 * way back from an open row. Expected rows and sums are mostly computed from the backend's store
 * by `stored`, so the tests follow its examples. Some tests put a template of their own into the
 * store before they open the page that reads it. `client.fail` makes chosen requests fail or wait,
 * and called with nothing it ends that again.
 */
import { Workbook } from 'exceljs';
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, named, startClient } from './harness';

const client = startClient();

/**
 * Address of a list: `queryCode` names the template that describes it, `code` the template of its
 * documents. Neither is encoded, so plain letters are expected.
 */
const list = (queryCode: string, code: string) => `/QueryList/query?queryCode=${queryCode}&code=${code}`;
const customers = list('exampleCustomerQuery', 'exampleCustomer');
const rows = (page: Page) => page.locator('tr.ant-table-row');
/** Rows on a page of a list that is a whole screen. */
const PAGE = 20;

/**
 * The total of all pages, not the number of rows in view.
 */
const counted = (page: Page, count: number) => page.getByText(`共${count}条记录`).waitFor();
/**
 * Matches part of the value, so N5 would find N50 as well. A document without the field is
 * compared as the text "undefined".
 */
const stored = (collection: string, field: string, value: string) =>
  client.backend.store.all(collection).filter(({ content }) => String(content.formData[field]).includes(value));

/**
 * Waiting for the new total keeps later steps from reading rows of the search before. If the total
 * didn't change, the wait would end at once and prove nothing.
 */
async function search(page: Page, field: string, text: string, count: number) {
  await page.getByRole('textbox', { name: field }).fill(text);
  await page.keyboard.press('Enter');
  await counted(page, count);
}

async function download(page: Page, name: string): Promise<Workbook> {
  // Click and wait run together, so the download can't begin before somebody listens for it.
  const [file] = await Promise.all([page.waitForEvent('download'), button(page, name).click()]);
  const workbook = new Workbook();
  await workbook.xlsx.readFile(await file.path());
  return workbook;
}

test('rows are searched, selected across pages, changed and removed', async () => {
  const page = await client.open({ user: 'admin', path: list('exampleContractQuery', 'exampleContract') });
  // The list is expected in the order of the store: the second row of the first page is
  // `drafts[1]`, the first row of the second page `drafts[PAGE]`. There must be more than 20
  // drafts for that.
  const drafts = stored('example_contract', 'state', '草拟');
  await search(page, '合同状态', '草拟', drafts.length);
  await rows(page).nth(1).getByRole('checkbox').check();
  await page.locator('.ant-pagination-item-2').click();
  // Until this contract shows, the rows of the first page may still stand there, and `first` would
  // tick one of those.
  await rows(page).getByText(String(drafts[PAGE]?.content.formData.contractNo)).waitFor();
  await rows(page).first().getByRole('checkbox').check();
  const [amount, other] = [drafts[1], drafts[PAGE]].map((draft) => Number(draft?.content.formData.amount));
  // Finds the sum over both selected rows, one of which is on a page that is out of sight. The sum
  // is written with separators and at least two decimals, so 1234.5 is looked for as 1,234.50.
  const total = async (sum: number) => {
    const text = sum.toLocaleString('en', { minimumFractionDigits: 2 });
    await page.locator('.standard-table-alert', { hasText: new RegExp(`已选择 ?2 ?项.*${text}`) }).waitFor();
  };
  await total(Number(amount) + Number(other));

  await rows(page).first().getByTitle('编辑').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox', { name: '客户名称' }).fill('改名有限公司');
  await dialog.getByRole('spinbutton', { name: '融资金额' }).fill('1');
  await button(page, '保存').click();
  await rows(page).first().getByText('改名有限公司').waitFor();
  // The edited row stays selected and now counts with 1 instead of its former amount, so the sum
  // must follow the save.
  await total(Number(amount) + 1);

  // Limited to the buttons above the list, since the dialog that asks for confirmation has a 删除
  // too.
  const remove = page.locator('.list-buttons').getByRole('button', { name: '删除' });
  await remove.click();
  await page.getByText('确定要删除这2项吗?').waitFor();
  // The server answers the deletion with 500 and the store keeps its drafts, which is checked
  // after the message.
  await client.fail({ path: '/document', method: 'DELETE', status: 500 });
  // Ant Design sets a space between the characters of a button that has just two, hence the
  // optional blank in the pattern.
  await dialog.getByRole('button', { name: /删\s*除/ }).click();
  await page.locator('.ant-message-error').first().waitFor();
  expect(stored('example_contract', 'state', '草拟')).toHaveLength(drafts.length);

  // The failure leaves the user on the second page with both rows still selected, so the next
  // attempt needs no new ticks.
  expect(await page.locator('.ant-pagination-item-active').innerText()).toBe('2');
  await client.fail();
  await remove.click();
  await dialog.getByRole('button', { name: /删\s*除/ }).click();
  await counted(page, drafts.length - 2);
  expect(stored('example_contract', 'custName', '改名有限公司')).toHaveLength(0);
});

test('a search leaves as a workbook, and its rows come back as new documents', async () => {
  const page = await client.open({ user: 'admin', path: customers });
  await search(page, '客户编号', 'C00012', 10);
  const workbook = await download(page, '导出');
  const [sheet] = workbook.worksheets;
  // Ten customers and the row of headings make 11.
  expect([sheet?.rowCount, sheet?.getCell('A1').text]).toEqual([11, '客户编号']);

  // Rows 2, 3 and 4 all become N4, and rows 5 to 11 become N5 to N11. That makes eight different
  // numbers and two repetitions, as the message after the import says.
  for (let row = 2; row <= 11; row += 1)
    (sheet as NonNullable<typeof sheet>).getCell(row, 1).value = `N${Math.max(row, 4)}`;
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), button(page, '导入').click()]);
  const buffer = Buffer.from(await workbook.xlsx.writeBuffer());
  await chooser.setFiles({ name: 'customers.xlsx', mimeType: 'application/octet-stream', buffer });
  await page.getByText('已导入8行，重复的2行未导入').waitFor();
  await search(page, '客户编号', 'N', 8);
  // The customers found begin with C000120 in row 2, so C000123 stood in row 5, which was renamed
  // to N5. The same industry in both shows that the other columns survive the way out and back.
  const [original] = stored('example_customer', 'custCode', 'C000123');
  expect(stored('example_customer', 'custCode', 'N5')).toMatchObject([
    { content: { formData: { industry: original?.content.formData.industry } } },
  ]);
});

test('the conditions that a user keeps are there the next time', async () => {
  const path = list('exampleContractSearch', 'exampleContract');
  const page = await client.open({ user: 'admin', path });
  const valid = stored('example_contract', 'state', '生效');
  // Before any condition is added, the template of this list already shows contracts in force and
  // no others.
  await counted(page, valid.length);
  await page.locator('.user-define-sets').getByRole('button', { name: '新增' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox', { name: '名称' }).fill('大额合同');
  await dialog.getByRole('button', { name: '增加条件' }).click();
  for (const [field, value] of [
    ['查询字段', '融资金额'],
    ['条件', '大于等于'],
  ] as const) {
    await dialog.getByRole('combobox', { name: field }).click();
    // The whole text must match, or a shorter name would also hit each option that contains it.
    await page.locator('.ant-select-item-option', { hasText: new RegExp(`^${value}$`) }).click();
  }
  // Cancelling with something typed asks first. 返回 leads back to the dialog with its condition
  // intact, so that it can be saved after all.
  await dialog.getByRole('button', { name: '取消' }).click();
  await button(page, '返回').click();
  await dialog.getByRole('button', { name: /保\s*存/ }).click();

  const amount = page.locator('.user-define-query .condition-row', { hasText: '融资金额' }).getByRole('spinbutton');
  await amount.fill('30000000');
  await button(page, '查询').click();
  // The condition is "greater or equal", so a contract of exactly 30,000,000 belongs to the
  // result.
  const large = valid.filter(({ content }) => Number(content.formData.amount) >= 30_000_000);
  await counted(page, large.length);
  await button(page, '保存条件').click();
  await page.getByText('保存成功!').waitFor();
  await page.reload();
  await button(page, '大额合同').waitFor();
  // Nobody has pressed 查询 since the reload: the kept condition and its value apply by themselves.
  await counted(page, large.length);

  // Deleting the kept query from the second page shows what happens to the page number: the list
  // is another one afterwards and begins at page 1.
  await page.locator('.ant-pagination-item-2').click();
  await page.locator('.ant-pagination-item-2.ant-pagination-item-active').waitFor();
  await page.locator('.user-define-sets').getByRole('button', { name: '删除' }).click();
  await dialog.getByRole('button', { name: /删\s*除/ }).click();
  await counted(page, valid.length);
  await page.locator('.ant-pagination-item-1.ant-pagination-item-active').waitFor();
});

test('what is typed into the cells of one row arrives, however long each of them takes', async () => {
  // `editableInList` makes the column an input within the list, and `needTotal` has it summed for
  // the selected rows, which the end of the test relies on.
  const cell = (description: string) => ({
    type: 'string',
    description,
    uiSchema: { uiWidget: { widgetName: 'InputWidget', uiConfig: { editableInList: true, needTotal: true } } },
  });
  const properties = { first: cell('甲'), second: cell('乙'), third: cell('丙') };
  client.backend.store.put('sys_template', {
    uniqueCode: 'cellsQuery',
    content: {
      collectionName: 'cells',
      schema: { type: 'object', properties, listSchema: { command: '[]', displayColumns: properties } },
      formData: {},
    },
  });
  // One empty document, so the list has a single row and each cell typed into belongs to it.
  client.backend.store.put('cells', { content: { formData: {} } });
  const page = await client.open({ user: 'admin', path: list('cellsQuery', 'cells') });
  await page.locator('.form-cell input').first().focus();
  // The template brings no buttons for its search, and there is nothing to save in one.
  expect(await button(page, '保存').count()).toBe(0);
  // Writing still succeeds, but takes 700 ms. That is long enough to type into the second cell
  // while the first is on its way.
  await client.fail({ path: '/document', method: 'PUT', delay: 700 });
  const written = page.waitForResponse((response) => response.request().method() === 'PUT');
  await page.keyboard.type('1');
  await page.keyboard.press('Tab');
  await page.keyboard.type('2');
  await page.locator('[data-unsaved]').first().waitFor();
  // The answer to the first cell arrives while the second holds text that isn't saved yet. It must
  // not wipe out that text, so Tab comes only after it.
  await written;
  await page.keyboard.press('Tab');
  await page.keyboard.type('3');
  await page.keyboard.press('Tab');
  await expect.poll(() => stored('cells', 'third', '3')).toHaveLength(1);
  await page.locator('[data-unsaved]').first().waitFor({ state: 'detached' });
  // The three cells were sent one after another and must all end up in the same document. Had a
  // later write carried an old state of the row, an earlier value would be gone.
  expect(stored('cells', 'third', '3')[0]?.content.formData).toMatchObject({ first: '1', second: '2', third: '3' });
  await rows(page).getByRole('checkbox').check();
  await page.locator('.standard-table-alert', { hasText: /丙.*3/ }).waitFor();
});

test('the rows of lists in a form follow its fields', async () => {
  const field = (widgetName: string, uiConfig: object) => ({ uiSchema: { uiWidget: { widgetName, uiConfig } } });
  // Expressions are kept as strings and evaluated by the form. They look at the root of the form,
  // so a cell inside a row can depend on a field outside it.
  const isClosed = "$:context.props.rootFormData.phase == 'closed'";
  const name = field('InputWidget', { disabled: "$:context.props.rootFormData.phase == 'checked'" });
  const queryListProps = { code: 'exampleContract' };
  // Two kinds of list hang on `phase`: one that queries stored contracts and one whose rows are
  // part of the form. Both are disabled when it is closed, while the cell `name` is disabled when
  // it is checked.
  const properties = {
    phase: { group: '合同', ...field('InputWidget', {}) },
    contracts: {
      group: '合同',
      ...field('QueryListWidget', { queryCode: 'exampleContractQuery', queryListProps, disabled: isClosed }),
    },
    rows: {
      type: 'array',
      items: {
        type: 'object',
        properties: { name },
        listSchema: { displayColumns: { name: {} }, defaultHasOneRow: true },
      },
      group: '明细',
      ...field('SysDocumentListWidget', { disabled: isClosed }),
    },
  };
  const schema = { type: 'object', properties };
  client.backend.store.put('sys_template', {
    uniqueCode: 'lists',
    content: { collectionName: 'lists', schema, formData: {} },
  });
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=lists' });
  const contracts = page.locator('[data-field="contracts"]');
  await contracts.getByTitle('编辑').first().waitFor();
  // `defaultHasOneRow` gives the list a row from the start, so there is a cell without pressing
  // 新增.
  await page.locator('.form-cell input:enabled').waitFor();
  await page.locator('[data-field="phase"] input').fill('checked');
  await page.locator('.form-cell input:disabled').waitFor();
  await page.locator('[data-field="phase"] input').fill('closed');
  await page.locator('.form-panel-extra').getByRole('button', { name: '新增' }).waitFor({ state: 'detached' });
  // A disabled list still opens its contracts, but to look at them: 查看 takes the place of 编辑.
  await contracts.getByTitle('查看').first().waitFor();
});

test('a row that begins another page of a list in a form is there to be typed into', async () => {
  // Ten contacts fill the first page of the list, so the eleventh begins the second.
  const contacts = Array.from({ length: 10 }, (_, at) => ({ id: `c${at}`, name: `联系人${at}` }));
  const { id } = client.backend.store.put('example_customer', {
    content: { formData: { contacts, _isValidate: false } },
  });
  const page = await client.open({ user: 'admin', path: `/FormPageByCode?code=exampleCustomer&id=${id}` });
  await page.getByRole('tab', { name: '联系人与账户' }).click();
  await page.locator('.form-panel', { hasText: '联系人' }).first().getByRole('button', { name: '新增' }).click();
  // The new input must have the focus already; `:focus` finds nothing if the list stays on the
  // first page or leaves the focus on the button.
  await page.locator('.form-cell input:focus').fill('第十一人');
});

test('a list that could not be read says so and can be tried again', async () => {
  // Set before the page opens, because the list is read while it loads.
  await client.fail({ path: 'schemaCode=exampleCustomerQuery', status: 500 });
  const page = await client.open({ user: 'admin', path: customers });
  await button(page, '重试').waitFor();
  // A failure must not look like a list without documents.
  expect(await page.getByText('暂无数据').count()).toBe(0);
  await client.fail();
  await button(page, '重试').click();
  await rows(page).first().waitFor();
  // The code of an export comes when it is asked for.
  await page.context().setOffline(true);
  await button(page, '导出').click();
  await page.getByText('此功能未能加载').waitFor();
});

test('on a phone one field searches, a card opens its document, a long press selects', async () => {
  const page = await client.open({ user: 'admin', path: customers, phone: true });
  await page.locator('.list-phone-field', { hasText: '客户名称' }).waitFor();
  await page.getByRole('searchbox').fill('滨海医疗');
  await page.keyboard.press('Enter');
  const card = page.getByRole('button', { name: '打开' });
  await expect.poll(() => card.count()).toBe(1);
  // Holding the button down for 700 ms counts as a long press, so the card is selected instead of
  // opened.
  await card.click({ delay: 700 });
  await page.getByRole('button', { name: '选择', pressed: true }).waitFor();
  await page.getByRole('button', { name: '退出' }).click();
  // Whoever doesn't know the long press finds the boxes by the button that needs them.
  await page.locator('.list-buttons-bar').getByText('删除').click();
  // The boxes are there, but the card isn't ticked: this way of starting a selection chooses
  // nothing by itself.
  await page.getByRole('button', { name: '选择', pressed: false }).waitFor();
  await page.getByRole('button', { name: '退出' }).click();
  // Outside of selecting, a short press opens the document again.
  await card.click();

  await page.getByRole('tab', { name: '联系人与账户' }).click();
  const contacts = page.locator('.form-panel', { hasText: '联系人' }).first();
  const before = await contacts.getByRole('listitem').count();
  await contacts.getByRole('button', { name: '新增' }).click();
  const panel = page.getByRole('dialog').last();
  await panel.getByRole('textbox', { name: '姓名' }).fill('王小明');
  await panel.getByRole('combobox', { name: '角色' }).click();
  // The picker is confirmed as it stands, so the role is whatever it offers first.
  await page.getByText('确定', { exact: true }).click();
  await button(page, '保存').last().click();
  await contacts.getByText('王小明').waitFor();
  expect(await contacts.getByRole('listitem').count()).toBe(before + 1);

  // Rows that are there to be picked have their boxes at once.
  await goTo(page, '/Customer/screening');
  // Pages visited before may remain in the document out of sight, so only the visible bar is used.
  await page.locator('.list-buttons-bar').filter({ visible: true }).getByText('新增').click();
  await page.getByRole('dialog').getByRole('listitem').first().getByRole('button', { name: '选择' }).click();
  await page.getByRole('dialog').getByRole('button', named('选择')).last().click();
  await page.getByText(/^筛查完成/).waitFor();
});

test('a card says of what an answer is, and which of several choices', async () => {
  const page = await client.open({ user: 'admin', phone: true, path: '/Customer/OPWorkingMapping' });
  // Label and answer of one field are followed directly by those of the next, so the pattern runs
  // across both fields without a blank between them.
  await page.getByRole('listitem').filter({ hasText: '主管户经理 张伟服务方式 共享' }).waitFor();
  await goTo(page, '/business/credit/DocumentList');
  await page.getByRole('listitem').filter({ hasText: '工业 Apply经销商 Apply' }).first().waitFor();
});

test('a row that opens nowhere tells a phone what its card has no room for', async () => {
  const page = await client.open({ user: 'wangqiang', phone: true, path: '/Receipts/payouts' });
  await page.getByRole('button', { name: '打开' }).first().click();
  await page.getByText('收款方').waitFor();
  // Back leads from the details to the list, whose total must show again.
  await page.goBack();
  await page.getByText(/共\d+条记录/).waitFor();
});

test("the phone's back key leads from an open row to its list, and asks before what was typed goes", async () => {
  const path = '/App/queryList?queryCode=exampleContractQuery&code=exampleContract';
  const page = await client.open({ user: 'admin', phone: true });
  await goTo(page, path);
  // It closes what lies over the page first.
  await page.locator('.list-phone-field').click();
  const sheet = page.locator('.adm-popup-body').filter({ visible: true });
  await sheet.waitFor();
  await page.goBack();
  await sheet.waitFor({ state: 'hidden' });
  // Another page begins with its first card, right below the bar of the screen.
  await page.locator('.ant-pagination-next').click();
  const first = page.getByRole('listitem').first();
  // A card that isn't drawn has no box and counts as 0, so polling goes on until it is there and
  // the page has scrolled.
  await expect.poll(async () => Math.round((await first.boundingBox())?.y ?? 0)).toBe(58);
  await page.getByRole('button', { name: '打开' }).first().click();
  const name = page.locator('[data-field="custName"] input').filter({ visible: true });
  await name.fill('改名有限公司');
  await page.goBack();
  // The first time the user stays, and the text must still be there. The second time it is given
  // up, and the list comes back.
  await page.getByRole('dialog').getByRole('button', named('返回')).click();
  expect(await name.inputValue()).toBe('改名有限公司');
  await page.goBack();
  await page.getByRole('button', { name: '放弃并继续' }).click();
  await page.getByRole('button', { name: '打开' }).first().waitFor();

  // The template of this list lets only drafts be changed.
  await page.goto(page.url().replace('exampleContractQuery', 'exampleContractWork'));
  const settled = page.getByRole('listitem').filter({ hasText: '结清' }).first();
  await settled.getByRole('button', { name: '打开' }).click();
  // The name has to show as text before inputs are counted; a form that is still loading would
  // have none either.
  await page.locator('[data-field="custName"]', { hasText: '公司' }).filter({ visible: true }).waitFor();
  expect(await name.count()).toBe(0);
});

test('a new record gets its tabs with the first save, and what is added there belongs to it', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/Customer/CustAdd' });
  await page.getByRole('textbox', { name: '客户名称' }).fill('南京新客户有限公司');
  await page.getByRole('checkbox', { name: '债务人' }).check();
  await page.getByRole('combobox', { name: '业务领域' }).click();
  await page.locator('.ant-select-item-option').filter({ visible: true }).first().click();
  // There is no customer yet that a contact could belong to, so the tab is missing until the save.
  expect(await page.getByRole('tab', { name: '联系人' }).count()).toBe(0);
  await button(page, '保存').click();
  await page.getByRole('tab', { name: '联系人' }).click();
  await page.getByRole('button', { name: '新增' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('textbox', { name: '联系人' }).fill('新联系人');
  await dialog.getByRole('textbox', { name: '手机' }).fill('13700000122');
  await dialog.getByRole('combobox', { name: '角色' }).click();
  await page.getByTitle('经办人').click();
  // The 保存 of the customer's own form may still exist behind the tab, so the visible one is meant.
  await button(page, '保存').filter({ visible: true }).click();
  await rows(page).getByText('新联系人').waitFor();
  // The tab lists contacts of this customer alone, so the new one is the single row, whatever the
  // collection holds otherwise.
  expect(await rows(page).count()).toBe(1);
  const [customer] = stored('customer_basic_info', 'custName', '南京新客户有限公司');
  const [contact] = stored('customer_contact_info', 'contact', '新联系人');
  // The contact points to its customer by the id that the first save gave it, although nobody
  // typed that id.
  expect(contact?.content.formData.customerId).toBe(customer?.uniqueId);
});

test('what a template shows in the form of a row only doesn’t stand in the head of the list', async () => {
  const page = await client.open({ user: 'admin', path: '/Customer/SalesAndBDMapping' });
  // Both buttons have to be there before the count. Taken earlier, it would be 0 merely because
  // nothing was drawn yet.
  await button(page, '删除').waitFor();
  await button(page, '新增').waitFor();
  expect(await button(page, '保存').count()).toBe(0);
});
