/*
 * Exercises parameter tables, role checks, serial and contract numbers, rates, file transfer and
 * repeated requests against a single test server. `load` dispatches the read that fills `params`
 * in the store, and the tests compare its answer, the store and what the server says afterwards.
 * `asked` records the requests, `error` catches what the user would be told, and `later` moves the
 * server's clock. The hook before each test ends simulated failures, empties the caches, sets the
 * language to Chinese and clears both mocks, but it doesn't put `later` back.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { clearAllCacher } from '@/core/cacher';
import { installNotices, type Notices } from '@/core/notices';
import { strictRequest } from '@/core/request';
import { dispatch, getState } from '@/core/store';
import { memoryStorage, startServer } from '@/testing';
import { judgeRole, judgeRole1, type RoleVerdict } from '../access/checks';
import { calRate, changeItem, getBaseRate, nextSerial, numberFrom, paramUtil } from './index';
import { addItem, addType, changeType, readTypes, removeItem, removeType } from './items';
import { linkCalc } from './plugins/serialNumbers';
import { contentOf, daoruOneParma, importTypes } from './transfer';
import type { ParameterItem, ParamItem } from './types';

/**
 * 366 days are at least as long as any calendar year, so adding them reaches a later year from
 * whatever day the tests run, even from 1 January of a leap year.
 */
const YEAR = 366 * 24 * 3_600_000;
const asked = vi.spyOn(globalThis, 'fetch');
const error = vi.fn();
let later = 0;
/**
 * The arrow reads `later` at each call, so a test moves the clock of the running server just by
 * assigning to it.
 */
const server = startServer({ now: () => new Date(Date.now() + later) });

beforeAll(() => {
  vi.stubGlobal('localStorage', memoryStorage());
  // Messages and notifications share one mock, so a count on `error` covers both ways of telling
  // the user.
  installNotices({ message: { error }, notification: { error } } as unknown as Notices);
});
beforeEach(async () => {
  await server.backend.fail();
  clearAllCacher();
  localStorage.setItem('language', 'zh-CN');
  // This empties the record of calls but keeps the spy, so a count of requests covers one test
  // only.
  asked.mockClear();
  error.mockClear();
});

const load = (paramCode: string) => dispatch({ type: 'params/getParamItems', paramCode });

test('labels follow the language, and the original stays beside them', async () => {
  const [yuan] = await load('Currency');
  expect(yuan).toMatchObject({ title: '人民币', shortName: '人民币', value: 'CNY' });
  localStorage.setItem('language', 'en-US');
  // The kept items are used again after the change of language. Their `title` is a getter, so it
  // turns English without a new request.
  const items = await load('Currency');
  expect(items[0]).toMatchObject({ title: 'Chinese yuan', shortName: '人民币' });
  expect(paramUtil.display(items, 'CNY')).toBe('Chinese yuan');
  // What needs no translation is shown as it is, and the name of an icon style is no label.
  expect((await load('VerificationDays'))[0]?.title).toBe('5');
  // Three loads make two requests: one for Currency, whose second load is answered from the cache,
  // and one for VerificationDays.
  expect(asked).toHaveBeenCalledTimes(2);
});

test('a type is stored as a list and as a tree; a child without its parent is in the list only', async () => {
  await load('home');
  const { home = [], home_tree = [] } = getState().params;
  expect(home_tree.map(({ name }) => name)).toEqual(['110000', '310000', '320000', '440000']);
  expect(home.length).toBeGreaterThan(15);
  // The number 320500 finds the item named '320500', because a numeric code is compared by value.
  // It isn't a root, so the search has to go down a level, and it returns the children of the
  // match, not the match itself.
  expect(paramUtil.getShowTree(home_tree, 320500)?.map(({ title }) => title)).toEqual(['工业园区', '虎丘区']);
  // Without 320000 its children still name a parent that is no longer in the list. They are
  // neither roots nor attached to anything, so the four roots become three and the orphans don't
  // move up.
  expect(paramUtil.initTree(home.filter(({ name }) => name !== '320000'))).toHaveLength(3);
});

test('a schema loads the types that its widgets name, at any depth', async () => {
  const widget = (uiConfig: object) => ({ uiSchema: { uiWidget: { uiConfig } } });
  const inner = { type: 'array', items: { properties: { kind: widget({ paramCode: 'leaseType' }) } } };
  // The code that starts with `$props` is an expression and not a type, so it must not appear
  // among the loaded names. `moreParamCodes` adds two types, split at the comma.
  const either = widget({ paramCode: '$props.formData.kind', moreParamCodes: 'chargeType,marginType' });
  const schema = { properties: { inner, either }, listSchema: { columns: [widget({ paramCode: 'custRole' })] } };
  const loaded = await dispatch({ type: 'params/getSchemaParam', schema });
  expect(Object.keys(loaded).sort()).toEqual(['chargeType', 'custRole', 'leaseType', 'marginType']);
});

/**
 * The label is the name with an exclamation mark, so a found label can't be mistaken for the
 * fallback, which shows the bare code.
 */
const item = (name: string, state = '有效') => ({ name, state, shortName: `${name}!` }) as ParameterItem;

// The number 2 finds '02' because Number('02') is 2, while the text '2' must match exactly and so
// becomes its own label. An item that is found but has an empty label shows nothing, not its code.
// Without an item, 0 shows as empty and 'X' as itself.
test.each([
  [[item('02')], 2, '02!'],
  [[item('02')], '2', '2'],
  [[{ ...item('X'), shortName: '' }], 'X', ''],
  [undefined, 0, ''],
  [[], 'X', 'X'],
])('%j shows the code %j as %j', (items, code, label) => expect(paramUtil.display(items, code)).toBe(label));

// The first verdict accepts a role that merely contains an item's code, as 'BDHead' contains 'BD';
// the second wants the whole code. An invalid item opens nothing, nor does an empty name, although
// every text contains the empty one. An empty list gives '0', a missing list '-1'.
test.each<[ParameterItem[] | undefined, string[], RoleVerdict, RoleVerdict]>([
  [[item('BD')], ['BDHead'], '1', '-1'],
  [[item('OP', '无效')], ['OP'], '-1', '-1'],
  [[item('')], ['OP'], '-1', '-1'],
  [[item('OP')], ['CA', 'OP'], '1', '1'],
  [[], ['OP'], '0', '0'],
  [undefined, ['OP'], '-1', '-1'],
])('the role list %j judges %j', async (roleParameter, userRole, contained, exact) => {
  expect(await judgeRole({ roleParameter, userRole })).toBe(contained);
  expect(await judgeRole1({ roleParameter, userRole })).toBe(exact);
});

test('a role list that could not be read opens nothing, and is read again', async () => {
  const judge = async () => judgeRole({ roleParameter: await paramUtil.get('roleParameter04'), userRole: ['admin'] });
  const log = vi.spyOn(console, 'error').mockImplementation(() => undefined);
  await server.backend.fail({ path: 'paramitems', drop: true });
  // After a failure `get` returns `UNREAD`, which is empty too. The verdict must still be '-1' and
  // not the '0' of a type without items, so the two are told apart by identity, not by length.
  expect(await judge()).toBe('-1');
  await load('roleParameter04');
  expect(getState().params.roleParameter04).toBeUndefined();
  await server.backend.fail();
  // No cache is cleared before this call: a failed read isn't kept, so the next one asks again.
  expect(await judge()).toBe('1');
  log.mockRestore();
});

test('a saved item shows at the next read', async () => {
  const [first] = await load('marginType');
  // The test clears no cache itself; saving has to make the next load ask the server.
  await changeItem({ ...(first as ParameterItem), shortName: '履约保证金' });
  expect((await load('marginType'))[0]?.title).toBe('履约保证金');
});

test('a new table holds its items in the order that was entered, and loses branches as a whole', async () => {
  const { id: paramId } = await addType({ typeName: 'riskLevel', name: '风险等级' });
  await expect(addType({ typeName: 'riskLevel', name: '又一个' })).rejects.toThrow('参数名称已存在');
  // Only the display name changes. The new `typeName` is ignored, because the type is still found
  // as 'riskLevel' afterwards.
  await changeType({ id: paramId, typeName: 'other', name: '风险级别' });
  expect((await readTypes()).find(({ id }) => id === paramId)).toMatchObject({
    typeName: 'riskLevel',
    name: '风险级别',
  });

  // An item without a display order gets an empty text, which must sort behind every number.
  const add = (name: string, displayOrder = '', parentId = '0') =>
    addItem({ paramId, parentId, name, displayOrder, shortName: name, state: '有效' });
  await add('last');
  await add('B', '10');
  const { id: parent } = await add('A', '9');
  await add('A1', '1', parent);
  // The order is numeric: 1, 9, 10, then the empty one. Compared as texts, '10' would come before
  // '9'. A1 stands by its own order and not below its parent, since this is the flat list.
  expect((await load('riskLevel')).map(({ name }) => name)).toEqual(['A1', 'A', 'B', 'last']);
  // Removing A takes its child A1 along, although only the parent's id is sent.
  await removeItem({ paramId, id: parent });
  expect((await load('riskLevel')).map(({ name }) => name)).toEqual(['B', 'last']);
  await removeType({ id: paramId });
  expect(await load('riskLevel')).toEqual([]);
});

test('serials are counted per key, as wide as asked for, and restart with the year', async () => {
  // The single quotes keep `${yyyy}` as literal text; the placeholder belongs to the key.
  const next = () => nextSerial('zlzjA&1${yyyy}', '000');
  expect([await next(), await next()]).toEqual(['001', '002']);
  // Stored keys hold the placeholder encoded; it travels the same way.
  expect(await nextSerial('zlzjA&1%24%7Byyyy%7D', '00')).toBe('03');
  expect(String(asked.mock.lastCall?.[0])).toContain('moduleCode=zlzjA%261%24%7Byyyy%7D&');
  // A key that was never used starts at 1, filled with zeros to the ten places of the pattern.
  expect(await nextSerial('somethingNew', '0000000000')).toBe('0000000001');
  later = YEAR;
  await server.signIn();
  expect(await next()).toBe('001');
  // The clock is shared by the tests that follow, so it is put back, and a new sign-in follows as
  // it did after the move forward.
  later = 0;
  await server.signIn();
});

const values = { contractCode: 'C01', year: 2024, serial: '007', formData: { kind: '租' } };

// Parts are joined as texts: 2024 and '007' give '2024007', not a sum. A missing field of
// `formData` adds nothing, but an unknown name, a call, broken syntax, a whole object or an
// inherited name such as `constructor` makes the entire number undefined.
test.each([
  ["contractCode+'-'+year+serial", 'C01-2024007'],
  ['"T" + formData.kind + formData.none + serial', 'T租007'],
  ["'T'+alert(1)", undefined],
  ["'T'+unknown", undefined],
  ["'T'+", undefined],
  ["'T' serial", undefined],
  ['formData', undefined],
  ['constructor', undefined],
])('the template %s makes %s', (template, number) => expect(numberFrom(template, values)).toBe(number));

test('a contract’s number is whole or empty', async () => {
  const now = () => new Date('2026-03-10');
  const make = (contractCode: string) =>
    linkCalc.contractCodeSerial?.(
      {
        changedValue: 'B',
        params: { template: "contractCode+'-'+year+serial", contractCode: 'code' },
        formData: { code: contractCode },
        rootFormData: {},
        rootOnChange: () => undefined,
      },
      { message: { error }, now } as never,
    );
  // The year comes from the injected `now`, and 001 is the first serial of the key built from the
  // changed value 'B'.
  expect(await make('C01')).toBe('C01-2026001');
  expect(await make('')).toBe('');
  // An empty contract code returns before a serial is requested, so two calls make one request and
  // no serial is used up.
  expect(asked).toHaveBeenCalledTimes(1);
  await server.backend.fail({ path: 'serialNumber', status: 422 });
  expect(await make('C01')).toBe('');
  expect(error).toHaveBeenCalledOnce();
});

test('the rate in force on a day is the newest that had begun', async () => {
  const loan = (startDate: string) => getBaseRate({ startDate, rateLevel: '3', referenceRate: 'loan' });
  // The day on which a rate starts already counts: 4.75 applies on 24 October, 5 still on the day
  // before.
  expect(await loan('2015-10-24')).toMatchObject({ rateValue: 4.75 });
  expect(await loan('2015-10-23')).toMatchObject({ rateValue: 5 });
  expect(await loan('2010-01-01')).toBeUndefined();
  const shibor = { rateLevel: '1', referenceRate: 'libor' };
  // Month 6 is July in a JavaScript date. The day is formatted in local time, so it stays 1 July.
  expect(await getBaseRate({ ...shibor, startDate: new Date(2024, 6, 1) })).toEqual({
    rateValue: 1.92,
    startDate: '2024-07-01',
  });
  // Before its first rate this table answers with an empty record, where the loan table answers
  // undefined.
  expect(await getBaseRate({ ...shibor, startDate: '2020-01-01' })).toEqual({});
  expect(await calRate('1', '1', '2024-03-01')).toBe(3.95);
  expect(await getBaseRate({ rateLevel: '1' })).toBeNull();
  // An emptied date is today, like a missing one.
  await loan('');
  expect(String(asked.mock.lastCall?.[1]?.body)).toMatch(/"startDate":"\d/);
});

test('an exported file brings its types back: known items keep their ids, and nothing goes', async () => {
  const [warning, success] = [vi.fn(), vi.fn()];
  installNotices({ message: { error, warning, success }, notification: { error } } as unknown as Notices);
  const types = (await readTypes()).filter(({ typeName }) => ['home', 'limitYear'].includes(typeName));
  const [header, first, ...others] = await contentOf(types);
  expect(header).toMatchObject({ size: 2, [types[0]?.name ?? '']: `${types[0]?.alteredTime},${types[0]?.typeName}` });

  const before = await load('home');
  const file = (content: unknown, name = 'a.JSON') => new File([JSON.stringify(content)], name);
  const [top, ...below] = first?.paramItem.filter(({ parentId }) => parentId === '0') ?? [];
  // The same code arrives under a foreign id. It has to be matched by code, and the `parentId`
  // 'there' of the added item translated to the id that is already stored.
  const elsewhere = { ...top, id: 'there', shortName: '京' };
  const added = { ...below[0], id: 'new', parentId: 'there', name: '110199', shortName: '新区' };
  expect(await importTypes(file([{ ...first, paramItem: [elsewhere, added] }]))).toBe(true);
  // The store followed, and the new item stands below the one that was known.
  const after = getState().params.home ?? [];
  // One more, not two: the known root was updated in place, and items that the file doesn't
  // mention were kept.
  expect(after.length).toBe(before.length + 1);
  expect(after.find(({ name }) => name === top?.name)).toMatchObject({ id: top?.id, shortName: '京' });
  expect(after.find(({ name }) => name === '110199')).toMatchObject({ parentId: top?.id });

  const incomplete = { ...first, paramItem: [{ id: 'x' }] };
  await expect(importTypes(file([header, ...others, incomplete]))).rejects.toThrow('未导入');
  expect(warning).not.toHaveBeenCalled();
  // In turn: no list, an empty list, a header without types, and an entry that lacks its type's
  // name and items. Each is refused with a warning instead of a rejection.
  for (const wrong of [first, [], [header], [{ param: {} }]]) expect(await importTypes(file(wrong))).toBe(false);
  expect(warning).toHaveBeenCalledTimes(4);
  // A wrong extension only warns; content that can be read is still imported.
  expect(await importTypes(file([header, first], 'a.txt'))).toBe(true);
  expect(warning).toHaveBeenLastCalledWith('请导入json格式模板！');
});

test('a file that was written by hand breaks no select, and codes below several items stay apart', async () => {
  const take = (...paramItem: object[]) => daoruOneParma({ param: { typeName: 'byHand' }, paramItem } as never);
  // Both children are called 'other', so their code alone doesn't identify them; the parent has to
  // be part of the match.
  const below = (parentId: string, shortName: string) => ({ id: parentId + 1, parentId, name: 'other', shortName });
  const [a, b] = [
    { id: 'a', parentId: '0', name: 1, displayOrder: 2 },
    { id: 'b', parentId: 0, name: 'B', displayOrder: 1 },
  ];
  await take(a, b, below('a', 'of 1'), below('b', 'of B'));
  // The second import leaves out the child of `a`, which must survive, and renames only the one
  // below `b`.
  await take(a, b, below('b', 'new'));
  const labels = (items: ParamItem[] = []) => items.map(({ shortName }) => shortName);
  await load('byHand');
  const tree = getState().params.byHand_tree ?? [];
  expect(tree.map(({ name, children }) => [name, ...labels(children)])).toEqual([
    ['B', 'new'],
    ['1', 'of 1'],
  ]);
  // Without ids there is nothing to stand below.
  await take({ name: 'C' }, { name: 'D' });
  // The table was loaded above with two roots. Only a fresh read shows C and D as well, which
  // makes four.
  clearAllCacher();
  await load('byHand');
  expect(getState().params.byHand_tree).toHaveLength(4);
  await expect(take({ name: 'E', shortName: { zh: 'E' } })).rejects.toThrow('应为文本');
});

test('an item that a colleague has deleted is not saved in silence, nor one below itself', async () => {
  const [first] = await load('Currency');
  const { id = '', paramId = '' } = first ?? {};
  await expect(changeItem({ paramId, id, parentId: id })).rejects.toThrow('上级');
  for (const write of [changeItem, removeItem])
    await expect(write({ paramId, id: 'gone' })).rejects.toThrow('已被删除');
});

test('a repeated GET runs a batch job once, the next press runs it again', async () => {
  const messages = () => server.backend.store.all('_message').length;
  const before = messages();
  // The identity of the `once` object marks one press: the same object means a repetition, a new
  // one a new run.
  const run = (once: object) => strictRequest<string>('/api/job/runJob?jobId=rentReminder', { once });
  // The answer is lost, and the browser asks again.
  await server.backend.fail({ path: '/api/job/runJob', drop: true, after: true, times: 1 });
  const press = {};
  await expect(run(press)).rejects.toThrow();
  const sent = messages() - before;
  // With no messages sent, the comparisons below would hold even if the job never ran.
  expect(sent).toBeGreaterThan(0);
  expect(await run(press)).toBe(`已提醒${sent}笔租金`);
  expect(messages() - before).toBe(sent);
  await run({});
  expect(messages() - before).toBe(2 * sent);
});
