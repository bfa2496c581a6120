/** The signed-in user's menu, and the menus that administration works on. */
import { type ShapeOf, serviceModel } from '@/core/store/serviceModel';
import * as service from '../MenuService';
import { getDatatree } from '../RoleService';
import type { DataResource, Menu } from '../types';

/**
 * The form shows by menuFormModalVisible and works on menuItem. The same service call also fills
 * menuItemData, but without opening the form.
 */
const state = {
  /** What the user may open, as a tree. */
  list: [] as Menu[],
  menuTreeAll: [] as Menu[],
  menuTreeAllValid: [] as Menu[],
  menuItem: {} as Partial<Menu>,
  menuItemData: {} as Partial<Menu>,
  /** What a role is granted, and what it isn't. */
  currentMenus: [] as Menu[],
  currentNoMenus: [] as Menu[],
  /** The columns of one function for a role. */
  menuDataTree: [] as DataResource[],
  menuFormModalVisible: false,
};

/**
 * Where `keep` is a name, the result goes into that field of the state; where it is a function, it
 * returns the fields to change. getMenuTreeAll wraps its service function so that nothing the
 * caller passes reaches it, while getMenuTreeAllValid hands the query on.
 */
const menu = serviceModel(
  'menu',
  state,
  ({ ask, done, put }) => ({
    getMenuTreePage: ask(service.getMenuTreePage),
    getMenuTreeAllValid: done(service.getMenuTreeAll, { keep: 'menuTreeAllValid' }),
    getMenuTreeAll: done(() => service.getMenuTreeAll(), { keep: 'menuTreeAll' }),
    // Opens the form with what the caller already has, without asking the server.
    openMenuForm: async (menuItem: Partial<Menu>) => put({ menuItem, menuFormModalVisible: true }),
    initMenuEdit: done(service.initMenuEdit, {
      // A function, because the loaded record and the open form have to arrive in one change.
      keep: (menuItem) => ({ menuItem, menuFormModalVisible: true }),
    }),
    initMenuEditData: done(service.initMenuEdit, { keep: 'menuItemData' }),
    saveOrUpdate: ask(service.saveOrUpdate, { keep: () => ({ menuFormModalVisible: false }) }),
    invalid: ask(service.invalid),
    currentRoleMenu: done(service.currentRoleMenu, { keep: 'currentMenus' }),
    currentNoRoleMenu: done(service.currentNoRoleMenu, { keep: 'currentNoMenus' }),
    getDatatree: done(getDatatree, { keep: 'menuDataTree' }),
    updateSort: ask(service.updateSort),
  }),
  {
    // Another modalType gives back the same state object, so nothing changes for this model.
    closeModal: (before: typeof state, { modalType }: { modalType: string }) =>
      modalType === 'menu' ? { ...before, menuFormModalVisible: false } : before,
  },
);

/**
 * Derived from the model itself, so a new effect is typed for dispatch without an entry here.
 */
declare module '@/core/store' {
  interface Models {
    menu: ShapeOf<typeof menu>;
  }
}

export default menu;
