/**
 * Looks up users and organisations, mostly for their names. A look-up that failed resolves with nothing, and the screen
 * goes on without the name.
 */
import { createCacher } from '@/core/cacher';
import { paths } from '@/core/paths';
import { request, STAYS } from '@/core/request';
import type { Answer } from './calls';
import type { Organization, User } from './types';

export { getAllGroupIdAndName, getAllUserIdAndName } from './UserService';

async function lookUp<T>(path: string): Promise<Answer<T> | undefined> {
  const reply = await request<Answer<T>>(path, STAYS);
  return reply instanceof Response ? undefined : reply;
}

const withId = (path: string, id: string) => `${path}?id=${encodeURIComponent(id)}`;

export const getUserInfo = (id: string) => lookUp<User>(withId(paths.getUserInfo, id));
export const getGroupInfo = (id: string) => lookUp<Organization>(withId(paths.getGroupInfo, id));

const cached = createCacher();
/** For cells that say who or where something is: a page of rows asks once for each. */
export const knownUser = cached(async (id: string) => (await getUserInfo(id))?.data);
export const knownGroup = cached(async (id: string) => (await getGroupInfo(id))?.data);

/** The organisation in which the signed-in user works now. */
export const getCurrentGroup = () => lookUp<Organization>(paths.getCurrentGroup);
export const getCurrentUser = async () => (await lookUp<User>(paths.queryCurrent))?.data;

/** Names a part of the firm instead of an organisation's id. */
const SCOPES = ['currentUserRootOrg', 'currentUserOrg', 'ALL'] as const;
type Scope = (typeof SCOPES)[number] | (string & {});

const isNamed = (scope: string) => SCOPES.some((name) => name === scope);
const EVERYTHING = 'current=1&pageSize=100000';

/** Users of an organisation who hold one of the roles; all users for a named scope, whatever their roles. */
export function getUserList(scope: Scope, roleCodes: readonly string[] = []) {
  if (isNamed(scope)) return lookUp<{ content: User[] }>(paths.getAllUsers);
  const codes = roleCodes.map((code) => `codes=${encodeURIComponent(code)}&`).join('');
  return lookUp<{ content: User[] }>(`${withId('/api/rbac/user/codes', scope)}&${codes}${EVERYTHING}`);
}

/** Valid organisations as a tree: those below one of them, or below the user's topmost one, or all. */
export function getGroupList(scope: Scope) {
  if (scope === 'currentUserRootOrg') return lookUp<Organization[]>(paths.getRootOrganization);
  const below = isNamed(scope) ? '' : `id=${encodeURIComponent(scope)}&`;
  return lookUp<Organization[]>(`/api/rbac/organization/allOrganizationHierarchies?valid=1&${below}${EVERYTHING}`);
}
