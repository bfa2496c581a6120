/** Permissions in administration, and the columns that a list may show. */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import * as service from '../PermissionService';
import type { Permission } from '../types';

const state = {
  permissionTreeValid: [] as Permission[],
  permissionItem: {} as Partial<Permission>,
  /** What a role is granted, and what it isn't. */
  permissionRoleTree: [] as Permission[],
  permissionNoRoleTree: [] as Permission[],
};

const permission = serviceModel('permission', state, ({ ask, put }) => {
  const load = ask(service.initPermissionEdit, { keep: 'permissionItem' });
  return {
    getPermissionTreePage: ask(service.getPermissionTreePage),
    getPermissionTreeValid: ask(service.getPermissionTreePage, { keep: 'permissionTreeValid' }),
    /** A record without an id is a new one. */
    initPermissionEdit: async (record: Partial<Permission>) =>
      record.id ? load({ id: record.id }) : put({ permissionItem: record }),
    saveOrUpdate: ask(service.saveOrUpdate),
    invalid: ask(service.invalid),
    currentRolePermission: ask(service.currentRolePermission, { keep: 'permissionRoleTree' }),
    currentNoRolePermission: ask(service.currentNoRolePermission, { keep: 'permissionNoRoleTree' }),
    getAllColumn: ask(service.getAllColumn),
  };
});

declare module '@/core/store' {
  interface Models {
    permission: ShapeOf<typeof permission>;
  }
}

export default permission;
