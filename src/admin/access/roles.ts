/** Roles by code, for pickers and labels; whatever can't be read is missing from them. */
import { getUsersByRoleCode, getAllRoles as readRoles } from './RoleService';
import type { Role, User } from './types';

export async function getAllRoles(): Promise<{ arr: Role[]; codeMap: Record<string, Role> }> {
  const reply = await readRoles({ valid: ['1'] }).catch(() => undefined);
  const arr = reply?.data ?? [];
  return { arr, codeMap: Object.fromEntries(arr.map((role) => [role.code, role])) };
}

/** The users who hold a role, "ALL" organisations or one; `onlyValid` leaves out those who can't sign in. */
export async function getUsersByRoleCodeWithValid(roleCode: string, scope = 'ALL', onlyValid = true): Promise<User[]> {
  const reply = await getUsersByRoleCode({ roleCode, scope }).catch(() => undefined);
  return (reply?.data ?? []).filter(({ valid }) => !onlyValid || valid === '1');
}
