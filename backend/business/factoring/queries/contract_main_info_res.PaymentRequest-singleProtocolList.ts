import type { StoredQuery } from '@backend/server/contract';
import { filesIn } from '@/business/contracts/rows/filing';
import type { ContractRow } from '@/business/contracts/rows/records';
import { listIn } from '@/core/values';

const SINGLE_AGREEMENT = '6';

/** Where the single agreement of a contract is filed: as it was sealed with the drawdown, or as somebody uploaded it. */
export const query: StoredQuery = ({ contractUniqueId }, { store }) => {
  const contract = store.find('contract_main_info_res', String(contractUniqueId ?? ''));
  if (!contract) return [];
  const row = store
    .all('contract_accessory_list_res')
    .filter(({ content }) => content.formData.factorUniqueId === contract.id)
    .flatMap(({ content }) => listIn<ContractRow>(content.formData.contractList))
    .find(({ contractType }) => contractType === SINGLE_AGREEMENT);
  return [row ? filesIn('drawdown:drawdown').sealed(row, '') : { fileId: contract.id, mark: 'GZagreement' }];
};
