/**
 * The user service: who is signed in, and the administration of users. Every call resolves with the server's reply,
 * whatever code it carries, and rejects when there was none: a name must not pass for free because nobody answered.
 */
import { encryptByDES } from '@/core/cipher';
import type { Page } from '@/core/documents/types';
import { paths } from '@/core/paths';
import { type Envelope, type RequestOptions, strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import { type Answer, type Paging, save, write } from './calls';
import type { ExtendedAttribute, Menu, Permission, Role, User } from './types';

export type Query = Record<string, unknown>;
export type Reply<T = unknown> = Promise<Envelope<T>>;

export interface UserQuery extends Query {
  valid?: readonly string[];
  organizations?: readonly string[];
  roles?: readonly string[];
  page?: Paging;
}

export interface OnlineQuery {
  /** Start and end, "YYYY-MM-DD HH:mm:ss" or nothing. */
  lastLoginTime?: readonly [string | null, string | null];
  username?: string | null;
  current: number;
  pageSize: number;
}

export interface SavedUser {
  user: Partial<User> & { addOrEdit?: string; password?: string };
  entityType?: string;
  entityId?: string | null;
  entityExtAttributes?: readonly ExtendedAttribute[];
  /** The new user has registered, and keeps the password of then. */
  registrationId?: string;
}

export interface NewPassword {
  password: string;
  newPassword: string;
  [field: string]: unknown;
}

export interface DrawnPassword {
  username: string;
  name: string;
  password: string;
}

/** What every id stands for, for lists that show names. */
export type NamesById = Record<string, { id: string; name: string }>;

const ask = <T>(path: string, options?: RequestOptions) => strictRequest<Envelope<T>>(path, options);

/** What the session's user is asked for at sign-in, where the sign-in page tells of failures itself ("quiet"). */
type How = Pick<RequestOptions, 'quiet'>;

export const queryCurrent = (how?: How) => ask<User>(paths.queryCurrent, how);
export const getUserInfo = (id: string, how?: How) => ask<User>(withQuery(paths.getUserInfo, { id }), how);
export const getUserRole = (query: { userId?: string } = {}, how?: How) =>
  ask<Role[]>(withQuery(paths.getUserRole, query), how);
export const getMenuTreeByUser = (how?: How) => ask<Menu[]>(paths.getMenuTreeByUser, how);
export const getPermissionTreeByUser = (how?: How) => ask<Permission[]>(paths.getPermissionTreeByUser, how);

export const getAllUserIdAndName = () => ask<NamesById>(paths.getAllUserIdAndName);
export const getAllGroupIdAndName = () => ask<NamesById>(paths.getAllGroupIdAndName);

export const list = ({ valid, organizations, roles, page, ...fields }: UserQuery) =>
  ask<Page<User>>(withQuery('/api/rbac/user', { valid, organizations, roles, ...fields, ...page }));

/** Whom any of the staff can choose: valid users, by what tells them apart. */
export const choices = ({ organizations, page, ...fields }: UserQuery) =>
  ask<Page<User>>(withQuery(paths.userChoices, { organizations, ...fields, ...page }));

/** Sends nothing for a record that says neither "add" nor "edit". */
export function saveOrUpdate(saved: SavedUser, how?: RequestOptions): Promise<Answer<{ id: string }> | undefined> {
  const { user } = saved;
  const isSent = user.addOrEdit === 'add' || user.password;
  const encrypted = { ...saved, user: { ...user, password: encryptByDES(user.password ?? '') } };
  return save('/api/rbac/user', user.addOrEdit, isSent ? encrypted : saved, how);
}

export const withEncryptedPasswords = <T extends NewPassword>(payload: T): T => ({
  ...payload,
  password: encryptByDES(payload.password),
  newPassword: encryptByDES(payload.newPassword),
});

export const modifyUserPassword = (payload: NewPassword) =>
  write('PUT', '/api/rbac/user/modifyPassword', withEncryptedPasswords(payload));

export function queryOnlineUsers(query?: OnlineQuery): Reply<Page<User>> {
  const path = '/api/rbac/user/online';
  if (!query) return ask(path);
  const { lastLoginTime, username, current, pageSize } = query;
  // The server reads the period as a pair, so an open end has to stand there as well.
  const period = lastLoginTime?.[0] ? { lastLoginTime: lastLoginTime.map(String) } : {};
  return ask(withQuery(path, { ...period, username, pageSize, current }));
}

export const queryOrganizationChangeLog = ({ pager, ...fields }: Query & { pager?: Paging }) =>
  ask<Page<unknown>>(withQuery('/api/rbac/organization/changedLog', { ...fields, ...pager }));

export const initUserEdit = ({ id }: { id: string }) => ask<User>(withQuery(paths.initUserEdit, { id }));
export const existUser = ({ username }: { username: string }) => ask(withQuery(paths.existUser, { username }));
export const existTelephone = ({ telno, id }: { telno: string; id?: string }) =>
  ask(withQuery(paths.existTelephone, { telno, id }));

export const valid = (payload: { id: string }) => write('PUT', paths.valid, payload);
export const invalid = (payload: { ids: readonly string[] }) => write('PUT', paths.invalid, payload);
export const unlock = (payload: { ids: readonly { id: string }[] }) => write('PUT', paths.unlock, payload);
/** The server draws the new passwords and mails them. It answers with those of users who have no address. */
export const passwordReset = (payload: { ids: readonly { id: string }[] }) =>
  write<DrawnPassword[]>('PUT', paths.passwordReset, payload);
export const changeOrganization = (payload: object) => write('PUT', paths.changeOrganization, payload);

/** What users change of their own record. */
export const changeOwnAccount = (own: Partial<User>) => write('PUT', paths.ownAccount, own);

export const initialextends = (entity: { entityType: string; entityId?: string }) =>
  ask<ExtendedAttribute[]>(withQuery(paths.initialextends, entity));
export const saveextends = (payload: object) => write('POST', paths.saveextends, payload);
export const editextends = (payload: object) => write('PUT', paths.editextends, payload);
