/*
 * Lets an administrator set, list by list, which columns a role sees or which rows it reaches.
 * Both kinds of right are described by one interface and share one dialog. The role's granted
 * permissions are read first and narrowed to those that have such rights; the dialog then reads
 * the right of the chosen permission and has it drawn. Changes gather by permission key and are
 * written together when the user saves.
 */
import { Radio, Select, Tree, type TreeDataNode } from 'antd';
import { type ReactNode, useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { LoadingRows } from '@/components/LoadingRows';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { ReadFailure } from '@/components/ReadFailure';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { writeInSteps } from '@/core/steps';
import { flatTree } from '@/core/trees';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { hiddenIn, shownIn } from '../columnRights';
import { currentRolePermission } from '../PermissionService';
import { getDatatree, getdataRow, saveRowdata, updateDataPermission } from '../RoleService';
import type { DataResource, Permission, Role, RowRule } from '../types';
import styles from './access.module.css';

/**
 * T is everything known about one permission's right. `draw` has to pass a complete new value to
 * `change`, because that value replaces the earlier one and is all that `save` gets for the key.
 */
interface Right<T> {
  title: string;
  /** Whether the permission's list has such rights. */
  isFor: (permission: Permission) => boolean;
  read: (of: { roleId: string; functionStr: string }) => Promise<T>;
  draw: (value: T, change: (value: T) => void) => ReactNode;
  /** Saves what was changed, by permission key. */
  save: (role: Role, changed: Readonly<Record<string, T>>, nameOf: (key: string) => string) => Promise<unknown>;
}

/**
 * The whole tree travels with the ticked ids, because saving works from both.
 */
interface Columns {
  all: DataResource[];
  shown: string[];
}

const columnNodes = (columns: readonly DataResource[]): TreeDataNode[] =>
  columns.map(({ id, name, children }) => ({ key: id, title: trStr(name), children: columnNodes(children) }));

/** Which columns of its lists a role sees. */
export const openColumns = (role: Role) =>
  open<Columns>(role, {
    title: trStr(`字段授权—${role.roleName}`, `Columns — ${role.roleName}`),
    isFor: ({ columnFilter }) => columnFilter === '1',
    async read(of) {
      const all = dataIn(await getDatatree(of)) ?? [];
      // The ticks at first are worked out from the tree itself; no second request is made. A reply
      // without data gives an empty tree.
      return { all, shown: shownIn(all) };
    },
    // Ticking a parent ticks what is below it, as `checkStrictly` isn't set. The tree reports its
    // keys as an array or as an object with `checked`, depending on that setting, and both forms
    // are accepted. Partly ticked parents aren't among the keys.
    draw: ({ all, shown }, change) => (
      <Tree
        checkable
        selectable={false}
        defaultExpandAll
        treeData={columnNodes(all)}
        checkedKeys={shown}
        onCheck={(keys) => change({ all, shown: (Array.isArray(keys) ? keys : keys.checked).map(String) })}
      />
    ),
    async save({ id }, changed) {
      // The user ticks what is shown, but what goes out is what `hiddenIn` makes of the tree and
      // the ticks, as JSON text. There is one element for each changed list, all in a single
      // request.
      const rights = Object.entries(changed).map(([functionString, { all, shown }]) => ({
        functionString,
        dataResources: JSON.stringify(hiddenIn(all, new Set(shown))),
        role: { id },
      }));
      dataIn(await updateDataPermission(rights));
    },
  });

/** Which rows of its lists a role reaches. */
export const openRanges = (role: Role) =>
  open<RowRule>(role, {
    title: trStr(`规则授权—${role.roleName}`, `Ranges of rows — ${role.roleName}`),
    isFor: ({ rowFilter }) => rowFilter === '1',
    // Without a stored rule, a blank one is made that carries the two keys saving needs. It has no
    // `scopes`, so there is nothing to choose from for that list.
    read: async (of) => dataIn(await getdataRow(of)) ?? { roleId: of.roleId, functionString: of.functionStr },
    draw: (rule, change) => (
      <Radio.Group
        vertical
        value={rule.scope}
        options={(rule.scopes ?? []).map(({ value, label }) => ({ value, label: trStr(label) }))}
        onChange={({ target }) => change({ ...rule, scope: target.value as string })}
      />
    ),
    // Unlike the columns, each changed list is a request of its own, named so that the steps can
    // be told apart. Only the two keys and the chosen scope are sent back; `scopes` merely fed the
    // choice.
    save: (_, changed, nameOf) =>
      writeInSteps(
        Object.values(changed).map(({ roleId, functionString, scope }) => ({
          name: nameOf(functionString),
          write: async () => dataIn(await saveRowdata({ roleId, functionString, scope })),
        })),
      ),
  });

async function open<T>(role: Role, right: Right<T>): Promise<void> {
  // Awaited before anything opens, so a failure here rejects to the caller and no dialog appears.
  // The promise then resolves once the dialog is opened, not when it is closed.
  const granted = flatTree(dataIn(await currentRolePermission({ id: role.id })), 'functions');
  void openDialog((close) => (
    <DataRightsDialog<T> role={role} right={right} permissions={granted.filter(right.isFor)} close={() => close()} />
  ));
}

interface Props<T> {
  role: Role;
  right: Right<T>;
  permissions: readonly Permission[];
  close: () => void;
}

/** Rights on the data of a role's lists. What was changed for one list stays while others are looked at. */
function DataRightsDialog<T>({ role, right, permissions, close }: Props<T>) {
  // Starts with the first permission. Without any, the key stays undefined, and the dialog
  // explains what to grant first.
  const [key, choose] = useState(permissions[0]?.functionString);
  const [changed, change] = useState<Readonly<Record<string, T>>>({});
  const { value, ...asked } = useLookUp(key, () => right.read({ roleId: role.id, functionStr: key ?? '' }));
  const nameOf = (one: string) => trStr(permissions.find(({ functionString }) => functionString === one)?.name) ?? one;
  const save = async () => {
    // If saving throws, the lines below are skipped: the dialog stays open and the changes are
    // kept.
    await right.save(role, changed, nameOf);
    message.success(trStr(`${role.roleName} 授权成功`, `The rights of ${role.roleName} were changed`));
    close();
  };
  // A changed value goes before the one that was read. Change list A, look at B and return to A,
  // and the ticks made in A are back. A choice that was put back by hand still counts as changed,
  // so Save stays enabled.
  const shown = key === undefined ? undefined : (changed[key] ?? value);
  return (
    <Dialog
      size="form"
      open
      title={right.title}
      mask={{ closable: false }}
      onCancel={close}
      actions={[{ text: trStr('保存', 'Save'), kind: 'main', disabled: !Object.keys(changed).length, onClick: save }]}
    >
      {key === undefined ? (
        <Nothing isInside>
          {trStr('该角色没有可以设置的权限，请先进行资源授权', 'Please grant the role a list first')}
        </Nothing>
      ) : (
        <div className={styles.choice}>
          {trStr('已分配的权限：', 'Granted permission:')}
          <Select
            aria-label={trStr('已分配的权限', 'Granted permission')}
            value={key}
            onChange={choose}
            options={permissions.map(({ functionString }) => ({
              value: functionString,
              label: nameOf(functionString),
            }))}
          />
        </div>
      )}
      <div className={styles.rights}>
        {asked.hasFailed && !shown && <ReadFailure {...asked} />}
        {asked.isLoading && !shown && <LoadingRows columns={1} />}
        {shown && key !== undefined && right.draw(shown, (next) => change({ ...changed, [key]: next }))}
      </div>
    </Dialog>
  );
}
