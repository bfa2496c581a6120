/** Review meetings: which projects they take up, who sits on the committee, what it said and what was decided. */
import type { ContextId } from '@/workflow/records';

const place = <C extends string>(collectionName: C) => ({ collectionName, serviceName: 'contract' }) as const;

export const MEETING = place('meeting_manngement_info');
/** Where the stored queries on processes find their rows. */
export const PROCESS = place('flow_business_record');

/** A process that waits for a meeting, for whoever takes it there. */
export interface WaitingProcess {
  /** Of the process instance, not the number that people read. */
  procId: string;
  /** The work item at which it waits. */
  contextId: ContextId;
  projectName: string;
  custName: string;
  amount?: number;
}

export interface Meeting {
  meetingNo?: string;
  /** The host. */
  applicationNumber?: string;
  meetingTime?: string;
  willProjects?: WaitingProcess[];
}

/** A project of a meeting, as far as its review has come. */
export interface ReviewedProject extends Pick<WaitingProcess, 'projectName' | 'custName' | 'amount'> {
  procId: string;
  /** The task that the user has there, or else the latest step, to be read. */
  contextId: ContextId;
  isOwnTask: boolean;
  stage: 'waiting' | 'opinions' | 'summary' | 'returned' | 'approved' | 'refused';
  /** Whose opinions are still missing. */
  missing: string[];
}

declare module '@/engine/handed' {
  interface Handed {
    judgesOpinionSummary: 'meetingHost' | 'meetingStartDate';
    commentSum: 'meetingHost' | 'meetingStartDate' | 'projectUniqueId';
    ProAdjOpinionSum: 'meetingHost' | 'meetingStartDate';
  }
}

declare module '@/core/documents' {
  interface Records {
    meeting_manngement_info: Meeting;
  }
}
