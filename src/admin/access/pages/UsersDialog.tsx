import { Dialog } from '@/components/Dialog';
import { Nothing } from '@/components/Nothing';
import { openDialog } from '@/core/dialogs';
import { trStr } from '@/core/utilsI18n';
import { RowsView } from '@/lists/rows/RowsPage';
import { useUserList } from './useUserList';

interface Whose {
  title: string;
  organization?: string;
  role?: string;
}

/** Shows the users of an organisation, or the holders of a role, with all that can be done with them. */
export const showUsers = (whose: Whose): void =>
  void openDialog((close) => <UsersDialog {...whose} close={() => close()} />);

function UsersDialog({ title, close, ...whose }: Whose & { close: () => void }) {
  const { shown } = useUserList(whose);
  return (
    <Dialog size="full" open title={title} footer={null} onCancel={close}>
      <RowsView {...shown} nothing={<Nothing>{trStr('没有用户', 'No users')}</Nothing>} />
    </Dialog>
  );
}
