/*
 * Browser tests in which an admin builds a form template and a list template field by field in the
 * designer, and the saved results are then opened as pages. The helpers hand locators on: addField
 * returns the row of the new field, set opens and confirms the settings of such a row, and pick
 * chooses an option inside them. The first test keeps two sessions open, so that a later change of
 * the template has to reach a user who is already at work.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, goTo, startClient } from './harness';

const client = startClient();

/**
 * The search starts at the page, as antd renders its options apart from the box they belong to.
 * Dropdowns that were closed stay in the DOM, hence the filter for what is visible.
 */
const choose = (page: Page, text: string) =>
  page.locator('.ant-select-item-option').filter({ visible: true }).getByText(text, { exact: true }).click();

/** The field that was added last has the focus, as what the user types next. */
async function addField(above: Locator, key: string, label: string, type?: string): Promise<Locator> {
  const page = above.page();
  await above.hover();
  // The name matches "add child" as well as "add sibling", so one call serves the root row and a
  // field row. Playwright refuses to click when two buttons match, so a row must offer just one of
  // them.
  await above.getByRole('button', { name: /^添加(子|兄弟)节点$/ }).click();
  await page.locator('input:focus').fill(key);
  await page.keyboard.press('Enter');
  // The row is found by its key, so the key must be unique in the tree. The locator is resolved
  // anew at each use and still finds the field after its label has changed.
  const row = page.getByRole('treeitem').filter({ has: page.locator(`input[value="${key}"]`) });
  await row.getByRole('textbox', { name: '备注' }).fill(label);
  if (!type) return row;
  await row.getByRole('combobox', { name: '类型' }).click();
  await choose(page, type);
  return row;
}

/** Opens the settings of a field; what is changed there counts with "OK". */
async function set(row: Locator, change: (settings: Locator) => Promise<void>) {
  await row.hover();
  await button(row, '高级设置').click();
  const settings = row.page().getByRole('dialog', { name: '高级设置' });
  await change(settings);
  await button(settings, '确定').click();
  // The next call looks for a dialog of the same name and must not get hold of the one that is
  // still closing.
  await settings.waitFor({ state: 'hidden' });
}

async function pick(settings: Locator, label: string, text: string) {
  const box = settings.getByRole('combobox', { name: label, exact: true });
  await box.click();
  // Typing narrows the options, which brings up one that a long list would not have rendered yet.
  await box.pressSequentially(text);
  await choose(settings.page(), text);
}

test('a form is built from nothing, filled in by a user and changed; open clients follow', async () => {
  const page = await client.open({ user: 'admin', path: '/system/SysTemplate' });
  await page.getByRole('button', { name: /新增$/ }).click();
  await button(page, '下一步').click();
  await page.getByRole('textbox', { name: '模板名称 *' }).fill('设备验收单');
  await page.getByRole('textbox', { name: '模板编码 *' }).fill('acceptance');
  await page.getByRole('combobox', { name: '集合' }).fill('equipment_acceptance');

  const currency = await addField(page.getByRole('treeitem').first(), 'currency', '币种');
  await set(currency, async (settings) => {
    await pick(settings, '组件', 'SelectParamWidget');
    await pick(settings, '参数代码', 'Currency');
    // Two fields name this tab and the device list does not, so the user has to switch tabs to
    // reach currency and amount.
    await settings.getByRole('combobox', { name: '页签' }).fill('验收信息');
  });
  const amount = await addField(currency, 'amount', '金额', '数值');
  await set(amount, async (settings) => {
    await pick(settings, '组件', 'InputNumberWidget');
    await settings.getByRole('combobox', { name: '页签' }).fill('验收信息');
    await button(settings, '校验规则').click();
    // The rule has a dialog of its own, looked up from the page. It must be saved before set
    // confirms the settings beneath it.
    const rule = page.getByRole('dialog', { name: '校验规则' });
    // With a minimum of 1, the 0 entered further down is refused with the message given here.
    await rule.getByLabel('最小').fill('1');
    await rule.getByLabel('提示').fill('金额应大于零');
    await button(rule, '保存').click();
  });
  const devices = await addField(amount, 'devices', '设备清单', '列表');
  await set(devices, (settings) => pick(settings, '组件', 'SysDocumentListWidget'));
  await button(devices, '展开').click();
  // This row describes one element of the list. It becomes an object so that a field can be put
  // below it, which gives devices the shape [{ model: ... }].
  const row = page.getByRole('treeitem', { name: '每一行' });
  await row.hover();
  await row.getByRole('combobox', { name: '类型' }).click();
  await choose(page, '对象');
  await addField(row, 'model', '型号');
  await set(row, async (settings) => {
    await pick(settings, 'list选择', '列表');
    await button(settings, '列表Title').click();
    const columns = page.getByRole('dialog', { name: '列表配置' });
    await columns.getByRole('combobox').fill('model');
    await button(columns, '保存').click();
  });
  await page.getByRole('tab', { name: '预览' }).click();
  // antd hides the radio input itself, so the click goes to the element around it.
  await page.getByRole('radio', { name: 'English' }).locator('..').click();
  // The English caption proves that the preview took the language, and also that its frame is
  // there before it is used below.
  await page.frameLocator('iframe').getByRole('button', { name: 'Add' }).waitFor();
  // Index 0 is the page itself and index 1 the preview. The request is sent from within the
  // preview, as its own requests are, and has to be refused with 422.
  const taken = page
    .frames()[1]
    ?.evaluate(async () => (await fetch('/api/param/serialNumber?moduleCode=x&pattern=0')).status);
  expect(await taken).toBe(422);
  await page.getByRole('tab', { name: '设计' }).click();
  await button(page, '保存').click();
  await page.getByRole('heading', { name: '设备验收单' }).waitFor();

  const user = await client.open({ user: 'zhangwei', path: '/FormPageByCode?code=acceptance' });
  await user.locator('.list-buttons').getByRole('button', { name: /新增$/ }).click();
  await user.locator('.form-cell input:focus').fill('X-200');
  await user.getByRole('tab', { name: '验收信息' }).click();
  await user.getByRole('combobox', { name: '币种' }).click();
  await choose(user, '人民币');
  await user.getByRole('spinbutton', { name: '金额' }).fill('0');
  await button(user, '保存').click();
  await user.getByText('金额应大于零').first().waitFor();
  await user.getByRole('spinbutton', { name: '金额' }).fill('800000');
  await button(user, '保存').click();
  const documents = () => client.backend.store.all('equipment_acceptance').map(({ content }) => content.formData);
  // toMatchObject compares the length of arrays too: one document means that the refused attempt
  // with 0 stored nothing. The option 人民币 is stored as its code CNY.
  await expect.poll(documents).toMatchObject([{ currency: 'CNY', amount: 800_000, devices: [{ model: 'X-200' }] }]);

  await amount.getByRole('textbox', { name: '备注' }).fill('验收金额');
  await page.getByRole('tab', { name: '差异' }).click();
  await page.locator('.cm-changedLine', { hasText: '验收金额' }).waitFor();
  await button(page, '保存').click();
  await page.getByText('没有差异').waitFor();
  // Changing the hash does not reload the page, so the new label must reach a client that has been
  // running since before the change.
  await user.evaluate(() => {
    location.hash = '/NewFormPageByCode?code=acceptance';
  });
  await user.getByRole('tab', { name: '验收信息' }).filter({ visible: true }).click();
  await user.getByRole('spinbutton', { name: '验收金额' }).waitFor();
});

test('a list made by hand shows all its fields, until its columns are chosen', async () => {
  const page = await client.open({ user: 'admin', path: '/system/SysTemplate' });
  await page.getByRole('button', { name: /新增$/ }).click();
  // The first test leaves this choice of the template's kind alone; a list has to be chosen here.
  await page.getByRole('dialog').getByRole('combobox').click();
  await choose(page, '查询列表');
  await button(page, '下一步').click();
  await page.getByRole('textbox', { name: '模板名称 *' }).fill('项目一览');
  await page.getByRole('textbox', { name: '模板编码 *' }).fill('projectsAtAGlance');
  await page.getByRole('combobox', { name: '集合' }).fill('project_basic_info');
  const name = await addField(page.getByRole('treeitem').first(), 'projectName', '项目');
  await addField(name, 'amount', '金额', '数值');
  await button(page, '保存').click();
  await page.getByRole('heading', { name: '项目一览' }).waitFor();
  await goTo(page, '/QueryList/query?queryCode=projectsAtAGlance');
  // No columns were configured, yet the name and the amount both appear, in the order in which the
  // fields were added.
  await page.getByRole('row', { name: '江宁安和医院影像设备直租 8000000' }).waitFor();
});
