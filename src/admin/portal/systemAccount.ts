/** The accounts through which business partners sign in. Each ties a user of the access service to a customer. */
import { paths } from '@/core/paths';
import type { RequestOptions } from '@/core/request';
import { write } from '../access/calls';
import { updateUserRoles } from '../access/RoleService';

interface Users {
  ids: readonly { id: string }[];
}

export const lock = (users: Users) => write('PUT', paths.invalid, users);
export const valid = (users: Users) => write('PUT', paths.valid, users);
/** The server makes the new password and tells it to the account's holder only. */
export const passwordReset = (of: { userId: string; accountId: string; passwordName: string }, how?: RequestOptions) =>
  write('PUT', paths.accountPassword, of, how);
export const accountSendMail = (
  of: { accountId: string; type: 'Frozen' | 'Thaw' | 'PasswordReset' },
  how?: RequestOptions,
) => write('POST', paths.accountMail, of, how);
export const assignRoles = ({ roleId, orgId, userId }: { roleId: string; orgId: string; userId: string }) =>
  updateUserRoles({ roleIds: [roleId], orgId, userId });
