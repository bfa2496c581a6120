import { openCharges } from '@backend/business/receipts/contractDebts';
import type { StoredQuery } from '@backend/server/contract';
import { dayOf } from '../overdueCustomers';

/** The loans on which late charges are open; the address of the start page may name a customer. */
export const query: StoredQuery = ({ 'props.refData.custId': wanted }, { store, now }) =>
  store.all('contract_loan_info_res').flatMap(({ id, content: { formData } }) => {
    const { custId, custName, contractCode, loanNum, contractId } = formData;
    if (!contractId || (wanted && custId !== wanted)) return [];
    const overdueAmount = openCharges(store, String(contractId), dayOf(now()), id);
    return overdueAmount ? [{ id, uniqueId: id, custId, custName, contractCode, loanNum, overdueAmount }] : [];
  });
