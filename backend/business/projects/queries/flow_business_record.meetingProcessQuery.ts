/*
 * Goes through the work items of the whole store and makes a row of each one that is for the user
 * and stands open at a meeting station. The item leads to its process, and that to the subject
 * with project and customer.
 */
import type { StoredQuery } from '@backend/server/contract';
import { itemContext } from '@backend/workflow/contexts';
import { definitionOf, subjectOf } from '@backend/workflow/engine';
import { actingIn, nameOf } from '@backend/workflow/people';
import { isFor, processes, workItems } from '@backend/workflow/records';
import { idsIn } from '@/core/values';
import { amountOf, isWaiting } from '../reviews';

/** The processes that wait for a meeting with this user, who can take them there. */
export const query: StoredQuery = (_, call) => {
  const acting = actingIn(call);
  const { store, user } = acting;
  return workItems.all(store).flatMap((item) => {
    // Whose item it is gets asked first, so processes are looked up only for the user's own items.
    const process = isFor(item, user.id) ? processes.find(store, item.processId) : undefined;
    if (!process || !isWaiting(process, item)) return [];
    const { projectName, custName, judges } = subjectOf(store, process);
    return {
      id: process.id,
      uniqueId: process.id,
      procId: process.id,
      contextId: itemContext(item, true),
      flowName: definitionOf(process).name,
      projectName,
      custName,
      amount: amountOf(store, process),
      judgeNames: idsIn(judges)
        .map((id) => nameOf(store, id))
        .join('、'),
    };
  });
};
