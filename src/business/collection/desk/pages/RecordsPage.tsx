/*
 * Lists the contacts noted of one customer. The customer's row comes in the route's params and
 * supplies the title, the filter of the query and the values offered to the list. A user can
 * change the records that bear their own user id; mendContact gets both the record and the
 * customer's row, and the list is then queried again.
 */
import { useEffect, useRef } from 'react';
import { BusyButton } from '@/components/BusyButton';
import { navigate, replaceRoute } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { signedInUser } from '@/core/user';
import { englishNameIn, trStr } from '@/core/utilsI18n';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { mendContact } from '../recording';

const CUSTOMERS = '/Collection/CollectionDetailQuery';

/** All that was noted of one customer, whose row the list before hands over. */
export default function RecordsPage({ location }: ScreenProps) {
  const list = useRef<QueryListHandle>(null);
  const record = location.params.record as ListRow | undefined;
  // Navigation is a side effect, so it waits for the effect while the render itself returns null.
  // Replacing the route keeps this empty page out of the way of going back.
  useEffect(() => {
    if (!record) replaceRoute(CUSTOMERS);
  }, [record]);
  if (!record) return null;

  // Two ids travel on from here: uniqueId becomes the custId by which the query filters, whereas
  // the row's own custId is merely offered to the list.
  const { uniqueId, custId, custName, collector, overdueAmount, maxArrear, contact, cellNum } = record;
  const name = englishNameIn(record, 'custName') ?? String(custName);
  const mend = async (row: ListRow) => {
    await mendContact(row, record);
    await list.current?.onQuery({ pageFlag: true });
  };
  return (
    <QueryList
      ref={list}
      queryCode="collectionDetail"
      code="collectionDetailEdit"
      serviceName="customer"
      noAddButton
      noRemoveButton
      hideOperationColumn
      refData={{ custId: uniqueId }}
      offered={{ custId, custName, collector, overdueAmount, maxArrear, contact, cellNum }}
      wrapSchema={(template) => ({
        ...template,
        content: { ...template.content, title: `${trStr('催收记录', 'Contacts')} ${name}` },
      })}
      wrapButtons={(buttons) => [
        <BusyButton key="back" onClick={() => navigate(String(location.params.from ?? CUSTOMERS))}>
          {trStr('返回', 'Back')}
        </BusyButton>,
        ...buttons,
      ]}
      appendColumns={[
        {
          key: 'mend',
          title: trStr('操作', 'Actions'),
          width: 70,
          sorter: false,
          // If the ids differ the cell is false, which React draws as nothing.
          render: (_, row) =>
            row.createdUserId === signedInUser().currentUser?.id && (
              <BusyButton type="link" size="small" onClick={() => mend(row)}>
                {trStr('修改', 'Change')}
              </BusyButton>
            ),
        },
      ]}
    />
  );
}
