/*
 * Lets someone pick users in a full-size dialog, with an organisation tree and search boxes that
 * narrow a paged list. The organisations are looked up first, and the choosing part is mounted
 * only when they have arrived, because its first query starts from the top one. Tree, checkbox and
 * search boxes all feed one set of string conditions, which readUsers turns into the request. The
 * choice is kept beside the rows until a button reports it through closeModal.
 */
import { Button, Checkbox } from 'antd';
import { useState } from 'react';
import { dataIn, pagingOf, rowsIn } from '@/admin/access/calls';
import type { Organization, User } from '@/admin/access/types';
import { choices } from '@/admin/access/UserService';
import { Validity } from '@/admin/access/Validity';
import { Dialog } from '@/components/Dialog';
import { LookUpFailure, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { SearchBoxes } from '@/components/SearchBoxes';
import { usePhone } from '@/core/device';
import { message } from '@/core/notices';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { RowsView } from '../rows/RowsPage';
import { type ReadRows, useRows } from '../rows/useRows';
import { SearchBox as OrganizationTree } from '../SearchTree';
import styles from './people.module.css';
import '@/admin/access/models/organization';

/** "1" with the chosen users, "0" for the wish to leave the field empty, "" where nothing is to change. */
export type Outcome = '1' | '0' | '';

interface Props {
  visible: boolean;
  title?: string;
  /** Several users are chosen with "checkbox". */
  checkType?: 'radio' | 'checkbox';
  /** With nothing chosen in the tree the first organisation on top counts again. */
  opinion?: boolean;
  /**
   * Called on every way out. With "1" there is at least one user, and the ids stand in the same
   * order as the users; with "0" and "" both arrays are empty, so a caller must look at the
   * outcome to tell a cleared field from a cancelled dialog.
   */
  closeModal: (users: readonly User[], outcome: Outcome, ids: readonly string[]) => void;
}

/** Chooses users by their organisation, name, account and telephone. Only those who may sign in are offered. */
export function UserSelectModal({ visible, title, ...props }: Props) {
  const { value, ...tree } = useLookUp(visible ? 'organisations' : undefined, organizations);
  const close = () => props.closeModal([], '', []);
  // An empty array counts as a value too, so the dialog also opens for choosing when there are no
  // organisations.
  if (value) return <Choosing {...props} title={title} organizations={value} />;
  return (
    <Dialog size="full" open={visible} title={title ?? trStr('用户选择', 'Users')} footer={null} onCancel={close}>
      <LookUpFailure {...tree} />
    </Dialog>
  );
}

async function organizations(): Promise<readonly Organization[]> {
  const reply = await dispatch({ type: 'organization/getOpinionOrganization', valid: '1' });
  // A reply without data becomes an empty list, which keeps the lookup's result usable by the
  // tree.
  return dataIn(reply) ?? [];
}

/**
 * Conditions are strings, so they are converted here: organizations "3,7" becomes ["3", "7"], and
 * "" becomes an empty array, since splitting "" would give one empty id. Only the text "true"
 * switches the lower organisations on. Account, name and telephone pass through unchanged.
 */
const readUsers: ReadRows<User> = (query) => {
  const { organizations: places, withLower, ...texts } = query.conditions;
  return rowsIn(
    choices({
      ...texts,
      organizations: places ? places.split(',') : [],
      childData: withLower === 'true',
      page: pagingOf(query),
    }),
  );
};

type ChoosingProps = Omit<Props, 'visible'> & { organizations: readonly Organization[] };

function Choosing({ title, checkType = 'radio', opinion, closeModal, organizations: tree }: ChoosingProps) {
  // Without organisations this is "", and the first query then names none.
  const top = tree[0]?.id ?? '';
  const rows = useRows(readUsers, { conditions: { organizations: top, withLower: 'true' }, pageSize: 10 });
  // Holds whole users rather than ids, because closeModal hands over both. A new search does not
  // reset it here.
  const [selected, select] = useState<readonly User[]>([]);
  const isPhone = usePhone();
  const { conditions } = rows.query;
  // Changed conditions may leave fewer pages, so each search begins at page 1. Callers pass the
  // full set and spread in whatever is to be kept.
  const search = (change: Record<string, string>) => rows.ask({ currentPage: 1, conditions: change });
  // The search boxes know only their own three texts, so the organisation and the checkbox state
  // are added to their values from here; otherwise a search by name would lose the place chosen in
  // the tree.
  const place = { organizations: conditions.organizations ?? '', withLower: conditions.withLower ?? '' };

  // Confirming with nothing chosen only warns and leaves the dialog open; emptying the field has
  // its own button, which reports "0".
  const confirm = () => {
    if (!selected.length) message.warning(trStr('请至少选择一个!', 'Please choose at least one'));
    else
      closeModal(
        selected,
        '1',
        selected.map(({ id }) => id),
      );
  };
  return (
    <Dialog
      size="full"
      open
      title={title ?? trStr('用户选择', 'Users')}
      onCancel={() => closeModal([], '', [])}
      footer={[
        <Button key="cancel" onClick={() => closeModal([], '', [])}>
          {trStr('取消', 'Cancel')}
        </Button>,
        <Button key="empty" onClick={() => closeModal([], '0', [])}>
          {trStr('返回空值', 'Leave empty')}
        </Button>,
        <Button key="ok" type="primary" onClick={confirm}>
          {trStr('确定', 'OK')}
        </Button>,
      ]}
    >
      <div className={styles.columns}>
        <details open={!isPhone}>
          <summary>{trStr('选择用户所在组', 'Organisation')}</summary>
          <OrganizationTree
            treeData={tree as never}
            onSelect={(keys) => void search({ ...conditions, organizations: keys.join(',') || (opinion ? top : '') })}
          />
          <Checkbox
            checked={place.withLower === 'true'}
            onChange={({ target }) => void search({ ...conditions, withLower: String(target.checked) })}
          >
            {trStr('检索下级组', 'With those below it')}
          </Checkbox>
        </details>
        <div>
          <SearchBoxes
            boxes={[
              { name: 'username', label: trStr('账号名', 'Account') },
              { name: 'name', label: trStr('姓名', 'Name') },
              { name: 'telno', label: trStr('手机号', 'Telephone') },
            ]}
            onSearch={(values) => search({ ...values, ...place })}
          />
          <RowsView
            rows={rows}
            nothing={<Nothing>{trStr('没有符合条件的用户', 'No user fits the search')}</Nothing>}
            isSingle={checkType === 'radio'}
            selected={selected}
            onSelect={select}
            columns={[
              { key: 'username', title: trStr('账号名', 'Account'), dataIndex: 'username' },
              { key: 'name', title: trStr('姓名', 'Name'), dataIndex: 'name' },
              { key: 'telno', title: trStr('手机号', 'Telephone'), dataIndex: 'telno' },
              { key: 'valid', title: trStr('状态', 'State'), render: (_, { valid }) => <Validity valid={valid} /> },
            ]}
            card={(user) => ({
              name: user.name,
              state: <Validity valid={user.valid} />,
              lines: [{ text: user.username, value: user.telno }],
              // A tap replaces the selection with this one user and does not close the dialog; OK
              // still has to be pressed.
              onTap: () => select([user]),
            })}
          />
        </div>
      </div>
    </Dialog>
  );
}
