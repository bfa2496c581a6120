/**
 * What each call of the workflow engine gets and what stands in `data` of its answer. A call on a context id whose
 * letters say that it is only looked at reads and changes nothing.
 */
import type { Attributes, ContextId, OperationRequest, OperationResult, ProcessInstance, WorkItem } from './records';

interface Addressed {
  taskGuideContextId: ContextId;
}

/** One page of a list. Nothing at all matches where `data` is null. */
export interface Rows<T> {
  dataArray: T[];
  count: number;
}

export interface PageQuery {
  currentPage: number;
  pageSize: number;
  /**
   * "Process.Name", "Process.procDefid" (ids joined by ","), "procAttr(custName)", or a field of the rows. A text
   * matches where it stands in the value. With "queryCopyWorkItemFlag" "1" the list of ended processes shows those of
   * which the user was only told; open work always contains the copies.
   */
  conditions?: Record<string, string>;
}

/** Work as the lists of those who hand it over show it. */
export interface AgentWorkItem {
  id: string;
  /** The station. */
  name: string;
  state?: string;
  participantId?: string;
  /** The number of the process that users read. */
  procId?: string;
  flowName?: string;
  custName?: string;
  procCreateTime?: string;
  createTimeStr?: string;
  /** For whom the participant acts; empty where nobody is stood in for. */
  masterUserNames?: string;
  parameters: {
    stateName?: string;
    participantName?: string;
    participantGroupId?: string;
    creatorName?: string;
    /** What a colleague wants to know, where the work is to answer that. */
    question?: string;
    /** What is asked for, as far as the reader may know it. */
    amount?: number;
  };
  processInstanceEntity?: ProcessInstance;
}

/** A work item as the other lists and the progress of a process show it. */
export interface ListedWorkItem extends AgentWorkItem {
  contextId: ContextId;
  actDefId: string;
  endTime?: string;
  processInstanceEntity: ProcessInstance;
}

/** A step of a process: who had it, and when. */
export interface ProcessStep extends ListedWorkItem {
  state: string;
  createTimeStr: string;
  parameters: ListedWorkItem['parameters'] & { stateName: string; participantName: string };
}

/** Somebody to whom work can go back. */
export interface FormerHolder {
  id: string;
  name: string;
  actDefId: string;
  participantId: string;
  parameters: { participantName: string; stateName: string; participantGroupId: string };
}

export interface ListedProcess extends ProcessInstance {
  parameters: {
    stateName?: string;
    creatorName?: string;
    groupName?: string;
    /** Where it stands and who has it, while it runs. */
    activityName?: string;
    participantName?: string;
    amount?: number;
    /** "0" where nothing can be taken back any more. */
    canBringBack?: '0';
  };
}

/** The opinion of one station, which the client changes and sends back whole. */
export interface FlowOpinion {
  id: string;
  opinion: string;
  /** "yes", "no" or "Approved". */
  agree: string;
  /** "YYYY-MM-DD HH:mm:ss" */
  workDate: string;
  workItem: string;
  procInstId: string;
  actDefId: string;
  parameters: { agreeName: string; operUserName: string; activityName: string };
  [more: string]: unknown;
}

export interface Participant {
  id: string;
  name: string;
  parameters: { groupName: string };
}

/** Where an operation can lead, and who may take the work there. */
interface NextStation {
  /** Sent back as `param.branchId`. */
  id: string;
  toActivityDefinitionName: string;
  participants: Participant[];
}

interface NextStations {
  /** The work came back with the wish to return to its sender: there is nothing to choose. */
  submitFlag: boolean;
  branches: NextStation[];
}

export interface SentBack {
  untreadOperatorId: string;
  targetOperatorId: string;
  workDate: string;
  advice: string;
}

/** A question to a colleague and the answer, as far as there is one. */
export interface Consultation {
  question: string;
  answer: string;
  answerDate: string;
  parameters: { operUserName: string };
}

/** Work that arrives for the consignor between the two days goes to the agent. */
export interface Agency {
  id: string;
  consignorId: string;
  agentId: string;
  /** "YYYY-MM-DD"; both days count. */
  startDateStr: string;
  endDateStr: string;
  cause: string;
  /** Only this process, and only this station of it, where they are given. */
  procDefId?: string;
  actDefId?: string;
}

export interface ListedAgency extends Agency {
  modifyTimeStr: string;
  parameters: { consignorName: string; agentName: string; stateName: string };
}

export interface ListedDefinition {
  /** "marginReturn:marginReturn" */
  id: string;
  name: string;
  modleVersion: string;
  /** By this the picture of the definition is asked for. */
  version: string;
}

/** What moves a work item on. `param` names the operation and, where the user chose them, the receivers. */
type Moving = [request: OperationRequest, data: OperationResult];
type Nothing = [request: Addressed, data: null];
/** With what pages of the process tell each other. */
type InContext = Addressed & { context: object };
type SetAttributes = [request: Addressed & { attributes: Record<string, unknown> }, data: null];

/** "admin" counts only for those who hold `agentManage`; everybody else sees and hands over the own work. */
export interface AgentQuery {
  adminFlag: 'admin' | 'self';
  messageFlag?: 'true';
  /** `searchCondition` is a value of `workListQuery`, `retrieveContent` the text looked for. */
  conditions: Partial<
    Record<'retrieveContent' | 'searchCondition' | 'taskExecutor' | 'agentUser' | 'agentUserName', string>
  >;
  param: PageQuery & { total: 0 };
}

export interface EngineCalls {
  initWorkSpace: [Addressed, WorkItem];
  createflow: [
    { taskGuideContextId: 'TRSystem'; context: object; param: { procDefId: string } },
    { contextId: ContextId }[],
  ];
  getProdefList: [{ defId: string; page: number; pageSize: number }, Rows<ListedDefinition> & PageOf];
  getRunningProcessList: [{ param: PageQuery }, Rows<ListedProcess> | null];
  /** The number or the id of the process. Answers with `code` and `msg`. */
  unLockProcess: [{ processInstId: string }, null];
  setProcInstAttrs: SetAttributes;

  queryOpinion: [Addressed, FlowOpinion];
  saveOpinion: [InContext & { param: { flowOpinion: FlowOpinion } }, FlowOpinion];
  queryOperStationOpinionList: [
    InContext & { param: { operStation: string; workItemId?: string } },
    { opinionEntityList: FlowOpinion[] },
  ];
  /** All opinions of the process without `actDefId`, the oldest first. */
  queryOpinionListByProcIdAndActDefId: [{ procInstId: string; actDefId?: string }, FlowOpinion[]];
  queryUntreadList: [Addressed, SentBack[]];
  /** What was asked from a work item or, where it is a question itself, that one. */
  seekOpinionList: [
    { data: Addressed & { participant: string; operFlag: 'readOnly' } },
    { result: { opinionVos: { csList: Consultation[] }[] } },
  ];
  /** Asks colleagues for their opinion: each gets a work item of their own, and this one stays where it is. */
  saveOpinionList: [Addressed & { param: { userId: string; question: string } }, OperationResult];
  submitOpinionSend: [Addressed & { param: { userId: string; question: string } }, OperationResult];

  submit: Moving;
  submitBranch: Moving;
  /** Where the operation can lead: one of the stations is chosen. */
  selectNextParticipants: [Addressed, NextStations];
  /** The stations at which the work goes on side by side; each may get its own people, in `param.workers`. */
  selectParallelNextParticipants: [Addressed, NextStations];
  abort: Moving;
  putBack: Moving;
  /** Also with the context id of a process: takes back what the user sent on last. */
  bringBack: Moving;
  suspended: Moving;
  revive: Moving;
  /** Also with the context id of a process, for those who may end all. */
  terminate: Moving;
  veto: Moving;
  submitOpinion: Moving;
  closeWorkItem: Moving;

  selectBackOper: [InContext & { param: object }, { workItemList: FormerHolder[]; backWay?: string }];
  selectJumpOperSpecial: [InContext & { param: { workItemId: string } }, { workItemList: FormerHolder[] }];
  back: [InContext & { param: { workItemId: string; opinion: string } }, OperationResult];
  backSpecial: [
    InContext & { param: { workItemId: string; opinion: string; toJmpUser: string; submitActDefId: string } },
    OperationResult,
  ];

  getQueryDataList: [{ param: PageQuery }, Rows<ListedWorkItem> | null];
  getUnClosedQueryDataList: [{ param: PageQuery }, Rows<ListedProcess> | null];
  getPassClosedProcessList: [
    PageQuery & Partial<Addressed> & { isQueryAbort?: boolean },
    { page: Rows<ListedProcess> } | null,
  ];
  /** The steps of a process, the oldest first, by the context id of the process or of one of its work items. */
  unClosedWorkGetItemDataList: [Addressed, ProcessStep[]];

  getWorkItemAttrs: [Addressed, Attributes];
  setWorkItemAttrs: SetAttributes;
  /** When the steps before this one were done, the last one first. */
  getAllCommitTime: [Addressed, string[]];
  completeBusinessUnit: Nothing;
  startBusinessUnit: Nothing;
  getActivityDefExtAttrs: [{ actDefId: string; procModelId: string }, { name: string; value: string }[]];
  getChildrens: [{ parentId: string; conditions: string }, { id: string; name: string; leaf: boolean }[]];

  getQueryDataListForAgent: [AgentQuery, Rows<AgentWorkItem> | null];
  setAgent: [{ multipleSelection: { id: string }[]; proxyUserId: string }, null];
  /** What agents hold for others. */
  getAgentWorkList: [AgentQuery, Rows<AgentWorkItem> | null];
  takeBackAgent: [{ multipleSelection: { id: string }[] }, null];
  workagentQuery: [AgentQuery, Rows<ListedAgency> | null];
  workagentSave: [Omit<Agency, 'id'> & { id?: string }, ListedAgency];
  workAgentDelete: [{ multipleSelection: { id: string }[] }, null];
  workagentUpdate: [object, null];
}

interface PageOf {
  page: number;
  pageSize: number;
}
