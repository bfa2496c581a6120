import type { StoredQuery } from '@backend/server/contract';

/** Who shares the customers of a manager. */
export const query: StoredQuery = ({ primaryMG }, { store }) =>
  store
    .all('operation_working_mapping')
    .filter(({ content }) => content.formData.primaryMG === primaryMG)
    .slice(0, 1)
    .map(({ content: { formData } }) => ({ op1: formData.op1, op2: formData.op2, op3: formData.op3 }));
