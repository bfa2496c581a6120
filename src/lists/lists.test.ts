/*
 * A list controller is driven without React drawing it: `Undrawn` applies state at once, and
 * `open` gives it user, params and dispatch from the store and waits until it has opened. A test
 * server answers its requests, and the tests compare what the controller holds with the documents
 * in the server's store. The later tests write worksheets and read them back through
 * `rowsOfSheet`, `withCodes` and `unreadableIn`, in this order, because names must have become
 * codes before values are checked. Server, store and stubbed globals are shared, so a failure that
 * a test sets up has to be lifted before the next one.
 */
import { Workbook } from 'exceljs';
import { pick } from 'lodash-es';
import { beforeAll, expect, test, vi } from 'vitest';
import type { DocumentSchema, FieldSchema, UiConfig } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { sumOf } from '@/core/money';
import { offerNamespace } from '@/core/namespaces';
import { dispatch, getState } from '@/core/store';
import { transformValue } from '@/engine/columns/cellText';
import { finishPendingWrites } from '@/engine/pendingWrites';
import { memoryStorage, startServer } from '@/testing';
import type { ListRow, QueryListProps, RowKey } from './contract';
import { exportListDataToSheet, onWorksheet } from './export/sheet';
import { prepareRows, unreadableIn, withCodes } from './import/rows';
import { rowsOfSheet } from './import/sheet';
import { QueryListController } from './QueryListController';
import innerList from './sheetParts/innerList';
import listPart from './sheetParts/list';

const server = startServer();

beforeAll(async () => {
  vi.stubGlobal('window', { ...globalThis, matchMedia: () => ({ matches: false }) });
  // `open` reads the user from the store at the moment it is called, so the user has to be there
  // before the first test.
  await dispatch({ type: 'user/loadCurrentUser' });
});

/** A list that nobody draws. */
class Undrawn extends QueryListController {
  /**
   * React does nothing for `setState` on a component that isn't mounted. Here the change is merged
   * and `done` called before `setState` returns, so a test can read `state` on the next line. The
   * change must be an object: spreading an updater function would add nothing.
   */
  override setState(change: unknown, done?: () => void): void {
    this.state = { ...this.state, ...(change as object) };
    done?.();
  }
  override render() {
    return null;
  }
  /** As after the user's consent. */
  removeNow = (keys: RowKey[]) => this.removeRows(keys);
}

/**
 * `user` and `params` come after `props` and win over them. When this resolves, the first query
 * has been answered too, unless the template turns that off, as `withoutFirstQuery` does.
 */
async function open(queryCode: string, props: Partial<QueryListProps> = {}): Promise<Undrawn> {
  const { user, params } = getState();
  const list = new Undrawn({ queryCode, ...props, user, params, dispatch } as never);
  await list.open();
  return list;
}

const valuesOf = (rows: readonly ListRow[]) => rows.map(({ content }) => content?.formData as FormValues);
const numbersOf = (contracts: readonly FormValues[]) => contracts.map(({ contractNo }) => contractNo);
const numbers = ({ state }: Undrawn) => numbersOf(valuesOf(state.dataSource));
const pagesOf = ({ state }: Undrawn) => state.pagination.props;

test('pages that came along need no request; what is typed waits for the next search; totals are those of all its rows', async () => {
  const list = await open('exampleContractQuery');
  const all = server.backend.store.all('example_contract').map(({ content }) => content.formData);
  // Set up after `open`, so that the requests of opening aren't counted.
  const request = vi.spyOn(globalThis, 'fetch');
  const seen = [...numbers(list)];
  for (const page of [2, 3]) {
    await list.onPageChange(page, 10);
    seen.push(...numbers(list));
  }
  expect(request).not.toHaveBeenCalled();
  // Pages 1 to 3 were there already, 30 rows; the fourth is the first to need the server.
  await list.onPageChange(4, 10);
  expect(request).toHaveBeenCalledOnce();
  expect([...seen, ...numbers(list)]).toEqual(numbersOf(all.slice(0, 40)));
  expect(pagesOf(list)).toEqual({ current: 4, pageSize: 10, total: all.length });
  expect(list._sumData?.content?.formData.amount).toBe(sumOf(all, 'amount'));

  // With this failure set, asking again for the page on show keeps rows 31 to 40, while page 7
  // ends in `state.failure`. The next page that arrives clears it.
  await server.backend.fail({ path: 'schemaCode=exampleContractQuery', status: 500 });
  await list.onQuery({ pageFlag: true, renewFlag: true });
  expect(numbers(list)).toEqual(numbersOf(all.slice(30, 40)));
  await list.onPageChange(7, 10);
  expect(list.state.failure).toBeDefined();
  await server.backend.fail();
  await list.onPageChange(6, 10);
  expect([list.state.failure, numbers(list)]).toEqual([undefined, numbersOf(all.slice(50, 60))]);

  // Typed but not yet searched for: paging and `collectRows` still go by the old conditions, so
  // both count all contracts.
  list.onFormChange({}, { state: '草拟' });
  await list.onPageChange(7, 10);
  expect([pagesOf(list).total, (await list.collectRows()).length]).toEqual([all.length, all.length]);
  // Without `pageFlag` the query takes up what was typed and goes back to page 1; with it, as
  // above, the page stays.
  await list.onQuery();
  const drafts = all.filter(({ state }) => state === '草拟');
  expect(pagesOf(list)).toEqual({ current: 1, pageSize: 10, total: drafts.length });
  expect(list._sumData?.content?.formData.fee).toBe(sumOf(drafts, 'fee'));
  // The spy sits on the global `fetch`, which the other tests use as well.
  request.mockRestore();
});

test('the first set of conditions that the user keeps counts from the first query on', async () => {
  const { currentUser } = getState().user;
  const formData = {
    userId: currentUser?.id,
    queryCode: 'exampleContractSearch',
    conditionList: [{ fieldName: 'amount', operator: '>=', operationValue: 30_000_000 }],
  };
  // Must be stored before the list opens, under the user's id and the same query code. It names
  // only the amount; that the rows found are all in one state comes from the list's own
  // conditions.
  server.backend.store.put('user_define_query_condition', { content: { formData } });
  const list = await open('exampleContractSearch', { currentUser } as never);
  await list.onQuery();
  const found = valuesOf(list.state.dataSource);
  // `every` is true for an empty array, so the check below would pass if nothing were found.
  expect(found.length).toBeGreaterThan(0);
  expect(found.every(({ state, amount }) => state === '生效' && Number(amount) >= 30_000_000)).toBe(true);
});

test('on English pages a customer is found by the name that stands there, and in workbooks, too', async () => {
  // `getItem` answers 'en-US' for whatever key is asked.
  vi.stubGlobal('localStorage', { ...memoryStorage(), getItem: () => 'en-US' });
  const list = await open('creditLimitQuery');
  list.onFormChange({}, { custName: 'langchuan' });
  await list.onQuery();
  const names = valuesOf(list.state.dataSource).map(({ custName }) => custName);
  const sheet = new Workbook().addWorksheet();
  await exportListDataToSheet(list, onWorksheet(sheet));
  // Taken back before the expectations: one that failed would throw, and the tests after it would
  // run in English.
  vi.stubGlobal('localStorage', undefined);
  // The rows keep the Chinese name that is stored; the English one is put in where the sheet is
  // written. Several rows may belong to one customer, hence the sets.
  expect(new Set(names)).toEqual(new Set(['北京朗川医疗科技有限公司']));
  expect(sheet.getRow(2).values).toContain('Beijing Langchuan Medical Technology');
});

test('a query that the screen made itself pages like that of the template', async () => {
  // An empty pipeline sets no condition, so page 5 has to be rows 41 to 50 of the whole store.
  const list = await open('exampleContractQuery', { getCommand: () => [] });
  const all = server.backend.store.all('example_contract').map(({ content }) => content.formData.contractNo);
  for (const page of [2, 5]) {
    await list.onPageChange(page, 10);
    expect(numbers(list)).toEqual(all.slice((page - 1) * 10, page * 10));
  }
});

test('a list in a form asks anew when the form has another value for its conditions, and only then', async () => {
  const around = (rootFormData: FormValues) => ({ widgetData: { rootFormData } }) as unknown as Partial<QueryListProps>;
  // The text after `$$:` is a path that is looked up in the list, so the condition follows the
  // props that `change` puts in place.
  const getCommand = () => [{ $match: { 'content.formData.state': '$$:props.widgetData.rootFormData.state' } }];
  const onOtherQuestion = vi.fn();
  const list = await open('exampleContractQuery', { ...around({ state: '草拟' }), getCommand, onOtherQuestion });
  // Does by hand what React would do on new props: exchange them, then call `componentDidUpdate`
  // with the former ones. A query that this starts isn't returned to the caller, so pending work
  // has to finish before the rows are read.
  const change = async (rootFormData: FormValues) => {
    const before = list.props;
    Object.assign(list, { props: { ...before, ...around(rootFormData) } });
    list.componentDidUpdate(before);
    await finishPendingWrites();
    return new Set(valuesOf(list.state.dataSource).map(({ state }) => state));
  };
  // `remark` changes, but the condition doesn't use it, so its value is the same and nothing is
  // asked.
  expect(await change({ state: '草拟', remark: '急' })).toEqual(new Set(['草拟']));
  expect(onOtherQuestion).not.toHaveBeenCalled();
  expect(await change({ state: '结清' })).toEqual(new Set(['结清']));
  expect(onOtherQuestion).toHaveBeenCalledOnce();
  await server.backend.fail({ path: 'data/page/command', status: 500 });
  // The rows on show belonged to '结清'. Once the question is another one, a failure must not leave
  // them there as if they answered it.
  expect((await change({ state: '草拟' })).size).toBe(0);
  await server.backend.fail();
});

test('only the newest question is answered, and a failure is no empty list', async () => {
  // Each query of the list leaves its promise open here, so the test decides which one is answered
  // first.
  const answers: { resolve: (rows: ListRow[]) => void; reject: (error: Error) => void }[] = [];
  const onQuery = () => new Promise<ListRow[]>((resolve, reject) => void answers.push({ resolve, reject }));
  const row = (contractNo: string): ListRow => ({ id: contractNo, content: { formData: { contractNo } } });
  const afterQuery = vi.fn();
  const list = await open('exampleContractQuery', { onQuery, afterQuery, wrapSchema: withoutFirstQuery });

  const queries = [list.onQuery(), list.onQuery()];
  // The queries may reach `onQuery` only after some asynchronous steps; answering before both are
  // waiting would miss one.
  await expect.poll(() => answers).toHaveLength(2);
  // The second question is answered first. The late 'old' must neither replace its rows nor call
  // `afterQuery` again.
  answers[1]?.resolve([row('new')]);
  answers[0]?.resolve([row('old')]);
  await Promise.all(queries);
  expect([numbers(list), list.state.isQuerying]).toEqual([['new'], false]);
  expect(afterQuery).toHaveBeenCalledOnce();

  const failing = list.onQuery();
  await expect.poll(() => answers).toHaveLength(3);
  answers[2]?.reject(new Error('no answer'));
  await failing;
  // The rows are gone after the failure, as they would be after an empty answer; only
  // `state.failure` tells the two apart.
  expect([numbers(list), list.state.failure?.message]).toEqual([[], 'no answer']);
});

/**
 * Without the query on opening, `answers[0]` belongs to the first query of the test. The template
 * is changed in place, with a copy for its `listSchema`. The constant may stand below the test
 * that uses it, since tests run after the module has been evaluated.
 */
const withoutFirstQuery: QueryListProps['wrapSchema'] = (template) => {
  template.content.schema.listSchema = { ...template.content.schema.listSchema, isQueryOnInit: false };
  return template;
};

test('the last page goes when its rows are removed; a refused removal changes nothing', async () => {
  const onChange = vi.fn();
  // Ordered by id, so that page 12 holds the same rows whenever it is asked for.
  const list = await open('exampleContractWork', { onChange, sortFactors: [{ field: ['id'], direction: 'ascend' }] });
  await list.onPageChange(1, 21);
  await list.onPageChange(12, 21);
  expect(pagesOf(list).current).toBe(12);
  const shown = numbers(list);
  const keys = list.state.dataSource.map(list.rowKey);

  // Limited to DELETE, so that reading documents goes on working. The keys are used again below,
  // where the same removal succeeds.
  await server.backend.fail({ path: '/document', method: 'DELETE', status: 500 });
  await expect(list.removeNow(keys)).rejects.toThrow();
  expect([onChange.mock.calls, numbers(list)]).toEqual([[], shown]);

  await server.backend.fail();
  await list.removeNow(keys);
  // 231 rows fill exactly 11 pages of 21, so page 12 no longer exists and the list steps back by
  // one.
  expect(pagesOf(list)).toEqual({ current: 11, pageSize: 21, total: 231 });
  expect(onChange).toHaveBeenCalledWith(list.state.dataSource, list);
});

test('a selected row is handed on and totalled as its cells are now', async () => {
  const list = await open('exampleContractQuery');
  const [row = {}, other = {}] = list.state.dataSource;
  list.select([row, other], [row, other].map(list.rowKey));
  // The selection was made with the row as it was before. It has to show the new cell without
  // being ticked again, while the other row stays as it is.
  await list.onCellChanged(row, { content: { formData: { contractNo: 'typed' } } });
  expect(valuesOf(list.state.selectedRows)).toMatchObject([{ contractNo: 'typed' }, other.content?.formData]);
});

test.each([
  ['ends what is ticked', {}, 0],
  ['adds to it in a list to choose from', { isToChooseFrom: true }, 1],
])('another search %s; paging and the same search leave it', async (_, props, left) => {
  const list = await open('exampleContractQuery', props);
  const [row = {}] = list.state.dataSource;
  list.select([row], [list.rowKey(row)]);
  // The ticked row is from page 1, so from here on it is selected without being among the rows on
  // show.
  await list.onPageChange(4, 10);
  // The conditions are the same as before, so this search isn't another one, and the row stays
  // ticked in both kinds of list.
  await list.onSearch();
  expect(list.state.selectedRows).toHaveLength(1);
  list.onFormChange({}, { state: '草拟' });
  await list.onSearch();
  expect(list.state.selectedRows).toHaveLength(left);
});

test('a tap opens a row for changes where the icon of the row does, picks it where that is all there is, or shows it', async () => {
  const list = await open('exampleContractWork', { code: 'exampleContract' });
  const canChange = list.state.dataSource.map((row, at) => {
    list.onClickTableItem(row, at);
    return !list.state.sysDocumentEditProps.readonlyPage;
  });
  // Makes sure that there are drafts among the rows; if there were none, the comparison below
  // would hold with nothing but false on both sides.
  expect(canChange).toContain(true);
  expect(canChange).toEqual(valuesOf(list.state.dataSource).map(({ state }) => state === '草拟'));

  const onPopupSelect = vi.fn();
  // Without the operation column and with `onPopupSelect`, a tap hands the row to the screen.
  const picker = await open('exampleContractWork', { hideOperationColumn: true, onPopupSelect });
  const [row = {}] = picker.state.dataSource;
  picker.onClickTableItem(row, 0);
  expect(onPopupSelect).toHaveBeenCalledWith(row);

  // Cards don't show all of a row.
  const reader = await open('exampleContractWork', { code: 'exampleContract', hideOperationColumn: true });
  reader.onClickTableItem(row, 0);
  // With no column for operations and nobody to pick for, the tap still opens the document, but
  // only for reading.
  expect(reader.state.sysDocumentEditProps).toMatchObject({ id: row.id, readonlyPage: true });
});

test('a list that only shows rows has them ticked once its template brings a button for that', async () => {
  const shown = { noRemoveButton: true, hideSelection: 'unused' } as const;
  const list = await open('exampleContractQuery', shown);
  // A button without `onClick` does nothing with rows and so brings no boxes. The schema is
  // changed in place, and `hasSelection` has to notice that by itself.
  list.state.schema?.buttons?.push({ btnName: '说明' });
  expect(list.hasSelection).toBe(false);
  list.state.schema?.buttons?.push({ btnName: '移交', onClick: 'handOver' });
  expect(list.hasSelection).toBe(true);
});

test('a sheet reads like the list, can be summed, and can be imported again', async () => {
  const list = await open('exampleContractQuery');
  const sheet = new Workbook().addWorksheet();
  expect(await exportListDataToSheet(list, onWorksheet(sheet))).toBe(0);

  // A statement that is put together from a form and a list holds more than the page on show.
  const statement = new Workbook().addWorksheet();
  await listPart(statement, list, undefined);
  // Two rows of headers, then one row for each contract of the query, not just the ten of the
  // page.
  expect(statement.rowCount).toBe(2 + pagesOf(list).total);

  const texts = (row: number) => [1, 3, 4, 5, 6].map((column) => sheet.getCell(row, column).text);
  const { schema = {}, dataSource } = list.state;
  // The upper header repeats the group '金额' above its three columns. Of the two, the import takes
  // row 2, which names more fields and stands right above the data.
  expect([texts(1), texts(2), texts(3)]).toEqual([
    ['合同编号', '金额', '金额', '金额', '租赁方式'],
    ['合同编号', '融资金额', '保证金', '手续费', '租赁方式'],
    ['ZL20250001', '24900000', '2490000', '311250.36', '直租'],
  ]);
  // E3 is the fee, 311250.36. The separators come from the format, while the cell's own text has
  // none.
  expect(sheet.getCell('E3').numFmt).toBe('#,##0.00');

  // The reverse of the export: titles become field names first, then names become codes, such as
  // '直租' to '0'.
  const imported = withCodes(rowsOfSheet(sheet, schema), schema, getState().params);
  // The sheet holds fewer fields than the documents, so only those that came back are compared.
  expect(imported).toEqual(valuesOf(dataSource).map((values) => pick(values, Object.keys(imported[0] ?? {}))));

  // A text that is no option as a whole is split: '直租' gives '0', and '1' is a code already. One
  // unknown part, as in the second field, leaves the whole text as it was.
  const [several] = withCodes([{ leaseType: '直租、1', collateral: '抵押、无此项' }], schema, getState().params);
  expect(several).toEqual({ leaseType: ['0', '1'], collateral: '抵押、无此项' });

  const english = new Workbook().addWorksheet();
  english.addRows([
    ['Contract no.', 'Lease type'],
    ['ZL1', 'Direct lease'],
  ]);
  const [foreign] = withCodes(rowsOfSheet(english, schema), schema, getState().params);
  expect(foreign).toEqual({ contractNo: 'ZL1', leaseType: '0' });
  // Both fields claim 'Contract no.', one as its description and the other as its English name.
  // Descriptions enter the map later and overwrite, so `own` gets the column.
  const alike = { own: { description: 'Contract no.' }, other: { description: '编号', enName: 'Contract no.' } };
  expect(rowsOfSheet(english, { properties: alike })[0]).toMatchObject({ own: 'ZL1' });

  const owner: FieldSchema = { uiSchema: { uiWidget: { widgetName: 'RbacUserSelectWidget' } } };
  // Gives u0 to '张伟', and both u1 and u2 to '李娜'. So the first is found by name, 'u1' passes as an
  // id, and '李娜' stays a text because two people have that name.
  const people = Object.fromEntries(['张伟', '李娜', '李娜'].map((name, at) => [`u${at}`, { id: `u${at}`, name }]));
  const owners = ['张伟', 'u1', '李娜'].map((name) => ({ owner: name }));
  const found = withCodes(owners, { properties: { owner } }, {}, { allUserIdAndName: people });
  expect(found.map((row) => row.owner)).toEqual(['u0', 'u1', '李娜']);
  const unknown = [...found, { leaseType: ['0', '转租'] }];
  const fields = { properties: { owner, leaseType: schema.properties?.leaseType as FieldSchema } };
  // Rows are counted from 1 without the header. In a list of codes one wrong entry is enough, and
  // the whole value is quoted: '0' is fine, '转租' isn't.
  expect(unreadableIn(unknown, fields, getState().params, { allUserIdAndName: people })).toEqual([
    '第3条的owner“李娜”对应不到唯一的人员或部门',
    '第4条的租赁方式“0,转租”不在可选项中',
  ]);

  // The workbook library would take such a record for a formula.
  const currentSchema = { uiSchema: { uiWidget: { widgetName: 'TextAreaWidget' } } };
  expect(await transformValue({ value: { formula: '1+1' }, currentSchema, row: {} })).toBe('{"formula":"1+1"}');
  const pin = { uiSchema: { uiWidget: { widgetName: 'PasswordWidget' } } };
  const account = { value: { no: 7, pin: '1234' }, currentSchema: { properties: { pin } }, row: {} };
  // The nested record is masked by the widgets of its own properties. Its `no` stays a number, and
  // the four digits of `pin` become six asterisks.
  expect(await transformValue(account)).toBe('{"no":7,"pin":"******"}');
});

test('every amount of a sheet can be summed and reads as in its own list', async () => {
  const sheet = new Workbook().addWorksheet();
  // Each call adds a header and its values below what is there: the first takes rows 1 to 3, the
  // second rows 4 to 6. The values are therefore in rows 2, 3, 5 and 6.
  const write = async (uiConfig: UiConfig, ...values: number[]) => {
    const field = { type: 'number', uiSchema: { uiWidget: { widgetName: 'InputNumberWidget', uiConfig } } } as const;
    const schema = { properties: { n: field }, listSchema: { displayColumns: { n: {} } } };
    await innerList(sheet, undefined, { props: { value: values.map((n) => ({ n })), schema } });
  };
  await write({ precision: 2 }, 0.1, 1234.567);
  await write({}, 12, 4.35);
  // Precision changes the format, not the value: 1234.567 isn't rounded. Without a precision the
  // cell gets no format.
  expect([2, 3, 5, 6].map((row) => [sheet.getCell(row, 1).value, sheet.getCell(row, 1).numFmt])).toEqual([
    [0.1, '#,##0.00'],
    [1234.567, '#,##0.00'],
    [12, undefined],
    [4.35, undefined],
  ]);
});

test('an imported text is a number or a date where the column holds those, or is told', () => {
  const sheet = new Workbook().addWorksheet();
  const monthly = { widgetName: 'DateWidget', uiConfig: { timeType: 'month' } } as const;
  const schema: DocumentSchema = {
    properties: {
      amount: { type: 'number' },
      day: { uiSchema: { uiWidget: { widgetName: 'DateRangeWidget' } } },
      month: { uiSchema: { uiWidget: monthly } },
    },
  };
  sheet.addRows([
    ['amount', 'day', 'month'],
    // Excel takes a typed month for its first day.
    ['1,234.50', '2026/1/5', new Date(Date.UTC(2026, 0, 1))],
    ['1,5', '31/01/2026', 20260201],
    [10340.279999999999, 46027],
    [1, '2026-02-30'],
  ]);
  const rows = rowsOfSheet(sheet, schema);
  // Midnight in UTC counts as a day without a time, so the date is written in the field's own
  // format, here only year and month.
  expect(rows[0]).toEqual({ amount: 1234.5, day: '2026-01-05', month: '2026-01' });
  // The number 20260201 is read as YYYYMMDD. The other two cells of this row can't be read, but
  // that doesn't cost the row its month.
  expect(rows[1]?.month).toBe('2026-02');
  expect(rows[2]?.amount).toBe(10340.28);
  // What can't be converted stays as its text and is reported here. '46027' has a fifth digit
  // where a year must end, and '2026-02-30' looks like a date but names a day that doesn't exist.
  const told = [
    '第2条的amount“1,5”不是数字',
    '第2条的day“31/01/2026”不是日期',
    '第3条的day“46027”不是日期',
    '第4条的day“2026-02-30”不是日期',
  ];
  // No field here takes codes or people, so empty params are enough.
  expect(unreadableIn(rows, schema, {})).toEqual(told);
});

test('a sheet is read as it looks: joined empty cells, links with a format of their own, formulas that fail', () => {
  const sheet = new Workbook().addWorksheet();
  sheet.addRows([['客户信息'], ['custName', 'mail', 'rating']]);
  sheet.mergeCells('B1:C1');
  const mail = { text: { richText: [{ text: 'a@' }, { text: 'b.cn' }] }, hyperlink: 'mailto:a@b.cn' };
  sheet.addRow(['甲', mail, { formula: 'A9', result: { error: '#N/A' } }]);
  // XFD is the last column that a worksheet can have. Colour alone must not add columns or rows to
  // what is read; a row without values is left out.
  for (const coloured of ['XFD1', 'A1000']) {
    sheet.getCell(coloured).fill = { type: 'pattern', pattern: 'solid', fgColor: { argb: 'FFFFFF00' } };
  }
  const schema: DocumentSchema = { properties: { custName: {}, mail: {}, rating: {} } };
  expect(rowsOfSheet(sheet, schema)).toEqual([{ custName: '甲', mail: 'a@b.cn', rating: '#N/A' }]);
});

test('imported rows lose their blanks and doubles, and find the documents that they name', () => {
  const documents = [{ id: 'd7', uniqueId: 'd7', content: { formData: { custCode: 7 } } }];
  const transform = [{ key: 'owner', transformFrom: 'content.formData.custCode', transformTo: 'id' }];
  const imported = [{ no: ' 1 2', owner: '7' }, { no: '12' }, { no: '3' }];
  // Blanks go first, so ' 1 2' and '12' are recognised as doubles and the first of them stays. Its
  // owner '7' matches the number 7 and becomes 'd7'. The row '3' names no owner and gets none.
  expect(prepareRows(imported, { notSpace: 'no', notRepeat: ['no'], transform }, documents)).toEqual([
    { no: '12', owner: 'd7' },
    { no: '3' },
  ]);
});

test('a workbook of another list, without the column that tells rows apart, is refused', async () => {
  const list = await open('exampleCustomerQuery');
  const rows = [{ custName: '甲' }, { custName: '乙' }];
  // Neither row has `custCode`, so the import stops and names the column by its label. A single
  // row would pass this check, having nothing to be told apart from.
  await expect(list.doImportExcel(new File([], 'x'), rows, { notRepeat: ['custCode'] })).rejects.toThrow('客户编号');
});

test('who looks back at a work item sees the documents of that time', async () => {
  const taskGuide = {
    inTaskGuideWorkSpace: () => true,
    isShowHistoryData: () => true,
    getWorkItemAttrs: async () => ({ latestWid: 'w1', latestTime: '2099-01-01 00:00:00' }),
  };
  // The namespace isn't withdrawn afterwards, so a test added below would still find it.
  offerNamespace('taskGuide', taskGuide as never);
  const request = vi.spyOn(globalThis, 'fetch');
  // Counts anew at each call, and only the requests for history, as others go through the same
  // `fetch`.
  const asked = () => request.mock.calls.map(([url]) => String(url)).filter((url) => url.includes('flowHistory'));
  const contract = { conditionKey: 'content.formData.contractNo', conditionValue: 'ZL20250001' };
  const list = await open('exampleContractQuery', { searchFactors: [contract] });
  expect([numbers(list), asked().length]).toEqual([['ZL20250001'], 1]);
  list.onFormChange({}, { custName: '查无此人' });
  await list.onQuery();
  expect([numbers(list), asked().length]).toEqual([[], 2]);
  await open('exampleContractQuery', { searchFactors: [contract], disableHistoryData: true });
  // Still two: with `disableHistoryData` the third list opens without asking for history, though
  // the task guide still says to show it.
  expect(asked()).toHaveLength(2);
});
