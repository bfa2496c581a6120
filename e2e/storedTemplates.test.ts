/** An installation brings templates of its own, which know the screens by what they hand over and by what they can do. */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import type { ButtonRecord, TemplateRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { button, goTo, named, said, startClient } from './harness';
import { dialog, openStep, save, stepOf } from './steps';

const client = startClient();

const templateOf = (code: string): TemplateRecord => {
  const templates = client.backend.store.all('sys_template') as unknown as TemplateRecord[];
  // The code has to exist: the cast hides an undefined result, and the callers read the content at
  // once.
  return templates.find(({ uniqueCode }) => uniqueCode === code) as TemplateRecord;
};

/** To a form, or to a list, which has its own. */
function addButtons(uniqueCode: string, ...buttons: ButtonRecord[]): void {
  const { store } = client.backend;
  // Works on a copy and puts that back, so the change reaches the store through put and not
  // through a shared object. Call it before the page that uses the template is opened.
  const template = structuredClone(templateOf(uniqueCode));
  const { schema } = template.content;
  // A template with a list schema keeps its buttons there; otherwise they belong to the form's
  // schema. New ones go behind those already present.
  const holder = schema.listSchema ?? schema;
  holder.buttons = [...(holder.buttons ?? []), ...buttons];
  store.put('sys_template', template as never);
}

/** It stands there only if the form was handed what the rule reads: one that fails hides its button. */
const knowing = (showExpression: string): ButtonRecord => ({ btnName: '都已知', onClick: 'onReset', showExpression });
/**
 * The button is the result of the rule: seeing it means that each value the expression reads was
 * there and fitted.
 */
const isKnown = (page: Page) => button(page, '都已知').waitFor();

/** Lays values over a document, as somebody else may have written them. */
function write(collection: string, uniqueId: string | undefined, values: FormValues): void {
  const { store } = client.backend;
  // Where no document has this id, the id stays undefined and the values go in alone.
  const { id, content } = store.all(collection).find((one) => one.uniqueId === uniqueId) ?? {};
  // The new values come last and win: a 1 and b 2 with b 3 laid over them give a 1 and b 3. A
  // value of undefined replaces the old one as well.
  store.put(collection, { id, content: { formData: { ...content?.formData, ...values } } } as never);
}

test('forms of an application know what stands around them, and their buttons call its checks', async () => {
  addButtons('onlineDocument', knowing('refData._page.state.primaryMG == refData.primaryMG && refData.limitType'), {
    btnName: '查实控人',
    onClick: 'checkRelControlProhibiProhibited',
  });
  // Checks two things at once: who the salesman is, and that the current index of the customer
  // list points to the form's own customer.
  const isOfSales = "refData.salesId == 'user-zhangwei' && refData.custIdList[refData.currentIndex] == refData.custId";
  addButtons('CreditRequestLessFourM', knowing(`${isOfSales} && refData.limitOverviewList.length > 0`));

  const page = await client.open({ user: 'zhangwei', path: '/business/credit/FlowCreate' });
  await button(page, '新授信').click();
  await dialog(page).getByRole('row', { name: '广州云岭' }).getByRole('radio').check();
  await dialog(page).getByRole('button', named('选择')).click();
  await button(page, '发起流程').click();
  await isKnown(page);
  await save(page, '资料收集方式');

  write('customer_person_info_res', 'person2001', { prohibitedRelationship: '1' });
  // The flow started above has made this application, so it is the last in the store.
  const application = client.backend.store.all('limit_credit_apply').at(-1);
  // Written behind the page's back. The step is opened again afterwards, and the check then finds
  // the person marked above.
  write('limit_credit_apply', application?.uniqueId, { BPlist: [{ custUniqueId: 'cust1001' }] });
  await openStep(page, '资料收集方式');
  await button(page, '查实控人').click();
  await said(page, /实控人被标记了中止关系/);

  await openStep(page, '额度信息');
  await page.getByLabel('融资租赁').check();
  for (const amount of ['额度总额', '本次申请额度', '短融额度']) await page.getByLabel(amount).fill('3000000');
  // The rule asks for at least one entry in the overview of limits, so the button is awaited after
  // the amounts have been saved.
  await button(page, '保存').click();
  await isKnown(page);
});

test('a form in a dialog knows for whom it was opened', async () => {
  // Compares the customer in the form with the one in the state of the page around the dialog, and
  // asks for a limit there as well.
  addButtons('creditBorrow', knowing('refData.custId == refData._page.state.custId && refData._page.state.limitId'));
  const page = await client.open({ user: 'zhangwei', path: '/business/credit/Borrow' });
  await page.getByText('借调', { exact: true }).last().click();
  await isKnown(page);
});

test('a kept bill holds what is typed into further fields of its form', async () => {
  const template = structuredClone(templateOf('invoiceApp'));
  const { properties = {} } = template.content.schema;
  // The properties belong to the copy, so adding a field here changes the template that is put
  // back below.
  properties.wish = { type: 'string', description: '开票要求', uiSchema: { uiWidget: { widgetName: 'InputWidget' } } };
  client.backend.store.put('sys_template', template as never);
  const page = await client.open({ user: 'huangbo', path: '/InstrumentManage/InvoiceApplication' });
  const open = () => page.getByRole('row', { name: '保证金' }).getByRole('button', named('编辑')).first().click();
  // Two rounds, as the second has to replace what the first one stored and not just add to a new
  // bill.
  for (const wish of ['分两张', '合并开具']) {
    await open();
    await dialog(page).getByLabel('开票要求').fill(wish);
    await button(dialog(page), '保存').click();
    // A closed dialog can stay in the page unseen, so visible ones are counted. Opening the bill
    // before this is zero could fill in the old dialog.
    await expect.poll(() => dialog(page).filter({ visible: true }).count()).toBe(0);
  }
  await open();
  await expect.poll(() => dialog(page).getByLabel('开票要求').inputValue()).toBe('合并开具');
});

test('an account is made and opened by the buttons of its form', async () => {
  // The buttons call handlers of the form by name: one makes the account, and the other opens it
  // in a later visit to the same dialog.
  addButtons('SystemAccount', { btnName: '建立', onClick: 'newSaveHandler' }, { btnName: '启用', onClick: 'newThaw' });
  const page = await client.open({ user: 'admin', path: '/Client/SystemAccountList?id=cust1001' });
  await button(page, '新增').click();
  await dialog(page).getByLabel('姓名').fill('林晓');
  await dialog(page).getByLabel('手机号').fill('13900000001');
  await button(dialog(page), '建立').click();
  await said(page, /已创建/);
  await page.getByRole('row', { name: '林晓' }).getByRole('button').first().click();
  await button(dialog(page), '启用').click();
  // The question lies over the form, which is a dialog too; the last one is on top.
  await button(dialog(page).last(), '确定').click();
  await said(page, '用户已激活');
  await expect.poll(() => dialog(page).filter({ visible: true }).count()).toBe(0);
});

test('a list whose template can complete the step needs no button for that', async () => {
  addButtons('collateralBasicInfoList', { btnName: '担保齐全', onClick: 'onComplete' });
  const page = await client.open({ user: 'zhangwei', path: '/taskguide/flowCreate' });
  await button(page, '项目审批流程').click();
  await stepOf(page, '担保').waitFor();
  const process = client.backend.store.all('flow_business_record').at(-1);
  // Gives the process just started a project directly in the store, which the collateral step
  // needs, so the steps before it can be left out.
  write('flow_business_record', process?.uniqueId, { projectUniqueId: 'project1' });
  await openStep(page, '担保');
  await button(page, '担保齐全').waitFor();
  // Counted after the template's own button has appeared, when the buttons of the step are drawn.
  expect(await button(page, '完成此步骤').count()).toBe(0);
  await button(page, '担保齐全').click();
  await stepOf(page, '担保').filter({ hasText: '已完成' }).waitFor();
});

test('whoever looks at a process that began before this client sees its papers', async () => {
  const { store } = client.backend;
  const page = await client.open({ user: 'zhangwei', path: '/taskguide/flowCreate' });
  await button(page, '项目审批流程').click();
  // Waiting for the step makes sure that the process is stored before it is looked up as the last
  // one.
  await stepOf(page, '基础合同').waitFor();
  // The context names the project, not the document.
  write('flow_business_record', store.all('flow_business_record').at(-1)?.uniqueId, { projectNo: 'P0001' });
  store.put('project_basic_contract', { content: { formData: { projectNo: 'P0001' } } } as never);
  // Turns the hash into a route and adds a parameter: #/a?id=1 becomes /a?id=1&flag=query. It
  // relies on the address having a query already.
  await goTo(page, `${new URL(page.url()).hash.slice(1)}&flag=query`);
  await openStep(page, '基础合同');
  await page.getByText('P0001').filter({ visible: true }).waitFor();
});

test('rows are opened also where the template lacks the column that leads there', async () => {
  const template = structuredClone(templateOf('litigationManagement'));
  const { displayColumns } = template.content.schema.listSchema ?? {};
  // Deleted from the copy before it is stored. The row must then open through 查看, without the
  // customer's name to click.
  delete displayColumns?.custName;
  client.backend.store.put('sys_template', template as never);
  const page = await client.open({ user: 'zhaolei', path: '/Lease/LitigationManagement' });
  await page.getByText('查看', { exact: true }).first().click();
  await page.getByText('被执行人列表').waitFor();
});

test('a field that can’t be drawn, or holds its own template, leaves the others', async () => {
  const field = (widgetName: string, uiConfig: object) => ({
    ...{ type: 'string', description: widgetName },
    uiSchema: { uiWidget: { widgetName, uiConfig } },
  });
  const properties = {
    broken: field('ComponentTabsWidget', { tabs: [null] }),
    itself: field('ComponentTabsWidget', {
      tabs: [{ title: '自身', componentName: 'SysDocumentEdit', code: 'endless' }],
    }),
    name: field('InputWidget', {}),
  };
  const content = { title: '无尽', collectionName: 'endless', formData: {}, schema: { properties } };
  client.backend.store.put('sys_template', { uniqueCode: 'endless', content });
  const page = await client.open({ user: 'admin', path: '/FormPageByCode?code=endless' });
  await page.getByText('模板“endless”包含自身').waitFor();
  await page.getByText('无法显示').first().waitFor();
  // Takes the first match, the field of the outer form, and shows that it still accepts text
  // beside the two that failed.
  await page.locator('[data-field="name"] input').first().fill('还能填写');
});

test('a step without what it is about says so, and doesn’t wait for it forever', async () => {
  const page = await client.open({ user: 'zhangwei', path: '/Contract/adjust' });
  await page
    .getByRole('row', { name: /F0001.*FK0001/ })
    .getByRole('radio')
    .check();
  await button(page, '发起流程').click();
  await stepOf(page, '调整后租金表').waitFor();
  const process = client.backend.store.all('flow_business_record').at(-1);
  // The undefined value overwrites the reference to the adjustment, so the step opens with nothing
  // to load and must say so.
  write('flow_business_record', process?.uniqueId, { contractAdjustId: undefined });
  await openStep(page, '调整后租金表');
  await page.getByText('还没有此处所需的资料').waitFor();
});
