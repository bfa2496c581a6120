/**
 * Users and what they may do. The records are ordinary documents of the collections `sys_user`, `sys_organization`,
 * `sys_role`, `sys_permission` and `sys_menu`; their fields stand under `content.formData`, named as the services below
 * "/api/rbac/" exchange them, except for the links:
 *
 * - a user's `organizations` are `{ id, isDefault }`, and `roles` are `{ id, organizationId }`: a role counts in that
 *   organisation, or in all of them without `organizationId`;
 * - a role's `functions` and `menus` are lists of ids.
 *
 * Passwords and sessions are kept apart (accounts.ts, sessions.ts), where no query reaches them.
 */
import { omit } from 'lodash-es';
import type { SignedIn, Store, Stored } from './contract';

export interface AccessRecord extends Record<string, unknown> {
  id: string;
  parentId?: string | null;
  valid?: string;
  sort?: number;
}

export interface User extends AccessRecord {
  username: string;
  name: string;
  email?: string;
  telno?: string;
  /** "telephone" for those who sign in by a code, and have no password. */
  signInBy?: string;
  organizations: { id: string; isDefault?: string }[];
  roles: { id: string; organizationId?: string }[];
}

export interface Organization extends AccessRecord {
  organizationName: string;
  code?: string;
  /** Days after which a password of the organisation's users expires. */
  validPeriod?: string;
}

export interface Role extends AccessRecord {
  code: string;
  roleName: string;
  functions: string[];
  menus: string[];
}

interface Records {
  sys_user: User;
  sys_organization: Organization;
  sys_role: Role;
  sys_permission: AccessRecord & { functionString: string };
  sys_menu: AccessRecord & { menuPath?: string; menuIcon?: string; functionString?: string };
}

/** All records of a kind in the order of their `sort`. */
export const recordsOf = <K extends keyof Records>(store: Store, kind: K): Records[K][] =>
  store
    .all(kind)
    .map((document) => recordOf(kind, document))
    .sort((one, other) => (one.sort ?? 0) - (other.sort ?? 0));

export function findRecord<K extends keyof Records>(store: Store, kind: K, id: string): Records[K] | undefined {
  const document = store.find(kind, id);
  return document && recordOf(kind, document);
}

export function findUser(store: Store, username: unknown): User | undefined {
  const found = store.all('sys_user').find(({ content }) => content.formData.username === username);
  return found && recordOf('sys_user', found);
}

/** Telephones sign in, so no two users have the same. */
export const hasTelephone = (store: Store, telno: unknown, except: unknown): boolean =>
  recordsOf(store, 'sys_user').some((user) => user.telno === telno && user.id !== except);

/** Records as a tree of their own kind: the next level stands in `children`. One whose upper record isn't there is on top. */
export function treeOf<T extends AccessRecord>(records: readonly T[]): (T & { children?: T[] })[] {
  const ids = new Set(records.map(({ id }) => id));
  const below = (parentId: string): T[] =>
    records.filter((one) => one.parentId === parentId && one.id !== parentId).map(withChildren);
  const withChildren = (record: T): T => {
    const children = below(record.id);
    return children.length ? { ...record, children } : record;
  };
  return records.filter(({ parentId }) => !parentId || !ids.has(parentId)).map(withChildren);
}

/** A record and all below it. */
export function branchOf(records: readonly Pick<AccessRecord, 'id' | 'parentId'>[], top: string): Set<string> {
  const branch = new Set([top]);
  // A set grows while it is walked.
  for (const id of branch) for (const record of records) if (record.parentId === id) branch.add(record.id);
  return branch;
}

/** The valid roles that a user holds in an organisation. */
export function rolesOf(store: Store, user: User, organizationId: string): Role[] {
  const held = new Set(
    user.roles.filter((role) => !role.organizationId || role.organizationId === organizationId).map(({ id }) => id),
  );
  return recordsOf(store, 'sys_role').filter(({ id, valid }) => held.has(id) && valid !== '0');
}

/** What roles are granted. A grant names the leaves of the tree; all that stands above them comes with them. */
export function grantedTo<K extends 'sys_permission' | 'sys_menu'>(store: Store, kind: K, roles: Role[]): Records[K][] {
  const records = recordsOf(store, kind);
  const above = new Map(records.map(({ id, parentId }) => [id, parentId]));
  const granted = new Set(roles.flatMap((role) => (kind === 'sys_menu' ? role.menus : role.functions)));
  for (const id of granted) {
    const parent = above.get(id);
    if (parent) granted.add(parent);
  }
  return records.filter(({ id, valid }) => granted.has(id) && valid !== '0');
}

/** The roles among these that are granted a permission. */
export const rolesHolding = (store: Store, roleCodes: readonly string[], functionString: string): Role[] =>
  recordsOf(store, 'sys_role').filter(
    (role) =>
      roleCodes.includes(role.code) &&
      grantedTo(store, 'sys_permission', [role]).some((one) => one.functionString === functionString),
  );

/** The user's organisations with their names, the one that the user works in first. */
export function organizationsOf(store: Store, user: User, current = ''): (Organization & { isDefault: string })[] {
  const rank = ({ id, isDefault }: { id: string; isDefault?: string }) =>
    id === current ? 0 : isDefault === '1' ? 1 : 2;
  return [...user.organizations]
    .sort((one, other) => rank(one) - rank(other))
    .flatMap(({ id, isDefault = '0' }) => {
      const organization = findRecord(store, 'sys_organization', id);
      return organization ? [{ ...organization, isDefault }] : [];
    });
}

/** What users see of themselves only. */
export const PRIVATE = ['avatar', 'phone', 'geographic', 'address'];

/** The user as the rest of the system knows it. */
export function describeUser(store: Store, user: User, organizationId = ''): Record<string, unknown> {
  const organizations = organizationsOf(store, user, organizationId);
  const roles = rolesOf(store, user, organizations[0]?.id ?? '');
  return { ...omit(user, PRIVATE), organizations, directOrganization: organizations[0], roles };
}

/** By its name, which clients know, too. */
export const isOfPartners = (organization: { organizationName?: unknown } | undefined) =>
  organization?.organizationName === 'client';

/** The rights of a user in an organisation, looked up when they are asked for. */
export function signedIn(store: Store, user: User, organizationId: string): SignedIn {
  const organization = organizationsOf(store, user, organizationId)[0];
  const roles = rolesOf(store, user, organization?.id ?? '');
  let permissions: Set<string> | undefined;
  return {
    id: user.id,
    username: user.username,
    name: user.name,
    roleCodes: roles.map(({ code }) => code),
    organizationId: organization?.id ?? '',
    isPartner: isOfPartners(organization),
    may(functionString) {
      permissions ??= new Set(grantedTo(store, 'sys_permission', roles).map((one) => one.functionString));
      return permissions.has(functionString);
    },
  };
}

const LISTS: { [K in keyof Records]?: Partial<Records[K]> } = {
  sys_user: { organizations: [], roles: [] },
  sys_role: { functions: [], menus: [] },
};

function recordOf<K extends keyof Records>(kind: K, { id, createdTime, createdUserId, content }: Stored): Records[K] {
  return { ...LISTS[kind], ...content.formData, id, createdTime, createdUserId } as Records[K];
}
