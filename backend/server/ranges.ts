/** Which rows of a list users reach: what their roles' rules for it say, or else the data scopes of the roles. */
import { workflowRights } from '@/workflow/constants';
import { branchOf, type Role, recordsOf, rolesHolding, type User } from './access';
import type { Call } from './contract';

/** What every permission with row rules offers. */
export const ROW_SCOPES = [
  { value: 'self', label: '本人' },
  { value: 'organization', label: '本机构' },
  { value: 'organizationAndBelow', label: '本机构及下级' },
  { value: 'all', label: '全部' },
];

/** Data scopes of roles; "00" are the organisations that the role names. */
const RANGES: Record<string, string> = { '02': 'organization', '03': 'organizationAndBelow', '04': 'all' };

export interface Ranges {
  rowScopes?: Record<string, string>;
  roleScope?: string;
  customScopes?: string[];
}

/** The permissions whose lists keep to ranges. For others none are offered: they would hide nothing. */
const RANGED = ['user:query', workflowRights.records] as const;

export const hasRanges = (functionString: unknown): boolean => RANGED.some((one) => one === functionString);

/** Several roles add up. */
export function reachOf({ store, user }: Call, functionString: (typeof RANGED)[number]): (row: User) => boolean {
  const roles: (Role & Ranges)[] = rolesHolding(store, user.roleCodes, functionString);
  const places = new Set<string>();
  for (const { rowScopes, roleScope = '', customScopes = [] } of roles) {
    const rule = rowScopes?.[functionString];
    const range = rule ?? RANGES[roleScope];
    if (range === 'all') return () => true;
    if (range === 'organization') places.add(user.organizationId);
    if (range === 'organizationAndBelow') {
      for (const id of branchOf(recordsOf(store, 'sys_organization'), user.organizationId)) places.add(id);
    }
    if (!rule && roleScope === '00') for (const id of customScopes) places.add(id);
  }
  return ({ id, organizations }) => id === user.id || organizations.some((one) => places.has(one.id));
}
