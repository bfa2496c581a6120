import { useState } from 'react';
import { Dialog } from '@/components/Dialog';
import { openDialog } from '@/core/dialogs';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { Handed, HandedTo } from '@/engine/handed';
import type { ListRow, QueryListProps } from './contract';
import { QueryList } from './QueryList';

interface Wanted<List extends string = string> {
  /** Code of the list. */
  list: List;
  service?: string;
  /** One document is picked; otherwise several. */
  single?: boolean;
  /** Chinese and English. */
  title?: readonly [chinese: string, english?: string];
}

/** Further settings of the list. */
type Further<List = string> = List extends keyof Handed
  ? { props: Partial<QueryListProps> & HandedTo<List> }
  : { props?: Partial<QueryListProps> };

/** Lets the user pick documents from a list. Resolves with them, or with nothing when the user closes the dialog. */
export const pickDocuments = <List extends string>(
  wanted: Wanted<List> & Further<List>,
): Promise<ListRow[] | undefined> =>
  openDialog<ListRow[]>((close) => <PickDialog wanted={wanted as Wanted & Further} close={close} />);

function PickDialog({ wanted, close }: { wanted: Wanted & Further; close: (picked?: ListRow[]) => void }) {
  const { list, service, single, title = ['请选择', 'Please choose'], props } = wanted;
  const [picked, setPicked] = useState<ListRow[]>([]);
  const take = () => {
    if (picked.length) close(picked);
    else message.warning(trStr('请先勾选记录！', 'Please tick a record first!'));
  };
  return (
    <Dialog
      size="full"
      open
      title={trStr(...title)}
      okText={trStr('选择', 'Select')}
      onOk={take}
      onCancel={() => close()}
    >
      <QueryList
        queryCode={list}
        serviceName={service}
        single={single}
        isQueryListPopup
        isToChooseFrom
        readonlyPage
        noAddButton
        noRemoveButton
        hideOperationColumn
        // What the page of this list can do with its rows has no place here.
        wrapButtons={() => []}
        onSelectChange={setPicked}
        {...props}
      />
    </Dialog>
  );
}
