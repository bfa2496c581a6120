import type { StoredQuery } from '@backend/server/contract';

/** Contracts in force, of the shipment's customer if it has one, but for those in the envelope. */
export const query: StoredQuery = (values, { store }) => {
  const given = (name: string) => values[`props.refData.${name}`];
  const taken = new Set([given('contractUniqueId')].flat());
  return store.all('contract_main_info_res').flatMap(({ id, content: { formData } }) => {
    const { ContractCode, custId, custName, businessType } = formData;
    if (!ContractCode || taken.has(id) || (given('cons') && custId !== given('cons'))) return [];
    const custCode = store.find('customer_basic_info', String(custId))?.content.formData.custId;
    return { id, uniqueId: id, contractCode: ContractCode, custId, custCode, custName, contractType: businessType };
  });
};
