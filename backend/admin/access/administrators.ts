/** What keeps those who administer users from giving away more than they hold, and from locking everybody out. */
import { findRecord, grantedTo, isOfPartners, type Role, recordsOf, rolesOf, type User } from '@backend/server/access';
import { result } from '@backend/server/calls';
import { type Call, Refusal, type Store } from '@backend/server/contract';
import { passOnLeft } from '@backend/workflow/handovers';

/** Whoever may grant menus and permissions to roles can give everybody everything. */
const GRANTS = 'role:resource';

export const mayGrant = ({ user }: Pick<Call, 'user'>): boolean => user.may(GRANTS);

/** Whether roles bring a permission that the signed-in user lacks. */
export const exceeds = (call: Pick<Call, 'user' | 'internals'>, roles: readonly Role[]): boolean =>
  !mayGrant(call) &&
  grantedTo(call.internals.store, 'sys_permission', [...roles]).some(
    ({ functionString }) => !call.user.may(functionString),
  );

/** All roles of a user, wherever they count. */
export const allRolesOf = (store: Store, user: User): Role[] =>
  user.organizations.flatMap(({ id }) => rolesOf(store, user, id));

function hasAdministrator(store: Store): boolean {
  const roles = recordsOf(store, 'sys_role').filter((role) =>
    grantedTo(store, 'sys_permission', [role]).some(({ functionString }) => functionString === GRANTS),
  );
  const ids = new Set(roles.map(({ id }) => id));
  return recordsOf(store, 'sys_user').some(
    (user) =>
      user.valid !== '0' &&
      user.organizations.some(
        ({ id }) =>
          !isOfPartners(findRecord(store, 'sys_organization', id)) &&
          rolesOf(store, user, id).some((role) => ids.has(role.id)),
      ),
  );
}

/**
 * Makes changes unless nobody could give rights any more after them: no screen would bring that back. What somebody can't do
 * any more goes to others.
 */
export function keepingAdministrator<T>(store: Store, change: () => T): T {
  const hadOne = hasAdministrator(store);
  return store.together(() => {
    const done = change();
    if (!hadOne || hasAdministrator(store)) {
      passOnLeft(store);
      return done;
    }
    const said = '至少要保留一名有效的系统管理员 / One valid administrator has to stay';
    throw new Refusal(200, result('FAILURE', undefined, said));
  });
}
