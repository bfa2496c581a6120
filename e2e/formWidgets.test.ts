/*
 * Exercises the fields of generated forms: pickers, rules, defaults, nested templates, typed dates
 * and amounts. A test usually stores a template, opens a new or a stored document with it, works
 * in the page and compares what was saved with what was entered. Templates and documents stay in
 * the one backend that the tests share, which is why each template has a code of its own. Several
 * tests delay or fail single requests to fix the order in which answers and typing meet.
 */
import { expect, test } from 'vitest';
import { said, startClient } from './harness';

const client = startClient();

/**
 * The type is always text. A caller that needs another one spreads the result and sets the type
 * behind it, where the later key wins.
 */
const field = (description: string, widgetName: string, uiConfig = {}) => ({
  type: 'string',
  description,
  uiSchema: { uiWidget: { widgetName, uiConfig } },
});

/** Stores a template whose documents lie in a collection of its own. */
const put = (uniqueCode: string, properties: object, more = {}) =>
  client.backend.store.put('sys_template', {
    uniqueCode,
    content: { collectionName: uniqueCode, schema: { type: 'object', properties, ...more }, formData: {} },
  });

test('a row is filled by a picked document and by rules that build on each other; the rest stays as it was stored', async () => {
  // In mapValues the key is the field that gets filled and the value is the field of the picked
  // document: place takes its name, code its code.
  const region = { code: 'exampleRegion', serviceName: 'archive', mapValues: { place: 'name', code: 'code' } };
  const calculate = (params: string, target: string) => ({ function: 'expressionProcessor', params, target });
  // The second rule reads what the first has just written, so their order counts: an area of 10
  // gives a rent of 120, and that a deposit of 60.
  const rentOf = [calculate('changedValue * 12', 'rent'), calculate('formData.rent / 2', 'deposit')];
  const rowFields = {
    area: field('面积', 'InputWidget', { linkCalc: rentOf }),
    place: field('地区', 'SelectSchemaWidget', region),
    code: field('区号', 'InputWidget'),
    rate: { ...field('费率', 'InputNumberWidget', { precision: 2 }), type: 'number', maximum: 1 },
  };
  client.backend.store.put('sys_template', {
    uniqueCode: 'placesOfBusiness',
    content: {
      title: '经营场所',
      serviceName: 'archive',
      collectionName: 'places_of_business',
      schema: {
        type: 'object',
        properties: {
          code: field('编号', 'InputWidget'),
          kind: field('类别', 'InputWidget', { defaultValue: '自有' }),
          note: field('备注', 'InputWidget', { defaultValue: '无' }),
          rows: {
            ...field('明细', 'SysDocumentListWidget'),
            type: 'array',
            items: { type: 'object', properties: rowFields, listSchema: { displayColumns: rowFields } },
          },
        },
        buttons: [{ btnName: '保存', onClick: 'saveHandler' }],
      },
      formData: {},
    },
  });
  // The rate has more decimals than the field's precision and lies above its maximum of 1.
  const row = { id: 'row', uniqueId: 'row', rate: 1.23456 };
  // The note was emptied; the kind is asked for since then.
  const formData = { code: 'B1', note: null, rows: [row] };
  const { id } = client.backend.store.put('places_of_business', { content: { formData } });
  const page = await client.open({ user: 'admin', path: `/FormPageByCode?code=placesOfBusiness&id=${id}` });
  const { keyboard } = page;

  // The field is entered and left without typing, which must neither round the rate nor cut it
  // down to the maximum.
  await page.locator('td input[inputmode], td .ant-input-number input').focus();
  await keyboard.press('Tab');
  // The picker is opened by keyboard alone: Enter on the focused field brings up its dialog.
  await page.locator('td input[role=combobox]').focus();
  await keyboard.press('Enter');
  await page.getByRole('dialog').getByText('朝阳区').click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /选\s*择/ })
    .click();
  await page.getByRole('dialog').waitFor({ state: 'hidden' });
  await page.locator('td .form-cell input').first().fill('10');
  await page.getByRole('button', { name: /保\s*存/ }).click();
  await page.getByText('保存成功!').waitFor();
  // The document had no kind, so that takes its default. Its note was stored as null, which counts
  // as an answer and stays.
  expect(client.backend.store.find('places_of_business', id)?.content.formData).toMatchObject({
    code: 'B1',
    kind: '自有',
    note: null,
    rows: [{ ...row, place: '朝阳区', code: '110105', area: '10', rent: 120, deposit: 60 }],
  });
});

test('the newest data of a picked document leave alone what was typed before they came', async () => {
  const place = { code: field('编号', 'InputWidget'), address: field('地址', 'InputWidget') };
  put('suppliers', { ...place, name: field('名称', 'InputWidget') });
  put('deliveries', {
    ...place,
    name: field('供应商', 'SelectSchemaWidget', {
      code: 'suppliers',
      mapValues: { name: 'name', address: 'address' },
      refreshDataFlag: true,
      refreshDataConfig: { tableName: 'suppliers', conditionKeyName: 'code', valueFieldName: 'code' },
    }),
  });
  // The delivery holds a copy of the supplier's former name and address. The code S1, which both
  // share, is what the newest data are looked up by.
  const old = { code: 'S1', name: '旧名', address: '旧址' };
  client.backend.store.put('suppliers', { content: { formData: { ...old, name: '新名', address: '新址' } } });
  const { id } = client.backend.store.put('deliveries', { content: { formData: old } });
  // The delayed answer leaves time to type an address before it comes.
  await client.fail({ path: 'collectionName=suppliers', delay: 1500 });
  const page = await client.open({ user: 'admin', path: `/FormPageByCode?code=deliveries&id=${id}` });
  const input = (name: string) => page.locator(`[data-field=${name}] input`);
  await input('address').fill('工地');
  // The new name shows that the answer has arrived. Only then does the address prove that it was
  // left alone.
  await expect.poll(() => input('name').inputValue()).toBe('新名');
  expect(await input('address').inputValue()).toBe('工地');
});

test('a default document fills new documents only, whatever was emptied or typed over since', async () => {
  put(
    'sites',
    {
      region: field('地区', 'SelectSchemaWidget', {
        code: 'exampleRegion',
        mapValues: { region: 'name', address: 'address' },
        defaultRecordFormData: { name: '总部', address: '总部地址' },
      }),
      address: field('地址', 'InputWidget'),
      customer: field('客户', 'SelectSchemaWidget', { defaultRecord: '$:props.refData.customer' }),
    },
    { buttons: [{ btnName: '暂存', onClick: 'saveButNotValidHandler' }] },
  );
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=sites' });
  const input = (name: string) => page.locator(`[data-field=${name}] input`);
  // Both fields are filled from the default document, whose name goes to region.
  await expect.poll(() => input('address').inputValue()).toBe('总部地址');
  await input('region').click();
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /清\s*空/ })
    .click();
  await page.getByRole('button', { name: /暂\s*存/ }).click();
  await page.getByText('暂存成功!').waitFor();
  const [stored] = client.backend.store.all('sites');
  // Only the part behind the hash changes, which alone doesn't load the page anew. The reload
  // makes the form start from what is stored.
  await page.goto(page.url().replace(/#.*/, `#/FormPageByCode?code=sites&id=${stored?.id}`));
  await page.reload();
  await input('address').fill('工地');
  // The region was stored empty and must not take 总部 from the default document again.
  expect(await input('region').inputValue()).toBe('');
});

test('a new document stores what the templates in its fields start with; fields follow entries that none shows', async () => {
  put('questions', {
    first: field('问题一', 'InputWidget', { defaultValue: '是' }),
    second: field('问题二', 'InputWidget', { defaultValue: '否' }),
  });
  const visit = {
    table: { ...field('表格', 'TableRefDocumentWidget', { code: 'questions' }), type: 'array' },
    record: { ...field('记录', 'TemplateMountWidget', { code: 'questions' }), type: 'object' },
    reset: field('重置', 'InputWidget', { linkCalc: [{ function: 'clearValueProcessor', target: 'record' }] }),
    kind: field('类别', 'InputWidget', {
      linkCalc: [{ function: 'expressionProcessor', params: 'changedValue', target: 'unseen' }],
    }),
    reason: field('原因', 'InputWidget', { showExpression: "props.rootFormData.unseen === '其他'" }),
    rows: {
      ...field('明细', 'SysDocumentListWidget'),
      type: 'array',
      items: { properties: { name: field('名称', 'InputWidget') }, listSchema: { displayColumns: { name: {} } } },
    },
  };
  put('visits', visit, { buttons: [{ btnName: '暂存', onClick: 'saveButNotValidHandler' }] });
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=visits' });
  // The templates inside the fields are read separately. Saving before they are there could miss
  // the defaults that the test expects.
  await page.locator('[data-field=record]').getByRole('textbox', { name: '问题二' }).waitFor();
  // The rule of this field copies its text to unseen, an entry that no field of the template
  // shows. The reason appears once that entry says 其他.
  await page.locator('[data-field=kind] input').fill('其他');
  await page.locator('[data-field=reason] input').fill('迁址');
  await page.getByRole('button', { name: /暂\s*存/ }).click();
  await page.getByText('暂存成功!').waitFor();
  const [stored] = client.backend.store.all('visits');
  // The same template is stored in two forms: the table as a list of codes and values, the record
  // as an object with the codes as keys.
  expect(stored?.content.formData).toMatchObject({
    table: [
      { code: 'first', value: '是' },
      { code: 'second', value: '否' },
    ],
    record: { first: '是', second: '否' },
    reason: '迁址',
  });

  // An emptied record leaves nothing of the former one in its form.
  const inner = page.locator('[data-field=record]').getByRole('textbox', { name: '问题二' });
  // Any change of this field runs the rule that clears the record, so the text doesn't matter.
  await page.locator('[data-field=reset] input').fill('1');
  await expect.poll(() => inner.inputValue()).toBe('');

  // Rows that came from elsewhere may have two identities, and an emptied record may be stored as a text.
  const formData = { record: '', rows: [{ id: '1', uniqueId: 'one', name: '甲' }] };
  const { id } = client.backend.store.put('visits', { content: { formData } });
  await page.goto(page.url().replace(/#.*/, `#/FormPageByCode?code=visits&id=${id}`));
  await page.getByTitle('编辑').click();
  const name = page.getByRole('dialog').getByRole('textbox', { name: '名称' });
  // The dialog has to find the row again although its id and uniqueId differ.
  await expect.poll(() => name.inputValue()).toBe('甲');
});

test('rows of a template table fill each other, and a computed text follows the fields that it reads', async () => {
  const region = { code: 'exampleRegion', serviceName: 'archive', mapValues: { place: 'name', code: 'code' } };
  // parentFormData is the document around the table and formData the entries of the table itself.
  // With 甲 outside and 朝阳区 inside, the name becomes 甲朝阳区.
  const linkCalc = [
    { function: 'expressionProcessor', params: 'parentFormData.code + formData.place', target: 'name' },
  ];
  put('siteQuestions', {
    place: field('地区', 'SelectSchemaWidget', region),
    code: field('区号', 'InputWidget', { linkCalc }),
    name: field('名称', 'InputWidget'),
  });
  // The stored value stays 5; only the text shown joins it with the unit, 5元 at first and 5万元 once
  // the unit changes.
  const total = { defaultValue: 5, displayFun: 'eval', displayExpression: 'props.value + props.rootFormData.unit' };
  const properties = {
    code: field('编号', 'InputWidget'),
    unit: field('单位', 'InputWidget', { defaultValue: '元' }),
    total: field('合计', 'DisplayWidget', total),
    site: { ...field('场地', 'TableRefDocumentWidget', { code: 'siteQuestions' }), type: 'array' },
  };
  put('siteVisits', properties, { buttons: [{ btnName: '暂存', onClick: 'saveButNotValidHandler' }] });
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=siteVisits' });
  await page.locator('[data-field=total]').getByText('5元').waitFor();
  await page.locator('[data-field=unit] input').fill('万元');
  await page.locator('[data-field=total]').getByText('5万元').waitFor();

  // The outer code is typed first, because picking a place sets the inner code, and with it runs
  // the rule that reads both.
  await page.locator('[data-field=code] input').fill('甲');
  await page.locator('[data-field=site] input[role=combobox]').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByText('朝阳区').click();
  await dialog.getByRole('button', { name: /选\s*择/ }).click();
  await dialog.waitFor({ state: 'hidden' });
  // Rows follow the order of the template's fields, so the second one holds the code.
  const answer = page.locator('[data-field=site] .form-cell').nth(1).locator('input');
  await expect.poll(() => answer.inputValue()).toBe('110105');
  // Typing over the picked code must last, and the name computed from the place is expected
  // unchanged.
  await answer.fill('100020');
  await page.getByRole('button', { name: /暂\s*存/ }).click();
  await page.getByText('暂存成功!').waitFor();
  const { code, site } = client.backend.store.all('siteVisits')[0]?.content.formData ?? {};
  expect(code).toBe('甲');
  expect(site).toEqual([
    { code: 'place', value: '朝阳区' },
    { code: 'code', value: '100020' },
    { code: 'name', value: '甲朝阳区' },
  ]);
});

test('a form inside a stored document leaves empty what was emptied, and takes files', async () => {
  const report = {
    owner: field('负责人', 'InputWidget', { defaultValue: '张伟' }),
    result: field('结论', 'InputWidget', { defaultValue: '正常' }),
    files: field('附件', 'FileUploadWidget'),
  };
  put('siteReport', report);
  put('reports', { report: { ...field('报告', 'TemplateMountWidget', { code: 'siteReport' }), type: 'object' } });
  // The inner report has its owner emptied and no result at all, so only the result may take its
  // default.
  const { id } = client.backend.store.put('reports', { content: { formData: { report: { owner: null } } } });
  // Files can be opened while the field still asks whether there are any.
  await client.fail({ path: 'collectionName=webfs_file', delay: 1000 });
  const page = await client.open({ user: 'admin', path: `/FormPageByCode?code=reports&id=${id}` });
  // The default shows that the inner form is ready; an empty owner before that would prove
  // nothing.
  await expect.poll(() => page.locator('[data-field=result] input').inputValue()).toBe('正常');
  expect(await page.locator('[data-field=owner] input').inputValue()).toBe('');
  await page.locator('[data-field=files]').getByRole('button').first().click();
  await page.getByRole('dialog').getByText('点击或拖拽文件到此处上传').waitFor();
});

test('a code whose item is no longer valid keeps its name and its place among the chosen ones', async () => {
  const config = { paramCode: 'Currency' };
  put(
    'accounts',
    {
      main: field('币种', 'SelectParamWidget', config),
      others: { ...field('其他币种', 'CheckboxesParamWidget', config), type: 'array' },
    },
    { buttons: [{ btnName: '保存', onClick: 'saveHandler' }] },
  );
  // DEM is the code that is no longer valid. It stands alone in one field and first among several
  // in the other.
  const { id } = client.backend.store.put('accounts', {
    content: { formData: { main: 'DEM', others: ['DEM', 'USD'] } },
  });
  const page = await client.open({ user: 'admin', path: `/FormPageByCode?code=accounts&id=${id}` });
  await page.locator('[data-field=main]').getByText('德国马克').waitFor();
  await page.locator('[data-field=others]').getByText('人民币').click();
  await page.getByRole('button', { name: /保\s*存/ }).click();
  await page.getByText('保存成功!').waitFor();
  const { formData } = client.backend.store.find('accounts', id)?.content ?? {};
  // The newly ticked code goes to the end, and DEM keeps its place although its item has expired.
  expect(formData).toMatchObject({ main: 'DEM', others: ['DEM', 'USD', 'CNY'] });
});

test('an entry of the user’s own gets its key and its value one after the other', async () => {
  // No property is named here, so the keys of the object come from the user.
  put('notes', { more: { type: 'object', additionalProperties: { type: 'string' } } });
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=notes' });
  const entry = page.locator('.form-added-entry');
  await page.locator('.btn-add').click();
  await entry.getByLabel('键').fill('税号');
  await page.keyboard.press('Tab');
  // The text goes to whatever has the focus: Tab has to lead from the key to the value of the same
  // entry, also when taking over the key redraws it.
  await page.keyboard.type('91310');
  await page.locator('.btn-add').click();
  await page.locator('[data-field="more.税号"]').waitFor();
  expect(await page.locator('[data-field="more.税号"] input').inputValue()).toBe('91310');
});

test('what a template in a field asks for is checked on a tab that nobody has opened, too', async () => {
  put('answers', { reason: field('理由', 'InputWidget') }, { required: ['reason'] });
  for (const [widget, type] of [
    ['TableRefDocumentWidget', 'array'],
    ['TemplateMountWidget', 'object'],
  ] as const) {
    // The section puts this field on a tab of its own, which the test leaves closed.
    const answers = { ...field('回答', widget, { code: 'answers' }), type, section: '更多' };
    const buttons = [{ btnName: '保存', onClick: 'saveHandler' }];
    put(widget, { name: field('名称', 'InputWidget'), answers }, { buttons });
    const page = await client.open({ user: 'admin', path: `/NewFormPageByCode?code=${widget}` });
    const save = page.getByRole('button', { name: /保\s*存/ });
    await save.waitFor();
    // Set only after the form is there, so that the failure meets the read that the save needs and
    // not the opening of the page.
    await client.fail({ path: 'schemas/example', status: 503 });
    await save.click();
    await said(page, '读取失败');
    // A save waits for what is being read again.
    await client.fail({ path: 'schemas/example', delay: 1000 });
    await page.getByRole('button', { name: /重\s*试/ }).click();
    // Pressed while the repeated read is still held back for a second.
    await save.click();
    await page.getByText('理由不能为空').waitFor();
    await page.getByText('1 项需要修改').waitFor();
    // Neither the failed read nor the missing reason may let the document through.
    expect(client.backend.store.all(widget)).toEqual([]);
  }
});

test('typed text that is no amount, or no date in reach, is told beside its field and never lost without a word', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/DemoFormPage' });
  // Inside this test the name hides the builder of schemas above and finds a field by the text of
  // its form item.
  const field = (name: string) => page.locator('.ant-form-item', { hasText: name });
  await field('名称').locator('input').fill('测试');
  const amount = field('金额').locator('input');
  await amount.fill('一百');
  await page.locator('.form-buttons button').first().click();
  await field('金额').getByText('请输入数字').waitFor();
  expect(await amount.inputValue()).toBe('一百');
  // Nor does the amount before it come back.
  await amount.fill('50');
  await page.keyboard.press('Tab');
  // Leaving the field turned 50 into 50.00, so the text reads 50.00万 afterwards. It is kept as
  // typed instead of falling back to the valid amount.
  await amount.press('End');
  await page.keyboard.type('万');
  await page.keyboard.press('Tab');
  await field('金额').getByText('请输入数字').waitFor();
  expect(await amount.inputValue()).toBe('50.00万');
  await field('日期').locator('input').fill('1912-02-05');
  await amount.fill('100');
  await field('日期').getByText('1912-02-05不在1949-01-01至2120-12-31之间').waitFor();
  // The first day of a month is no reason to stop at it.
  await field('日期').locator('input').fill('');
  // Typed key by key, the text reads 2026-11-1 after nine characters, which could already pass for
  // a date.
  await field('日期').locator('input').pressSequentially('2026-11-13', { delay: 50 });
  await page.keyboard.press('Tab');
  expect(await field('日期').locator('input').inputValue()).toBe('2026-11-13');
  await page.locator('.form-buttons button').first().click();
  await said(page, '保存成功');

  await page.goto(page.url().replace(/#.*/, '#/NewFormPageByCode?code=widgetGallery'));
  const service = page.locator('[data-field="service"]');
  await service.locator('input').click();
  await page.getByTitle('人民币').filter({ visible: true }).waitFor();
  await page.keyboard.type('港币');
  await page.keyboard.press('Enter');
  await page.locator('.ant-select-item-option').filter({ visible: true, hasText: '港币' }).click();
  await service.getByTitle('港币').waitFor();
  const [time, instant] = ['time', 'instant'].map((name) => page.locator(`[data-field="${name}"]`));
  // Minutes end at 59. The message is expected once the focus has moved on to the next field.
  await time?.locator('input').fill('9:75');
  await instant?.locator('input').fill('2026-02-05 10:25');
  await time?.getByText('9:75不是有效的时间').waitFor();
  await time?.locator('input').fill('09:45');
  // A time typed without seconds is completed with 00.
  await expect.poll(() => instant?.locator('input').inputValue()).toBe('2026-02-05 10:25:00');

  const [period, pastDate] = ['period', 'pastDate'].map((name) => page.locator(`[data-field="${name}"]`));
  // With the calendar open, the keyboard goes on to it.
  await pastDate?.locator('input').click();
  await pastDate?.locator('input').fill('2099-05-01');
  await page.keyboard.press('Tab');
  await pastDate?.getByText('2099-05-01不在可选日期内').waitFor();
  await period?.locator('input').first().fill('2026-02-30');
  // The end of the range is valid, so the message must name only its start; February has no 30th.
  await period?.locator('input').last().fill('2026-03-05');
  // A click into another field takes the focus out of the range, whose dates are then checked.
  await pastDate?.locator('input').click();
  await period?.getByText('2026-02-30不是有效的日期').waitFor();

  const steps = page.locator('[data-field="steps"]');
  await steps.locator('input').fill('15');
  await page.keyboard.press('Tab');
  await steps.getByText('15大于10').waitFor();
});

test('the month from which on dates can be chosen can itself be chosen', async () => {
  // Whatever lies before the given day is barred, but in whole months: May holds the 15th and can
  // be chosen, April can't.
  put('budgets', {
    month: field('月份', 'DateWidget', { timeType: 'month', disableValues: '2026-05-15', operator: '<' }),
  });
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=budgets' });
  const month = page.locator('[data-field=month]');
  await month.locator('input').fill('2026-04');
  await page.keyboard.press('Tab');
  await month.getByText('2026-04不在可选日期内').waitFor();
  await month.locator('input').fill('2026-05');
  await page.keyboard.press('Tab');
  await expect.poll(() => month.locator('input').inputValue()).toBe('2026-05');
});

test('a field of several shapes stores only the chosen one, and opens with it', async () => {
  const note = field('说明', 'InputWidget');
  // Both shapes share the note, so that what is typed there can outlast a change of shape.
  const shape = (title: string, properties: object) => ({ title, type: 'object', properties: { ...properties, note } });
  const bank = shape('转账', { bank: field('银行', 'InputWidget') });
  const bill = shape('票据', { bill: field('票号', 'InputWidget') });
  put(
    'payments',
    { pay: { oneOf: [bank, bill] } },
    { buttons: [{ btnName: '暂存', onClick: 'saveButNotValidHandler' }] },
  );
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=payments' });
  await page.locator('[data-field="pay.bank"] input').fill('工行');
  await page.locator('[data-field="pay.note"] input').fill('急');
  // The bank is already filled in when the shape changes. It must be gone from the stored payment,
  // while the note goes along.
  await page.locator('.form-alternatives .ant-select').click();
  await page.locator('.ant-select-item-option', { hasText: '票据' }).click();
  await page.locator('[data-field="pay.bill"] input').fill('P-1');
  await page.getByRole('button', { name: /暂\s*存/ }).click();
  await page.getByText('暂存成功!').waitFor();
  const [stored] = client.backend.store.all('payments');
  expect(stored?.content.formData.pay).toEqual({ bill: 'P-1', note: '急' });
  await page.goto(page.url().replace(/#.*/, `#/FormPageByCode?code=payments&id=${stored?.id}`));
  // After the reload nothing but the stored bill can tell which shape to open with.
  await page.reload();
  await page.locator('[data-field="pay.bill"]').waitFor();
});

test('exporting a list whose rows a document keeps leaves the document as it is', async () => {
  // With this setting the rows that the query finds become part of the document, so a change made
  // to them for the export would be saved too.
  const rows = field('合同', 'QueryListWidget', {
    queryCode: 'exampleContractQuery',
    saveQueryListDataToFormData: true,
  });
  put(
    'files',
    { rows: { ...rows, type: 'array' } },
    { buttons: [{ btnName: '暂存', onClick: 'saveButNotValidHandler' }] },
  );
  const page = await client.open({ user: 'admin', path: '/NewFormPageByCode?code=files' });
  await page.locator('.ant-table-row').first().waitFor();
  // The wait for the download is set up before the click, and the document is saved only after the
  // export has begun its download.
  await Promise.all([page.waitForEvent('download'), page.getByRole('button', { name: /^导\s*出$/ }).click()]);
  await page.getByRole('button', { name: /暂\s*存/ }).click();
  await page.getByText('暂存成功!').waitFor();
  // A query brings three pages at once; the export reads all of them.
  expect(client.backend.store.all('files')[0]?.content.formData.rows).toHaveLength(30);
});
