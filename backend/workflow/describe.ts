/** Tells the client of processes and work items. */
import { nameBeside } from '@backend/server/calls';
import type { Store } from '@backend/server/contract';
import { englishNameOf, isLinked, nameOfCustomer } from '@backend/server/customers';
import type { ListedProcess, ListedWorkItem } from '@/workflow/calls';
import { taskguideConstants as words } from '@/workflow/constants';
import type { BusinessUnit, WorkItem as Described, Operation, ProcessInstance } from '@/workflow/records';
import { nameOfState } from '@/workflow/states';
import { itemContext, partContext, processContext } from './contexts';
import { isOpinion, type OperationOfStation, opinion, type Station, type UnitOfStation } from './definition';
import { definitionId, stationId, stationOf } from './definitions';
import { definitionOf, isDone, processOf, subjectOf, unitsAt } from './engine';
import { type Acting, groupOf, holdersOfItem, nameOf, waitsWith } from './people';
import { isOpen, openSteps, type Process, type WorkItem } from './records';
import { recallable } from './returns';

/**
 * The return is tested before the approval, so a completed item that was returned is called
 * returned whatever its operation was. Any other state gets its general name.
 */
export function stateName({ state, isReturned, operation }: WorkItem): string {
  if (state === words.STATE_COMPLETED && isReturned) return '任务被退回;已完成';
  if (state === words.STATE_COMPLETED && operation === 'approve') return '已批准';
  return nameOfState(state);
}

/** The work item with its units and operations; one that is only looked at has none of the latter. */
export function describeItem(acting: Acting, item: WorkItem, isRunning: boolean): Described {
  const { store } = acting;
  const process = processOf(acting, item);
  const { key } = process;
  const station = stationOf(key, item.act);
  const actDefId = stationId(key, item.act);
  // Only the participant, the parameters and the process are taken from this. Its contextId is
  // made without isRunning, so the item gets its own below.
  const listed = listItem(acting, process, item);
  const unit = (one: UnitOfStation) =>
    // What has ended shows what was completed then.
    describeUnit(item, one, isRunning, isOpen(item) ? isDone(store, process, item, one) : item.done.includes(one.id));
  const { subject, amounts, remarks } = definitionOf(process);
  const context = subjectOf(store, process);
  // Customers read only what belongs to them.
  const isRead = subject && (!acting.user.isPartner || isLinked(subject.collection));
  // Falsy without a subject, for a customer whose collection isn't linked, or while the context
  // holds no id yet. In each case the answer leaves the subject out.
  const subjectId = isRead && context[subject.key];
  return {
    contextId: itemContext(item, isRunning),
    id: item.id,
    name: station.name,
    state: item.state,
    actDefId,
    processDefinitionId: definitionId(key),
    processInstId: process.id,
    participantId: listed.participantId,
    parameters: listed.parameters,
    subject: subjectId
      ? {
          form: subject.form,
          pages: Object.keys(subject.pages),
          collection: nameBeside(subject.collection),
          id: String(subjectId),
        }
      : undefined,
    // An application can be about several customers.
    amounts: acting.user.isPartner ? undefined : amounts?.(store, context),
    remarks: acting.user.isPartner ? undefined : remarks?.(store, context, acting.now),
    processInstanceEntity: listed.processInstanceEntity,
    processDefinitionEntity: { packageId: key, attributes: definitionOf(process).attributes ?? {} },
    activityDefinitionEntity: { id: actDefId, name: station.name, attributes: station.attributes ?? {} },
    businessUnitEntitys: unitsOf(item, unitsAt(store, process, station)).map(unit),
    associatedUnitEntitys: (station.associated ?? []).map(unit),
    operationEntitys: isRunning
      ? operationsOf(item, station).map((operation) => describeOperation(process, item, operation))
      : [],
  };
}

/** Who is asked for an opinion sees what the station works on, and writes the opinion only. */
const unitsOf = ({ kind }: WorkItem, units: readonly UnitOfStation[]): readonly UnitOfStation[] =>
  kind === 'question' ? [...units.filter((one) => !isOpinion(one)), opinion()] : units;

/**
 * The one operation of a question. It takes the place of the station's own, so whoever is asked
 * can't approve or send back in the holder's stead.
 */
const ANSWER: OperationOfStation = { id: 'submitOpinion', name: '回复', url: 'submitOpinion' };

export const operationsOf = ({ kind }: WorkItem, { operations }: Station): readonly OperationOfStation[] =>
  kind === 'question' ? [ANSWER] : operations;

/**
 * Whether the unit can be written and which state it shows are worked out apart: a unit that is
 * only read counts as completed even while the item is open.
 */
function describeUnit(item: WorkItem, unit: UnitOfStation, isRunning: boolean, isCompleted: boolean): BusinessUnit {
  const { id, name, page, queryPage = page } = unit;
  // In a running item, a step may write all its units; any other kind writes the opinion alone.
  const isWritten = isRunning && (item.kind === 'step' || isOpinion(unit));
  const open = item.state === words.STATE_SUSPENDED ? item.state : words.STATE_RUNNING;
  // What is only there to be read leaves nothing to do, and whoever is asked only reads.
  const isRead = unit.required === false || item.kind === 'question';
  // Asked for an opinion on a request, somebody sees the request as completed at once, while the
  // opinion stays open until it is done. An opinion is exempt even where it isn't required, as it
  // would otherwise look written before anybody wrote it.
  const state = isCompleted || (isRead && !isOpinion(unit)) ? words.STATE_COMPLETED : open;
  // isLeftOut goes by isCompleted and not by the state above, which already says completed for a
  // unit that isn't required. The unit's own attributes come last and so override the pages and
  // the mark.
  return {
    contextId: partContext(item, isWritten, 'unit', id),
    name,
    currentState: state,
    applicationDefinitionId: id,
    applicationDefinitionEntity: { id, name, url: page, attributes: { queryURL: queryPage } },
    attributes: {
      url: page,
      queryURL: queryPage,
      ...(unit.isOptional && unit.required === false && !isCompleted && { isLeftOut: 'true' }),
      ...unit.attributes,
    },
  };
}

function describeOperation(process: Process, item: WorkItem, operation: OperationOfStation): Operation {
  const { id, name, description, url, attributes } = operation;
  // Suspended work can only be resumed, and only then.
  const isOffered = (item.state === words.STATE_SUSPENDED) === (url === 'revive');
  // Both sides have to agree. Suspended with 'revive' is true === true and offered; suspended with
  // another url is true === false and not; running with 'revive' is false === true and not. What
  // isn't offered is still listed, in the suspended state.
  return {
    contextId: partContext(item, true, 'operation', id),
    id,
    name,
    description,
    state: isOffered ? words.STATE_RUNNING : words.STATE_SUSPENDED,
    applicationDefinitionId: id,
    applicationDefinitionEntity: { id },
    processDefinitionId: definitionId(process.key),
    processInstanceId: process.id,
    attributes: { url, ...attributes },
  };
}

export function describeProcess(store: Store, process: Process): ProcessInstance {
  // The id given to the client is the process's number, whereas work items carry process.id as
  // processInstId. The two must not be exchanged.
  return {
    id: process.number,
    contextId: processContext(process),
    name: definitionOf(process).name,
    processDefinitionId: definitionId(process.key),
    creator: { id: process.creatorId, name: nameOf(store, process.creatorId) },
    createdTimeStr: process.startedAt,
    parameters: { stateName: nameOfState(process.state) },
    attributes: withNames(store, process.attributes),
  };
}

/** A case is called by its customer, whatever somebody has told the process: others find it and decide on it by that name. */
function withNames(store: Store, attributes: Process['attributes']): Process['attributes'] {
  // Without a customer of that id, the attributes stay as the process has them.
  const custName = nameOfCustomer(store, attributes.custId);
  if (!custName) return attributes;
  // The customer's own English name goes first, then the one the process was told. If both are
  // missing, no custEnName is added.
  const custEnName = englishNameOf(store, attributes.custId) ?? attributes.custEnName;
  // A new object, so that the attributes of the stored process remain untouched.
  return { ...attributes, custName, ...(custEnName && { custEnName }) };
}

export function listProcess(acting: Acting, process: Process): ListedProcess {
  const { store } = acting;
  const described = describeProcess(store, process);
  const open = openSteps(store, process.id);
  // Equal names appear once: two open steps at the same station give one name, while acts 2 and 3
  // of marginReturn, open together, give both.
  const names = (list: readonly string[]) => [...new Set(list)].join('、');
  // These parameters replace the described ones as a whole, which is why stateName is copied over.
  // canBringBack is there only as '0', when the process can't be recalled; its absence means that
  // it can.
  return {
    ...described,
    parameters: {
      stateName: described.parameters.stateName ?? '',
      creatorName: described.creator.name,
      groupName: groupOf(store, process.creatorId).name,
      activityName: names(open.map(({ act }) => stationOf(process.key, act).name)),
      participantName: waitsWith(store, process.id, open),
      amount: amountOf(acting, process),
      ...(!recallable(acting, process) && { canBringBack: '0' }),
    },
  };
}

/** How much is decided on. An application can be about several customers, so that none of them learns its amount. */
function amountOf({ store, user }: Acting, process: Process): number | undefined {
  // Lists have room for one figure. If the subject names an amount field, it is read from the
  // stored document; otherwise the first value of the computed amounts counts, so the order of
  // keys in such a record matters.
  const { subject, amounts } = definitionOf(process);
  if (user.isPartner) return undefined;
  const context = subjectOf(store, process);
  if (!subject?.amount) return Object.values(amounts?.(store, context) ?? {})[0];
  const fields = store.find(subject.collection, String(context[subject.key]))?.content.formData ?? {};
  // An empty field, a numeric zero or a document that isn't found gives undefined, so the list
  // shows no amount. The string '0' still becomes 0.
  return fields[subject.amount] ? Number(fields[subject.amount]) : undefined;
}

/**
 * isRunning only affects the contextId. By default the item is listed as one to look at, and a
 * caller that opens it for work has to say so.
 */
export function listItem(acting: Acting, process: Process, item: WorkItem, isRunning = false) {
  const { store } = acting;
  const instance = describeProcess(store, process);
  // Whoever holds the item, or else its sole taker. With two or more takers and no holder it is
  // empty, as nobody in particular has the work yet.
  const participantId = item.holderId ?? (item.takers.length === 1 ? item.takers[0]?.id : undefined) ?? '';
  // Those for whom a deputy acts. While nobody holds the item, every taker who stands for somebody
  // counts; once it is held, only the holder's entry does. If A stands for B and C takes the item,
  // B is no longer named.
  const masters = item.takers.filter(({ id, standsFor }) => standsFor && (!item.holderId || id === item.holderId));
  return {
    contextId: itemContext(item, isRunning),
    id: item.id,
    name: stationOf(process.key, item.act).name,
    actDefId: stationId(process.key, item.act),
    state: item.state,
    participantId,
    procId: process.number,
    flowName: instance.name,
    custName: instance.attributes.custName ?? '',
    procCreateTime: process.startedAt,
    createTimeStr: item.startedAt,
    endTime: item.endedAt ?? '',
    masterUserNames: masters.map(({ standsFor }) => nameOf(store, standsFor)).join('、'),
    parameters: {
      stateName: stateName(item),
      participantName: holdersOfItem(store, item),
      participantGroupId: groupOf(store, participantId).id,
      creatorName: instance.creator.name,
      question: item.question?.text,
      amount: amountOf(acting, process),
    },
    processInstanceEntity: instance,
  } satisfies ListedWorkItem;
}

/**
 * Taken from the function itself: satisfies checks the result against ListedWorkItem without
 * widening it, so this type keeps the exact fields.
 */
export type DescribedItem = ReturnType<typeof listItem>;
