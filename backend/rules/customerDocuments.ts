import type { CollectionRule, Rules } from '../rules';

/** Customers hand them in themselves, where the application asks them to. */
const handedIn: CollectionRule = { customer: 'custId', write: 'everybody' };

export const rules: Rules = {
  documentList_list: { write: ['admin', 'CA'] },
  documentList_list_info: handedIn,
  document_attached: handedIn,
};
