/*
 * Takes the customers named in the address, reads them through readOwned, and shows a form whose
 * submission hands them to the chosen manager. The two exported pages differ only in the kind of
 * owner, which picks the form's code as well as what is read and changed. What goes to changeOwner
 * are the customers as read, not the text of the address.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { Nothing } from '@/components/Nothing';
import { message } from '@/core/notices';
import { replaceRoute } from '@/core/routing/navigation';
import type { ScreenProps } from '@/core/routing/routes';
import { trStr } from '@/core/utilsI18n';
import { SysDocument } from '@/forms/SysDocument';
import { aboutChange } from '../ownerLists';
import { changeOwner, type Owner, readOwned } from '../owners';

export const SalesChange = (props: ScreenProps) => <OwnerChangePage {...props} owner="Sales" />;
export const BDChange = (props: ScreenProps) => <OwnerChangePage {...props} owner="BD" />;

/** Hands customers to another manager. The address names them, and what else it says of them is read anew. */
function OwnerChangePage({ owner, location }: ScreenProps & { owner: Exclude<Owner, 'OP'> }) {
  const { custEntity = '' } = location.query;
  // Customers are parted by "||" and the fields of one by "--", the id being the first:
  // "C1--x||C2--y" gives C1 and C2. An empty id is dropped, so an empty address leaves no ids.
  const ids = custEntity.split('||').flatMap((customer) => customer.split('--')[0] || []);
  const { value: customers, ...lookUp } = useLookUp(ids.join(), () => readOwned(owner, ids));
  if (!ids.length)
    return <Nothing>{trStr('请先在客户列表中勾选客户', 'Select customers in their list first')}</Nothing>;
  if (!customers) return <Unanswered {...lookUp} />;
  return (
    <SysDocument
      hasHead
      code={`${owner}ChangeDetail`}
      serviceName="contract"
      initFormData={{ customers, ...aboutChange() }}
      onCreate={async ({ formData: { ownerNew, remarks } }) => {
        await changeOwner({ owner, customers, to: [String(ownerNew)], remarks });
        return custEntity;
      }}
      onDataCreate={() => {
        message.success(trStr('变更成功', 'Handed over'));
        replaceRoute('/Customer/SalesChangeHistory');
      }}
    />
  );
}
