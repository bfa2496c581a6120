/**
 * The workflow's part of the store: the search conditions of the work lists, the opinion of the task on screen, and the
 * effects that stored operations name. An effect rejects when the engine gave no answer; what the answer says is for its
 * dispatcher to tell, except that a done operation leads to the page that shows what became of it.
 */
import { message } from '@/core/notices';
import { isInDoubt, RequestFailure, strictRequest } from '@/core/request';
import { replaceRoute } from '@/core/routing/navigation';
import { defineModel } from '@/core/store';
import type { ContextId, EngineReply, Operation, OperationRequest, OperationResult } from '../records';
import { type BodyOf, callEngine, initParams, isDone, type ReplyOf, tellReason, type WorkListParams } from '../service';

/** Effects that only ask the engine, and the call of each. */
const CALLS = {
  initWorkSpace: 'initWorkSpace',
  queryOpinion: 'queryOpinion',
  createflow: 'createflow',
  getQueryDataList: 'getQueryDataList',
  getUnClosedQueryDataList: 'getUnClosedQueryDataList',
  getPassClosedProcessList: 'getPassClosedProcessList',
  getAgentQueryList: 'getQueryDataListForAgent',
  setAgent: 'setAgent',
  getOpinonListByoperStation: 'queryOperStationOpinionList',
  seekList: 'seekOpinionList',
  selectBackOper: 'selectBackOper',
  selectJumpOperSpecial: 'selectJumpOperSpecial',
  back: 'back',
  backSpecial: 'backSpecial',
  unLockProcess: 'unLockProcess',
  getProdefList: 'getProdefList',
} as const;

type Asking = {
  [E in keyof typeof CALLS]: (body: BodyOf<(typeof CALLS)[E]>) => Promise<ReplyOf<(typeof CALLS)[E]>>;
};

type Reply = EngineReply<OperationResult>;

const isNotice = ({ code }: Reply) => code === 'CURRENTTIPS';
const isStep = (reply: Reply) => !isNotice(reply) && reply.code !== 'error';
const hasResult = (reply: Reply) => isStep(reply) && Boolean(reply.data);

/** The effects that move a work item, and when each leads to the result page. */
const OPERATIONS = {
  submit: { leads: isStep },
  submitBranch: { leads: isStep },
  /** The page shows a failure of this one, too. */
  abort: { leads: (reply: Reply) => !isNotice(reply) },
  putBack: { leads: isStep },
  bringBack: { leads: () => true },
  suspended: { leads: isStep },
  revive: { leads: () => true },
  terminate: { leads: hasResult, isAboutReply: true },
  veto: { leads: hasResult, isAboutReply: true },
  submitOpinion: { leads: isStep },
  closeWorkItem: { leads: isStep, key: 'submit' },
} satisfies Record<string, { leads: (reply: Reply) => boolean; isAboutReply?: true; key?: string }>;

type OperationEffect = keyof typeof OPERATIONS;
export const isOperationEffect = (name: string): name is OperationEffect => Object.hasOwn(OPERATIONS, name);

interface NodeOfTree {
  id: string;
  name: string;
  leaf?: boolean;
}

interface TaskguideState {
  paramTaskguide: WorkListParams;
  /** What the opinion units of the task on screen last stored: the text, or the agreement. */
  opinionValue: { opinion?: string; clearanceOpinion?: string };
  /** The children of the node that was opened last in the dialog with the tree of groups. */
  userGroupTreeChild: NodeOfTree[];
}

declare module '@/core/store' {
  interface Models {
    taskguide: {
      state: TaskguideState;
      reducers: { keep: Partial<TaskguideState> };
      effects: Asking &
        Record<OperationEffect, (request: OperationRequest) => Promise<Reply | undefined>> & {
          initParamTaskguide(): Promise<void>;
          /** Only what is given changes. */
          setOpinionValueToBackOper(value: TaskguideState['opinionValue']): Promise<void>;
          /** Rejects unless the opinion was stored: the step must not count as done without it. */
          saveOpinion(body: BodyOf<'saveOpinion'>): Promise<ReplyOf<'saveOpinion'>>;
          getChildrens(body: { parentId: string; conditions: string }): Promise<void>;
          /** What a path below the server tells of a process: its picture, or the facts of a station. */
          processMonitor(action: { url: string }): Promise<unknown>;
        };
    };
  }
}

/** What an operation sends; `more` is what its dialog has gathered. */
export const requestOf = (operation: Operation, more: object = {}): OperationRequest => ({
  taskGuideContextId: operation.contextId,
  context: operation.attributes.url === 'veto' ? { isTerminateFJ: operation.name } : {},
  param: { operationName: operation.name, userId: '', operation, ...more },
});

/** Says whether it has taken the outcome over. */
type Host = (reply: Reply) => boolean;
const hosts = new Set<Host>();

/** For screens on which a task stands among others: they stay when it is done, and show themselves what came of it. */
export function hostTasks(host: Host): () => void {
  hosts.add(host);
  return () => void hosts.delete(host);
}

/** The page that shows what became of an operation, and who has the task now. */
export function showResult(contextId: ContextId, reply: Reply, key = '', operationName?: string): void {
  if ([...hosts].some((host) => host(reply))) return;
  const params = { taskGuideContextId: key + contextId, type: reply.code ?? '', description: reply, operationName };
  replaceRoute('/taskguide/workspaceMessage', { contextId }, params);
}

const onceOf = (name: string, contextId: ContextId) => `${name} ${contextId}`;

/** Whether the operation may have been performed although its answer was lost. To send it again brings the answer. */
export const isUnanswered = ({ attributes, contextId }: Operation): boolean =>
  isInDoubt(onceOf(attributes.url ?? '', contextId));

async function operate(name: OperationEffect, request: OperationRequest): Promise<Reply | undefined> {
  const {
    leads,
    isAboutReply,
    key = name,
  }: { leads: (reply: Reply) => boolean; isAboutReply?: true; key?: string } = OPERATIONS[name];
  // Another opinion or receiver after a lost answer doesn't make it a second operation.
  const reply = await callEngine(name, request, { once: onceOf(name, request.taskGuideContextId) });
  if (leads(reply)) {
    const about = (isAboutReply && reply.data?.workItemId) || request.taskGuideContextId;
    showResult(about, reply, key, isAboutReply && (request.param.operationName ?? ''));
  } else if (name === 'submitOpinion') {
    message.warning(tellReason(reply));
    return undefined;
  }
  return reply;
}

const each = <K extends string, T>(table: Record<K, unknown>, make: (name: K) => T) =>
  Object.fromEntries((Object.keys(table) as K[]).map((name) => [name, make(name)])) as Record<K, T>;

export default defineModel('taskguide', {
  state: { paramTaskguide: {}, opinionValue: {}, userGroupTreeChild: [] },
  reducers: { keep: (state, change) => ({ ...state, ...change }) },
  effects: {
    ...(each(CALLS, (name) => (body: never) => callEngine(CALLS[name], body)) as Asking),
    ...each(OPERATIONS, (name) => (request: OperationRequest) => operate(name, request)),
    async initParamTaskguide(_, { dispatch }) {
      const { data } = await initParams();
      if (data) await dispatch({ type: 'taskguide/keep', payload: { paramTaskguide: data } });
    },
    async setOpinionValueToBackOper(value, { dispatch, own }) {
      await dispatch({ type: 'taskguide/keep', payload: { opinionValue: { ...own().opinionValue, ...value } } });
    },
    async saveOpinion(body) {
      const reply = await callEngine('saveOpinion', body);
      if (!isDone(reply)) throw new RequestFailure('refused', { said: tellReason(reply) });
      return reply;
    },
    async getChildrens(body, { dispatch }) {
      const { data } = await callEngine('getChildrens', body);
      await dispatch({ type: 'taskguide/keep', payload: { userGroupTreeChild: (data ?? []) as NodeOfTree[] } });
    },
    processMonitor: ({ url }) => strictRequest(url),
  },
});
