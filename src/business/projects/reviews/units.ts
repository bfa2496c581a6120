import { filledThenShown, type UnitPage } from '@/workflow/unitPage';
import { committeeChecks } from './committee';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The committee that gives its opinions on the project: ids of users, joined by ",". */
    judges?: string;
    reviewSummaryId?: string;
    meetingMinutesId?: string;
  }
}

const summary = (key: string, form: string): UnitPage[] =>
  filledThenShown(key, {
    form,
    service: 'contract',
    document: 'reviewSummaryId',
    from: { projectUniqueId: 'projectUniqueId' },
  });

export const units: UnitPage[] = [
  {
    key: ['projects/Committee', 'projects/CommitteeShown'],
    page: () => import('./CommitteeUnit'),
    checks: committeeChecks,
  },
  ...summary('projects/JudgesOpinionSummary', 'judgesOpinionSummary'),
  ...summary('projects/CommentSummary', 'commentSum'),
  ...summary('projects/AdjustmentSummary', 'ProAdjOpinionSum'),
  ...filledThenShown('projects/MeetingMinutes', {
    form: 'meetingMinutes',
    service: 'contract',
    document: 'meetingMinutesId',
    from: { projectUniqueId: 'projectUniqueId', projectNo: 'projectNo' },
  }),
];
