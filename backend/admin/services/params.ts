/**
 * Parameters: the business code tables and the counters of business numbers.
 *
 * A document of `pm_param` is one table: its `typeName`, its `name` and its `items`. Items are written as
 * `{ name, shortName, enName }` and need an `id` only where others name it as their `parentId`.
 */

import { branchOf } from '@backend/server/access';
import { bodyOf, isRecord, result, unprocessable, value } from '@backend/server/calls';
import { type Call, ok, type Routes, type Store, type Stored } from '@backend/server/contract';
import { paramTable } from '@backend/store/paramTable';
import { newId } from '@backend/store/store';
import { withFields } from '@backend/store/versions';
import type { ParameterItem, ParameterType } from '@/admin/params/types';
import { paths } from '@/core/paths';
import { noteOperation } from '../access/operations';

type KeptItem = Pick<ParameterItem, 'name'> & Partial<ParameterItem>;

const EDITORS = ['param:edit'];

export const callers = {
  [`POST ${paths.paramItems}`]: EDITORS,
  [`PUT ${paths.paramItems}`]: EDITORS,
  [`DELETE ${paths.paramItems}`]: EDITORS,
  [`GET ${paths.paramTypes}`]: ['param:query'],
  [`POST ${paths.paramTypes}`]: EDITORS,
  [`PUT ${paths.paramTypes}`]: EDITORS,
  [`DELETE ${paths.paramTypes}`]: EDITORS,
  'POST /api/param/import/parameters': EDITORS,
  'POST /api/param/import/parameter': EDITORS,
  others: 'everybody',
};

export const routes: Routes = {
  'GET /api/param/paramitems/typename/:typeName': ({ store, params }) => itemsOf(store, params.typeName),
  'GET /api/param/paramItems/typeNames/:typeNames': ({ store, params }) =>
    (params.typeNames ?? '').split(',').flatMap((typeName) => itemsOf(store, typeName)),
  'GET /api/param/convertCodeToName': (call) => {
    const item = itemsOf(call.store, value(call, 'paramType')).find(({ name }) => name === value(call, 'paramCode'));
    return item ? ok(item.shortName) : result('FAILURE');
  },
  [`POST ${paths.paramItems}`]: (call: Call) => {
    const id = newId();
    return change(call, (items, item) => [...items, { ...item, id }], id);
  },
  [`PUT ${paths.paramItems}`]: (call: Call) =>
    change(call, (items, item) => {
      demandItem(items, item.id);
      // Below itself, an item would be in no tree any more.
      if (branchOf(items, item.id).has(item.parentId)) throw unprocessable('上级参数不正确 / The parent is wrong');
      return items.map((one) => (one.id === item.id ? { ...one, ...item } : one));
    }),
  [`DELETE ${paths.paramItems}`]: (call: Call) =>
    change(call, (items, item) => {
      demandItem(items, item.id);
      const gone = branchOf(items, item.id);
      return items.filter(({ id }) => !gone.has(id));
    }),

  [`GET ${paths.paramTypes}`]: ({ store }: Call) => ok(store.all('pm_param').map(typeIn)),
  [`POST ${paths.paramTypes}`]: (call: Call) => {
    const { typeName, ...shown } = sentType(call);
    if (!typeName) throw unprocessable('缺少参数名称 / The name is missing');
    if (paramTable(call.store, typeName)) return result('DICT_CODE_EXIST', undefined, '参数名称已存在，请修改后重试');
    const content = { formData: { typeName, ...shown, items: [] } };
    const { id } = call.internals.store.put('pm_param', { content }, call.user.id);
    noteOperation(call, 'paramType:add', String(typeName));
    return ok({ id });
  },
  [`PUT ${paths.paramTypes}`]: (call: Call) => {
    const table = call.store.find('pm_param', String(bodyOf(call).id));
    if (!table) return result('FAILURE');
    // Schemas and code name the table: its name stays.
    const { typeName: _, ...shown } = sentType(call);
    call.internals.store.put('pm_param', withFields(table, shown), call.user.id);
    return ok({ id: table.id });
  },
  [`DELETE ${paths.paramTypes}`]: (call: Call) =>
    call.internals.store.remove('pm_param', [String(bodyOf(call).id)]) ? ok() : result('FAILURE'),

  'POST /api/param/import/parameters': (call) => takeIn(call, Array.isArray(call.body) ? call.body : []),
  'POST /api/param/import/parameter': (call) => takeIn(call, [call.body]),

  // The results that processes can have: all, and those that can still be chosen.
  'GET /api/apiall': ({ store }) => itemsOf(store, 'workFlowResult'),
  'GET /api/apiFill': ({ store }) => itemsOf(store, 'workFlowResult').filter(({ state }) => state === '有效'),

  'GET /api/param/serialNumber': (call) => {
    // Counters whose key holds the year start again with it.
    const key = value(call, 'moduleCode').replaceAll('${yyyy}', `[${call.now().getFullYear()}]`);
    return String(call.store.nextNumber(`serial:${key}`)).padStart(value(call, 'pattern').length, '0');
  },
  // Nothing gives serials back yet.
  'GET /api/param/invaildSerialNumber': () => '',
};

function itemsOf(store: Store, typeName?: string): ParameterItem[] {
  const table = paramTable(store, typeName);
  return table ? itemsIn(table) : [];
}

const typeIn = ({ id, alteredTime, content }: Stored): ParameterType => {
  const { items: _, ...type } = content.formData;
  return { ...(type as Omit<ParameterType, 'id'>), id, alteredTime };
};

function sentType(call: Call) {
  const { typeName, name, function: area, description } = bodyOf(call) as Partial<ParameterType>;
  return { typeName, name, function: area, description };
}

/** In the order that was entered for them; those without one stand last, as they came. */
const itemsIn = ({ id, content }: Stored): ParameterItem[] => {
  const { typeName, items = [] } = content.formData as { typeName: string; items?: KeptItem[] };
  return items
    .map((item) => ({
      id: `${typeName}-${item.name}`,
      parentId: '0',
      codeId: item.name,
      shortName: item.name,
      enName: '',
      state: '有效',
      ...item,
      paramId: id,
      typeName,
    }))
    .sort((one, other) => placeOf(one) - placeOf(other));
};

const placeOf = ({ displayOrder }: Partial<ParameterItem>): number =>
  String(displayOrder ?? '').trim() && Number.isFinite(Number(displayOrder)) ? Number(displayOrder) : Number.MAX_VALUE;

/** Somebody else may have deleted it meanwhile. */
function demandItem(items: readonly ParameterItem[], id: string): void {
  if (!items.some((one) => one.id === id)) throw unprocessable('该参数已被删除 / The item was deleted meanwhile');
}

/** Changes the items of the table that the sent item names. */
function change(
  call: Call,
  next: (items: ParameterItem[], item: ParameterItem) => ParameterItem[],
  id?: string,
): unknown {
  const item = bodyOf(call) as unknown as ParameterItem;
  const table = call.store.find('pm_param', item.paramId);
  if (!table) return result('FAILURE');
  const items = next(itemsIn(table), item);
  call.internals.store.put('pm_param', withFields(table, { items }), call.user.id);
  return ok({ id: id ?? item.id });
}

/** Brings types and items from another installation, all or none. Nothing that is here goes. */
const takeIn = (call: Call, types: readonly unknown[]) =>
  call.internals.store.together(() => {
    if (!types.length) throw unprocessable('没有参数 / There are no parameters');
    for (const type of types) merge(call, type);
    return ok();
  });

function merge(call: Call, type: unknown): void {
  const { param, paramItem } = (isRecord(type) ? type : {}) as { param?: unknown; paramItem?: unknown };
  const { typeName, name, function: area, description } = inTexts(param) as Partial<ParameterType>;
  const items = Array.isArray(paramItem) ? (paramItem.map(inTexts) as unknown as ParameterItem[]) : undefined;
  if (!typeName || !items?.every((item) => item.name)) {
    throw unprocessable('参数文件不完整，未导入任何数据 / The file is incomplete; nothing was imported');
  }
  const { store } = call.internals;
  const before = paramTable(store, typeName);
  const known = before ? itemsIn(before) : [];
  // Documents name items by their ids: those that are here keep them, and the parents of the others follow.
  const matched = items.map((item) => [item, counterpart(item, items, known)?.id ?? newId()] as const);
  const ids = new Map(matched.flatMap(([item, id]) => (item.id ? [[item.id, id]] : [])));
  const sent = matched.map(([{ paramId: _, typeName: __, ...item }, id]) => {
    return { ...item, id, parentId: ids.get(item.parentId) ?? '0' };
  });
  const added = sent.filter(({ id }) => !known.some((one) => one.id === id));
  const merged = [...known.map((one) => ({ ...one, ...sent.find(({ id }) => id === one.id) })), ...added];
  const formData = { typeName, name, function: area, description, items: merged };
  store.put('pm_param', { ...before, content: { formData } }, call.user.id);
}

/** The known item with the same code; where a code stands below several items, the one below the same. */
function counterpart(item: ParameterItem, items: readonly ParameterItem[], known: readonly ParameterItem[]) {
  const alike = (some: readonly ParameterItem[]) => some.filter(({ name }) => name === item.name);
  const above = (some: readonly ParameterItem[], { parentId }: ParameterItem) =>
    some.find(({ id }) => id && id === parentId)?.name;
  const [first, ...others] = alike(known);
  if (!others.length && alike(items).length === 1) return first;
  return alike(known).find((one) => above(known, one) === above(items, item));
}

const TEXTS = [
  ...['typeName', 'function', 'id', 'parentId', 'codeId', 'name', 'shortName', 'enName'],
  ...['state', 'displayOrder', 'description'],
];

/** Files that were written by hand also hold numbers. What is neither would break every screen that shows it. */
function inTexts(record: unknown): Record<string, unknown> {
  const texts = Object.entries(isRecord(record) ? record : {}).map(([field, value]) => {
    if (!TEXTS.includes(field) || typeof value === 'string') return [field, value];
    if (typeof value !== 'object') return [field, String(value)];
    if (value === null) return [field, ''];
    throw unprocessable(`“${field}”应为文本，未导入任何数据 / "${field}" should be a text; nothing was imported`);
  });
  return Object.fromEntries(texts) as Record<string, unknown>;
}
