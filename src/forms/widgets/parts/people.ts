/** Users, roles and organisations as fields need them. Each look-up rejects when it could not ask. */
import { Rbac, RoleService } from '@/admin/access';
import type { Organization, Role, User } from '@/admin/access/types';
import { createStrictCacher } from '@/core/cacher';
import type { Envelope } from '@/core/request';
import { signedInUser } from '@/core/user';
import { getExpressionValue } from '@/core/utils';

const cached = createStrictCacher();

/** What a reply holds; nothing when the service knows no such thing. */
function answered<T>(reply: Envelope<T | undefined> | undefined): T | undefined {
  if (!reply) throw new Error('the access service did not answer');
  return reply.code === 200 ? reply.data : undefined;
}

/** An empty record for an id that nobody has. */
export const findUser = cached(
  async (id: string): Promise<Partial<User>> => answered(await Rbac.getUserInfo(id)) ?? {},
);

/** Somebody who stands in a field; named by the id if nobody has it any more. */
export const chosenUser = async (id: string): Promise<User> => ({ name: id, ...(await findUser(id)), id }) as User;

export const findOrganization = cached(
  async (id: string): Promise<Partial<Organization>> => answered(await Rbac.getGroupInfo(id)) ?? {},
);

export async function allRoles(): Promise<Role[]> {
  const roles = answered(await RoleService.getAllRoles({ valid: ['1'] })) ?? [];
  return roles.filter(({ code }) => code);
}

export const usersOfRole = async (roleCode: string): Promise<User[]> =>
  answered(await RoleService.getUsersByRoleCode({ roleCode, scope: 'ALL' })) ?? [];

/** Those who can be chosen: nobody who has left the firm. */
export const usersOf = async (scope: string, roleCodes?: readonly string[]): Promise<User[]> =>
  (answered(await Rbac.getUserList(scope, roleCodes))?.content ?? []).filter(({ valid }) => valid !== '0');

export const organizationsOf = async (scope: string): Promise<Organization[]> =>
  answered(await Rbac.getGroupList(scope)) ?? [];

/** Which users or organisations a dialog offers. */
export interface PickCondition {
  /** An organisation's id, an expression, or a word for the signed-in user's own organisation; all when absent. */
  groupId?: string;
  roleCodes?: readonly string[];
}

export function scopeOfCondition(props: { condition?: PickCondition }): string {
  const scope = String(getExpressionValue(props.condition?.groupId, props) ?? '');
  const isOwn = scope === 'currentUserDepartment' || scope === 'currentUserGroup';
  return isOwn ? ownPlace().organizationId : scope;
}

/** The signed-in user's id, and the organisation that stands first among the user's own. */
export function ownPlace(): { userId: string; organizationId: string } {
  const user = signedInUser().currentUser as Partial<User> | undefined;
  return { userId: user?.id ?? '', organizationId: user?.organizations?.[0]?.id ?? '' };
}
