/** The permissions of the system, what roles are granted of them, and the columns that the signed-in user may see. */
import { paths } from '@/core/paths';
import type { RequestOptions } from '@/core/request';
import { read, type Search, save, search, write } from './calls';
import type { ColumnEntry, Permission, Saved } from './types';

export const getPermissionTreePage = (query: Search) => search<Permission[]>(paths.permissions, query);
export const initPermissionEdit = ({ id }: { id: string }) => read<Permission>(`${paths.permissions}/edit`, { id });
export const saveOrUpdate = (permission: Partial<Permission> & Saved, how?: RequestOptions) =>
  save(paths.permissions, permission.addOrEdit, permission, how);
export const invalid = ({ id }: { id: string }) => write('PUT', `${paths.permissions}/invalid`, { id });

/** `id` is the role's. */
export const currentRolePermission = ({ id }: { id: string }) =>
  read<Permission[]>(`${paths.permissions}/ofRole`, { id });
export const currentNoRolePermission = ({ id }: { id: string }) =>
  read<Permission[]>(`${paths.permissions}/notOfRole`, { id });

/** The columns of a list, named by its query key, that the signed-in user may see. */
export const getAllColumn = ({ functionString }: { functionString: string }) =>
  read<{ functionString: string; dataResources: ColumnEntry[] }[]>(paths.getAllColumn, { functionString });
