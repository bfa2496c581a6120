/*
 * Lets the menus of a role be ticked in a single tree. `openMenus` reads the valid menus and the
 * role's grants together, then hands `CheckTreeDialog` the tree, the starting set, the rule for a
 * tick and the way to save.
 */
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { dataIn } from '../calls';
import { currentRoleMenu, getMenuTreeAll } from '../MenuService';
import { updateMenu } from '../RoleService';
import { unlessChanged } from '../saving';
import type { Role } from '../types';
import { CheckTreeDialog } from './CheckTreeDialog';
import { idsIn, leavesOf, move, nodesOf } from './transfer';

/** Opens the tree in which the menus of a role are ticked. */
export async function openMenus({ id, roleName }: Role): Promise<void> {
  // Used twice: for the ticks at the start, and by the check on saving, which needs a fresh read
  // to compare with them.
  const read = async () => new Set(idsIn(nodesOf(dataIn(await currentRoleMenu({ id })) ?? [])));
  const [all, own] = await Promise.all([getMenuTreeAll({ valid: '1' }).then(dataIn), read()]);
  const nodes = nodesOf(all ?? []);
  const demandSame = unlessChanged(own, read);
  const save = async (given: ReadonlySet<string>) => {
    // Comes before the write, so a rejection here leaves the role's menus untouched.
    await demandSame();
    dataIn(await updateMenu({ id, menus: leavesOf(nodes, given).map((leaf) => ({ id: leaf })) }));
    message.success(trStr('授权成功，用户下次登录时生效', 'Granted; users see the difference when they sign in again'));
  };
  void openDialog((close) => (
    <CheckTreeDialog
      title={trStr(`菜单授权—${roleName}`, `Menus — ${roleName}`)}
      nodes={nodes}
      initial={own}
      // A menu brings those above it, and takes along those below it.
      toggle={(node, given) =>
        given.has(node.key)
          ? move(nodes, given, new Set(idsIn([node])), false)
          : move(nodes, given, new Set([node.key]), true)
      }
      save={save}
      close={() => close()}
    />
  ));
}
