import type { StoredQuery } from '@backend/server/contract';

/** The agreement that a factoring contract stands on. */
export const query: StoredQuery = ({ factorUniqueId }, { store }) => {
  const contract = store.find('contract_main_info', String(factorUniqueId));
  const ids = [factorUniqueId, contract?.content.formData.factorMainUniqueId];
  return { stages: [{ $match: { uniqueId: { $in: ids } } }, { $limit: 1 }] };
};
