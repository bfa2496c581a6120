/*
 * Sets up the shared tree page for roles. A constant area says how roles are read, searched,
 * shown, edited and switched between valid and invalid; the component adds the drawing of some
 * cells and the further operations on one role. `TreePage` does the reading and leaves out
 * operations whose permission check fails, so every extra operation here names its permission.
 * Clicking one hands the row's role to a dialog opener.
 */
import ImageIconDisplay from '@/components/ImageIconDisplay';
import { useLookUp } from '@/components/lookUp';
import { trStr } from '@/core/utilsI18n';
import { labelIn } from '../dictionary';
import { invalid, rolePage, saveOrUpdate } from '../RoleService';
import type { Role } from '../types';
import { openColumns, openRanges } from './DataRightsDialog';
import { openGrants } from './GrantsDialog';
import { openMenus } from './MenuAuthorisationDialog';
import { copyPermissions } from './PermissionCopyDialog';
import { showRole } from './RoleDetailDialog';
import { editRole, readRoleOptions } from './RoleDialog';
import { type TreeArea, TreePage } from './TreePage';
import { showUsers } from './UsersDialog';

const ROLES: TreeArea<Role> = {
  kind: 'role',
  title: ['角色管理', 'Roles'],
  nameField: 'roleName',
  search: { roleName: ['角色名称', 'Name'], code: ['角色编码', 'Code'] },
  page: rolePage,
  show: showRole,
  edit: editRole,
  // There is no call of its own for this: the whole row is saved as an edit. The spread has to
  // come first, so that `valid: '1'` replaces the '0' of the row.
  makeValid: (role) => saveOrUpdate({ ...role, valid: '1', addOrEdit: 'edit' }),
  makeInvalid: invalid,
};

/** The roles, and what each of them may see and do. */
export default function RolePage() {
  // The rows may be drawn before this look-up has answered, so the cells read it with `?.`. It is
  // also passed as `drawnFrom`, since the labels depend on it and not on the rows alone.
  const { value: options } = useLookUp('options', readRoleOptions);
  return (
    <TreePage
      area={ROLES}
      cells={{
        roleName: ({ roleIcon, roleName }) => (
          <>
            {roleIcon && <ImageIconDisplay type={roleIcon} theme="twoTone" />} {roleName}
          </>
        ),
        roleType: ({ roleType }) => labelIn(options?.types, roleType),
        roleScope: ({ roleScope }) => labelIn(options?.scopes, roleScope),
      }}
      drawnFrom={[options]}
      more={(role) => [
        { perm: 'role:resource', text: trStr('资源授权', 'Menus and permissions'), onClick: () => openGrants(role) },
        { perm: 'role:resource', text: trStr('菜单授权', 'Menus'), onClick: () => openMenus(role) },
        { perm: 'role:resource', text: trStr('权限复制', 'Copy permissions'), onClick: () => copyPermissions(role) },
        { perm: 'role:data:column', text: trStr('字段授权', 'Columns'), onClick: () => openColumns(role) },
        { perm: 'role:data:row', text: trStr('规则授权', 'Ranges of rows'), onClick: () => openRanges(role) },
        {
          perm: 'user:query',
          text: trStr('角色用户', 'Users'),
          // The role's `namespace` is used as the id of the organisation whose users are listed.
          onClick: () =>
            showUsers({
              title: trStr(`角色用户—${role.roleName}`, `Users — ${role.roleName}`),
              role: role.id,
              organization: role.namespace,
            }),
        },
      ]}
    />
  );
}
