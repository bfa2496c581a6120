import type { UnitChecks } from '@/workflow/checks';
import { drawnThenShown, filledThenShown, type UnitPage } from '@/workflow/unitPage';
import { isTakenUp, minutesAreFiled, SUMMARY } from './opinions';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The committee that gives its opinions on the project: ids of users, joined by ",". */
    judges?: string;
    reviewSummaryId?: string;
    meetingMinutesId?: string;
  }
}

/** The committee is named: now a meeting takes the project on, together with others, unless one has begun to. */
const goesToMeeting: UnitChecks = {
  async beforeOperation({ operation, work }) {
    if (operation.applicationDefinitionId !== 'submit') return undefined;
    if (await isTakenUp(work)) return undefined;
    (await import('@/core/routing/navigation')).navigate('/ConferManage/ReviewMeeting');
    return { refuse: 'told' };
  },
};

export const units: UnitPage[] = [
  drawnThenShown('projects/Committee', () => import('./pages/CommitteeUnit'), goesToMeeting),
  ...filledThenShown('projects/JudgesOpinionSummary', { ...SUMMARY, form: 'judgesOpinionSummary' }),
  ...filledThenShown('projects/CommentSummary', { ...SUMMARY, form: 'commentSum' }),
  drawnThenShown('projects/AdjustmentSummary', () => import('./pages/AdjustmentSummaryPage')),
  { key: 'projects/OpinionSheets', page: () => import('./pages/OpinionSheetsPage') },
  ...filledThenShown('projects/MeetingMinutes', {
    form: 'meetingMinutes',
    service: 'contract',
    document: 'meetingMinutesId',
    from: { projectUniqueId: 'projectUniqueId', projectNo: 'projectNo' },
    finds: { projectNo: 'projectNo' },
    guard: minutesAreFiled,
  }),
];
