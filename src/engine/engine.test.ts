import type { ReactElement } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { FieldSchema, RuleRecord, UiConfig } from '@/admin/templates/types';
import { strict } from '@/core/documents';
import { getWidgetReadonlyFormItem } from '@/forms/fields/readonlyRules';
import type { ListColumn, ListRow } from '@/lists/contract';
import { generateColumnsFromSchema, initDefaultValue, isShowField, mergeColumns, updateCellValue } from '.';

/**
 * Nests settings at the depth where the helpers look for them; put any higher, they would go
 * unnoticed and the tests would see a field without settings.
 */
const configured = (uiConfig: UiConfig): FieldSchema => ({ uiSchema: { uiWidget: { uiConfig } } });
const roles = (...codes: string[]) => ({ userRole: codes.map((code) => ({ code })) });

// The page rule compares the text '1' with the number 1 and holds, so the comparison is loose. The
// two kinds of failure differ: a user whose roles are unknown doesn't see the field, while a rule
// that can't be evaluated leaves it shown.
test.each<[string, UiConfig, object, boolean]>([
  ['a role that the user lacks', { requiresRoles: ['A'] }, { user: roles('B') }, false],
  ['a role that the user holds', { requiresRoles: ['A'] }, { user: roles('B', 'A') }, true],
  ['roles that have not arrived', { requiresRoles: ['A'] }, { user: {} }, false],
  ['a folded page', { canCollapsed: true }, { refData: { _isCollapse: true } }, false],
  ['a rule over the page', { showExpression: 'component.props.kind == 1' }, {}, true],
  ['a rule over the context', { showExpression: "$:context.props.formData.x == 'no'" }, { formData: { x: 1 } }, false],
  ['a rule that fails', { showExpression: 'nowhere.at.all' }, {}, true],
])('%s decides whether a field is shown', (_, uiConfig, props, isShown) => {
  expect(isShowField({ schema: configured(uiConfig), ...props }, { props: { kind: '1' } })).toBe(isShown);
});

test.each([
  ['an empty field', undefined, 0, [0]],
  ['0', 0, 5, []],
  ['a field without a default', undefined, undefined, []],
])('%s is filled with its default', (_, value, defaultValue, reported) => {
  // Flattening the calls gives the reported values alone, so an empty list means that onChange was
  // never called.
  const onChange = vi.fn();
  initDefaultValue({ props: { schema: configured({ defaultValue }), value, onChange } });
  expect(onChange.mock.calls.flat()).toEqual(reported);
});

test('a rule of the whole form locks all fields but those it names', () => {
  const rootSchema = {
    globalConfig: { readonlyFields: [{ condition: "actDefId == 'x'", editableFields: ['amount'] }] },
  };
  const isLocked = (label: string, actDefId: string) =>
    getWidgetReadonlyFormItem({ props: { rootSchema, label, taskGuideData: { actDefId } } });
  // Only under actDefId 'x' does the condition hold: 'name' is then locked and 'amount' is spared
  // by editableFields. Under 'y' the same 'name' stays open.
  expect([isLocked('name', 'x'), isLocked('amount', 'x'), isLocked('name', 'y')]).toEqual([true, false, false]);
});

test('columns that no header takes follow behind', () => {
  const columns = ['a', 'b', 'c', 'd'].map((key): ListColumn => ({ key }));
  // 'none' matches no column and drops out of the group without an error. 'd' is named nowhere,
  // yet it must not get lost, so it comes after 'c'. The group takes its title as its key.
  const [group, ...rest] = mergeColumns({
    mergeColumns: [{ title: '组', children: ['a', 'b', 'none'] }, 'c'],
    columns,
  });
  expect(group).toMatchObject({ key: '组', children: [{ key: 'a' }, { key: 'b' }] });
  expect(rest.map(({ key }) => key)).toEqual(['c', 'd']);
});

test('cells that can be edited in the list are only read where the page is', () => {
  const schema = {
    properties: { note: configured({ editableInList: true }) },
    listSchema: { displayColumns: { note: {} } },
  };
  const isEditable = (readonlyPage: boolean) => {
    const [column] = generateColumnsFromSchema(schema, { props: { readonlyPage }, state: {} } as never);
    // The rendered element is inspected, not drawn, so the test depends on the cell handing on a
    // prop called isEditable.
    return (column?.render?.('x', {}, 0) as ReactElement<{ isEditable: boolean }> | undefined)?.props.isEditable;
  };
  expect([isEditable(false), isEditable(true)]).toEqual([true, false]);
});

test('a column has its star when a cell of it has to be filled in, whatever asks for that', () => {
  const edited = (settings: UiConfig, rules?: RuleRecord[]) => ({
    uiSchema: { uiWidget: { uiConfig: { editableInList: true, ...settings } }, rules },
  });
  // The first three are required in different ways: by the schema's required list, by isMust and
  // by a rule. The others get no star: a min rule demands no entry, onlyShown can't be edited in
  // the list, and inNoRow is open only in rows where isOpen holds.
  const properties = {
    byForm: edited({}),
    bySetting: edited({ isMust: true }),
    byRule: edited({}, [{ required: true, message: '请维护' }]),
    free: edited({}, [{ min: 0 }]),
    onlyShown: edited({ isMust: true, editableInList: false }),
    inNoRow: edited({ isMust: true, editableInList: '$row.isOpen' }),
  };
  const schema = { properties, required: ['byForm'], listSchema: { displayColumns: properties } };
  // The single row has isOpen false, so the expression of inNoRow holds for no row at all.
  const list = { props: {}, state: { schema, dataSource: [{ isOpen: false }] } };
  const starred = generateColumnsFromSchema(schema, list as never).filter(({ isRequired }) => isRequired);
  expect(starred.map(({ key }) => key)).toEqual(['byForm', 'bySetting', 'byRule']);
});

// The list's answer for a row outweighs the page in both directions; undefined leaves the decision
// to readonlyPage.
test.each([
  [true, undefined, '查看'],
  [true, true, '编辑'],
  [false, false, '查看'],
  [false, undefined, '编辑'],
])('on a page that is only read (%s), a row whose list says %s offers to %s it', (readonlyPage, answer, title) => {
  const nothing = () => undefined;
  // Both handlers are present in each case, so the title can vary only with the page and the
  // answer.
  const list = { props: { readonlyPage, rowEditable: () => answer }, state: {}, onModify: nothing, onDetail: nothing };
  const icons = generateColumnsFromSchema({}, list as never)
    .at(-1)
    ?.render?.(undefined, {}, 0);
  expect((icons as ReactElement<{ title: string }>[]).map(({ props }) => props.title)).toEqual([title]);
});

test('Tab goes from the last cell of a row to the next row, unless the row has more to fill in', () => {
  const tabIndexWith = (note: UiConfig) => {
    const properties = { amount: configured({ editableInList: true }), note: configured(note) };
    const schema = { properties, listSchema: { displayColumns: { amount: {} } } };
    const list = { props: {}, state: {}, onModify: () => undefined } as never;
    // The column of row icons comes last, hence at(-1).
    const icons = generateColumnsFromSchema(schema, list).at(-1)?.render?.(undefined, {}, 0);
    return (icons as ReactElement<{ tabIndex?: number }>[]).map(({ props }) => props.tabIndex);
  };
  // A disabled note leaves nothing to fill in outside the list, so the icon gets -1 and Tab skips
  // it. An open note isn't among the displayed columns, so the icon must stay within reach.
  expect([tabIndexWith({ disabled: true }), tabIndexWith({})]).toEqual([[-1], [undefined]]);
});

test('the icon in a row removes it by its own key, also where the rows are no documents', () => {
  const schema = { listSchema: { operationColumnConfig: { delete: { showExpression: 'true' } } } };
  const onRemove = vi.fn();
  const list = { props: {}, state: {}, onRemove, rowKey: (row: ListRow) => row.billNo } as never;
  const column = generateColumnsFromSchema(schema, list).at(-1);
  // The first row has no billNo, so rowKey yields undefined and its uniqueId serves; the second
  // has only billNo.
  for (const row of [{ uniqueId: 'u' }, { billNo: 7 }]) {
    const icons = column?.render?.(undefined, row, 0) as ReactElement<{ title: string; onClick(): void }>[];
    icons.find(({ props }) => props.title === '删除')?.props.onClick();
  }
  // onRemove takes a list of keys even for one row, hence the extra brackets.
  expect(onRemove.mock.calls).toEqual([[['u']], [[7]]]);
});

/**
 * Both spies are set once for the whole module; clearing before each test empties their recorded
 * calls but keeps the resolved values.
 */
const updateFields = vi.spyOn(strict, 'updateFields').mockResolvedValue(undefined as never);
const updateDocument = vi.spyOn(strict, 'updateDocument').mockResolvedValue({} as never);
beforeEach(() => vi.clearAllMocks());

test('a changed cell writes its field alone, its row, or a row of the form around it', async () => {
  const template = { content: { collectionName: 'rates' } };
  const component = { props: { serviceName: 'param', queryRelease: true }, state: { template } } as never;
  const row: ListRow = { id: '1', uniqueId: 'u', content: { formData: { rate: 1 } } };
  // The new row lacks rate altogether, as after emptying the cell. It has to be sent as null
  // below.
  const newRow: ListRow = { ...row, content: { formData: {} } };
  const change = { component, row, newRow, name: 'rate' };

  await updateCellValue({ ...change, schema: configured({ isUpdateField: true }) });
  expect(updateFields.mock.calls.map(([sent]) => sent)).toEqual([
    {
      serviceName: 'param',
      collectionName: 'rates',
      searchFactors: [{ conditionKey: 'uniqueId', conditionValue: 'u', operation: 'is' }],
      fieldFactors: [{ fieldName: 'content.formData.rate', fieldValue: null }],
    },
  ]);
  // Without isUpdateField the whole row is written, and to 'rates_res', whereas the single field
  // went to 'rates'.
  await updateCellValue(change);
  expect(updateDocument.mock.calls.map(([sent]) => sent)).toMatchObject([
    { id: '1', schema: { content: { collectionName: 'rates_res' } } },
  ]);
  const onModify = vi.fn();
  // A given onModify takes the change instead, even with isUpdateField set, and gets the row's id
  // and new content.
  await updateCellValue({ ...change, schema: configured({ isUpdateField: true }), onModify });
  // A row without an id is not written, so the count of updateDocument calls stays at 1.
  await updateCellValue({ ...change, row: {}, newRow });
  expect([onModify.mock.calls, updateDocument.mock.calls.length]).toEqual([[['1', newRow.content]], 1]);
});
