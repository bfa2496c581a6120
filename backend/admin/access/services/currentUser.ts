/** The signed-in user: who it is, the organisation, the roles, permissions and menus; and looking up others by id. */
import {
  type AccessRecord,
  describeUser,
  findRecord,
  grantedTo,
  organizationsOf,
  PRIVATE,
  type Role,
  recordsOf,
  rolesOf,
  treeOf,
  type User,
} from '@backend/server/access';
import { bodyOf, value } from '@backend/server/calls';
import { type Call, ok, type Routes, refuse } from '@backend/server/contract';
import { sessionLost } from '@backend/server/sessions';
import { timeText } from '@backend/store/store';
import { pick } from 'lodash-es';
import { paths } from '@/core/paths';

/**
 * One refusal for both lookups by user id, so that an unknown user gets the same code from either.
 */
const nobody = () => refuse(20010, '账户名不存在');

export const callers = 'everybody';

export const routes: Routes = {
  // The same description goes out twice: here wrapped by ok, and below as the bare object.
  [`GET ${paths.queryCurrent}`]: (call: Call) => ok(describe(call, current(call))),
  'GET /api/currentUser': (call) => describe(call, current(call)),
  'GET /api/archive/currentDate': ({ now }) => timeText(now()).slice(0, 10),
  [`GET ${paths.getUserInfo}`]: (call: Call) => {
    const user = findRecord(call.store, 'sys_user', value(call, 'id'));
    return user ? ok(describe(call, user)) : nobody();
  },
  [`GET ${paths.getAllUserIdAndName}`]: ({ store }: Call) => ok(namesOf(recordsOf(store, 'sys_user'), 'name')),

  'GET /api/users': ({ store }) =>
    recordsOf(store, 'sys_user').map(({ id, username, name }) => ({ id, username, name })),

  // Without a userId the caller's own roles count, in the organisation that the session works in.
  // For somebody else no session is at hand, so the first of that user's organisations decides, or
  // an empty id if there is none.
  [`GET ${paths.getUserRole}`]: (call: Call) => {
    const other = call.query.get('userId');
    if (!other) return ok(currentRoles(call));
    const user = findRecord(call.store, 'sys_user', other);
    return user ? ok(rolesOf(call.store, user, organizationsOf(call.store, user)[0]?.id ?? '')) : nobody();
  },
  [`GET ${paths.getMenuTreeByUser}`]: (call: Call) => ok(treeOf(menus(call))),
  [`GET ${paths.getPermissionTreeByUser}`]: (call: Call) =>
    ok(treeOf(grantedTo(call.store, 'sys_permission', currentRoles(call)))),

  [`GET ${paths.getGroupInfo}`]: (call: Call) => {
    const organization = findRecord(call.store, 'sys_organization', value(call, 'id'));
    return organization ? ok(organization) : refuse(50001, '机构不存在');
  },
  [`GET ${paths.getAllGroupIdAndName}`]: ({ store }: Call) =>
    ok(namesOf(recordsOf(store, 'sys_organization'), 'organizationName')),
  // Users of several organisations choose one after signing in.
  [`GET ${paths.isOrgSwitch}`]: () => ok({ value: '1' }),
  [`GET ${paths.availableGroups}`]: (call: Call) => ok(organizationsOf(call.store, current(call))),
  // Reads the organisation that the session works in, which setCurrentGroup may have changed since
  // signing in.
  [`GET ${paths.getCurrentGroup}`]: ({ store, user }: Call) =>
    ok(findRecord(store, 'sys_organization', user.organizationId)),
  [`PUT ${paths.setCurrentGroup}`]: (call: Call) => {
    const { id } = bodyOf(call);
    // The choice is looked up among the user's own organisations, so an id from elsewhere is
    // refused and the session stays where it was.
    const chosen = current(call).organizations.find((one) => one.id === id);
    if (!chosen) return refuse(50001, '组织切换失败');
    call.internals.sessions.workIn(call.user.id, chosen.id);
    return ok();
  },
};

/**
 * Reads the user's record anew for each call. A session can outlast the record, and then this
 * throws instead of returning nothing, so the callers can use the result without a check.
 */
function current({ store, user }: Call): User {
  const found = findRecord(store, 'sys_user', user.id);
  if (!found) throw sessionLost();
  return found;
}

/** A user as others see it; who asks about oneself learns the organisation that the session works in. */
const describe = ({ store, user }: Call, who: User) =>
  who.id === user.id
    ? { ...describeUser(store, who, user.organizationId), ...pick(who, PRIVATE) }
    : describeUser(store, who);

/**
 * Roles depend on the organisation as well as on the user, so switching the organisation can
 * change the menus and permissions that follow from them.
 */
const currentRoles = (call: Call): Role[] => rolesOf(call.store, current(call), call.user.organizationId);

/** An entry that names a permission shows to its holders only, and a group with what is left in it. */
function menus(call: Call) {
  const granted = grantedTo(call.store, 'sys_menu', currentRoles(call));
  // Leads from each granted entry to its parent, for the walk upwards below.
  const above = new Map(granted.map(({ id, parentId }) => [id, parentId]));
  const shown = new Set<string>();
  // Only an entry with a path starts a walk, so a group without a path shows just when something
  // below it does. With page P in group B in group A, P adds P, B and A; a second page in B adds
  // itself and stops at B, whose parents are in already. That stop also ends the walk if parents
  // form a circle.
  for (const { id, menuPath, functionString } of granted) {
    if (!menuPath || (functionString && !call.user.may(functionString))) continue;
    for (let at: string | null | undefined = id; at && !shown.has(at); at = above.get(at)) shown.add(at);
  }
  // Filtering the granted list keeps its order, and drops parents that the walk reached but that
  // were not granted.
  return granted
    .filter(({ id }) => shown.has(id))
    .map((menu) => ({ path: menu.menuPath, icon: menu.menuIcon, authority: menu.functionString, ...menu }));
}

/**
 * Keyed by id, with the name given twice: as name and under the record's own field. An
 * organisation called X gives { id, name: 'X', organizationName: 'X' }.
 */
const namesOf = (records: readonly AccessRecord[], name: string) =>
  Object.fromEntries(records.map((record) => [record.id, { id: record.id, name: record[name], [name]: record[name] }]));
