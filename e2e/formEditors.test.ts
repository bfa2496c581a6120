/*
 * Enters a sheet and a JSON text in one form and checks what reaches the store. The form comes
 * from a template put into the backend first. The save is tried once with broken JSON, which must
 * store nothing, and again after the text is completed.
 */
import { expect, test } from 'vitest';
import { startClient } from './harness';

const client = startClient();

const field = (description: string, widgetName: string, orderNum: number) => ({
  type: 'object',
  description,
  orderNum,
  uiSchema: { uiWidget: { widgetName, uiConfig: {} } },
});

test('a sheet computes what is typed into it; a JSON text is stored once it is one', async () => {
  client.backend.store.put('sys_template', {
    uniqueCode: 'editors',
    content: {
      title: '编辑器',
      serviceName: 'archive',
      collectionName: 'editors',
      schema: {
        type: 'object',
        properties: { sheet: field('表格', 'SheetDataWidget', 1), settings: field('参数', 'JsonEditorWidget', 2) },
        buttons: [{ btnName: '保存', onClick: 'saveHandler' }],
      },
      formData: {},
    },
  });
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=editors' });
  const { keyboard } = page;
  // Ant Design puts a space between the two characters of such a button, so the pattern allows for
  // one.
  const save = () => page.getByRole('button', { name: /保\s*存/ }).click();
  const stored = () => client.backend.store.all('editors')[0]?.content.formData;

  await page.getByRole('button', { name: '插入末行' }).click();
  await page.getByRole('button', { name: '插入末行' }).click();
  await page.getByRole('button', { name: '插入末列' }).click();
  await page.locator('td').first().click();
  await keyboard.type('1200.5');
  // Tab moves from A1 to B1, where the formula goes.
  await keyboard.press('Tab');
  await keyboard.type('=A1*2');
  await keyboard.press('Enter');
  // Behind a row that was filled with Tab, Enter leads back below its first entry.
  await keyboard.type('=A2');
  await keyboard.press('Enter');
  await page.getByText('公式循环引用，无法计算：A2').waitFor();

  const json = page.getByRole('textbox', { name: '参数' });
  // The text is ten characters long, so the missing brace is reported at the eleventh.
  await json.fill('{"days": 7');
  await page.locator('td').first().click();
  // No Enter follows: leaving the cell has to commit it.
  await keyboard.type('1000');
  await save();
  await page.getByText('JSON 格式不正确：第 1 行第 11 个字符').first().waitFor();
  expect(stored()).toBeUndefined();

  await json.press('Control+End');
  await keyboard.type('}');
  await save();
  await page.getByText('保存成功!').waitFor();
  // Index 0 of the rows and of their cells is not data, so A1 lies at [1][1]. The 1000 typed over
  // 1200.5 makes B1 2000.
  expect(stored()).toMatchObject({
    settings: { days: 7 },
    sheet: { sheetData: [{}, [{}, { value: 1000 }, { value: 2000, expr: 'A1*2' }], {}] },
  });
});
