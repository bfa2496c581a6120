/*
 * Lists all stored projects, cut down to number, name and customer, with the customer's English
 * name looked up for each.
 */
import type { StoredQuery } from '@backend/server/contract';
import { englishNameOf } from '@backend/server/customers';

export const query: StoredQuery = (_, { store }) =>
  store.all('project_basic_info_res').map(({ id, uniqueId, content: { formData } }) => {
    const { projectNo, projectName, custId, custName } = formData;
    return { id, uniqueId, projectNo, projectName, custId, custName, custEnName: englishNameOf(store, custId) };
  });
