/*
 * Lists users, filtered by text boxes and by an organisation. The organisation lives with the
 * caller, while the selection and the choice to include those below live here. Every new search
 * runs through `search`, which updates both and asks for the first page; a new set of rows then
 * clears the selection. On a phone the organisation is one of the search boxes, otherwise it is
 * chosen in a tree beside the list.
 */
import { Checkbox } from 'antd';
import { type ReactNode, useEffect, useState } from 'react';
import { type Action, adding } from '@/components/Actions';
import { useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { usePhone } from '@/core/device';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { RowsPage } from '@/lists/rows/RowsPage';
import { dataIn } from '../calls';
import { handleShow } from '../checks';
import { getRegistrations } from '../RegistrationService';
import type { User } from '../types';
import { validityBox } from '../Validity';
import { TreeBox } from './fields';
import { OrganizationsBeside } from './OrganizationsBeside';
import { RegistrationsDialog } from './RegistrationsDialog';
import { editUser } from './UserDialog';
import { useUserList } from './useUserList';

/** The users of the system, by their organisations. */
export default function UserPage() {
  // Held outside `Users`, which leaves the owner of that component free to set the place itself.
  const [place, setPlace] = useState('');
  return <Users place={place} onPlace={setPlace} />;
}

interface Props {
  /** The organisation whose users are on show; all users without one. */
  place: string;
  onPlace: (id: string) => void;
  name?: string;
  /** Other views of the same page. */
  tabs?: ReactNode;
}

/**
 * `place` and `onPlace` work as a controlled pair: the caller has to keep what `onPlace` reports,
 * or the tree and the next search go on with the old organisation.
 */
export function Users({ place, onPlace, name = trStr('用户管理', 'Users'), tabs }: Props) {
  const isPhone = usePhone();
  const [selected, select] = useState<readonly User[]>([]);
  const [isDeep, setDeep] = useState(true);
  const { shown, hint, rows, batch } = useUserList({ organization: place, selected });
  // What is done with several users counts for those on show: another reading begins without any.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rows are what it waits for
  useEffect(() => select([]), [rows.rows]);

  // The conditions of the last query without the two that `search` adds itself. Choosing another
  // organisation or ticking the box thus keeps the texts that were searched for.
  const { organizations: _, childData: __, ...texts } = rows.query.conditions;
  // The query is built from the arguments and not from the state, because the states set here only
  // change with the next drawing. With the name Li, organisation x and the box cleared, the
  // conditions are name Li, organizations x and childData 'false'. It starts at page 1, as the old
  // page may not exist in the new result.
  const search = (values: Record<string, string>, organization = place, withThoseBelow = isDeep) => {
    onPlace(organization);
    setDeep(withThoseBelow);
    // An empty organisation stays an empty string here, and spreading that adds no key, so the
    // query covers all users.
    const where = organization && { organizations: organization };
    return rows.ask({ currentPage: 1, conditions: { ...values, ...where, childData: String(withThoseBelow) } });
  };
  const add = adding(() => editUser({ organization: place, onSaved: rows.ask }));
  // Only the number of registrations is wanted, so a page of one is asked for and its
  // `totalElements` used. Without the permission 'user:add' the key is undefined.
  const waiting = useLookUp(handleShow('user:add') ? 'registrations' : undefined, async () =>
    dataIn(await getRegistrations({ current: 1, pageSize: 1 })),
  );
  // Stays 0 when the reading failed too, which is why the button below also looks at `hasFailed`:
  // it then appears without a number.
  const count = waiting.value?.totalElements ?? 0;
  const registrations: Action = {
    text: count ? trStr(`注册申请（${count}）`, `Registrations (${count})`) : trStr('注册申请', 'Registrations'),
    // Registrations may have been dealt with in the dialog, so the number is read again once the
    // dialog's promise is fulfilled.
    onClick: () =>
      void openDialog((close) => (
        <RegistrationsDialog organization={place} onChange={rows.ask} close={() => close()} />
      )).then(waiting.retry),
  };
  const placeBox = {
    name: 'place',
    label: trStr('组织机构', 'Organisation'),
    control: <TreeBox of="organization" prefix={trStr('组织机构', 'Organisation')} placeholder="" />,
  };
  // Takes the new state from the event, since `isDeep` still holds the old one at that moment. It
  // is placed in the tree beside the list, so a phone doesn't show it.
  const deep = (
    <Checkbox checked={isDeep} onChange={({ target }) => void search(texts, place, target.checked)}>
      {trStr('检索下级组', 'With those below it')}
    </Checkbox>
  );
  return (
    <RowsPage
      {...shown}
      hint={hint}
      name={name}
      actions={[
        ...(selected.length ? batch : []),
        ...(count || waiting.hasFailed ? [registrations] : []),
        ...(handleShow('user:add') ? [add] : []),
      ]}
      search={
        <>
          {tabs}
          <SearchBoxes
            boxes={[
              { name: 'username', label: trStr('账户名', 'Account') },
              { name: 'name', label: trStr('用户名', 'Name') },
              { name: 'telno', label: trStr('手机号', 'Telephone') },
              validityBox([1, 0, 2]),
              ...(isPhone ? [placeBox] : []),
            ]}
            onSearch={({ place: chosen = '', ...values }) => search(values, isPhone ? chosen : place)}
          />
        </>
      }
      nothing={<Nothing>{trStr('没有符合条件的用户', 'No user fits the search')}</Nothing>}
      selected={selected}
      onSelect={select}
      beside={
        !isPhone && (
          <OrganizationsBeside chosen={place} onChoose={(chosen) => void search(texts, chosen)}>
            {deep}
          </OrganizationsBeside>
        )
      }
    />
  );
}
