/** Process instances as records, for what reaches them without a work item. */
import { bodyOf, isRecord, value } from '@backend/server/calls';
import type { Call, Routes } from '@backend/server/contract';
import { workflowRights } from '@/workflow/constants';
import { definitionId, definitions, findDefinition } from '../definitions';
import { describeProcess } from '../describe';
import { setAttributes, start } from '../engine';
import { orReason } from '../failure';
import { actingIn, groupOf } from '../people';
import { definitionPicture } from '../picture';
import { itemsOf, opinions, type Process, processes, workItems } from '../records';
import { hasPart, isSeen, seenProcess } from '../sight';

const BASE = '/api/processInstances';

/**
 * The keys are spelt exactly as in routes: a path changed in only one of the two places would no
 * longer match its entry here.
 */
export const callers = {
  [`PUT ${BASE}/:id`]: [workflowRights.terminate],
  [`DELETE ${BASE}/:id`]: [workflowRights.terminate],
  others: 'everybody',
};

export const routes: Routes = {
  [`GET ${BASE}`]: (call: Call) => list(call, (process) => hasPart(actingIn(call), process)),
  [`GET ${BASE}/getProcessInstanceList`]: (call: Call) => {
    const group = value(call, 'userGroup');
    // What counts is the group of whoever began the process, not of those who work on it now.
    const isOfGroup = ({ creatorId }: Process) => groupOf(call.internals.store, creatorId).id === group;
    // The group is compared first, so isSeen is asked only about processes of that group.
    return list(call, (process) => isOfGroup(process) && isSeen(actingIn(call), process));
  },
  [`GET ${BASE}/processType`]: () =>
    [...definitions.values()].map(({ key, name }) => ({ id: definitionId(key), name })),
  [`GET ${BASE}/image`]: (call: Call) => {
    const definition = findDefinition(value(call, 'processType'));
    // An unknown type is answered with undefined, not with a failure.
    return definition && definitionPicture(definition);
  },
  [`POST ${BASE}/new`]: orReason((call: Call) => {
    const { procDefId, context } = bodyOf(call);
    // A context that isn't a record counts as empty. The first item that start returns tells the
    // id of the new process; if there is none, the id stays undefined.
    const [item] = start(actingIn(call), String(procDefId ?? ''), isRecord(context) ? context : {});
    return { processInstanceId: item?.processId };
  }),
  [`GET ${BASE}/:id`]: orReason((call: Call) => describeProcess(call.internals.store, named(call))),
  [`PUT ${BASE}/:id`]: orReason((call: Call) => {
    const { attributes } = bodyOf(call);
    // The process is looked up only when there are attributes to set; without them the call
    // changes nothing and doesn't notice an unknown id.
    if (isRecord(attributes)) setAttributes(call.internals.store, named(call).id, attributes);
  }),
  [`DELETE ${BASE}/:id`]: orReason((call: Call) => {
    const { store } = call.internals;
    // The lookup comes before anything is collected or removed, and its id is the one used for all
    // four collections.
    const { id } = named(call);
    // Items and opinions point to the process by processId, so their ids are gathered while they
    // still stand in the store.
    const items = itemsOf(store, id).map((item) => item.id);
    const said = opinions.all(store).filter(({ processId }) => processId === id);
    store.together(() => {
      opinions.remove(
        store,
        said.map((one) => one.id),
      );
      workItems.remove(store, items);
      processes.remove(store, [id]);
      // The rules of this collection let nobody remove a record by itself, so it has to go here,
      // under the id it shares with its process.
      store.remove('flow_business_record', [id]);
    });
  }),
};

/**
 * Takes the id only; the number that users read isn't translated here.
 */
const named = (call: Call): Process => seenProcess(actingIn(call), call.params.id ?? '');

function list({ internals: { store } }: Call, isWanted: (process: Process) => boolean) {
  // The filter runs over the stored processes, so only those wanted are described. They keep the
  // order of the store.
  const found = processes.all(store).filter(isWanted);
  return found.map((process) => describeProcess(store, process));
}
