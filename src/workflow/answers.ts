/**
 * The fields that every installation's workflow engine sends, by call. What `calls.ts` knows besides is the local engine's:
 * screens show it where it is there, and do without it. Journeys run on answers that are cut down to this table.
 */
import type { EngineCalls } from './calls';
import type { EngineCall } from './paths';

/** `true` stands for all that there is. Rows are described once. */
export type Fields<T = unknown> =
  true | (T extends readonly (infer Row)[] ? Fields<Row> : { readonly [K in keyof T]?: Fields<NonNullable<T[K]>> });

/**
 * The fields of a process wherever one is listed or nested. `as const` is needed here and below:
 * without it each `true` would widen to boolean, which `Fields` doesn't accept.
 */
const process = {
  id: true,
  contextId: true,
  name: true,
  creator: { name: true },
  createdTimeStr: true,
  parameters: { stateName: true },
  attributes: true,
} as const;

/**
 * Nests the whole `process` table, so a field added there is also expected in every work item that
 * is built on this one.
 */
const workItem = {
  contextId: true,
  id: true,
  name: true,
  state: true,
  actDefId: true,
  processDefinitionId: true,
  processInstId: true,
  participantId: true,
  parameters: { participantName: true, participantGroupId: true },
  processInstanceEntity: process,
} as const;

/**
 * Describes one unit. `initWorkSpace` uses it for its own units and for the associated ones, so
 * both must carry the same fields.
 */
const unit = {
  contextId: true,
  name: true,
  currentState: true,
  applicationDefinitionId: true,
  applicationDefinitionEntity: true,
  attributes: true,
} as const;

/**
 * The process is called `processInstanceId` here but `processInstId` in a work item; the two
 * spellings must not be evened out, since the keys follow the answers.
 */
const operation = {
  contextId: true,
  id: true,
  name: true,
  description: true,
  state: true,
  applicationDefinitionId: true,
  applicationDefinitionEntity: true,
  processDefinitionId: true,
  processInstanceId: true,
  attributes: true,
} as const;

/**
 * What the calls that move or close work answer with, unless they have more to tell.
 */
const result = { message: true, messageList: true } as const;
/**
 * Used by `terminate` and `veto`, whose answers also name a work item.
 */
const stopped = { ...result, workItemId: true } as const;

/**
 * One entry of the lists from which a target is chosen when work is sent back or jumps. Both calls
 * share it.
 */
const formerHolder = {
  id: true,
  name: true,
  actDefId: true,
  participantId: true,
  parameters: { participantName: true, stateName: true, participantGroupId: true },
} as const;

/**
 * Shared by the tasks that can be handed over and those already with agents. The process appears
 * as `procId` and `flowName` on the row itself, not as a nested entity. Each call adds its own
 * `parameters`.
 */
const handable = {
  id: true,
  procId: true,
  flowName: true,
  name: true,
  procCreateTime: true,
} as const;

/**
 * The mapped type demands an entry for every `EngineCall`, so a new call doesn't compile until its
 * fields are listed here. Spreads are shallow: a `parameters` written after one replaces the
 * spread one whole. In `getRunningProcessList` that leaves `creatorName` and `groupName` and drops
 * the `stateName` of `process`, so whatever should stay must be written again. A list is described
 * by one row, as with `dataArray: workItem`.
 */
export const answerFields: { readonly [K in EngineCall]: Fields<NonNullable<EngineCalls[K][1]>> } = {
  initWorkSpace: {
    ...workItem,
    processDefinitionEntity: { packageId: true, attributes: true },
    activityDefinitionEntity: { name: true, attributes: true },
    businessUnitEntitys: unit,
    associatedUnitEntitys: unit,
    operationEntitys: operation,
  },
  createflow: { contextId: true },
  getProdefList: true,
  getRunningProcessList: {
    dataArray: { ...process, parameters: { creatorName: true, groupName: true } },
    count: true,
  },
  unLockProcess: true,
  setProcInstAttrs: true,

  queryOpinion: true,
  saveOpinion: true,
  queryOperStationOpinionList: true,
  queryOpinionListByProcIdAndActDefId: true,
  queryUntreadList: { untreadOperatorId: true, targetOperatorId: true, workDate: true, advice: true },
  seekOpinionList: {
    result: { opinionVos: { csList: { question: true, answer: true, answerDate: true, parameters: true } } },
  },
  saveOpinionList: result,
  submitOpinionSend: result,

  submit: result,
  submitBranch: result,
  selectNextParticipants: true,
  selectParallelNextParticipants: true,
  abort: result,
  putBack: result,
  bringBack: result,
  suspended: result,
  revive: result,
  terminate: stopped,
  veto: stopped,
  submitOpinion: result,
  closeWorkItem: result,

  selectBackOper: { workItemList: formerHolder, backWay: true },
  selectJumpOperSpecial: { workItemList: formerHolder },
  back: result,
  backSpecial: result,

  getQueryDataList: { dataArray: workItem, count: true },
  getUnClosedQueryDataList: { dataArray: process, count: true },
  getPassClosedProcessList: { page: { dataArray: process, count: true } },
  unClosedWorkGetItemDataList: {
    ...workItem,
    parameters: { stateName: true, participantName: true },
    createTimeStr: true,
    endTime: true,
    masterUserNames: true,
  },

  getWorkItemAttrs: true,
  setWorkItemAttrs: true,
  getAllCommitTime: true,
  completeBusinessUnit: true,
  startBusinessUnit: true,
  getActivityDefExtAttrs: true,
  getChildrens: true,

  getQueryDataListForAgent: {
    dataArray: {
      ...handable,
      custName: true,
      participantId: true,
      parameters: { stateName: true, creatorName: true },
    },
    count: true,
  },
  setAgent: true,
  getAgentWorkList: {
    dataArray: {
      ...handable,
      masterUserNames: true,
      parameters: { stateName: true, creatorName: true, participantName: true },
    },
    count: true,
  },
  takeBackAgent: true,
  workagentQuery: true,
  workagentSave: true,
  workAgentDelete: true,
  workagentUpdate: true,
};
