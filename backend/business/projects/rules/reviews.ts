import type { Rules } from '@backend/server/collectionRules';
import { processes } from '@backend/workflow/records';
import type { Meeting } from '@/business/projects/reviews/records';
import { wentToMeeting } from '../reviews';

export const rules: Rules = {
  /** Whoever calls the review meetings. They hold what was taken there, and stay. */
  meeting_manngement_info: {
    write: ['CRO'],
    remove: 'nobody',
    takes({ content }, _, store) {
      const { willProjects = [] } = content.formData as Meeting;
      return willProjects.every(({ procId }) => {
        const process = processes.find(store, procId);
        return process && wentToMeeting(store, process);
      });
    },
  },
  conference_management_info: { write: ['CRO'] },
};
