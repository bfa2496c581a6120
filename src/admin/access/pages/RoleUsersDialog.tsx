/*
 * Shows the users who hold one role in a full-size dialog without a footer, by handing the
 * filtered user list to the shared table view.
 */
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { RowsView } from '@/lists/rows/RowsPage';
import type { Role } from '../types';
import { useUserList } from './useUserList';

/** Who holds a role, in the role's organisation if it has one. */
export function RoleUsersDialog({ role, close }: { role: Role; close: () => void }) {
  // A role without a `namespace` gives an empty organisation, so the role is then the one filter
  // with a value.
  const { shown } = useUserList({ role: role.id, organization: role.namespace ?? '' });
  return (
    <Dialog
      size="full"
      open
      title={trStr(`角色用户—${role.roleName}`, `Users — ${role.roleName}`)}
      footer={null}
      onCancel={close}
    >
      <RowsView {...shown} nothing={<Nothing>{trStr('没有用户拥有此角色', 'No user holds this role')}</Nothing>} />
    </Dialog>
  );
}
