import type { StoredQuery } from '../../contract';
import { listProcess } from '../../workflow/describe';
import { subjectOf } from '../../workflow/engine';
import { actingIn, groupOf } from '../../workflow/people';
import { processes } from '../../workflow/records';
import { isSeen } from '../../workflow/sight';

/** All processes with what they are about, the newest first. */
export const query: StoredQuery = (_, call) => {
  const acting = actingIn(call);
  const { store } = acting;
  return processes
    .all(store)
    .filter((process) => isSeen(acting, process))
    .reverse()
    .map((process) => {
      const { id: number, name: flowName, createdTimeStr, parameters } = listProcess(acting, process);
      const { custId, custName, reason } = subjectOf(store, process);
      // The division that looks after the customer, whoever began the process; it is coded by its organisation.
      const customer = custId ? store.find('customer_basic_info', String(custId)) : undefined;
      const department = customer?.content.formData.ChiefDept ?? groupOf(store, process.creatorId).id;
      const division = String(department).replace('org-', '');
      return {
        ...parameters,
        id: process.id,
        uniqueId: process.id,
        number,
        flowName,
        custName,
        createdTimeStr,
        reason,
        debtorId: JSON.stringify(custId ? [custId] : []),
        relevanceDivision: [[division]],
      };
    });
};
