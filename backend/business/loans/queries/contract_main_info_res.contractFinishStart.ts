/*
 * Lists the contracts that contractsToFinish names, each with the amount still owed on it and the
 * deposit that remains. The amount shown is the one applied for, or the principal where that is
 * absent.
 */
import { owedOn } from '@backend/business/receipts/contractDebts';
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';
import { pick, sortBy } from 'lodash-es';
import { contractsToFinish, depositsOn } from '../finishing';

/** Those on which everything was paid come first: they can end. */
export const query: StoredQuery = (_, { store }) => {
  const rows = contractsToFinish(store).map(({ id, content: { formData } }) => ({
    id,
    uniqueId: id,
    contractId: id,
    contractCode: formData.ContractCode,
    amount: formData.applicationAmount ?? formData.principal,
    owed: owedOn(store, id),
    marginRemain: depositsOn(store, id),
    custEnName: englishNameOf(store, formData.custId),
    ...pick(formData, ['custName', 'signDate']),
  }));
  // The key is a boolean and false sorts before true. The sort is stable, so within both groups
  // the order of contractsToFinish stays.
  return sortBy(rows, ({ owed }) => owed > 0);
};
