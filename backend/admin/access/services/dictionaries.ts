/**
 * The dictionaries: short lists of codes and labels that the screens of access control choose from. A document of
 * `sys_dict` holds the entries of its dictionary as a tree.
 */
import { bodyOf, pageOf, result, value } from '@backend/server/calls';
import { Bytes, type Call, ok, type Routes, type Store } from '@backend/server/contract';
import { newId } from '@backend/store/store';
import exceljs from 'exceljs';
import type { Dictionary, DictionaryEntry } from '@/admin/access/dictionary';
import type { ResultName } from '@/core/constant';
import { paths } from '@/core/paths';
import { flatTree } from '@/core/trees';
import { shownColumns } from '../columns';
import { noteOperation } from '../operations';

const DICTIONARIES = paths.dictionaries;
const ENTRIES = paths.dictionaryEntries;
const EXPORT = '/api/rbac/dict/export';

const EDITORS = ['dict:edit'];
const READERS = ['dict:query'];

export const callers = {
  [`GET ${DICTIONARIES}`]: READERS,
  [`GET ${EXPORT}`]: READERS,
  [`GET ${DICTIONARIES}/:id`]: READERS,
  [`GET ${ENTRIES}`]: READERS,
  [`GET ${ENTRIES}/:id`]: READERS,
  [`POST ${DICTIONARIES}`]: EDITORS,
  [`PUT ${DICTIONARIES}`]: EDITORS,
  [`DELETE ${DICTIONARIES}`]: EDITORS,
  [`POST ${ENTRIES}`]: EDITORS,
  [`PUT ${ENTRIES}`]: EDITORS,
  others: 'staff' as const,
};

export const routes: Routes = {
  // Answers for dictionaries that are set invalid too, as byCode doesn't look at the state.
  [`GET ${paths.dictionary}`]: (call: Call) => byCode(call, value(call, 'code')),
  // The ranges that a role's data can have belong to the types of groups.
  [`GET ${paths.roleScopes}`]: (call: Call) => byCode(call, 'role_scope'),

  [`GET ${DICTIONARIES}`]: (call: Call) => ok(pageOf(call, shownColumns(call, 'dict:query', found(call)))),
  [`GET ${EXPORT}`]: async (call: Call) => {
    // One row for each entry at whatever depth, with the fields of its dictionary repeated. A
    // dictionary without entries therefore has no row.
    const rows = found(call).flatMap(({ name, code, valid, dictDetails }) =>
      flatTree(dictDetails).map((entry) => [
        name,
        code,
        stateOf(valid),
        entry.label,
        entry.value,
        entry.sort,
        stateOf(entry.valid),
      ]),
    );
    const workbook = new exceljs.Workbook();
    const sheet = workbook.addWorksheet('字典');
    sheet.addRows([['字典名称', '字典标识', '字典状态', '字典标签', '字典值', '排序', '状态'], ...rows]);
    // Columns come into being with the cells written to them, so the widths can be set only after
    // the rows are added.
    for (const column of sheet.columns) column.width = 22;
    const type = 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet';
    return new Bytes(Buffer.from(await workbook.xlsx.writeBuffer()), type);
  },
  [`GET ${DICTIONARIES}/:id`]: ({ store, params }: Call) => {
    const one = allIn(store).find(({ id }) => id === params.id);
    return one ? ok(one) : result('FAILURE');
  },
  [`POST ${DICTIONARIES}`]: (call: Call) => save(call),
  // A missing id becomes the text 'undefined', which finds no dictionary, so the call fails
  // instead of making a new one.
  [`PUT ${DICTIONARIES}`]: (call: Call) => save(call, String(bodyOf(call).id)),
  // Documents hold its codes: it stays, without being valid.
  [`DELETE ${DICTIONARIES}`]: (call: Call) => {
    const one = allIn(call.store).find(({ id }) => id === bodyOf(call).id);
    // Passes the same checks as any other change, so a dictionary that still has a valid entry at
    // its top level is refused.
    return one ? store(call, { ...one, valid: '0' }) : result('FAILURE');
  },

  [`GET ${ENTRIES}`]: (call: Call) => {
    const one = allIn(call.store).find(({ id }) => id === value(call, 'dict'));
    const label = call.query.get('label') ?? '';
    // Every depth is searched and the answer is a flat list. Without a label all entries match.
    return one ? ok(flatTree(one.dictDetails).filter((entry) => entry.label.includes(label))) : result('FAILURE');
  },
  // The address names no dictionary, so the entries of all of them are searched.
  [`GET ${ENTRIES}/:id`]: ({ store: all, params }: Call) => {
    const entry = allIn(all)
      .flatMap(({ dictDetails }) => flatTree(dictDetails))
      .find(({ id }) => id === params.id);
    return entry ? ok(entry) : result('FAILURE');
  },
  // The fresh id matches no entry, which is how saveEntry knows that it has one to add.
  [`POST ${ENTRIES}`]: (call: Call) => saveEntry(call, newId()),
  [`PUT ${ENTRIES}`]: (call: Call) => saveEntry(call, String(bodyOf(call).id)),
};

const allIn = (documents: Store): Dictionary[] =>
  documents.all('sys_dict').map(({ id, content }) => {
    // Fills in an empty list, so that the other functions needn't ask whether there are entries.
    // The id comes from the document, because store keeps it out of the fields.
    const { dictDetails = [], ...fields } = content.formData as unknown as Dictionary;
    return { ...fields, dictDetails, id };
  });

function byCode(call: Call, code: string) {
  const one = allIn(call.store).find((dictionary) => dictionary.code === code);
  return one ? ok(one) : result('FAILURE');
}

function found({ store: all, query }: Call): Dictionary[] {
  // An empty value in the query is dropped and so asks for no state at all. Several states are
  // alternatives, and a dictionary without one counts as '1'.
  const states = query.getAll('valid').filter(Boolean);
  const [name, code] = [query.get('name') ?? '', query.get('code') ?? ''];
  return allIn(all).filter(
    (one) =>
      one.name.includes(name) && one.code.includes(code) && (!states.length || states.includes(one.valid ?? '1')),
  );
}

const stateOf = (valid: string | undefined) => (valid === '0' ? '无效' : '有效');

/**
 * Whatever isn't '0' is valid, a missing state included. Only the given list is looked at, not
 * what lies below its entries.
 */
const hasValid = (entries: readonly DictionaryEntry[] = []) => entries.some(({ valid }) => valid !== '0');

/** Its entries change by calls of their own. */
function save(call: Call, id?: string) {
  const before = allIn(call.store).find((one) => one.id === id);
  if (id && !before) return result('FAILURE');
  // Only these three are taken from the body, so entries sent along are ignored. A call that
  // leaves out valid sets it to '1'.
  const { name, code, valid = '1' } = bodyOf(call) as Partial<Dictionary>;
  if (!name || !code) return result('FAILURE');
  // Later parts win: the empty list serves a new dictionary, a changed one brings its own entries,
  // and the sent fields replace the old ones.
  return store(call, { dictDetails: [], ...before, id: id ?? newId(), name, code, valid });
}

/**
 * The last step of every change here, to a dictionary or to an entry, so the checks, the writing
 * and the log note are the same for all.
 */
function store(call: Call, { id, ...dictionary }: Dictionary) {
  const { code, valid, dictDetails } = dictionary;
  // The dictionary itself is left out, or it could not be saved again under its own code.
  if (allIn(call.store).some((one) => one.id !== id && one.code === code)) return result('DICT_CODE_EXIST');
  if (valid === '0' && hasValid(dictDetails)) return result('HASCHILD_DICT_DETAIL');
  // Looked up to keep what the document has besides its content. The content is replaced whole, so
  // callers have to pass the complete dictionary.
  const before = call.internals.store.find('sys_dict', id);
  call.internals.store.put('sys_dict', { ...before, id, content: { formData: dictionary } }, call.user.id);
  noteOperation(call, 'dict:save', id);
  return ok({ ...dictionary, id });
}

function saveEntry(call: Call, id: string) {
  // The dictId only finds the dictionary and is not stored with the entry.
  const { dictId, parentId, ...sent } = bodyOf(call) as unknown as DictionaryEntry & { dictId: string };
  const dictionary = allIn(call.store).find((one) => one.id === dictId);
  const all = flatTree(dictionary?.dictDetails);
  const before = all.find((one) => one.id === id);
  // Sent fields replace the old ones, and those left out stay. An empty parentId moves the entry
  // to the top, whereas a missing or null one leaves it where it is.
  const entry: DictionaryEntry = { ...before, ...sent, id, parentId: parentId ?? before?.parentId };
  const refusal = refusalOf(entry, all);
  // An unknown dictionary fails here for both methods, an unknown entry for PUT only, since POST
  // has none yet.
  if (refusal || !dictionary || (call.method === 'PUT' && !before)) return result(refusal ?? 'FAILURE');
  // A changed entry keeps its place in the list, which decides the order among entries with the
  // same sort number.
  const entries = before ? all.map((one) => (one.id === id ? entry : one)) : [...all, entry];
  return store(call, { ...dictionary, dictDetails: treeOf(entries) });
}

/**
 * The first objection is the answer. Labels and values are compared with the whole dictionary, not
 * just with entries under the same parent.
 */
function refusalOf(entry: DictionaryEntry, all: readonly DictionaryEntry[]): ResultName | undefined {
  const others = all.filter(({ id }) => id !== entry.id);
  // The number 0 counts as no value here, while the text '0' passes.
  if (!entry.label || !entry.value) return 'FAILURE';
  if (others.some(({ label }) => label === entry.label)) return 'DICT_DETAIL_LABEL_EXIST';
  // Numbers and texts are the same code to a select.
  if (others.some((one) => String(one.value) === String(entry.value))) return 'DICT_DETAIL_VALUE_EXIST';
  // An entry placed under itself or under one of its descendants would form a circle that treeOf
  // never reaches from the top, and the whole branch would be missing from what is stored.
  if (flatTree([entry]).some(({ id }) => id === entry.parentId)) return 'PARENT_ERROR';
  if (entry.valid === '0' && hasValid(entry.children)) return 'HASCHILD_DICT_DETAIL';
}

/** In the order that was entered for them. */
function treeOf(entries: readonly DictionaryEntry[], top?: string): DictionaryEntry[] {
  // Called without top, it collects the entries that have no parent, where an empty text or null
  // counts as none. Sort numbers are compared as numbers, so '9' comes before '10', and a missing
  // one is 0. The filter makes a new array, so sorting leaves the given list alone.
  return entries
    .filter(({ parentId }) => (parentId || undefined) === top)
    .sort((one, other) => Number(one.sort ?? 0) - Number(other.sort ?? 0))
    .map(({ children: _, ...entry }) => {
      // The old children are dropped and found again by parentId, so a moved entry appears under
      // its new parent only.
      const children = treeOf(entries, entry.id);
      return children.length ? { ...entry, children } : entry;
    });
}
