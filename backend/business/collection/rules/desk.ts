import type { Rules } from '@backend/server/collectionRules';
import { text } from '@backend/server/texts';

export const rules: Rules = {
  // What was said to a customer is told by whoever heard it.
  collection_detail: {
    write: ['Collector', 'Legal', 'admin'],
    remove: 'nobody',
    takes: ({ id = '' }, user, store) => {
      const before = store.find('collection_detail', id);
      return !before || before.createdUserId === user.id;
    },
    refusal: text(['催收记录由填写人维护', 'A record is changed by whoever has written it']),
    objection: ({ content }) =>
      content.formData.uniqueId
        ? undefined
        : text(['请在催收工作台选择客户后登记', 'Please choose the customer at “Whom to call” first']),
  },
};
