/**
 * The parts of the engine's records in which screens read on. An installation that has nothing in one leaves it out, or sends
 * null: it is empty then, so that a cell or a panel stays empty, and not the page.
 */
import { mapValues } from 'lodash-es';
import type { EngineCall } from './paths';

/** A record with its own parts, or in brackets a list of such records. */
type Parts = { readonly [name: string]: Parts | readonly [Parts] };

const PROCESS = { attributes: {}, parameters: {}, creator: {} };
const DEFINITION = { attributes: {} };
const UNIT = { attributes: {}, applicationDefinitionEntity: DEFINITION };
const LISTED = { parameters: {}, processInstanceEntity: PROCESS };

const PARTS: Partial<Record<EngineCall, Parts | readonly [Parts]>> = {
  initWorkSpace: {
    ...LISTED,
    processDefinitionEntity: DEFINITION,
    activityDefinitionEntity: DEFINITION,
    businessUnitEntitys: [UNIT],
    associatedUnitEntitys: [UNIT],
    operationEntitys: [{ attributes: {}, applicationDefinitionEntity: {} }],
  },
  getQueryDataList: { dataArray: [LISTED] },
  getUnClosedQueryDataList: { dataArray: [PROCESS] },
  getPassClosedProcessList: { page: { dataArray: [PROCESS] } },
  getRunningProcessList: { dataArray: [PROCESS] },
  unClosedWorkGetItemDataList: [LISTED],
  getQueryDataListForAgent: { dataArray: [{ parameters: {} }] },
  getAgentWorkList: { dataArray: [{ parameters: {} }] },
  workagentQuery: { dataArray: [{ parameters: {} }] },
};

/** What a call has answered, with the parts that it lacks. An answer without rows says nothing, so these aren't made up. */
export const withParts = <D>(call: EngineCall, data: D): D => {
  const parts = PARTS[call];
  return parts && data ? (completed(data, parts) as D) : data;
};

const ROWS = 'dataArray';

function completed(given: unknown, parts: Parts | readonly [Parts]): unknown {
  if (isList(parts)) return Array.isArray(given) ? given.map((one) => completed(one, parts[0])) : (given ?? []);
  if (typeof given !== 'object' && given) return given;
  const own = (given ?? {}) as Record<string, unknown>;
  const made = mapValues(parts, (part, name) => (name === ROWS && !own[name] ? own[name] : completed(own[name], part)));
  return { ...own, ...made };
}

const isList = (parts: Parts | readonly [Parts]): parts is readonly [Parts] => Array.isArray(parts);
