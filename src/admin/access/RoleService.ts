/** Roles, who holds them and what they are granted. */
import { paths } from '@/core/paths';
import type { RequestOptions } from '@/core/request';
import { type Answer, read, type Search, save, search, write } from './calls';
import { currentRolePermission } from './PermissionService';
import type { ColumnRight, DataResource, Role, RoleGrant, RowRule, Saved, User } from './types';

/**
 * Base of the addresses for roles themselves; what they are granted goes partly to addresses in
 * `paths`.
 */
const ROLE = '/api/rbac/role';
const HIERARCHIES = `${ROLE}/allRoleHierarchies`;

/**
 * Shares its address with roleAll: this one takes a screen's search, the other at most a filter
 * for validity.
 */
export const rolePage = (query: Search) => search<Role[]>(HIERARCHIES, query);
export const roleAll = (query?: { valid: string }) => read<Role[]>(HIERARCHIES, query);
export const getAllRoles = (query: Search) => search<Role[]>(`${ROLE}/allRoles`, query);
export const initRoleEdit = ({ id }: { id: string }) => read<Role>(`${ROLE}/edit`, { id });
export const saveOrUpdate = (role: Partial<Role> & Saved, how?: RequestOptions) =>
  save(ROLE, role.addOrEdit, role, how);
export const invalid = ({ id }: { id: string }) => write('PUT', `${ROLE}/invalid`, { id });

/**
 * Finds holders by the role's code, not its id, and within a scope.
 */
export const getUsersByRoleCode = ({ roleCode, scope }: { roleCode: string; scope: string }) =>
  read<User[]>(`${ROLE}/users`, { scope, roleCode });
export const getRolesByUserAndOrg = (of: { userId: string; orgId: string }) =>
  read<Role[]>(paths.getRolesByUserAndOrg, of);

/** The roles that users hold in an organisation from now on, in place of those that they held there. */
interface UserRoles {
  /**
   * The full list, not the changes: for a user with roles A and B, sending B and C takes A away
   * and adds C. Roles in other organisations stay.
   */
  roleIds: readonly string[];
  orgId: string;
}
export const updateUserRoles = (roles: UserRoles & { userId: string }) => write('PUT', paths.updateUserRoles, roles);
/**
 * Gives the same roles to several users, so what each of them held before in that organisation is
 * replaced alike.
 */
export const updateBatchUserRoles = (roles: UserRoles & { userIds: readonly string[] }) =>
  write('PUT', paths.updateBatchUserRoles, roles);

/**
 * The same call as currentRolePermission, for callers that name the role's id roleId.
 */
export const getPermissionTreeByRoleId = ({ roleId }: { roleId: string }) => currentRolePermission({ id: roleId });
export const updatePermission = (grant: RoleGrant) => write('PUT', paths.updatePermission, grant);
export const updateMenu = (grant: RoleGrant) => write('PUT', paths.updateMenu, grant);

interface RoleFunction {
  roleId: string;
  /** The permission's key. */
  functionStr: string;
}
/**
 * Reads what a role may see under one permission: "row" asks /api/rbac/data/row, "column" its
 * neighbour. The server's name for the key is functionString, hence the renaming.
 */
const rightsOf = <T>(kind: 'row' | 'column', { roleId, functionStr }: RoleFunction): Promise<Answer<T>> =>
  read(`/api/rbac/data/${kind}`, { roleId, functionString: functionStr });

export const getDatatree = (of: RoleFunction) => rightsOf<DataResource[]>('column', of);
export const getdataRow = (of: RoleFunction) => rightsOf<RowRule>('row', of);
/**
 * Saves the rights to several columns in one call, while saveRowdata takes a single rule.
 */
export const updateDataPermission = (rights: readonly ColumnRight[]) =>
  write('PUT', paths.updateDataPermission, rights);
export const saveRowdata = (rule: RowRule) => write('PUT', paths.saveRowdata, rule);
