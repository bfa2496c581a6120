/**
 * What roles are granted: menus, permissions, the columns of lists and the range of records.
 *
 * A permission's `dataResources` are the columns of its list, some of them in groups. A role keeps the ids of those that
 * it does not see under `hiddenColumns`, and the range that it reaches under `rowScopes`, both by permission key.
 */

import { findRecord, grantedTo, type Role, recordsOf, treeOf } from '@backend/server/access';
import { bodyOf, isRecord, result, rowsIn, unprocessable, value } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';
import { hasRanges, type Ranges, ROW_SCOPES } from '@backend/server/ranges';
import { withFields } from '@backend/store/versions';
import type { Operation } from '@/admin/access/operations';
import { paths } from '@/core/paths';
import { leavesOf } from '@/core/trees';
import { keepingAdministrator } from '../administrators';
import { columnsOf, hiddenOf, type Resource, resourcesOf } from '../columns';
import { noteOperation } from '../operations';

/**
 * Both records are keyed by permission key and may be missing on a role. The writers below spread
 * the earlier record into a new one, which also works when it is undefined, so a change for one
 * key leaves the other keys alone.
 */
interface Rights extends Ranges {
  hiddenColumns?: Record<string, string[]>;
}

export const callers = {
  [`GET ${paths.getAllColumn}`]: 'everybody',
  [`PUT ${paths.updateMenu}`]: ['role:resource'],
  [`PUT ${paths.updatePermission}`]: ['role:resource'],
  [`PUT ${paths.updateDataPermission}`]: ['role:data:column'],
  [`PUT ${paths.saveRowdata}`]: ['role:data:row'],
  others: 'staff',
};

/**
 * Readings go through `roleIn`, which answers an unknown role with an empty one, while changes go
 * through `changeRole`, which refuses it. A change of menus or functions replaces the whole list,
 * whereas hidden columns and ranges are replaced for one permission key at a time.
 */
export const routes: Routes = {
  [`GET ${paths.menus}/ofRole`]: (call: Call) => ok(treeOf(grantedTo(call.store, 'sys_menu', [roleIn(call)]))),
  [`GET ${paths.menus}/notOfRole`]: (call: Call) => ok(treeOf(notGranted(call, 'sys_menu'))),
  [`GET ${paths.permissions}/ofRole`]: (call: Call) =>
    ok(treeOf(grantedTo(call.store, 'sys_permission', [roleIn(call)]).map(withItsRanges))),
  [`GET ${paths.permissions}/notOfRole`]: (call: Call) => ok(treeOf(notGranted(call, 'sys_permission'))),
  [`PUT ${paths.updateMenu}`]: (call: Call) =>
    changeRole(call, 'role:resource', (role: Role) => ({
      menus: withInvalid(call, 'sys_menu', role.menus, bodyOf(call).menus),
    })),
  [`PUT ${paths.updatePermission}`]: (call: Call) =>
    changeRole(call, 'role:resource', (role: Role) => ({
      functions: withInvalid(call, 'sys_permission', role.functions, bodyOf(call).functions),
    })),

  [`GET ${paths.getAllColumn}`]: (call: Call) => {
    const functionString = value(call, 'functionString');
    return ok([{ functionString, dataResources: columnsOf(call, functionString) }]);
  },
  'GET /api/rbac/data/column': (call) => {
    const functionString = value(call, 'functionString');
    const hidden = hiddenOf(roleIn(call, 'roleId'), functionString);
    return ok(marked(resourcesOf(call.store, functionString), hidden));
  },
  // Every row is worked through even when an earlier one has failed, and the first answer that
  // isn't 200 becomes the answer to all. `dataResources` arrives as JSON text:
  // {"a":"x","g":{"_id":"7","b":"y"}} hides the columns x and y, since a group's own id is
  // skipped. An empty text hides nothing for that key.
  [`PUT ${paths.updateDataPermission}`]: (call: Call) => {
    const rights = rowsIn(call.body);
    const answers = rights.map(({ role, functionString, dataResources }) => {
      const id = isRecord(role) ? role.id : undefined;
      const hidden = leavesIn(JSON.parse(String(dataResources || '{}')));
      return changeRole(
        call,
        'role:data:column',
        (before: Rights) => ({
          hiddenColumns: { ...before.hiddenColumns, [String(functionString)]: hidden },
        }),
        id,
      );
    });
    return answers.find((answer) => answer.code !== 200) ?? ok();
  },

  'GET /api/rbac/data/row': (call) => {
    const functionString = value(call, 'functionString');
    const role = roleIn(call, 'roleId');
    const scope = (role as Rights).rowScopes?.[functionString];
    // The choices are empty for a permission whose list has no ranges. A scope that was never set
    // is undefined here.
    return ok({ roleId: role.id, functionString, scope, scopes: hasRanges(functionString) ? ROW_SCOPES : [] });
  },
  [`PUT ${paths.saveRowdata}`]: (call: Call) => {
    const { roleId, functionString, scope } = bodyOf(call);
    // The scope has to be one of the offered values. This is checked before the role is touched,
    // so an unknown scope changes nothing.
    if (!ROW_SCOPES.some((one) => one.value === scope)) return result('FAILURE');
    return changeRole(
      call,
      'role:data:row',
      ({ rowScopes }: Rights) => ({
        rowScopes: { ...rowScopes, [String(functionString)]: scope },
      }),
      roleId,
    );
  },
};

/**
 * The mark is set last and as text, so it replaces a `rowFilter` that the permission may already
 * carry. A permission without a `functionString` gets "0".
 */
const withItsRanges = <T extends object>(permission: T): T =>
  'functionString' in permission && hasRanges(permission.functionString)
    ? { ...permission, rowFilter: '1' }
    : { ...permission, rowFilter: '0' };

/**
 * The empty role spares the readings a check of their own. It is never stored, because
 * `changeRole` looks the role up itself.
 */
function roleIn(call: Call, name = 'id'): Role {
  const role = findRecord(call.store, 'sys_role', value(call, name));
  // An unknown role has no rights.
  return role ?? { id: '', code: '', roleName: '', functions: [], menus: [] };
}

/** The leaves that a role isn't granted, below their upper records. */
function notGranted(call: Call, kind: 'sys_menu' | 'sys_permission') {
  const { store } = call;
  const role = roleIn(call);
  const granted = new Set(grantedTo(store, kind, [role]).map(({ id }) => id));
  // A record without any `valid` mark counts as valid; only "0" takes it out.
  const valid = recordsOf(store, kind).filter((one) => one.valid !== '0');
  // Upper records are gathered from the valid ones only, so a record whose children are all
  // invalid counts as a leaf and can be offered itself.
  const inner = new Set(valid.map(({ parentId }) => parentId));
  const free = valid.filter(({ id }) => !granted.has(id) && !inner.has(id)).map(({ id }) => id);
  // A made-up role that holds just the free leaves goes through `grantedTo` again, which brings
  // their upper records along. With 2 and 3 below 1 and only 2 granted, the free leaf is 3, and it
  // is shown below 1. Both lists are filled because `kind` decides which of them counts.
  return grantedTo(store, kind, [{ ...role, menus: free, functions: free }]);
}

/** A list that got lost on the way must not cost the role all that it was granted. */
function idsIn(list: unknown): string[] {
  // An empty list is a valid answer and takes away the grants; only something that isn't a list is
  // refused. Entries that aren't records are dropped.
  if (Array.isArray(list)) return list.filter(isRecord).map(({ id }) => String(id));
  throw unprocessable('没有授权列表，未做任何更改 / The list of grants is missing, so nothing was changed');
}

/** Grants of records that aren't valid just now are shown to nobody, and stay. */
function withInvalid({ store }: Call, kind: 'sys_menu' | 'sys_permission', before: string[] = [], sent: unknown) {
  const granted = idsIn(sent);
  // The page never showed the invalid grants, so their absence from the sent list doesn't mean
  // that they were taken away. With a and b held, b invalid and only c sent, the role ends with c
  // and b. Ids whose record no longer exists aren't kept by this.
  const hidden = before.filter((id) => findRecord(store, kind, id)?.valid === '0');
  return [...new Set([...granted, ...hidden])];
}

function changeRole(
  call: Call,
  permission: Operation,
  change: (before: Role & Rights) => Record<string, unknown>,
  id: unknown = bodyOf(call).id,
) {
  const role = call.store.find('sys_role', String(id));
  if (!role) return result('FAILURE');
  // `change` sees the role as stored and returns only the fields that differ.
  const changed = withFields(role, change(role.content.formData as unknown as Role & Rights));
  // The write runs inside `keepingAdministrator`, and the note follows it, so a change that is
  // refused there by throwing leaves no note.
  keepingAdministrator(call.internals.store, () => call.internals.store.put('sys_role', changed, call.user.id));
  noteOperation(call, permission, role.id);
  return ok();
}

/**
 * A resource is checked when none of its leaves is hidden. For a group with the leaves 4 and 5 and
 * 5 hidden, the group and 5 are unchecked and 4 is checked.
 */
function marked(resources: readonly Resource[], hidden: readonly string[]): object[] {
  return resources.map((resource) => {
    const isChecked = leavesOf([resource]).every(({ id }) => !hidden.includes(id));
    return { ...resource, isChecked, children: marked(resource.children ?? [], hidden) };
  });
}

/** The ids in a record of hidden columns: each leaf is an id, a group also has its own under "_id". */
const leavesIn = (node: unknown): string[] =>
  isRecord(node)
    ? Object.entries(node).flatMap(([key, inner]) =>
        key === '_id' ? [] : typeof inner === 'string' ? [inner] : leavesIn(inner),
      )
    : [];
