import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';
import { LEASE } from '../drawdownContracts';

/** By the codes of the sub-contracts, beside which they stand. */
const SINGLE_AGREEMENT = '6';

/** The main contracts, in force or void, with whoever sells the leased things or the receivables. */
export const query: StoredQuery = (_, { store }) =>
  store.all('contract_main_info_res').map(({ id, uniqueId, content: { formData } }) => ({
    id,
    uniqueId,
    contractType: 'main',
    contractCode: formData.ContractCode,
    amount: formData.applicationAmount ?? formData.principal,
    guaranteeType: formData.businessType === LEASE ? LEASE : SINGLE_AGREEMENT,
    // Who leases back is the seller, too.
    traderDisplay: formData.supplierName ?? formData.sellerName ?? formData.custName,
    custEnName: englishNameOf(store, formData.custId),
    ...pick(formData, ['custId', 'custName', 'signDate', 'state']),
  }));
