import type { StoredQuery } from '@backend/server/contract';

/** The code that the papers of a drawdown bear. */
export const query: StoredQuery = ({ factorUniqueId }, { store }) => {
  const drawdown = store.find('contract_main_info', String(factorUniqueId));
  if (!drawdown) return [];
  const { singleFactorProtocolCode: contractCode } = drawdown.content.formData;
  return [{ id: drawdown.id, uniqueId: drawdown.id, contractCode }];
};
