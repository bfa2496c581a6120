/** What the engine does for each of its calls. */
import { recordsOf } from '@backend/server/access';
import { isRecord } from '@backend/server/calls';
import { namesOthers } from '@backend/server/customers';
import { idsIn } from '@/core/values';
import type { EngineCalls } from '@/workflow/calls';
import { engineTexts, taskguideConstants, workflowRights } from '@/workflow/constants';
import type { EngineCall } from '@/workflow/paths';
import type { OperationRequest, OperationResult } from '@/workflow/records';
import * as agents from './agents';
import { itemContext, readContext } from './contexts';
import type { OperationOfStation, Station } from './definition';
import { definitionId, definitions, findDefinition, receiving, stationId, stationOf } from './definitions';
import { describeItem, operationsOf } from './describe';
import * as engine from './engine';
import { EngineFailure, tooLate } from './failure';
import * as lists from './lists';
import { callsOf } from './operations';
import { ask, consultationsOf, opinionAt, opinionsOf, returnsOf, saveOpinion } from './opinions';
import { type Acting, groupOf, nameOf } from './people';
import { findProcess, isFor, isOpen, itemsOf, type Process, type WorkItem, workItems } from './records';
import * as returns from './returns';
import { mayTell, seenItem, seenProcess } from './sight';

/**
 * What a client sends, so nothing is known of its values: handlers narrow them with `text`,
 * `isRecord`, `paramOf` or `selected` before they use them as a string, record or list.
 */
type Body = Record<string, unknown>;
/**
 * Goes over every `EngineCall`, so a call without a handler, or one that answers with another type
 * than `EngineCalls` states, doesn't compile.
 */
type Handlers = { [K in EngineCall]: (acting: Acting, body: Body, query: URLSearchParams) => EngineCalls[K][1] };

/**
 * Doesn't convert: a number such as 7 becomes an empty string, not '7'.
 */
const text = (value: unknown): string => (typeof value === 'string' ? value : '');
const paramOf = ({ param }: Body): Body => (isRecord(param) ? param : {});
/**
 * Takes rows as well as bare ids: [{ id: 'a' }, 'b'] gives ['a', 'b']. An entry without a usable
 * id stays in the list as an empty string; anything but an array gives an empty list.
 */
const selected = ({ multipleSelection }: Body): string[] =>
  Array.isArray(multipleSelection) ? multipleSelection.map((one) => text(isRecord(one) ? one.id : one)) : [];

/**
 * Handlers stay thin: they find out what is meant and whether the user may do it, then leave the
 * work to the engine, `returns`, `lists`, `agents` or opinions. What is only read goes through
 * `seenItem` or `seenProcess`, what a button does through `pressed`. Refusals are thrown as
 * `EngineFailure`. `stops` and `changes` are called while this object is being built, so they have
 * to remain function declarations; as constants further down they wouldn't exist yet.
 */
export const handlers: Handlers = {
  // Only a running context opens the item through the engine; any other just looks it up within
  // the user's sight. The same flag goes on to `describeItem`, so that the description fits the
  // way it was opened.
  initWorkSpace(acting, body) {
    const context = contextIn(body);
    const item = context.isRunning ? engine.openAnew(acting, context.id) : seenItem(acting, context.id);
    return describeItem(acting, item, context.isRunning);
  },
  // The engine may start items that aren't for the user. Only the user's own come back, so the
  // answer can be empty although the process has begun.
  createflow(acting, body) {
    const started = engine.start(acting, text(paramOf(body).procDefId), isRecord(body.context) ? body.context : {});
    return lists.rowsOf(
      acting,
      started.filter((item) => isFor(item, acting.user.id)),
      true,
    );
  },
  getProdefList(_, { defId, page, pageSize }) {
    // Id and name are searched as one string, so a piece of either will do, and a missing `defId`
    // finds all.
    const found = [...definitions.values()].filter(({ key, name }) =>
      `${definitionId(key)} ${name}`.includes(text(defId)),
    );
    const rows = found.map(({ key, name }) => ({ id: definitionId(key), name, modleVersion: '1', version: key }));
    // A missing, zero or unreadable page counts as 1, and such a size as 10. Page 3 of size 10 is
    // `slice(20, 30)`; past the end the rows are empty, while `count` still tells how many were
    // found.
    const [current, size] = [Number(page) || 1, Number(pageSize) || 10];
    return {
      dataArray: rows.slice((current - 1) * size, current * size),
      count: rows.length,
      page: current,
      pageSize: size,
    };
  },
  getRunningProcessList(acting, body) {
    demand(acting, workflowRights.terminate);
    return lists.listProcesses(acting, paramOf(body), isOpen);
  },
  // The right is demanded before the process is looked up, so others don't learn from the answer
  // whether a number exists. The id is trimmed, as it may have been typed or pasted.
  unLockProcess(acting, { processInstId }) {
    demand(acting, workflowRights.unlock);
    const process = findProcess(acting.store, text(processInstId).trim());
    if (!process) throw new EngineFailure('没有找到该流程，请检查流程编号');
    engine.unlock(acting, process);
    return null;
  },
  // All checks come before the one write at the end, so a refused call leaves no attribute
  // changed. Partners have one check more than staff: the attributes mustn't name other customers.
  setProcInstAttrs(acting, body) {
    const item = held(acting, body);
    const attributes = isRecord(body.attributes) ? body.attributes : {};
    if (acting.user.isPartner && namesOthers(acting.store, acting.user.id, attributes)) {
      throw new EngineFailure('对不起，您无权进行此操作。');
    }
    // Both conditions have to hold for the attributes as a whole: one that fails refuses the
    // others with it.
    if (
      !mayTell(acting, item.processId, Object.keys(attributes)) ||
      !engine.namesSame(acting.store, item.processId, attributes)
    ) {
      throw new EngineFailure('对不起，您无权进行此操作。');
    }
    engine.setAttributes(acting.store, item.processId, attributes);
    return null;
  },

  queryOpinion: (acting, body) => opinionAt(acting, seenItem(acting, contextIn(body).id), contextIn(body)),
  saveOpinion(acting, body) {
    const { flowOpinion } = paramOf(body);
    const context = running(body);
    const item = workItems.find(acting.store, context.id);
    if (!item || !isRecord(flowOpinion)) throw tooLate();
    return saveOpinion(acting, item, context, flowOpinion);
  },
  // Opinions are matched by the name of the step in their parameters, whereas
  // `queryOpinionListByProcIdAndActDefId` goes by its id and returns all if none is given.
  queryOperStationOpinionList(acting, body) {
    const wanted = text(paramOf(body).operStation);
    const all = opinionsOf(acting, processIn(acting, body));
    return { opinionEntityList: all.filter(({ parameters }) => parameters.activityName === wanted) };
  },
  queryOpinionListByProcIdAndActDefId(acting, { procInstId, actDefId }) {
    const all = opinionsOf(acting, seenProcess(acting, text(procInstId)));
    return all.filter((one) => !actDefId || one.actDefId === actDefId);
  },
  queryUntreadList: (acting, body) => returnsOf(acting, processIn(acting, body).id),
  // Here the context id lies inside `data` and not at the top of the body. Without consultations
  // `opinionVos` is empty, rather than holding one group with an empty `csList`.
  seekOpinionList(acting, { data }) {
    const csList = consultationsOf(acting, seenItem(acting, contextIn(isRecord(data) ? data : {}).id));
    return { result: { opinionVos: csList.length ? [{ csList }] : [] } };
  },
  saveOpinionList: question,
  submitOpinionSend: question,

  submit: send,
  submitBranch: send,
  selectNextParticipants: (acting, body) => nextStations(acting, body, false),
  selectParallelNextParticipants: (acting, body) => nextStations(acting, body, true),
  abort: stops('aborted', 'abort'),
  veto: stops('vetoed', 'veto'),
  // Two ways lead here. A context of kind 'P' names a whole process, which takes the right to
  // terminate; any other is a step, where the station itself must offer the button, as `stops`
  // checks.
  terminate(acting, body) {
    const { kind, id } = contextIn(body);
    if (kind !== 'P') return stops('terminated', 'terminate')(acting, body);
    demand(acting, workflowRights.terminate);
    return resultOf('终止', engine.terminate(acting, seenProcess(acting, id)));
  },
  putBack: changes('putBack', '放回', engine.putBack),
  suspended: changes('suspended', '挂起', (acting, item) => engine.suspend(acting, item, true)),
  revive: changes('revive', '恢复', (acting, item) => engine.suspend(acting, item, false)),
  // Goes by the process and not through `pressed`, which would demand an open item that is for the
  // user: whoever recalls a step has usually passed it on already.
  bringBack: (acting, body) => resultOf('追回', returns.recall(acting, processIn(acting, body))),
  submitOpinion(acting, body) {
    const { item, operation } = pressed(acting, body, 'submitOpinion');
    return resultOf(operation.name, engine.close(acting, item, operation.id));
  },
  closeWorkItem(acting, body) {
    const { item, operation } = pressed(acting, body, 'closeWorkItem');
    return resultOf(operation.name, engine.close(acting, item, operation.id));
  },

  // Sending back takes up to three calls. This one lists the items to return to,
  // `selectJumpOperSpecial` lists where the process may go on after the chosen one, and `back` or
  // `backSpecial` carries it out.
  selectBackOper(acting, body) {
    const { item, operation } = pressed(acting, body, 'selectBackOper');
    const workItemList = lists.rowsOf(acting, returns.returnTargets(acting, item));
    return { workItemList, backWay: operation.attributes?.backWay };
  },
  // The chosen item is looked up among the return targets again, as the client may name any id.
  selectJumpOperSpecial(acting, body) {
    const { item } = pressed(acting, body, 'selectJumpOperSpecial');
    const target = returns.returnTargets(acting, item).find(({ id }) => id === paramOf(body).workItemId);
    if (!target) throw new EngineFailure('所选的退档人员不在可选范围内');
    return { workItemList: lists.rowsOf(acting, returns.jumpTargets(acting, item, target)) };
  },
  back(acting, body) {
    const { item } = pressed(acting, body, 'back');
    const { workItemId, opinion } = paramOf(body);
    return resultOf('退回', returns.sendBack(acting, item, { to: text(workItemId), advice: text(opinion) }));
  },
  // Unlike `back`, this also hands over `then`: the user and the step to which the process goes
  // once the returned item is done.
  backSpecial(acting, body) {
    const { item } = pressed(acting, body, 'backSpecial');
    const { workItemId, opinion, toJmpUser, submitActDefId } = paramOf(body);
    const then = { userId: text(toJmpUser), actDefId: text(submitActDefId) };
    return resultOf('退回', returns.sendBack(acting, item, { to: text(workItemId), advice: text(opinion), then }));
  },

  getQueryDataList: (acting, body) => lists.toDo(acting, paramOf(body)),
  getUnClosedQueryDataList: (acting, body) => lists.passed(acting, paramOf(body), true),
  // The filters are at the top of the body here, not in `param` as for the two lists above, and
  // the page is wrapped once more.
  getPassClosedProcessList(acting, body) {
    const page = lists.passed(acting, body, false);
    return page && { page };
  },
  unClosedWorkGetItemDataList: (acting, body) => lists.progressOf(acting, processIn(acting, body)),

  getWorkItemAttrs: (acting, body) => seenItem(acting, contextIn(body).id).attributes,
  setWorkItemAttrs(acting, body) {
    const item = held(acting, body);
    engine.setItemAttributes(acting.store, item, isRecord(body.attributes) ? body.attributes : {});
    return null;
  },
  // The end times of the items listed before this one, the last first. If three precede it and the
  // second is still open, the answer is the time of the third, then of the first. The item belongs
  // to the same process, so `findIndex` finds it; with -1 the slice would wrongly run to the last
  // but one.
  getAllCommitTime(acting, body) {
    const { id, processId } = seenItem(acting, contextIn(body).id);
    const items = itemsOf(acting.store, processId);
    const before = items.slice(
      0,
      items.findIndex((one) => one.id === id),
    );
    return before.flatMap(({ endedAt }) => endedAt ?? []).reverse();
  },
  completeBusinessUnit: (acting, body) => markUnit(acting, body, true),
  startBusinessUnit: (acting, body) => markUnit(acting, body, false),
  // A copy station gets OutputType 'None' unless its own attributes, spread later, say otherwise.
  // An unknown model or step gives an empty list, not a failure.
  getActivityDefExtAttrs(_, { actDefId, procModelId }) {
    const { key = '', stations = [] } = findDefinition(text(procModelId)) ?? {};
    const station = stations.find(({ act }) => stationId(key, act) === actDefId);
    const attributes = { ...(station?.copy && { OutputType: 'None' }), ...station?.attributes };
    return Object.entries(attributes).map(([name, value]) => ({ name, value }));
  },
  // One level of the tree for each call; groups without a parent are found when no `parentId` is
  // sent. Invalid groups are dropped first, so a group whose children are all invalid counts as a
  // leaf.
  getChildrens({ store }, { parentId }) {
    const groups = recordsOf(store, 'sys_organization').filter(({ valid }) => valid !== '0');
    const isLeaf = (id: string) => !groups.some((one) => one.parentId === id);
    return groups
      .filter((one) => (one.parentId ?? '') === text(parentId))
      .map(({ id, organizationName }) => ({ id, name: organizationName, leaf: isLeaf(id) }));
  },

  getQueryDataListForAgent: agents.handable,
  getAgentWorkList: agents.handedOver,
  setAgent(acting, body) {
    agents.setAgent(acting, selected(body), text(body.proxyUserId));
    return null;
  },
  takeBackAgent(acting, body) {
    agents.takeBack(acting, selected(body));
    return null;
  },
  workagentQuery: agents.listAgencies,
  workagentSave: agents.saveAgency,
  workAgentDelete(acting, body) {
    agents.removeAgencies(acting, selected(body));
    return null;
  },
  // The parties come from the query and the customers from the body. Without a list of customers
  // `undefined` is passed on, which isn't the same as an empty list.
  workagentUpdate(acting, { custIds }, query) {
    const customers = Array.isArray(custIds) ? custIds.map(String) : undefined;
    agents.handOver(acting, query.get('oldParty') ?? '', query.get('newParty') ?? '', customers);
    return null;
  },
};

function demand({ user }: Acting, right: string): void {
  if (!user.may(right)) throw new EngineFailure('对不起，您无权进行此操作。');
}

/**
 * An id that can't be read ends the call here, so the callers needn't deal with a missing context.
 */
function contextIn({ taskGuideContextId }: Body) {
  const context = readContext(text(taskGuideContextId));
  if (!context) throw new EngineFailure('任务编号有误');
  return context;
}

/** What is only looked at is never changed. */
function running(body: Body) {
  const context = contextIn(body);
  if (!context.isRunning) throw tooLate('该任务只能查看');
  return context;
}

/** The work item that the user works on. */
function held(acting: Acting, body: Body): WorkItem {
  // The order decides what the user reads: if the process is over, that is said before the general
  // `tooLate`. Copies skip that first check, so they can still be held after the process has
  // ended. Then the item has to be open and for this user.
  const item = workItems.find(acting.store, running(body).id);
  if (item && item.kind !== 'copy' && !isOpen(engine.processOf(acting, item))) {
    throw new EngineFailure('该流程已结束', engineTexts.ended);
  }
  if (!item || !isOpen(item) || !isFor(item, acting.user.id)) throw tooLate();
  return engine.open(acting, item.id);
}

/** By the context id of the process, or of anything in it. */
function processIn(acting: Acting, body: Body): Process {
  // With the context of an item both are checked: the item has to be in the user's sight, and then
  // its process.
  const { kind, id } = contextIn(body);
  return seenProcess(acting, kind === 'P' ? id : seenItem(acting, id).processId);
}

/** The work item and the operation that the user has pressed there, if this call belongs to it. */
function pressed(acting: Acting, body: Body, call: EngineCall): { item: WorkItem; operation: OperationOfStation } {
  // The button comes from the context id: `partId` has to name an operation that the station
  // offers for this item, and `call` has to be among the calls of that operation. So the id of one
  // button can't be used to make the call of another. A suspended item lets only 'revive' through.
  const item = held(acting, body);
  const { partId } = contextIn(body);
  const station = stationOf(engine.processOf(acting, item).key, item.act);
  const operation = operationsOf(item, station).find((one) => one.id === partId && callsOf(one).includes(call));
  if (!operation) throw tooLate('该岗位没有此操作');
  if (isSuspended(item) && call !== 'revive') throw tooLate('该任务已挂起，请先恢复');
  return { item, operation };
}

const isSuspended = ({ state }: WorkItem) => state === taskguideConstants.STATE_SUSPENDED;

/**
 * Serves 'submit' and 'submitBranch' alike, and checks both against the calls of the operation as
 * 'submit'.
 */
function send(acting: Acting, body: Body): OperationResult {
  const { item, operation } = pressed(acting, body, 'submit');
  const param = paramOf(body) as OperationRequest['param'];
  return resultOf(operation.name, engine.submit(acting, item, param, operation));
}

/**
 * Also the handler of two calls, with 'saveOpinionList' as the one that the operation must have.
 */
function question(acting: Acting, body: Body): OperationResult {
  const { item, operation } = pressed(acting, body, 'saveOpinionList');
  const param = paramOf(body);
  return resultOf(operation.name, ask(acting, item, idsIn(param.userId), text(param.question)));
}

/**
 * Returns a handler, with `outcome` for the engine and `call` for the check of the button. The
 * operation goes along to `engine.stop`, and its name into the message.
 */
function stops(outcome: engine.Stop, call: EngineCall) {
  return (acting: Acting, body: Body): OperationResult => {
    const { item, operation } = pressed(acting, body, call);
    return resultOf(operation.name, engine.stop(acting, item, outcome, operation));
  };
}

/**
 * For changes that lead to no further step, hence the empty `steps`. The message takes the fixed
 * `name`, not that of the operation.
 */
function changes(call: EngineCall, name: string, change: (acting: Acting, item: WorkItem) => WorkItem) {
  return (acting: Acting, body: Body): OperationResult =>
    resultOf(name, { item: change(acting, pressed(acting, body, call).item), steps: [] });
}

const resultOf = (operation: string, { item, steps }: engine.Moved): OperationResult => ({
  message: `${operation}成功`,
  messageList: steps,
  workItemId: itemContext(item, false),
});

/**
 * Tells the client where an operation can lead and who can receive it there. Normally each way is
 * a branch: one to two stations A and B is named 'A、B' and lists no participants, as these are
 * given only where a single station receives. A way without a station is named '流程结束'.
 * `submitFlag` is true if `straightTo` finds a step to go to directly.
 */
function nextStations(acting: Acting, body: Body, isParallel: boolean): EngineCalls['selectNextParticipants'][1] {
  const { store } = acting;
  const { item, operation } = pressed(acting, body, 'selectNextParticipants');
  const process = engine.processOf(acting, item);
  const { key } = process;
  const ways = engine.waysOn(acting, process, item, operation.id);
  const branchOf = (id: string, stations: readonly Station[]) => ({
    id,
    toActivityDefinitionName: stations.map(({ name }) => name).join('、') || '流程结束',
    participants: (stations.length === 1 ? stations : []).flatMap((station) =>
      engine.receiversOf(acting, process, station, operation).map((userId) => ({
        id: userId,
        name: nameOf(store, userId),
        parameters: { groupName: groupOf(store, userId).name },
      })),
    ),
  });
  // For a parallel choice only the first way counts, and each of its stations becomes a branch
  // with participants of its own. Without any way, 'end' stands in for it.
  const [first] = ways;
  return {
    submitFlag: Boolean(engine.straightTo(acting, process, item)),
    branches: isParallel
      ? receiving(key, first ?? { to: 'end' }).map((station) => branchOf(stationId(key, station.act), [station]))
      : ways.map((way) => branchOf(engine.branchId(key, way), receiving(key, way))),
  };
}

/**
 * Here `partId` names a unit of the item and not an operation, so `pressed` doesn't fit, and the
 * check for suspended items has to be made again.
 */
function markUnit(acting: Acting, body: Body, isDone: boolean): null {
  const item = held(acting, body);
  const { partId = '' } = contextIn(body);
  if (isSuspended(item)) throw tooLate('该任务已挂起，请先恢复');
  engine.markUnit(acting, item, partId, isDone);
  return null;
}
