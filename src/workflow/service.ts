/**
 * The calls of the workflow engine. They resolve with its reply and reject when there is none, so that silence is never
 * taken for success. Whether a reply is a success, its caller decides: `isDone`.
 */
import { post, RequestFailure, STAYS, strictRequest } from '@/core/request';
import { type EngineCall, enginePaths } from './paths';
import type {
  Attributes,
  ContextId,
  EngineReply,
  Operation,
  OperationRequest,
  OperationResult,
  WorkItem,
} from './records';

/** A page of a work list, as it is asked for. */
export interface WorkListQuery {
  currentPage: number;
  pageSize: number;
  conditions: Readonly<Record<string, unknown>>;
}

export interface RowsOfWork<R = WorkListRow> {
  dataArray: R[];
  count: number;
}

export interface WorkListRow {
  contextId: ContextId;
  id: string;
  name: string;
  [field: string]: unknown;
}

export interface Opinion {
  agree?: string;
  opinion?: string;
  workDate?: string;
  parameters?: { agreeName?: string };
  [field: string]: unknown;
}

/** A work item that one may send the task back to, with its holder. */
export interface ReturnTarget {
  id: string;
  name: string;
  actDefId: string;
  participantId: string;
  parameters: { participantName?: string; stateName?: string; participantGroupId?: string };
}

type At = { taskGuideContextId: ContextId };
type Operate = [OperationRequest, OperationResult];
type Work = [{ param: WorkListQuery }, RowsOfWork];
type Returning = At & { context: object; param: object };

/** What each call takes and what its reply holds as `data`; the others are passed through. */
interface Known {
  initWorkSpace: [At, WorkItem];
  createflow: [
    At & { context: Record<string, unknown>; param: { procDefId: string; [more: string]: unknown } },
    WorkListRow[],
  ];
  setProcInstAttrs: [At & { attributes: Record<string, unknown> }, unknown];
  setWorkItemAttrs: [At & { attributes: Record<string, unknown> }, unknown];
  getWorkItemAttrs: [At, Attributes];
  getAllCommitTime: [At, string[]];
  completeBusinessUnit: [At, unknown];
  startBusinessUnit: [At, unknown];
  queryOpinion: [At, Opinion];
  saveOpinion: [At & { context: object; param: { flowOpinion: Opinion } }, unknown];
  submit: Operate;
  submitBranch: Operate;
  abort: Operate;
  putBack: Operate;
  bringBack: Operate;
  suspended: Operate;
  revive: Operate;
  terminate: Operate;
  veto: Operate;
  submitOpinion: Operate;
  closeWorkItem: Operate;
  selectBackOper: [Returning, { workItemList?: ReturnTarget[]; backWay?: string }];
  selectJumpOperSpecial: [Returning, { workItemList?: ReturnTarget[] }];
  back: [Returning, OperationResult];
  backSpecial: [Returning, OperationResult];
  getQueryDataList: Work;
  getUnClosedQueryDataList: Work;
  getPassClosedProcessList: [WorkListQuery & At & { isQueryAbort?: boolean }, { page: RowsOfWork }];
  unLockProcess: [{ processInstId: string }, unknown];
}

export type BodyOf<K extends EngineCall> = K extends keyof Known ? Known[K][0] : object;
export type ReplyOf<K extends EngineCall> = EngineReply<K extends keyof Known ? Known[K][1] : unknown>;

/** Screens stay where they are: whoever has typed an opinion must not lose it to an exception page. */
export async function callEngine<K extends EngineCall>(name: K, body: BodyOf<K>): Promise<ReplyOf<K>> {
  const below = name === 'submitBranch' ? `/${encodeURIComponent((body as OperationRequest).taskGuideContextId)}` : '';
  const reply = await strictRequest<ReplyOf<K>>(enginePaths[name] + below, { ...STAYS, method: 'POST', body });
  if (!reply) throw new RequestFailure('refused');
  return reply;
}

/** Several replies carry no code when the step was done. A notice in place of a result isn't one. */
export const isDone = ({ code }: EngineReply): boolean => code === undefined || code === null || code === 'success';

/** Why a step was not done, in the engine's words. */
export const reasonOf = ({ msg, message }: EngineReply): string => msg || message || '';

/** The conditions that the work lists offer, and what else the engine tells at the start. */
export const initParams = (): Promise<EngineReply<WorkListParams>> =>
  strictRequest(`/api/taskGuide/param/initParams/taskguide/?_time=${Date.now()}`, STAYS);

export interface WorkListParams {
  workListQuery?: { value: string; label: string }[];
  otherParamData?: unknown;
}

/** An operation that names an address instead of an effect. */
export const callConfigured = (path: string, taskGuideData: WorkItem, operation: Operation): Promise<EngineReply> =>
  strictRequest(path, { ...STAYS, method: 'POST', body: { taskGuideData, operation } });

/** Hands the open work of one participant to another. Whoever asks must know whether it was done. */
export async function flowUpdateParticipant(change: {
  oldParty: string;
  newParty: string;
  param: unknown;
}): Promise<true> {
  const parties = `oldParty=${encodeURIComponent(change.oldParty)}&newParty=${encodeURIComponent(change.newParty)}`;
  const options = { ...STAYS, method: 'POST', body: change.param } as const;
  const reply = await strictRequest<EngineReply>(`${enginePaths.workagentUpdate}?${parties}`, options);
  if (!isDone(reply)) throw new RequestFailure('refused', { said: reasonOf(reply) });
  return true;
}

export const getUserNamesByUserIds = (body: object) =>
  post<EngineReply<string[]>>('/api/rbac/userManagerList/getUserNamesByUserIds', { body });
