import type { CollectionRule, Rules } from '../rules';

/** Customers hand them in themselves, where the application asks them to. What was handed in is the staff's to remove. */
const handedIn: CollectionRule = { customer: 'custId', write: 'everybody', remove: 'staff' };

export const rules: Rules = {
  // Customers see what is asked of them.
  documentList_list: { read: 'everybody', write: ['admin', 'CA'] },
  documentList_list_info: handedIn,
  document_attached: handedIn,
};
