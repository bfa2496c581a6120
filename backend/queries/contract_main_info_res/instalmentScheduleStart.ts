import { pick } from 'lodash-es';
import { sumOf } from '@/core/money';
import type { StoredQuery } from '../../contract';
import { englishNameOf } from '../../customers';
import { contractsInInstalments, instalmentsOf } from '../../rents/instalments';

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
