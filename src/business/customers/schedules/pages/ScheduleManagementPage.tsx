/*
 * Shows the list of schedules once it is known for which customer the user signs in. The look-up
 * finds the user's account, its customer goes to the list as `clientCustId`, and `isPartner`
 * chooses the query that uses it. Opening a row or adding a schedule leads to a tab of its own.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { type BusinessDocument, strict, whereForm } from '@/core/documents';
import { openTab } from '@/core/routing/navigation';
import { isPartner, signedInUser } from '@/core/user';
import { QueryList } from '@/lists/QueryList';
import type { CustomerId } from '../../records';

const SCHEDULE = '/Customer/Schedule';

/** Staff see the schedules of all customers, business partners those of their own. */
export default function ScheduleManagementPage() {
  const clientCustId = useLookUp('account', customerOfAccount);
  // Compares with undefined on purpose: the empty text is a valid answer, and a test for falsy
  // values would keep users without a customer from the list.
  if (clientCustId.value === undefined) return <Unanswered {...clientCustId} />;
  return (
    <QueryList
      queryCode={isPartner() ? 'scheduleManagementDebtor' : 'scheduleManagement'}
      serviceName="customer"
      refData={{ clientCustId: clientCustId.value }}
      link={{ column: 'scheduleName', opens: `${SCHEDULE}?id={id}` }}
      onClickTableItem={({ id }) => openTab(SCHEDULE, { id })}
      buttonOnClick={{ addSchedule: () => openTab(SCHEDULE) }}
      noAddButton
      noRemoveButton
      hideOperationColumn
      single
      hideSelection="unused"
    />
  );
}

/** The customer for whom the user signs in; the empty text for nobody. */
async function customerOfAccount(): Promise<CustomerId> {
  const searchFactors = whereForm({ userId: signedInUser().currentUser?.id });
  // Only the first account found counts.
  const [account] = await strict.getDocumentsByCondition<BusinessDocument<{ custId?: CustomerId }>>({
    payLoad: { collectionName: 'customer_systemAccount_info', serviceName: 'archive', searchFactors },
  });
  // Covers both an account without a customer and no account at all.
  return account?.content.formData.custId ?? '';
}
