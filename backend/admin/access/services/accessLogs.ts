/** Who changed what, who signed in, and the access service's cache, which here holds nothing. */
import { findRecord } from '@backend/server/access';
import { pageOf } from '@backend/server/calls';
import { type Call, ok, type Routes, type Store } from '@backend/server/contract';
import { countBy } from 'lodash-es';

type Entry = Record<string, unknown>;

const entriesOf = (store: Store, collection: string): Entry[] =>
  store
    .all(collection)
    .map(({ id, content }): Entry => ({ ...content.formData, id }))
    .reverse();

/** Entries whose text fields hold what the query asks for. */
const matching = ({ query }: Call, entries: readonly Entry[], fields: readonly string[]) =>
  entries.filter((entry) => fields.every((field) => String(entry[field] ?? '').includes(query.get(field) ?? '')));

/** Where the records lie that operations are about, and the field that they are called by. */
const TARGETS: Readonly<Record<string, readonly [collection: string, nameField: string]>> = {
  user: ['sys_user', 'name'],
  organization: ['sys_organization', 'organizationName'],
  orgType: ['sys_organization_type', 'name'],
  role: ['sys_role', 'roleName'],
  menu: ['sys_menu', 'name'],
  permission: ['sys_permission', 'name'],
  dict: ['sys_dict', 'name'],
  passwordStrategy: ['sys_password_strategy', 'name'],
  systemAccount: ['customer_systemAccount_info', 'account'],
};

/** The names of what was changed. What is gone by now has kept its id only. */
function targetOf(store: Store, { operation, target }: Entry): string {
  const [collection = '', nameField = ''] = TARGETS[String(operation).split(':')[0] ?? ''] ?? [];
  const nameOf = (id: string) => (collection && store.find(collection, id)?.content.formData[nameField]) || id;
  return String(target).split(',').map(nameOf).join('、');
}

export const callers = {
  'DELETE /api/rbac/log': ['log:delete'],
  'DELETE /api/rbac/redis': ['cache:clear'],
  others: ['log:query'],
};

export const routes: Routes = {
  'GET /api/rbac/log': (call) => {
    const { store } = call.internals;
    const page = pageOf(call, matching(call, entriesOf(store, '_operation'), ['username', 'operation']));
    return ok({ ...page, content: page.content.map((entry) => ({ ...entry, target: targetOf(store, entry) })) });
  },
  'DELETE /api/rbac/log': (call) => {
    // Whatever the query names counts, so that a field that entries don't have deletes none rather than all.
    const entries = matching(call, entriesOf(call.internals.store, '_operation'), [...call.query.keys()]);
    call.internals.store.remove(
      '_operation',
      entries.map(({ id }) => String(id)),
    );
    return ok();
  },
  'GET /api/rbac/log/info/summary': (call) => {
    const counts = countBy(entriesOf(call.internals.store, '_operation'), 'operation');
    return ok(Object.entries(counts).map(([operation, count]) => ({ operation, count })));
  },
  'GET /api/rbac/log/info/login': (call) => {
    return ok(pageOf(call, matching(call, entriesOf(call.internals.store, '_signIn'), ['username', 'name'])));
  },
  'GET /api/rbac/user/online': (call) => {
    const [from, to] = call.query.getAll('lastLoginTime').map((time) => (time === 'null' ? '' : time));
    const found = matching(call, entriesOf(call.internals.store, '_signIn'), ['username']).filter(
      ({ loginTime }) => (!from || String(loginTime) >= from) && (!to || String(loginTime) <= to),
    );
    const page = pageOf(call, found);
    const content = page.content.map((entry) => ({
      ...findRecord(call.store, 'sys_user', String(entry.id)),
      lastLoginTime: entry.loginTime,
    }));
    return ok({ ...page, content });
  },
  'GET /api/rbac/organization/changedLog': (call) => {
    const changes = entriesOf(call.internals.store, '_operation').filter(
      ({ operation }) => operation === 'user:changeOrganization',
    );
    return ok(pageOf(call, changes));
  },
  'GET /api/rbac/redis': (call) => ok(pageOf(call, [])),
  'DELETE /api/rbac/redis': () => ok(),
};
