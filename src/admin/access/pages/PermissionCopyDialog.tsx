/*
 * Replaces a role's permissions by those of other roles, chosen in a tree. The roles and the valid
 * permissions are read first; from then on the dialog works on these two results, and saving sends
 * one update with the combined ids.
 */
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { getPermissionTreePage } from '../PermissionService';
import { roleAll, updatePermission } from '../RoleService';
import type { Role } from '../types';
import { CheckTreeDialog } from './CheckTreeDialog';
import { leavesOf, nodesOf, type TransferNode, tick } from './transfer';

type Ids = ReadonlySet<string>;

/** Opens the tree of the roles whose permissions a role gets, in place of its own. */
export async function copyPermissions(record: Role): Promise<void> {
  // The two reads don't depend on each other and run side by side; the dialog opens after both.
  const [roles = [], permissions = []] = await Promise.all([
    roleAll({ valid: '1' }).then(dataIn<Role[]>),
    getPermissionTreePage({ valid: ['1'] }).then(dataIn),
  ]);
  // Flattens the tree so that a role at any depth is found by its id.
  const granted = new Map(flatTree(roles).map(({ id, functions = [] }) => [id, functions.map((one) => one.id)]));
  // The set removes duplicates: roles with permissions 1, 2 and 2, 3 give 1, 2, 3. Both canSave
  // and save go through this function, so the check covers exactly what is sent.
  const copied = (chosen: Ids) =>
    leavesOf(nodesOf(permissions), new Set([...chosen].flatMap((id) => granted.get(id) ?? [])));

  const save = async (chosen: Ids) => {
    dataIn(await updatePermission({ id: record.id, functions: copied(chosen).map((id) => ({ id })) }));
    message.success(
      trStr('权限已复制，用户下次登录时生效', 'Copied; users see the difference when they sign in again'),
    );
  };
  // A role that others stand below groups them: its own permissions aren't copied.
  const nodes = (some: readonly Role[]): TransferNode[] =>
    some.map(({ id, roleName, children = [] }) => ({
      key: id,
      title: roleName,
      disabled: children.length > 0 || id === record.id,
      children: nodes(children),
    }));
  void openDialog((close) => (
    <CheckTreeDialog
      title={trStr(`权限复制—${record.roleName}`, `Copy permissions — ${record.roleName}`)}
      hint={trStr(
        '所选角色的全部权限将替换该角色现有的权限。',
        'All permissions of the chosen roles take the place of those that the role has.',
      )}
      nodes={nodes(roles)}
      toggle={tick}
      canSave={(chosen) => copied(chosen).length > 0}
      save={save}
      close={() => close()}
    />
  ));
}
