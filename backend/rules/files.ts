import type { Rules } from '../rules';

/** Files name the customer, or the document, application or process that they belong to. */
const customer = ['customerId', 'custId', { flowID: '*', flowId: '*', applyId: '*', uniqueId: '*' }];

export const rules: Rules = {
  fileManagement: { read: 'everybody' },
  file_type: { write: ['admin'] },
  webfs_file: { customer, write: 'everybody' },
  pageoffice_file: { customer, write: 'everybody' },
};
