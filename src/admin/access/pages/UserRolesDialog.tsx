/*
 * Assigns roles to users within one organisation. The look-up reads the roles on offer and, for a
 * single user, those already held; `TreeTransfer` then edits a set of ids that stays unset until
 * something is moved. Saving sends the full set at the right for all the users in one call and
 * closes with true, while cancelling closes with false. Choosing another organisation reads again
 * and drops unsaved moves.
 */
import { Button, Select } from 'antd';
import { useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { ReadFailure } from '@/components/ReadFailure';
import { message } from '@/core/notices';
import { nameSeparator, trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { getAllRoles, getRolesByUserAndOrg, updateBatchUserRoles } from '../RoleService';
import { unlessChanged } from '../saving';
import type { Role, User } from '../types';
import styles from './access.module.css';
import { showRole } from './RoleDetailDialog';
import { TreeTransfer } from './TreeTransfer';
import { showUserRoles } from './UserRoleForm';

interface Props {
  /** One user's roles are replaced by the chosen ones; several users get them in addition. */
  users: readonly Pick<User, 'id' | 'name' | 'username'>[];
  /** Where the users can hold roles. */
  organizations: readonly { id: string; organizationName: string }[];
  close: (isSaved: boolean) => void;
}

/** Which roles users hold in an organisation. */
export function UserRolesDialog({ users, organizations, close }: Props) {
  // Set only when there is exactly one user. With several, nothing is preselected and the link to
  // the assigned roles is left out.
  const [user] = users.length === 1 ? users : [];
  const [orgId, choose] = useState(organizations[0]?.id ?? '');
  // Undefined means that nothing was moved yet, and the held roles are shown. That differs from an
  // empty set, which means that all were taken back.
  const [given, give] = useState<ReadonlySet<string>>();
  // Keyed by the organisation, so another choice reads anew. `demandSame` is made along with
  // `held` and so compares with the very roles this reading showed. For several users both
  // readings give an empty set.
  const { value, ...asked } = useLookUp(orgId, async () => {
    const { all, held } = await rolesIn(orgId, user?.id);
    return { all, held, demandSame: unlessChanged(held, async () => (await rolesIn(orgId, user?.id)).held) };
  });
  // What saving would send: with r1 held and r2 moved over, r1 and r2. Untouched, it is the held
  // roles alone; before the reading is done it is empty, but OK is disabled then.
  const roleIds = [...(given ?? value?.held ?? [])];

  const save = async () => {
    // Taking back every role is refused here, so this dialog can't leave a user without roles in
    // the organisation.
    if (!roleIds.length) {
      message.warning(trStr('请至少分配一个角色', 'Please give at least one role'));
      return;
    }
    // Has to run before the write: if it rejects, the assignment isn't sent and the dialog stays
    // open.
    await value?.demandSame();
    dataIn(await updateBatchUserRoles({ roleIds, orgId, userIds: users.map(({ id }) => id) }));
    message.success(trStr('分配角色成功', 'The roles were assigned'));
    close(true);
  };
  const names = users.map(({ name }) => name).join(nameSeparator());
  return (
    <Dialog
      size="full"
      open
      title={trStr(`角色分配—${names}`, `Roles — ${names}`)}
      onCancel={() => close(false)}
      actions={[{ text: trStr('确定', 'OK'), kind: 'main', disabled: !value, onClick: save }]}
    >
      <div className={styles.choice}>
        {trStr('用户所属组织机构：', 'In the organisation:')}
        <Select
          aria-label={trStr('组织机构', 'Organisation')}
          value={orgId}
          onChange={(id) => {
            // Both states change together. Without the reset, the roles moved for the former
            // organisation would be shown, and saved, for the new one.
            choose(id);
            give(undefined);
          }}
          options={organizations.map(({ id, organizationName }) => ({ value: id, label: organizationName }))}
        />
        {user && (
          <Button type="link" onClick={() => showUserRoles(user)}>
            {trStr('查看所有已分配角色', 'All roles that are assigned')}
          </Button>
        )}
      </div>
      {asked.hasFailed && <ReadFailure {...asked} />}
      {asked.isLoading && <LoadingRows />}
      {value && (
        <TreeTransfer
          leftTitle={trStr('待分配角色', 'Roles')}
          rightTitle={trStr('已分配角色', 'Assigned roles')}
          nodes={value.all.map(({ id, roleName, description }) => ({
            key: id,
            title: description ? trStr(`${roleName}（${description}）`, `${roleName} (${description})`) : roleName,
            children: [],
          }))}
          given={given ?? value.held}
          onChange={give}
          onOpen={(id) => {
            // The tree knows only keys and titles, so the full role is looked up by its id among
            // those that were read.
            const role = value.all.find((one) => one.id === id);
            if (role) showRole(role);
          }}
        />
      )}
    </Dialog>
  );
}

/**
 * Only valid roles are offered. The held ones become a set of ids, empty for several users or when
 * there is no data. Both calls run side by side, and a failure of either fails the reading.
 */
async function rolesIn(orgId: string, userId: string | undefined) {
  const [all, held] = await Promise.all([
    getAllRoles({ valid: ['1'], orgId, userId }).then(dataIn<Role[]>),
    userId ? getRolesByUserAndOrg({ userId, orgId }).then(dataIn<Role[]>) : [],
  ]);
  return { all: all ?? [], held: new Set((held ?? []).map(({ id }) => id)) };
}
