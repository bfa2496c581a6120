/*
 * Lets the host write meetings, provided each project listed belongs to a known process that waits
 * for a meeting or has been through one.
 */
import type { Rules } from '@backend/server/collectionRules';
import { itemsOf, processes } from '@backend/workflow/records';
import type { Meeting } from '@/business/projects/reviews/records';
import { takesUp } from '../meetings';
import { isWaiting, wentToMeeting } from '../reviews';

export const rules: Rules = {
  /** Whoever calls the review meetings. They hold what waits for them or was taken there, and stay. */
  meeting_manngement_info: {
    write: ['CRO'],
    remove: 'nobody',
    // One unfit project refuses the whole meeting, while an empty list passes.
    takes({ content }, _, store) {
      const { willProjects = [] } = content.formData as Meeting;
      return willProjects.every((one) => {
        const process = processes.find(store, one.procId);
        if (!process) return false;
        // Both conditions must hold for the same work item.
        const waits = itemsOf(store, process.id).some((item) => isWaiting(process, item) && takesUp(item)(one));
        return waits || wentToMeeting(store, process);
      });
    },
  },
  conference_management_info: { write: ['CRO'] },
};
