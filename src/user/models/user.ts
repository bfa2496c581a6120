/** Who is signed in, with roles, permissions and menu; and the records that the administration of users works on. */
import { isNil, omitBy } from 'lodash-es';
import type { ExtendedAttribute, Menu, Permission, Role, User, UserOrganization } from '@/admin/access/types';
import type { NamesById, OnlineQuery, SavedUser, UserQuery } from '@/admin/access/UserService';
import * as service from '@/admin/access/UserService';
import { codeConstants } from '@/core/constant';
import type { Page } from '@/core/documents/types';
import { type Envelope, tellFailure } from '@/core/request';
import { defineModel } from '@/core/store';
import { flatTree } from '@/core/trees';
import { saveSignedIn } from '../signedIn';

export interface CurrentUser extends User {
  /** The first one is the user's organisation for screens that need one. */
  organizations: UserOrganization[];
}

export interface UserModelState {
  /** Without an id while nobody is signed in. */
  currentUser: CurrentUser;
  userRole: Role[];
  /** Every permission that the user holds, whatever its place in the tree. */
  userPermission: Permission[];
  userPermissionTree: Permission[];
  /** The side menu. */
  userMenuTree: Menu[];
  /** The server's business date, "YYYY-MM-DD"; empty until a screen has asked for it. */
  currentDate: string;
  /** Absent until a list has asked for them. */
  allUserIdAndName?: NamesById;
  AllGroupIdAndName?: NamesById;

  // What the administration of users shows.
  pageData?: Page<User> & { oldparams: UserQuery };
  adminItem: Partial<User>;
  /** What stands before "用户" in the title of the administration form. */
  adminFormOption: string;
  extendValues: ExtendedAttribute[];
}

/** The map stands in the envelope, or is the whole answer. */
type MapReply = Envelope<NamesById> | NamesById;

declare module '@/core/store' {
  interface Models {
    user: {
      state: UserModelState;
      reducers: {
        /** Takes the record, or the reply that carries it. */
        saveCurrentUser: Envelope<User> | User;
        saveUserRole: Role[];
        saveCurrentDate: string;
        savePageData: Envelope<Page<User>> & { oldparams: UserQuery };
        saveAdminItem: { item: Partial<User>; option: string };
        closeModal: { modalType: 'admin' };
        editextendsValues: Envelope<ExtendedAttribute[]>;
        saveUserMenuTree: Envelope<Menu[]>;
        saveUserPermissionTree: Envelope<Permission[]>;
        saveAllUserIdAndName: MapReply;
        saveAllGroupIdAndName: MapReply;
      };
      effects: {
        /** Reads anew who is signed in; false, and nothing changed, when the server doesn't say. */
        loadCurrentUser(): Promise<boolean>;
        /** Without a `userId` the signed-in user's roles, which become `userRole`. */
        getUserRole(of?: { userId?: string }): Promise<Envelope<Role[]>>;
        getMenuTreeByUser(): Promise<boolean>;
        getPermissionTreeByUser(): Promise<boolean>;
        getAllUserIdAndName(): Promise<MapReply>;
        getAllGroupIdAndName(): Promise<MapReply>;

        list(query: UserQuery): Promise<Envelope<Page<User>>>;
        saveOrUpdate(saved: SavedUser): Promise<Envelope | undefined>;
        openEdit(template?: Partial<User> | readonly never[]): Promise<void>;
        initUserEdit(user: { id: string }): Promise<Envelope<User>>;
        existUser(of: { username: string }): Promise<Envelope>;
        existTelephone(of: { telno: string; id?: string }): Promise<Envelope>;
        online(query?: OnlineQuery): Promise<Envelope<Page<User>>>;
        valid(of: { id: string }): Promise<Envelope>;
        invalid(of: { ids: readonly string[] }): Promise<Envelope>;
        unlock(of: { ids: readonly { id: string }[] }): Promise<Envelope>;
        passwordReset(of: { ids: readonly { id: string; newPassword: string }[] }): Promise<Envelope>;
        changeOrganization(change: object): Promise<Envelope>;
        initialextends(entity: {
          entityType: string;
          entityId?: string;
        }): Promise<Envelope<ExtendedAttribute[]> | false>;
        saveextends(values: object): Promise<true | Envelope>;
        editextends(values: object): Promise<true | Envelope>;
      };
    };
  }
}

const NOBODY: CurrentUser = { id: '', username: '', name: '', valid: '1', organizations: [] };

const isSuccess = (reply: Envelope) => reply.code === codeConstants.SUCCESS.code;
const orReply = (reply: Envelope) => isSuccess(reply) || reply;

/** The reply, if it reports a success; nothing when there was none, which the user is told. */
async function successOf<T>(asked: service.Reply<T>): Promise<Envelope<T> | undefined> {
  const reply = await asked.catch(tellFailure);
  return reply && isSuccess(reply) ? reply : undefined;
}

const turns = { search: 0, edit: 0 };

/** Tells later whether nothing was asked since: a late answer must not take the place of a newer one. */
function nextTurn(of: keyof typeof turns): () => boolean {
  turns[of] += 1;
  const turn = turns[of];
  return () => turn === turns[of];
}

const userIn = (reply: Envelope<User> | User): User => ('username' in reply ? reply : reply.data);
const isRefusal = ({ code }: MapReply) => typeof code === 'number' && code !== codeConstants.SUCCESS.code;
const mapIn = (reply: MapReply): NamesById =>
  typeof reply.code === 'number' ? ((reply as Envelope<NamesById>).data ?? {}) : (reply as NamesById);

export default defineModel('user', {
  state: {
    currentUser: NOBODY,
    userRole: [],
    userPermission: [],
    userPermissionTree: [],
    userMenuTree: [],
    currentDate: '',
    adminItem: {},
    adminFormOption: '',
    extendValues: [],
  },

  reducers: {
    // Who belongs to no organisation may come with null in the place of the list.
    saveCurrentUser: (state, reply) => ({ ...state, currentUser: { ...NOBODY, ...omitBy(userIn(reply), isNil) } }),
    saveUserRole: (state, userRole) => ({ ...state, userRole }),
    saveCurrentDate: (state, currentDate) => ({ ...state, currentDate }),
    savePageData: (state, { data, oldparams }) => ({ ...state, pageData: { ...data, oldparams } }),
    saveAdminItem: (state, { item, option }) => ({ ...state, adminItem: item, adminFormOption: option }),
    closeModal: (state) => ({ ...state, adminItem: {}, adminFormOption: '' }),
    editextendsValues: (state, { data }) => ({ ...state, extendValues: data ?? [] }),
    saveUserMenuTree: (state, { data }) => ({ ...state, userMenuTree: data ?? [] }),
    saveUserPermissionTree: (state, { data }) => ({
      ...state,
      userPermissionTree: data ?? [],
      userPermission: flatTree(data, 'functions'),
    }),
    saveAllUserIdAndName: (state, reply) => ({ ...state, allUserIdAndName: mapIn(reply) }),
    saveAllGroupIdAndName: (state, reply) => ({ ...state, AllGroupIdAndName: mapIn(reply) }),
  },

  effects: {
    async loadCurrentUser() {
      const current = await successOf(service.queryCurrent());
      const info = current && (await successOf(service.getUserInfo(current.data.id)));
      if (!info) return false;
      await saveSignedIn(current.data, info.data);
      return true;
    },

    async getUserRole(of, { dispatch }) {
      const reply = await service.getUserRole(of);
      if (!of?.userId && isSuccess(reply)) dispatch({ type: 'user/saveUserRole', payload: reply.data ?? [] });
      return reply;
    },

    async getMenuTreeByUser(_, { dispatch }) {
      const reply = await successOf(service.getMenuTreeByUser());
      if (!reply) return false;
      dispatch({ type: 'user/saveUserMenuTree', payload: reply });
      dispatch({ type: 'menu/put', list: reply.data ?? [] });
      return true;
    },

    async getPermissionTreeByUser(_, { dispatch }) {
      const reply = await successOf(service.getPermissionTreeByUser());
      if (reply) dispatch({ type: 'user/saveUserPermissionTree', payload: reply });
      return Boolean(reply);
    },

    async getAllUserIdAndName(_, { dispatch }) {
      const reply = await service.getAllUserIdAndName();
      if (!isRefusal(reply)) dispatch({ type: 'user/saveAllUserIdAndName', payload: reply });
      return reply;
    },

    async getAllGroupIdAndName(_, { dispatch }) {
      const reply = await service.getAllGroupIdAndName();
      if (!isRefusal(reply)) dispatch({ type: 'user/saveAllGroupIdAndName', payload: reply });
      return reply;
    },

    async list(query, { dispatch }) {
      const isNewest = nextTurn('search');
      const reply = await service.list(query);
      if (isSuccess(reply) && isNewest())
        dispatch({ type: 'user/savePageData', payload: { ...reply, oldparams: query } });
      return reply;
    },

    async saveOrUpdate(saved, { dispatch }) {
      const reply = await service.saveOrUpdate(saved);
      // A refused record stays open, so that what was typed can be mended.
      if (reply && isSuccess(reply)) dispatch({ type: 'user/closeModal', modalType: 'admin' });
      return reply;
    },

    async openEdit(template, { dispatch }) {
      nextTurn('edit');
      const item: Partial<User> = Array.isArray(template) ? {} : { ...(template as Partial<User>) };
      dispatch({ type: 'user/saveAdminItem', payload: { item, option: '新建' } });
    },

    async initUserEdit({ id }, { dispatch }) {
      const isNewest = nextTurn('edit');
      const reply = await service.initUserEdit({ id });
      if (isSuccess(reply) && isNewest()) {
        dispatch({ type: 'user/saveAdminItem', payload: { item: reply.data, option: '编辑' } });
      }
      return reply;
    },

    async initialextends(entity, { dispatch }) {
      const reply = await service.initialextends(entity);
      if (!isSuccess(reply)) return false;
      dispatch({ type: 'user/editextendsValues', payload: reply });
      return reply;
    },

    saveextends: async (values) => orReply(await service.saveextends(values)),
    editextends: async (values) => orReply(await service.editextends(values)),
    existUser: service.existUser,
    existTelephone: service.existTelephone,
    online: service.queryOnlineUsers,
    valid: service.valid,
    invalid: service.invalid,
    unlock: service.unlock,
    passwordReset: service.passwordReset,
    changeOrganization: service.changeOrganization,
  },
});
