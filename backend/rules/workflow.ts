import { namesOthers } from '../customers';
import type { Rules } from '../rules';
import { processes } from '../workflow/records';
import { hasPart } from '../workflow/sight';

export const rules: Rules = {
  flow_data_config: { read: 'everybody', write: ['template:edit'] },
  // Customers ask for drawdowns themselves.
  flow_request: { customer: 'custId', write: 'everybody' },
  opinion_edit_info: { customer: [], write: 'everybody' },
  // The steps of a process share its record.
  flow_business_record: {
    write: 'everybody',
    // It goes with its process.
    remove: 'nobody',
    takes: ({ content }, { id }, store) => !namesOthers(store, id, content.formData),
    isOf({ id = '' }, user, store) {
      const process = processes.find(store, id);
      return Boolean(process && hasPart({ store, user }, process));
    },
  },
};
