import type { StoredQuery } from '@backend/server/contract';
import { nameOf } from '@backend/workflow/people';
import { itemsOf } from '@backend/workflow/records';
import { MORE_DOCUMENTS } from '../handingIn';

export const callers = 'everybody';

/** What was said of the documents whenever more of them were asked for in a process, the newest first. */
export const query: StoredQuery = ({ flowId }, { store, internals, user }) => {
  if (user.isPartner) return [];
  const asking = itemsOf(internals.store, String(flowId)).filter(({ operation }) => operation === MORE_DOCUMENTS);
  return store
    .all('opinion_edit_info')
    .filter(({ content }) => asking.some(({ id }) => id === content.formData.workItem))
    .map((said) => {
      const saidBy = nameOf(internals.store, said.createdUserId);
      return {
        ...said,
        content: { formData: { ...said.content.formData, saidBy, saidAt: said.alteredTime ?? said.createdTime } },
      };
    })
    .reverse();
};
