/*
 * Walks through the contracts, keeps those for which `openCharges` gives an amount, and attaches
 * the stored customer and project.
 */
import { openCharges } from '@backend/business/receipts/contractDebts';
import type { StoredQuery } from '@backend/server/contract';

/** The contracts on which late charges are open, with their customers and projects. */
export const query: StoredQuery = (_, call) => {
  const { store } = call;
  return store.all('contract_main_info_res').flatMap(({ id, content: { formData } }) => {
    const overdueAmount = openCharges(store, id);
    if (!overdueAmount) return [];
    // A contract may lack a project, hence the fallback. The id is sought in
    // `project_basic_info_res` first, and in the second collection only if that finds nothing.
    const projectId = String(formData.projectUniqueId ?? '');
    return {
      id,
      uniqueId: id,
      contractId: id,
      contractCode: formData.ContractCode,
      overdueAmount,
      customer: store.find('customer_basic_info_res', String(formData.custId)),
      project:
        store.find('project_basic_info_res', projectId) ?? store.find('projectFacting_basic_info_res', projectId),
    };
  });
};
