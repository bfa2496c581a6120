import { loansOf, owedOn } from '@backend/business/receipts/contractDebts';
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';
import { sumOf } from '@/core/money';

/** The main contracts, with what was paid out on them and what is still owed. */
export const query: StoredQuery = (_, { store }) =>
  store.all('contract_main_info_res').map(({ id, schemaUniqueCode, content: { formData } }) => ({
    id,
    uniqueId: id,
    schemaUniqueCode,
    contractCode: formData.ContractCode,
    amount: formData.applicationAmount ?? formData.principal,
    paidOut: sumOf(loansOf(store, id), ({ content }) => content.formData.loanAmount),
    owed: owedOn(store, id),
    custEnName: englishNameOf(store, formData.custId),
    ...pick(formData, ['custName', 'businessType', 'signDate', 'state']),
  }));
