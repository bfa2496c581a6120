/*
 * Shows a full-size popup list of matches from the master and hands the picked or newly created
 * number to `close`. The list starts with the customer's organisation code and English name; each
 * query reads the values back through the list's ref and passes them to `findInMaster`. Creation
 * goes through `createNurelInfo`, and cancelling closes without a number.
 */
import { useRef } from 'react';
import { Dialog } from '@/components/Dialog';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { QueryListHandle } from '@/lists/contract';
import { QueryList } from '@/lists/QueryList';
import { type Company, type CustomerId, organisationCode } from '../records';
import { findInMaster } from './calls';
import { createNurelInfo } from './creating';

interface Props {
  /** Empty until the customer is stored. */
  id: CustomerId;
  customer: Company;
  /** Gets the number of the customer in the master. */
  close: (number?: string) => void;
}

/** Finds the customer in the group's master, or creates it there. */
export function MasterDialog({ id, customer, close }: Props) {
  const list = useRef<QueryListHandle>(null);

  const getNurelInfo = () => {
    // Before the list is mounted, or with a field left out, both become ''; `findInMaster` skips a
    // search whose text is empty.
    const { localSystemId = '', custName = '' } = list.current?.queryFormData ?? {};
    return findInMaster(String(localSystemId), String(custName));
  };
  const create = async () => {
    // The master is given nothing but the id of the stored customer, so an unsaved one stops here
    // and the dialog stays open.
    if (!id) {
      message.warning(trStr('请先保存客户信息', 'Please save the customer first'));
      return;
    }
    const number = await createNurelInfo(id, customer);
    // No number means that the user declined or that `createNurelInfo` has already told the
    // failure; the dialog stays open for another try.
    if (!number) return;
    message.success(trStr(`已创建Nurel客户${number}`, `Created in Nurel as ${number}`));
    close(number);
  };

  return (
    <Dialog size="full" open title={trStr('Nurel客户', 'Customers in Nurel')} footer={null} onCancel={() => close()}>
      <QueryList
        ref={list}
        queryCode="NurelCustomerList"
        serviceName="customer"
        initQueryFormData={{ localSystemId: organisationCode(customer), custName: customer.custEnglishName }}
        onQuery={getNurelInfo}
        onPopupSelect={({ NurelNo }) => close(String(NurelNo))}
        offered={{ createNurelInfo: create }}
        isQueryListPopup
        noAddButton
        noRemoveButton
        hideSelection
        hideTableAlert
      />
    </Dialog>
  );
}
