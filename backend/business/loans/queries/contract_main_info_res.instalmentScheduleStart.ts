import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick } from 'lodash-es';
import { sumOf } from '@/core/money';
import { contractsInInstalments, instalmentsOf } from '../instalments';

/** The factoring contracts on which something is still due. */
export const query: StoredQuery = (_, { store }) =>
  contractsInInstalments(store).map(({ id, content: { formData } }) => ({
    id,
    uniqueId: id,
    contractCode: formData.singleFactorProtocolCode ?? formData.ContractCode,
    principal: sumOf(instalmentsOf(store, id), 'principal'),
    custEnName: englishNameOf(store, formData.custId),
    ...pick(formData, ['custName', 'sellerName', 'signDate']),
  }));
