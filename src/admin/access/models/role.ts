/** Roles in administration: the trees and records that its dialogs share, and which of them are open. */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import type { Search } from '../calls';
import * as service from '../RoleService';
import type { Permission, Role } from '../types';

/**
 * The five flags are independent: opening one dialog leaves the others as they are. The casts give
 * the empty values their types, which `show` and the model's declared shape take from here.
 */
const state = {
  roleTreeAll: [] as Role[],
  roleTreeAllValid: [] as Role[],
  allRolesNoTree: [] as Role[],
  /** The role that was last loaded to be edited or granted something. */
  roleItem: {} as Partial<Role>,
  currentRole: undefined as Role | undefined,
  rolePermission: [] as Permission[],
  roleFormModalVisible: false,
  menuAuthModalVisible: false,
  permissionAuthModalVisible: false,
  permissionAuthDataModalVisible: false,
  roleDetailFormModalVisible: false,
};

/**
 * The short names that `showModal` and `closeModal` take, each with the flag in the state that it
 * turns.
 */
const MODALS = {
  role: 'roleFormModalVisible',
  authMenu: 'menuAuthModalVisible',
  authPermission: 'permissionAuthModalVisible',
  authDataPermission: 'permissionAuthDataModalVisible',
  roleDetail: 'roleDetailFormModalVisible',
} as const;

type Modal = { modalType: keyof typeof MODALS } | undefined;
/**
 * Called once with true and once with false, it makes both reducers. `{ modalType: 'role' }` with
 * true copies the state and sets `roleFormModalVisible`; a missing payload or an unknown name
 * returns the same state object, so nothing changes.
 */
const show = (visible: boolean) => (before: typeof state, modal: Modal) =>
  modal && modal.modalType in MODALS ? { ...before, [MODALS[modal.modalType]]: visible } : before;

const role = serviceModel(
  'role',
  state,
  ({ ask, done, put }) => {
    // The same service call as `initRoleEdit` below, but kept in another field, so that loading
    // the current role doesn't replace the one being edited.
    const loadCurrent = done(service.initRoleEdit, { keep: 'currentRole' });
    const loadAll = ask(service.getAllRoles, { keep: 'allRolesNoTree' });
    return {
      page: ask(service.rolePage),
      roleAll: done(() => service.roleAll(), { keep: 'roleTreeAll' }),
      roleAllValid: done(service.roleAll, { keep: 'roleTreeAllValid' }),
      getAllRoles: async (query: Search) => {
        const reply = await loadAll(query);
        // Resolves with the reply only for code 200, and with false otherwise, also when there is
        // no reply; callers can test the result directly.
        return reply?.code === 200 && reply;
      },
      // Puts the given record into the state as it stands, without asking the server.
      openEdit: async (roleItem: Partial<Role>) => put({ roleItem }),
      initRoleEdit: ask(service.initRoleEdit, { keep: 'roleItem' }),
      // Without an id the current role is emptied and no request is made, so the role of an
      // earlier call doesn't linger.
      getCurrentRole: async ({ id }: { id?: string }) => (id ? loadCurrent({ id }) : put({ currentRole: undefined })),
      openAuthPermission: done(
        ({ record }: { record: Role }) => service.getPermissionTreeByRoleId({ roleId: record.id }),
        {
          // Tree, role and flag come from one returned object, so the dialog isn't told to open
          // before its tree is there. The role is the record that the caller passed, not one read
          // again.
          keep: (rolePermission, { record }) => ({
            rolePermission,
            roleItem: record,
            permissionAuthModalVisible: true,
          }),
        },
      ),
      saveOrUpdate: ask(service.saveOrUpdate, { keep: () => ({ roleFormModalVisible: false }) }),
      invalid: ask(service.invalid),
      updateUserRoles: done(service.updateUserRoles),
      updateBatchUserRoles: ask(service.updateBatchUserRoles),
      updateMenu: done(service.updateMenu),
      updatePermission: done(service.updatePermission),
      updateDataPermission: ask(service.updateDataPermission, {
        // The successful save closes its own dialog here, so callers needn't send `closeModal`.
        keep: () => ({ permissionAuthDataModalVisible: false }),
      }),
      getDatatree: ask(service.getDatatree),
      getdataRow: ask(service.getdataRow),
      saveRowdata: ask(service.saveRowdata),
      getRolesByUserAndOrg: ask(service.getRolesByUserAndOrg),
      getUsersByRoleCode: ask(service.getUsersByRoleCode),
    };
  },
  { showModal: show(true), closeModal: show(false) },
);

declare module '@/core/store' {
  interface Models {
    role: ShapeOf<typeof role>;
  }
}

export default role;
