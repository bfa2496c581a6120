import type { StoredQuery } from '@backend/server/contract';

/** Companies and persons with the names of the accounts that act for them. */
export const query: StoredQuery = (_, { store }) => {
  const accounts = store.all('customer_systemAccount_info').map(({ content }) => content.formData);
  return ['customer_basic_info_res', 'customer_person_info_res'].flatMap((collection) =>
    store.all(collection).map(({ uniqueId: custId, content: { formData } }) => ({
      id: custId,
      custId,
      custCode: formData.custId,
      custName: formData.custName,
      custAccount: accounts.filter((account) => account.custId === custId).map(({ account }) => account),
    })),
  );
};
