import type { Documents, Facts } from '@backend/office/documents';
import { actingIn, nameOf } from '@backend/workflow/people';
import { opinions, workItems } from '@backend/workflow/records';
import { hearsOpinion } from '@backend/workflow/sight';

const AGREEMENTS: Record<string, string> = { yes: '同意', no: '不同意' };

/** What was said at the step that the request names, as far as it was, and as far as the user hears it. */
function said({ call, asked }: Facts) {
  const acting = actingIn(call);
  const step = workItems.find(acting.store, String(asked.listId));
  return step && hearsOpinion(acting, step) ? opinions.find(acting.store, step.id) : undefined;
}

export const documents: Documents = {
  reviewOpinionSheet: {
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
