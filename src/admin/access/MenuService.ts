/** The menus of the system and what roles are granted of them; also the order of every access list. */
import { paths } from '@/core/paths';
import type { RequestOptions } from '@/core/request';
import { read, type Search, save, search, write } from './calls';
import type { Menu, Saved } from './types';

export const getMenuTreePage = (query: Search) => search<Menu[]>(paths.menus, query);
export const getMenuTreeAll = (query?: { valid: string }) => read<Menu[]>(paths.menus, query);
export const initMenuEdit = ({ id }: { id: string }) => read<Menu>(`${paths.menus}/edit`, { id });
export const saveOrUpdate = (menu: Partial<Menu> & Saved, how?: RequestOptions) =>
  save(paths.menus, menu.addOrEdit, menu, how);
export const invalid = ({ id }: { id: string }) => write('PUT', `${paths.menus}/invalid`, { id });

/** `id` is the role's. */
export const currentRoleMenu = ({ id }: { id: string }) => read<Menu[]>(`${paths.menus}/ofRole`, { id });
export const currentNoRoleMenu = ({ id }: { id: string }) => read<Menu[]>(`${paths.menus}/notOfRole`, { id });

export interface Sorted {
  id: string;
  sort: number;
  type: 'user' | 'organization' | 'role' | 'menu' | 'permission';
}
export const updateSort = (sorted: Sorted) => write('PUT', paths.updateSort, sorted);
