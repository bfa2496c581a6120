/**
 * What the signed-in user may see and do. The server decides anew at every call; these checks keep screens from
 * offering what it would refuse. Whatever could not be read counts as not allowed.
 */
import { signedInUser } from '@/core/user';
import { UNREAD } from '../params/paramUtil';
import type { ParameterItem } from '../params/types';

/** Whether the user holds the permission with this key. */
export const handleShow = (functionString: string): boolean =>
  signedInUser().userPermission?.some((permission) => permission.functionString === functionString) ?? false;

interface RoleCheck {
  /** The items of a parameter type that lists role codes. */
  roleParameter: readonly ParameterItem[] | undefined;
  /** The role codes of the user. */
  userRole: readonly string[] | undefined;
}

/**
 * "1": one of the user's roles is listed; "-1": none is, or the list could not be read; "0": nobody configured a rule,
 * or the user has no roles. Guards that test for "-1" let "0" go by.
 */
export type RoleVerdict = '1' | '-1' | '0';

const judgeBy =
  (isHeld: (listed: string, codes: readonly string[]) => boolean) =>
  async ({ roleParameter, userRole }: RoleCheck): Promise<RoleVerdict> => {
    if (!roleParameter || roleParameter === UNREAD || !userRole) return '-1';
    if (!roleParameter.length || !userRole.length) return '0';
    // An empty code, which an import can bring, stands in every text.
    return roleParameter.some(({ name, state }) => name && state === '有效' && isHeld(name, userRole)) ? '1' : '-1';
  };

/** An entry also stands for the codes that contain it: "BD" for "BDHead". */
export const judgeRole = judgeBy((listed, codes) => codes.join(',').includes(listed));
export const judgeRole1 = judgeBy((listed, codes) => codes.includes(listed));
