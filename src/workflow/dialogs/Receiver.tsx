/*
 * Lets the user pick one active holder of the operation's role and submits the work to that
 * person. The look-up fills the list, the picked row is kept in state, and OK hands its id to
 * `performThen`, which closes the dialog and shows the result once the operation is done.
 */
import { useState } from 'react';
import { RoleService, type User } from '@/admin/access';
import { Dialog } from '@/components/Dialog';
import { useLookUp } from '@/components/lookUp';
import { ReadFailure } from '@/components/ReadFailure';
import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { requestOf } from '../models/taskguide';
import { callEngine } from '../service';
import type { OperationPlace } from '../unitPage';
import { Choice } from './Choice';
import { performThen } from './performing';
import { useSending } from './useSending';

/** Submits to one of the users who hold the role that the operation names. */
export default function Receiver(place: OperationPlace) {
  const { operation, onCancel } = place;
  const { roleCode } = operation.attributes;
  // Takes the first row that the list reports, so an emptied choice becomes undefined and OK asks
  // again.
  const [chosen, choose] = useState<User>();
  const users = useLookUp(operation.contextId, async () => {
    // An operation without a role code gets an empty list, with no request and no warning.
    if (!roleCode) return [];
    const { data } = await RoleService.getUsersByRoleCode({ roleCode, scope: 'ALL' });
    // A missing answer must count as a failed read; as an empty list it would claim that nobody
    // holds the role.
    if (!data) throw new RequestFailure('refused');
    // `valid` is compared as text: of three users with '1', '0' and '1', two remain.
    const active = data.filter(({ valid }) => valid === '1');
    if (!active.length) message.warning(trStr('该角色下没有用户！', 'Nobody holds this role!'));
    return active;
  });
  const sending = useSending(async () => {
    if (!chosen) return void message.warning(trStr('请选择接收人', 'Please choose who gets it'));
    // The same object goes to `perform` and into the engine's request, so both name the same
    // receiver.
    const param = { userId: chosen.id };
    await performThen(place, param, () => callEngine('submit', requestOf(operation, param)));
  });
  return (
    <Dialog
      size="form"
      open
      title={trStr('选择业务部分管领导接收人', 'Which executive gets it')}
      okText={trStr('确定', 'OK')}
      cancelText={trStr('关闭', 'Close')}
      onCancel={onCancel}
      {...sending}
    >
      {users.hasFailed ? (
        <ReadFailure {...users} />
      ) : (
        <Choice
          rows={users.value}
          columns={[
            [['账户名', 'Account'], ({ username }) => username],
            [['用户名', 'Name'], ({ name }) => name],
          ]}
          chosen={chosen ? [chosen] : []}
          onChoose={([user]) => choose(user)}
        />
      )}
    </Dialog>
  );
}
