import type { Rules } from '@backend/server/collectionRules';
import { text } from '@backend/server/texts';
import { dayOf } from '../overdueCustomers';

const NOBODY = text(['请在催收工作台选择客户后登记', 'Please choose the customer at “Whom to call” first']);
const NOT_YET = text(['联系日期不能晚于今天', 'A contact can’t be dated after today']);

export const rules: Rules = {
  // What was said to a customer is told by whoever heard it, under the own name.
  collection_detail: {
    write: ['Collector', 'Legal', 'admin'],
    remove: 'nobody',
    takes: ({ id = '', content }, user, store) => {
      const before = store.find('collection_detail', id);
      const isOwnName = (content.formData.traceCreator || user.id) === user.id;
      return isOwnName && (!before || before.createdUserId === user.id);
    },
    refusal: text(['催收记录由填写人维护', 'A record is changed by whoever has written it']),
    objection({ content: { formData } }) {
      if (!formData.uniqueId) return NOBODY;
      // The desk goes by the newest contact: one of a later day would hide all until then.
      return String(formData.traceDate ?? '').slice(0, 10) > dayOf() ? NOT_YET : undefined;
    },
  },
};
