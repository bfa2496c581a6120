/** The small registers of the parameters: banks, accounts at institutions, product plans, and the VAT rate in force. */

import { bodyOf, result, unprocessable } from '@backend/server/calls';
import { type Call, ok, type Routes, type Store } from '@backend/server/contract';
import { withFields } from '@backend/store/versions';
import type { Operation } from '@/admin/access/operations';
import { noteOperation } from '../access/operations';

const EDITORS = ['param:edit'];

/**
 * The keys repeat those of `routes` letter for letter. A route that isn't named here, such as the
 * search for banks or the VAT rate, falls under `others`.
 */
export const callers = {
  'POST /api/param/bank': EDITORS,
  'DELETE /api/param/bank/:id': EDITORS,
  'GET /api/param/account': ['param:query'],
  'POST /api/param/account/condition': ['param:query'],
  'POST /api/param/account': EDITORS,
  'PUT /api/param/account/condition': EDITORS,
  'POST /api/param/productplan': EDITORS,
  others: 'everybody',
};

/**
 * Plain reads go through `call.store`. Changes, and the list of banks sent back after one, go
 * through `call.internals.store`.
 */
export const routes: Routes = {
  'GET /api/param/bank': ({ store }) => ok(recordsIn(store, 'pm_bank')),
  'POST /api/param/bank': (call) => {
    // A missing or taken name throws here, so the list below is only read after the bank was
    // stored. The entry itself is dropped because the answer is the whole list.
    add(call, 'bank:add', 'pm_bank', 'name', '该银行已存在 / This bank is there already');
    return ok(recordsIn(call.internals.store, 'pm_bank'));
  },
  'DELETE /api/param/bank/:id': ({ params, internals: { store } }) =>
    store.remove('pm_bank', [params.id ?? '']) ? ok(recordsIn(store, 'pm_bank')) : result('FAILURE'),
  'POST /api/param/bank/condition/:name': ({ store, params }) => ok(matching(store, 'pm_bank', { name: params.name })),

  'GET /api/param/account': ({ store }) => ok(recordsIn(store, 'pm_institution')),
  'POST /api/param/account/condition': (call) => ok(matching(call.store, 'pm_institution', bodyOf(call))),
  'POST /api/param/account': (call) =>
    ok(add(call, 'account:add', 'pm_institution', 'accountNo', '该账号已存在 / This account is there already')),
  // Documents may name a cancelled account: it stays, and says so.
  'PUT /api/param/account/condition': (call) => {
    const { store } = call.internals;
    const account = store.find('pm_institution', String(bodyOf(call).id));
    if (!account) return result('FAILURE');
    // Only `status` is changed. The account is still listed, and its `accountNo` still counts as
    // taken when `add` looks for duplicates.
    store.put('pm_institution', withFields(account, { status: '无效' }), call.user.id);
    return ok({ id: account.id });
  },

  'GET /api/param/productplans': ({ store }) => ok(recordsIn(store, 'pm_product_plan')),
  'POST /api/param/productplans': (call) => ok(matching(call.store, 'pm_product_plan', bodyOf(call))),
  'POST /api/param/productplan': (call) =>
    ok(add(call, 'productPlan:add', 'pm_product_plan', 'planCode', '该方案编号已存在 / This plan number is taken')),

  /** In percent. */
  'GET /api/contract/getVatRate': ({ store }) =>
    recordsIn(store, 'vat_rate')
      .filter(({ state }) => String(state) === '1')
      .sort((one, other) => String(other.startDate).localeCompare(String(one.startDate)))[0]?.rate,
};

type Entry = Record<string, unknown> & { id: string };

/**
 * `id` is spread last, so the id of the stored record wins over a field of that name in the form
 * data.
 */
const recordsIn = (store: Store, collection: string): Entry[] =>
  store.all(collection).map(({ id, content }) => ({ ...content.formData, id }));

/** Those whose fields hold what was asked for; empty fields ask for nothing. */
function matching(store: Store, collection: string, query: Record<string, unknown>): Entry[] {
  // 0 and false still count as asked for. If nothing is left, `every` holds for each record and
  // the whole collection comes back.
  const asked = Object.entries(query).filter(([, value]) => value !== undefined && value !== null && value !== '');
  return recordsIn(store, collection).filter((record) =>
    asked.every(([name, value]) => String(record[name] ?? '').includes(String(value))),
  );
}

/** Adds what was sent; `key` is the field that tells the records apart. */
function add(call: Call, operation: Operation, collection: string, key: string, taken: string): Entry {
  const { store } = call.internals;
  // An `id` that was sent is left out of the form data: this call adds records and never replaces
  // one.
  const { id: _, ...record } = bodyOf(call);
  if (!record[key]) throw unprocessable('请填写完整 / Something is missing');
  // Values are compared as they stand, without trimming or folding case, and cancelled records
  // take part too.
  if (recordsIn(store, collection).some((one) => one[key] === record[key])) throw unprocessable(taken);
  const { id } = store.put(collection, { content: { formData: record } }, call.user.id);
  // Noted only once the record is stored, so refused attempts leave no note. The note carries the
  // value of the key field, not the id.
  noteOperation(call, operation, String(record[key]));
  return { ...record, id };
}
