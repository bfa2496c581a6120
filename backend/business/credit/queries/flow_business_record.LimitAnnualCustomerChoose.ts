import type { StoredQuery } from '@backend/server/contract';

/** What a process on limits knows of its customers. */
export const query: StoredQuery = ({ ProcInstId }, { store }) =>
  store
    .all('flow_business_record')
    .filter(({ uniqueId }) => uniqueId === ProcInstId)
    .map(({ id, uniqueId, content }) => {
      const { customerList, customerListAdd } = content.formData;
      return { id, uniqueId, content: { formData: { customerList, customerListAdd } } };
    });
