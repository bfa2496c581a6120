/*
 * Fills the sheet on a review step from two records that the request names: the work item tells
 * who judged, the opinion what was said and when.
 */
import type { Documents, Facts } from '../office/documents';
import { nameOf } from '../workflow/people';
import { opinions, workItems } from '../workflow/records';

const AGREEMENTS: Record<string, string> = { yes: '同意', no: '不同意' };

/** What was said at the step that the request names, as far as it was. */
const said = ({ call, asked }: Facts) => opinions.find(call.internals.store, String(asked.listId));

export const documents: Documents = {
  reviewOpinionSheet: {
    // Whoever holds the step comes first; while nobody does, its first taker is named.
    judge({ call, asked }) {
      const { store } = call.internals;
      const step = workItems.find(store, String(asked.workItemId));
      return nameOf(store, step?.holderId ?? step?.takers[0]?.id);
    },
    agreement: (facts) => AGREEMENTS[said(facts)?.agree ?? ''],
    opinion: (facts) => said(facts)?.opinion,
    givenOn: (facts) => said(facts)?.workDate,
  },
};
