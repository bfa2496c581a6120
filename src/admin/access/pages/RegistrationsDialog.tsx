/*
 * Shows the waiting registrations in a dialog with a paged list. Each row leads either to the user
 * dialog, which gets the registration to work from, or to a deletion after a question. Both ways
 * end in the same follow-up, which refreshes this list and tells the caller.
 */
import { askToDelete } from '@/components/askToDelete';
import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { trStr } from '@/core/utilsI18n';
import { RowsView } from '@/lists/rows/RowsPage';
import { type ReadRows, useRows } from '@/lists/rows/useRows';
import { dataIn, pagingOf, rowsIn } from '../calls';
import { getRegistrations, type Registration, removeRegistration } from '../RegistrationService';
import { editUser } from './UserDialog';

/**
 * Sends the paging alone; there is no search here, so the conditions are left empty.
 */
const read: ReadRows<Registration> = (query) => rowsIn(getRegistrations(pagingOf(query)));

interface Props {
  /** Where the new users work as a rule. */
  organization: string;
  /**
   * Called after an account was opened or a registration removed, so that the caller can bring its
   * own data up to date.
   */
  onChange: () => unknown;
  close: () => void;
}

/** Who has registered and waits: an administrator gives them an organisation, or sends them away. */
export function RegistrationsDialog({ organization, onChange, close }: Props) {
  const rows = useRows(read, { conditions: {}, pageSize: 10 });
  // Both refreshes run side by side, and the promise settles with them, so a caller can wait for
  // the two.
  const afterwards = async () => {
    await Promise.all([rows.ask(), onChange()]);
  };
  const remove = async (registration: Registration) => {
    const { name, username: number } = registration;
    // The removal is handed over as a function and isn't started here, so it can wait for the
    // answer. The account name takes the place of the number in the question.
    const isDone = await askToDelete([{ name, number }], undefined, async () =>
      dataIn(await removeRegistration(registration)),
    );
    // A deletion that wasn't done leaves both lists as they are.
    if (isDone) await afterwards();
  };
  return (
    <Dialog size="full" open title={trStr('注册申请', 'Registrations')} footer={null} onCancel={close}>
      <RowsView
        rows={rows}
        nothing={<Nothing>{trStr('没有待开通的注册', 'Nobody waits')}</Nothing>}
        columns={[
          { key: 'name', title: trStr('用户名', 'Name'), dataIndex: 'name', isFilling: true },
          { key: 'username', title: trStr('账户名', 'Account'), dataIndex: 'username', width: 200 },
          { key: 'telno', title: trStr('手机号', 'Telephone'), dataIndex: 'telno', width: 144 },
          { key: 'email', title: trStr('邮箱', 'E-mail'), dataIndex: 'email', width: 240 },
          { key: 'time', title: trStr('注册时间', 'Registered'), dataIndex: 'time', width: 176 },
        ]}
        card={({ name, username, telno, time }) => ({
          name,
          lines: [{ text: username, value: telno }, { text: time }],
        })}
        operations={(registration) => [
          {
            text: trStr('开通', 'Open the account'),
            // The follow-up runs as onSaved, not after the click: opening the user dialog changes
            // nothing yet.
            onClick: () => editUser({ registration, organization, onSaved: afterwards }),
          },
          { text: trStr('删除', 'Delete'), kind: 'refusal', onClick: () => remove(registration) },
        ]}
      />
    </Dialog>
  );
}
