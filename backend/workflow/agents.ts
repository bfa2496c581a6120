/**
 * People who do the work of others: single items are handed over, or whatever arrives in a period. Everybody hands over
 * the own work; that of others takes the permission for it.
 */
import { isRecord } from '@backend/server/calls';
import { mayChangeCustomer } from '@backend/server/customerRights';
import { newId, timeText } from '@backend/store/store';
import { mapValues } from 'lodash-es';
import type { Agency as Given, ListedAgency, Rows } from '@/workflow/calls';
import { taskguideConstants as words, workflowRights } from '@/workflow/constants';
import { findDefinition, stationOf } from './definitions';
import type { DescribedItem } from './describe';
import { EngineFailure } from './failure';
import { moveTasks, passOnLeft } from './handovers';
import { pageOf, rowsOf } from './lists';
import { type Acting, isColleague, isOfOperations, mayStandIn, nameOf } from './people';
import { type Agency, agencies, isFor, isOpen, processes, type Taker, type WorkItem, workItems } from './records';

type Query = Record<string, unknown>;
const text = (value: unknown) => (typeof value === 'string' ? value.trim() : '');
const record = (value: unknown): Query => (isRecord(value) ? value : {});

/** What the search of the work lists offers, and the field of the rows that each condition looks into. */
export const CONDITIONS = [
  { value: 'procId', label: '流程编号' },
  { value: 'flowName', label: '流程名称' },
  { value: 'custName', label: '客户名称' },
  { value: 'name', label: '当前处理' },
  { value: 'creatorName', label: '发起人' },
] as const;

const mayAll = ({ user }: Acting) => user.may(workflowRights.agents);

/** Open work that can be handed over. */
export function handable(acting: Acting, query: Query): Rows<DescribedItem> | null {
  const sees = query.adminFlag === 'admin' && mayAll(acting);
  return search(acting, query, (item) => sees || isFor(item, acting.user.id));
}

/** Open work that somebody does for somebody else. */
export function handedOver(acting: Acting, query: Query): Rows<DescribedItem> | null {
  const { user } = acting;
  const sees = query.adminFlag === 'admin' && mayAll(acting);
  return search(acting, query, ({ takers }) =>
    takers.some(({ id, standsFor }) => standsFor && (sees || id === user.id || standsFor === user.id)),
  );
}

function search(acting: Acting, query: Query, isWanted: (item: WorkItem) => boolean): Rows<DescribedItem> | null {
  const conditions = mapValues(record(query.conditions), text);
  const { retrieveContent = '', searchCondition, taskExecutor, agentUser } = conditions;
  const isSearched = (row: DescribedItem) => {
    const { creatorName } = row.parameters;
    // English pages show customers by their English names.
    const custName = `${row.custName} ${row.processInstanceEntity.attributes.custEnName ?? ''}`;
    const value = { ...row, creatorName, custName }[searchCondition as (typeof CONDITIONS)[0]['value']];
    return (
      !searchCondition ||
      String(value ?? '')
        .toLowerCase()
        .includes(retrieveContent.toLowerCase())
    );
  };
  const isBetween = ({ takers }: WorkItem) =>
    (!agentUser || takers.some(({ id }) => id === agentUser)) &&
    (!taskExecutor || takers.some(({ standsFor }) => standsFor === taskExecutor));
  const items = workItems.all(acting.store).filter((item) => item.kind === 'step' && isOpen(item));
  const rows = rowsOf(acting, items.filter(isWanted).filter(isBetween));
  return pageOf(record(query.param), rows.filter(isSearched));
}

/** Hands work items to an agent, all or none. Whoever opened one before has to find it gone. */
export function setAgent(acting: Acting, ids: readonly string[], agentId: string): void {
  const { user } = acting;
  if (!agentId) throw new EngineFailure('请选择代理人');
  if (!isColleague(acting.store, agentId)) throw new EngineFailure('所选的代理人无效');
  change(acting, ids, (item) => {
    const { holderId, takers } = item;
    if (!isFor(item, user.id) && !mayAll(acting)) throw new EngineFailure('您没有设置该任务代理人的权限');
    const holder =
      takers.find(({ id }) => id === (holderId ?? user.id)) ?? (takers.length === 1 ? takers[0] : undefined);
    if (holder?.id === agentId) throw new EngineFailure('代理人不能是当前处理人');
    const standsFor = holder?.standsFor ?? holder?.id;
    if (standsFor === agentId) return { id: agentId };
    const process = processes.find(acting.store, item.processId);
    if (process && !mayStandIn(agentId, process, stationOf(process.key, item.act))) {
      throw new EngineFailure('流程发起人不能代理审批自己发起的流程');
    }
    return { id: agentId, standsFor };
  });
}

/** The work goes back to those for whom it was done. */
export function takeBack(acting: Acting, ids: readonly string[]): void {
  const { user } = acting;
  change(acting, ids, ({ takers }) => {
    const held = takers.find(({ standsFor }) => standsFor);
    if (!held?.standsFor) throw new EngineFailure('该任务没有代理人');
    if (![held.id, held.standsFor].includes(user.id) && !mayAll(acting)) {
      throw new EngineFailure('您没有回收该任务的权限');
    }
    return { id: held.standsFor };
  });
}

function change({ store }: Acting, ids: readonly string[], taker: (item: WorkItem) => Taker): void {
  if (!ids.length) throw new EngineFailure('请勾选要代理的数据');
  store.together(() => {
    for (const id of ids) {
      const item = workItems.find(store, id);
      if (!item || !isOpen(item)) throw new EngineFailure('所选任务已被处理，请重新查询');
      const next = { takers: [taker(item)], holderId: undefined, state: words.STATE_NOTSTARTED };
      workItems.put(store, { ...item, ...next });
    }
    // Who gave it away may have left since, or lost the role.
    passOnLeft(store);
  });
}

/** Hands the open work of one person to another, all of it or what is about some customers, as far as it fits his roles. */
export function handOver(acting: Acting, from: string, to: string, customers?: readonly string[]): void {
  const { store, user } = acting;
  const mayAny = from === user.id || mayAll(acting);
  const mayThese = customers?.every((id) => mayChangeCustomer(id, user, store));
  if (!mayAny && !mayThese) throw new EngineFailure('您没有移交该用户任务的权限');
  if (!isColleague(acting.store, to)) throw new EngineFailure('所选的接收人无效');
  // Like approvals, the work of operations doesn't go with who looks after a customer.
  if (!mayAny && isOfOperations(store, from)) return;
  moveTasks(acting, { from, to, customers, isAnyStep: mayAny });
}

export function listAgencies(acting: Acting, query: Query): Rows<ListedAgency> | null {
  const { store, user } = acting;
  const sees = query.adminFlag === 'admin' && mayAll(acting);
  const { taskExecutor, agentUser } = record(query.conditions);
  const rows = agencies
    .all(store)
    .filter(({ consignorId, agentId }) => sees || [consignorId, agentId].includes(user.id))
    .filter(({ consignorId }) => !taskExecutor || consignorId === taskExecutor)
    .filter(({ agentId }) => !agentUser || agentId === agentUser);
  return pageOf(
    record(query.param),
    rows.map((agency) => listed(acting, agency)),
  );
}

export function saveAgency(acting: Acting, given: Query): ListedAgency {
  const { store, now } = acting;
  const before = agencies.find(store, text(given.id));
  if (before) refuseOthers(acting, before);
  const fields: Omit<Given, 'id'> = {
    consignorId: text(given.consignorId),
    agentId: text(given.agentId),
    startDateStr: text(given.startDateStr).slice(0, 10),
    endDateStr: text(given.endDateStr).slice(0, 10),
    cause: text(given.cause),
    procDefId: text(given.procDefId) || undefined,
    actDefId: text(given.actDefId) || undefined,
  };
  refuseOthers(acting, fields);
  if (!fields.agentId) throw new EngineFailure('请选择代理人');
  if (!isColleague(acting.store, fields.agentId) || fields.agentId === fields.consignorId) {
    throw new EngineFailure('所选的代理人无效');
  }
  const isPeriod = /^\d{4}-\d\d-\d\d$/.test(fields.startDateStr) && fields.startDateStr <= fields.endDateStr;
  if (!isPeriod) throw new EngineFailure('代理截止日不能早于代理起始日');
  if (fields.procDefId && !findDefinition(fields.procDefId)) throw new EngineFailure('所选的流程定义不存在');
  const saved = agencies.put(store, { ...fields, id: before?.id ?? newId(), modifyTimeStr: timeText(now) });
  return listed(acting, saved);
}

export function removeAgencies(acting: Acting, ids: readonly string[]): void {
  const { store } = acting;
  for (const id of ids) {
    const agency = agencies.find(store, id);
    if (agency) refuseOthers(acting, agency);
  }
  agencies.remove(store, ids);
}

/** Whose work is given away must agree, or somebody who may decide it. */
function refuseOthers(acting: Acting, { consignorId }: Pick<Agency, 'consignorId'>): void {
  if (!consignorId) throw new EngineFailure('请选择被代理人');
  if (consignorId !== acting.user.id && !mayAll(acting)) throw new EngineFailure('您没有维护该用户代理的权限');
}

function listed({ store, now }: Acting, agency: Agency): ListedAgency {
  const day = timeText(now).slice(0, 10);
  const stateName = day < agency.startDateStr ? '未生效' : day > agency.endDateStr ? '已失效' : '生效中';
  const names = { consignorName: nameOf(store, agency.consignorId), agentName: nameOf(store, agency.agentId) };
  return { ...agency, parameters: { ...names, stateName } };
}
