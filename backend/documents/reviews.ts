import type { Documents } from '../office/documents';
import { nameOf } from '../workflow/people';
import { opinions, workItems } from '../workflow/records';

const AGREEMENTS: Record<string, string> = { yes: '同意', no: '不同意' };

export const documents: Documents = {
  reviewOpinionSheet: {
    /** The member whose step the request names, with the opinion as far as it was given. */
    judge({ call, asked }) {
      const { store } = call.internals;
      const step = workItems.find(store, String(asked.workItemId));
      const { agree = '', opinion, workDate } = opinions.find(store, String(asked.listId)) ?? {};
      return {
        name: nameOf(store, step?.holderId ?? step?.takers[0]?.id),
        agreed: AGREEMENTS[agree],
        opinion,
        workDate: agree && workDate,
      };
    },
  },
};
