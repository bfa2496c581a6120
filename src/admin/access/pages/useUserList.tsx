/*
 * Builds the list of users on top of `useAccessList` and adds what can be done with one user or
 * with the selected ones. Both ways run through the same functions, which take an array, so a row
 * passes `[user]` and the batch passes `selected`. Most of them ask through `change` or open a
 * dialog, and read the list again only when that was confirmed. The rows come from `read`, which
 * turns the conditions of the list into the query of the service.
 */
import type { Action } from '@/components/Actions';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { ReadRows } from '@/lists/rows/useRows';
import { dataIn } from '../calls';
import { handleShow } from '../checks';
import { change } from '../saving';
import type { User, UserOrganization } from '../types';
import * as service from '../UserService';
import { changePlaces } from './PlacesDialog';
import { showPasswords } from './showPasswords';
import { editUser } from './UserDialog';
import { showUser } from './UserRoleForm';
import { UserRolesDialog } from './UserRolesDialog';
import { useAccessList } from './useAccessList';

const read: ReadRows<User> = async ({ currentPage, pageSize, conditions }) => {
  // These three go to the service as lists; all other conditions, such as `childData`, are passed
  // on as they are.
  const { valid, organizations, roles, ...fields } = conditions;
  // A missing or empty condition becomes an empty list, not a list that holds an empty text.
  const list = (text: string | undefined) => (text ? [text] : []);
  const answer = await service.list({
    ...fields,
    valid: list(valid),
    organizations: list(organizations),
    roles: list(roles),
    page: { current: currentPage, pageSize },
  });
  // Example: 41 users at 20 a page, and the only one on page 3 is made invalid. Page 3 is then
  // empty while 40 users in 2 pages are counted, so page 2 is read instead. With a count of 0 the
  // empty page is the answer.
  const { content = [], totalElements = 0, totalPages = 0 } = dataIn(answer) ?? {};
  // The last page has gone with its last user.
  if (!content.length && totalElements) return read({ currentPage: totalPages, pageSize, conditions });
  return { dataArray: content, count: totalElements };
};

interface Settings {
  /** The organisation whose users are on show. */
  organization?: string;
  /** Only users with this role. */
  role?: string;
  /**
   * Only the batch works on these; the operations of a row take their own user.
   */
  selected?: readonly User[];
}

/** Users and what can be done with them, one by one or with several at once. */
export function useUserList({ organization = '', role, selected = [] }: Settings) {
  // Without this right both the operations of the rows and the batch are empty.
  const mayEdit = handleShow('user:edit');
  const list = useAccessList<User>({
    kind: 'user',
    read,
    conditions: {
      childData: 'true',
      ...(organization && { organizations: organization }),
      ...(role && { roles: role }),
    },
    nameField: 'username',
    open: showUser,
    // `operationsOf` is a constant further down, so it may be called only once the rows are drawn;
    // calling it while the hook still runs would throw.
    operations: (user) => (mayEdit ? operationsOf(user) : []),
  });
  // False means the question was declined, undefined that a dialog closed without a result;
  // neither changed anything, so the list isn't read again.
  const afterwards = async (isDone: boolean | undefined) => {
    if (isDone) await list.ask();
  };

  const invalidate = async (users: readonly User[]) =>
    afterwards(
      await change({
        question: trStr('你确定将选中的数据置无效?', 'Make these users invalid?'),
        names: namesOf(users),
        // This call takes the bare ids, while `unlock` and `passwordReset` take objects with an
        // `id`.
        write: () => service.invalid({ ids: users.map(({ id }) => id) }),
        done: trStr('用户已置为无效', 'The users are invalid now'),
      }),
    );
  const unlock = async (users: readonly User[]) => {
    // "2" stands for locked. One user in another state stops the whole batch before anything is
    // asked. In a row the operation is offered to locked users only, so this matters for the
    // batch.
    if (users.some(({ valid }) => valid !== '2')) {
      message.warning(trStr('不能选择未锁定用户', 'Please select locked users only'));
      return;
    }
    await afterwards(
      await change({
        question: trStr('你确定对选中的数据解锁码?', 'Unlock these users?'),
        names: namesOf(users),
        write: () => service.unlock({ ids: users.map(({ id }) => ({ id })) }),
        done: trStr('解锁成功', 'Unlocked'),
      }),
    );
  };
  const resetPassword = async (users: readonly User[]) => {
    if (users.some(({ valid }) => valid === '0')) {
      message.warning(trStr('不能选择无效用户', 'Users that are not valid cannot be selected'));
      return;
    }
    // `change` returns only whether it was done, so the passwords leave `write` through this
    // variable.
    let shown: readonly service.DrawnPassword[] = [];
    const isDone = await change({
      question: trStr('你确定对选中的数据重置密码?', 'Reset the passwords of these users?'),
      names: namesOf(users),
      write: async () => {
        const answer = await service.passwordReset({ ids: users.map(({ id }) => ({ id })) });
        // The answer itself is still returned, because `change` has to look into it for a refusal.
        // If it rejects, the dialog with the passwords isn't reached.
        shown = answer.data ?? [];
        return answer;
      },
      done: trStr(
        '密码已重置，用户下次登录时需要修改',
        'The passwords were reset and have to be changed at the next sign-in',
      ),
    });
    // The list isn't read again here, unlike after the other changes.
    if (isDone && shown.length) showPasswords(shown);
  };
  const assignRoles = (users: readonly User[]) => {
    if (users.some(({ valid }) => valid === '0')) {
      message.warning(trStr('不能选择无效用户！', 'Users that are not valid cannot be selected'));
      return;
    }
    const [first] = users;
    if (!first) return;
    const isHere = ({ id }: UserOrganization) => id === organization;
    // A single user is taken whatever organisation is on show. Of several, only those who belong
    // to the chosen one remain.
    const chosen = users.length > 1 ? users.filter((user) => user.organizations?.some(isHere)) : users;
    // Has to come before the check for an empty choice: without an organisation nobody matches,
    // and the message would blame the users.
    if (users.length > 1 && !organization) {
      message.warning(
        trStr(
          '左侧的组织机构没有选中，不能批量分配角色，请先选中组织机构！',
          'Please choose an organisation first, in which the users get the roles',
        ),
      );
      return;
    }
    if (!chosen.length) {
      message.warning(
        trStr('选中的用户中，不属于选中的组织机构！', 'None of these users belongs to the chosen organisation'),
      );
      return;
    }
    const places = (chosen.length > 1 ? first.organizations?.filter(isHere) : chosen[0]?.organizations) ?? [];
    void openDialog<boolean>((close) => <UserRolesDialog users={chosen} organizations={places} close={close} />).then(
      afterwards,
    );
  };
  const validate = async (user: User) =>
    afterwards(
      await change({
        question: trStr('你确定将此用户置为有效?', 'Make this user valid?'),
        names: namesOf([user]),
        write: () => service.valid({ id: user.id }),
        done: trStr('用户已置为有效', 'The user is valid now'),
      }),
    );

  const operationsOf = (user: User): Action[] => {
    const edit = { text: trStr('编辑', 'Edit'), onClick: () => editUser({ id: user.id, onSaved: list.ask }) };
    // An invalid user can only be made valid or edited. The batch has no such menu to hold it
    // back, which is why `resetPassword` and `assignRoles` check the state themselves.
    if (user.valid === '0') return [{ text: trStr('置有效', 'Make valid'), onClick: () => validate(user) }, edit];
    return [
      edit,
      ...(user.valid === '2' ? [{ text: trStr('解锁', 'Unlock'), onClick: () => unlock([user]) }] : []),
      { text: trStr('分配角色', 'Assign roles'), onClick: () => assignRoles([user]) },
      { text: trStr('更换机构', 'Move'), onClick: () => changePlaces(user, list.ask) },
      { text: trStr('重置密码', 'Reset password'), onClick: () => resetPassword([user]) },
      { text: trStr('置无效', 'Make invalid'), kind: 'refusal', onClick: () => invalidate([user]) },
    ];
  };
  const batch: Action[] = mayEdit
    ? [
        { text: trStr('置无效', 'Make invalid'), kind: 'refusal', onClick: () => invalidate(selected) },
        { text: trStr('解锁', 'Unlock'), onClick: () => unlock(selected) },
        { text: trStr('重置密码', 'Reset password'), onClick: () => resetPassword(selected) },
        { text: trStr('分配角色', 'Assign roles'), onClick: () => assignRoles(selected) },
      ]
    : [];
  return { ...list, batch };
}

/**
 * The account name follows the name, so that two users of the same name can be told apart in the
 * question.
 */
const namesOf = (users: readonly User[]) => users.map(({ name, username }) => `${name} ${username}`);
