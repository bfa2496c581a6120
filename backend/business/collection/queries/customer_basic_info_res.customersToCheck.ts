/*
 * Lists customers who have at least one open rent, be it late or not. Contracts give the customer
 * ids, their loans lead to the receivables, and the open rents of all these loans are added up.
 * The arrears come separately from overdueOf.
 */
import { loansOf, openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { orderBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { contractsOf, dayOf, overdueOf } from '../overdueCustomers';

/** The customers who still have to pay something; the address of the start page may name one. */
export const query: StoredQuery = ({ 'props.refData.custId': asked }, { store, now }) => {
  // The set keeps a customer with several contracts to a single row.
  const ids = new Set(store.all('contract_main_info_res').map(({ content }) => String(content.formData.custId)));
  const rows = [...ids].flatMap((id) => {
    const customer = !asked || id === asked ? store.find('customer_basic_info_res', id) : undefined;
    const loans = contractsOf(store, id).flatMap((contract) => loansOf(store, contract.id));
    const open = loans.flatMap((loan) => openRentsOf(receivableOf(store, loan.id)));
    if (!customer || !open.length) return [];
    const { custId, custName, primaryMG } = customer.content.formData;
    // Whoever owes rents but isn't late has no overdue entry: both figures are 0, and the row
    // sorts after the late ones.
    const { maxArrear = 0, overdueAmount = 0 } = overdueOf(store, id, dayOf(now())) ?? {};
    const own = { id, uniqueId: id, custId: id, bPNo: custId, custName, custEnglishName: englishNameOf(store, id) };
    return { ...own, sales: primaryMG, remainingAmount: sumOf(open, 'principal'), maxArrear, overdueAmount };
  });
  return orderBy(rows, ['maxArrear', 'remainingAmount'], ['desc', 'desc']);
};
