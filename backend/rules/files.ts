import type { CollectionRule, Rules } from '../rules';
import { findProcess } from '../workflow/records';
import { hasPart } from '../workflow/sight';

/** Files name the customer, or the document, application or process that they belong to. */
const customer = ['customerId', 'custId', { flowID: '*', flowId: '*', applyId: '*', uniqueId: '*' }];

const ofFiles: CollectionRule = {
  customer,
  write: 'everybody',
  keepsOthers: true,
  /** Business partners add no papers to a case in which they have no part. */
  takes({ content: { formData } }, user, store) {
    if (!user.isPartner) return true;
    return [formData.flowID, formData.flowId].every((id) => {
      const process = typeof id === 'string' ? findProcess(store, id) : undefined;
      return !process || hasPart({ store, user }, process);
    });
  },
};

export const rules: Rules = {
  fileManagement: { read: 'everybody', write: ['admin'] },
  file_type: { write: ['admin'] },
  webfs_file: ofFiles,
  pageoffice_file: ofFiles,
};
