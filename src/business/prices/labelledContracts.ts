/** Contracts keep the discount label by which they were drawn, also when their customer holds another one by now. */
import { strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import type { ListRow } from '@/lists/contract';

const CONTRACTS = { collectionName: 'contract_main_info_res', serviceName: 'contract' };

/** The customers of a page, each with the contracts under other labels. The pager counts the customers alone. */
export async function withOtherLabels(customers: ListRow[]): Promise<ListRow[]> {
  const others = await Promise.all(
    customers.map(async ({ custId, discountLabelId }) => {
      if (!custId) return [];
      const asked = storedQuery(CONTRACTS, 'DiscountLabelCustomerList', { custId });
      const contracts = await strict.getDocumentsBySqlCodeAndNotPage<ListRow>(asked);
      return contracts.filter((contract) => contract.discountLabelId !== discountLabelId);
    }),
  );
  return customers.flatMap((customer, at) => [customer, ...(others[at] ?? [])]);
}
