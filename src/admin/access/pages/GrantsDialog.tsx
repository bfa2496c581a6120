/*
 * Grants a role its menus and permissions in one dialog, with a tab for each kind. `openGrants`
 * reads the trees of all that can be granted and the role's present grants before it opens the
 * dialog, which then edits sets of ids. The table `KINDS` says how each kind is read and titled,
 * so that reading, tabs and transfer box share one path. Saving first checks the grants against
 * those read at the start, then writes menus and permissions as two steps.
 */
import { Button } from 'antd';
import { useState } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { Dialog } from '@/components/Dialog';
import { PageTabs } from '@/components/PageTabs';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { writeInSteps } from '@/core/steps';
import { trStr } from '@/core/utilsI18n';
import { type Answer, dataIn } from '../calls';
import * as menus from '../MenuService';
import * as permissions from '../PermissionService';
import { updateMenu, updatePermission } from '../RoleService';
import { unlessChanged } from '../saving';
import type { Role, RoleGrant } from '../types';
import styles from './access.module.css';
import { TreeBox } from './fields';
import { TreeTransfer } from './TreeTransfer';
import { type Grantable, idsIn, leavesOf, nodesOf, type TransferNode } from './transfer';

/** What roles are granted, both in the same way. */
const KINDS = {
  menus: {
    // The menu service takes `valid` as a single string, whereas the permission service below
    // takes a list.
    all: () => menus.getMenuTreeAll({ valid: '1' }),
    of: menus.currentRoleMenu,
    tab: () => trStr('菜单授权', 'Menus'),
    left: () => trStr('待分配菜单', 'Menus to grant'),
    right: () => trStr('已分配菜单', 'Granted menus'),
  },
  functions: {
    all: () => permissions.getPermissionTreePage({ valid: ['1'] }),
    of: permissions.currentRolePermission,
    tab: () => trStr('权限授权', 'Permissions'),
    left: () => trStr('待分配资源', 'Permissions to grant'),
    right: () => trStr('已分配资源', 'Granted permissions'),
  },
};

/**
 * Derived from the table, so a further kind there makes the type checker point at the places that
 * name both kinds.
 */
type Kind = keyof typeof KINDS;
type PerKind<T> = Record<Kind, T>;

/**
 * Asks for both kinds at the same time and rejects as soon as either fails, so a caller never gets
 * half a result.
 */
const both = async <T,>(ask: (kind: Kind) => Promise<T>): Promise<PerKind<T>> => {
  const [inMenus, inFunctions] = await Promise.all([ask('menus'), ask('functions')]);
  return { menus: inMenus, functions: inFunctions };
};

/**
 * An answer without data becomes an empty tree.
 */
const treeIn = async (asked: Promise<Answer<Grantable[]>>) => nodesOf(dataIn(await asked) ?? []);

/** A role's grants; rejects when one of the trees could not be read. */
const grantsOf = (id: string) => both(async (kind) => new Set(idsIn(await treeIn(KINDS[kind].of({ id })))));

/** Opens the dialog that grants a role menus and permissions. */
export async function openGrants(role: Role): Promise<void> {
  // The dialog opens only after both trees and both sets of grants have arrived. A failed read
  // rejects here, and no dialog appears.
  const [all, given] = await Promise.all([both((kind) => treeIn(KINDS[kind].all())), grantsOf(role.id)]);
  void openDialog((close) => <GrantsDialog role={role} all={all} own={given} close={() => close()} />);
}

/**
 * `all` is the choice to grant from and `own` the starting point. The dialog changes neither and
 * keeps its edits in its own state.
 */
interface Props {
  role: Role;
  all: PerKind<TransferNode[]>;
  /** What the role is granted now. */
  own: PerKind<ReadonlySet<string>>;
  close: () => void;
}

function GrantsDialog({ role, all, own, close }: Props) {
  // The open tab is also the `key` of `TreeTransfer`, so switching tabs mounts a new one. The
  // edited sets live in this component, so they outlast the switch.
  const [kind, open] = useState<Kind>('menus');
  // Starts as the very object `own`. The Restore button compares the two by identity, so it is
  // disabled until `give` stores another object, and stays enabled even if ticks are undone by
  // hand.
  const [given, give] = useState(own);
  const [model, choose] = useState<string>();
  // The initialiser runs for the first render only, so the check keeps comparing with the grants
  // the dialog opened with, whatever has been copied or ticked since.
  const [demandSame] = useState(() => unlessChanged(own, () => grantsOf(role.id)));

  // Success is reported and the dialog closed only after both writes. If anything before that
  // rejects, the dialog stays open with its edits.
  const save = async () => {
    // Turns ids into the form the service takes: '7' and '9' become `{ id: '7' }` and `{ id: '9'
    // }`.
    const leaves = (of: Kind) => leavesOf(all[of], given[of]).map((id) => ({ id }));
    // Has to come before the first write: once the menus are written, the role's grants would
    // differ from `own` through this very save.
    await demandSame();
    // Both steps send this one object, so it carries both lists even though each step updates one
    // kind.
    const grant: RoleGrant = { id: role.id, menus: leaves('menus'), functions: leaves('functions') };
    await writeInSteps([
      { name: KINDS.menus.tab(), write: async () => dataIn(await updateMenu(grant)) },
      { name: KINDS.functions.tab(), write: async () => dataIn(await updatePermission(grant)) },
    ]);
    message.success(trStr('授权成功，用户下次登录时生效', 'Granted; users see the difference when they sign in again'));
    close();
  };
  // Replaces the edited grants of both kinds, including those on the hidden tab, and adds nothing
  // to them. `own` stays as it was, so the check on saving still concerns this role and not the
  // one copied from.
  const copy = async () => {
    if (model) give(await grantsOf(model));
  };
  // Gives back the object `own` itself and not a copy, which is what disables the button again.
  const restore = () => {
    choose(undefined);
    give(own);
  };
  const { left, right } = KINDS[kind];
  return (
    <Dialog
      size="full"
      open
      title={trStr(`资源授权—${role.roleName}`, `Menus and permissions — ${role.roleName}`)}
      mask={{ closable: false }}
      onCancel={close}
      actions={[{ text: trStr('保存', 'Save'), kind: 'main', onClick: save }]}
    >
      <div className={styles.choice}>
        {trStr('若基于已有的角色进行资源授权，请选择相应的角色：', 'Begin with the grants of another role:')}
        <TreeBox of="role" aria-label={trStr('角色', 'Role')} value={model} onChange={choose} />
        <BusyButton disabled={!model} onClick={copy}>
          {trStr('复制', 'Copy')}
        </BusyButton>
        <Button disabled={given === own} onClick={restore}>
          {trStr('恢复', 'Restore')}
        </Button>
      </div>
      <PageTabs
        tabs={(Object.keys(KINDS) as Kind[]).map((key) => ({ key, text: KINDS[key].tab() }))}
        open={kind}
        onOpen={(key) => open(key as Kind)}
      />
      <TreeTransfer
        key={kind}
        leftTitle={left()}
        rightTitle={right()}
        nodes={all[kind]}
        given={given[kind]}
        onChange={(changed) => give({ ...given, [kind]: changed })}
      />
    </Dialog>
  );
}
