/** Pictures of processes and their facts. Neither tells anything but what the process itself shows. */
import type { Call, Routes } from '@backend/server/contract';
import { findDefinition } from '../definitions';
import { describeProcess } from '../describe';
import { EngineFailure, orReason } from '../failure';
import { actingIn, groupOf } from '../people';
import { definitionPicture, processPicture } from '../picture';
import { findProcess } from '../records';
import { seenProcess } from '../sight';

/**
 * Both picture addresses share this handler, so an id or number gives the same drawing under
 * either.
 */
const picture = orReason((call: Call) => processPicture(actingIn(call), processNamed(call)));

export const callers = 'everybody';

export const routes: Routes = {
  'GET /api/monitor/definitionPicture/:id': orReason((call: Call) => definitionPicture(definitionNamed(call))),
  'GET /api/monitor/runningPicture/:id': picture,
  'GET /api/monitor/historyPicture/:id': picture,
  'GET /api/information/process/:id/0': orReason((call: Call) => {
    // With 0 as the last segment, the id is that of a definition, and the facts come from it
    // alone, without any process.
    const { key, name, stations } = definitionNamed(call);
    return { '流程名称：': name, '流程定义编号：': key, '岗位数量：': String(stations.length) };
  }),
  'GET /api/information/process/:id/:flowstate': orReason((call: Call) => {
    // The last segment only tells this address from the one ending in 0; its value isn't read, and
    // the state shown comes from the process.
    const process = processNamed(call);
    const { store } = call.internals;
    // This id is the number that users read, not the key under which the process is stored.
    const { id, name, creator, createdTimeStr, parameters, attributes } = describeProcess(store, process);
    return {
      '流程编号：': id,
      '流程名称：': name,
      '客户名称：': attributes.custName ?? '',
      // Readers take what stands between the brackets.
      '流程实例创建者：': `${creator.id}{${creator.name}【${groupOf(store, creator.id).name}】`,
      '发起时间：': createdTimeStr,
      '完成时间：': process.endedAt ?? '',
      '流程状态：': parameters.stateName ?? '',
    };
  }),
};

function definitionNamed({ params }: Call) {
  const definition = findDefinition(params.id ?? '');
  // Throwing here lets both callers use the definition without a check of their own.
  if (!definition) throw new EngineFailure('没有找到该流程定义');
  return definition;
}

/** By its id or by the number that users read. */
function processNamed(call: Call) {
  const acting = actingIn(call);
  // A number has to become an id first, since seenProcess looks up by id. Whatever findProcess
  // can't find goes on as an empty id, so seenProcess alone settles how an unknown process and one
  // the user may not see are answered.
  return seenProcess(acting, findProcess(acting.store, call.params.id ?? '')?.id ?? '');
}
