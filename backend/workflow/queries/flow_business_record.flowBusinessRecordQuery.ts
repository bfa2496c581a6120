import { findRecord } from '@backend/server/access';
import type { StoredQuery } from '@backend/server/contract';
import { reachOf } from '@backend/server/ranges';
import { whenRead } from '@backend/store/finding';
import { memoize } from 'lodash-es';
import { workflowRights } from '@/workflow/constants';
import { describeProcess, listProcess } from '../describe';
import { subjectOf } from '../engine';
import { actingIn, groupOf } from '../people';
import { processes } from '../records';
import { hasPart } from '../sight';

/**
 * Processes with what they are about, the newest first: those in which the user has a part, and those that somebody
 * began whom the user's roles reach.
 */
export const query: StoredQuery = (_, call) => {
  const acting = actingIn(call);
  const { store } = acting;
  const reaches = reachOf({ ...call, store }, workflowRights.records);
  const isReached = memoize((creatorId: string) => {
    const creator = findRecord(store, 'sys_user', creatorId);
    return !acting.user.isPartner && Boolean(creator && reaches(creator));
  });
  return processes
    .all(store)
    .filter((process) => isReached(process.creatorId) || hasPart(acting, process))
    .reverse()
    .map((process) => {
      const { id: number, name: flowName, createdTimeStr, creator, parameters } = describeProcess(store, process);
      const { custId, custName, reason } = subjectOf(store, process);
      // The division that looks after the customer, whoever began the process; it is coded by its organisation.
      const customer = custId ? store.find('customer_basic_info', String(custId)) : undefined;
      const department = customer?.content.formData.ChiefDept ?? groupOf(store, process.creatorId).id;
      const division = String(department).replace('org-', '');
      const row = {
        ...{ id: process.id, uniqueId: process.id, number, flowName, custName, createdTimeStr, reason },
        ...{ creatorName: creator.name, stateName: parameters.stateName },
        debtorId: JSON.stringify(custId ? [custId] : []),
        relevanceDivision: [[division]],
      };
      return whenRead(row, STANDING, () => listProcess(acting, process).parameters);
    });
};

const STANDING = ['groupName', 'activityName', 'participantName', 'amount', 'canBringBack'] as const;
