/** What the workspace makes of a work item: its steps in their order, and the page of each. */
import type { Step } from '@/components/Steps';
import { trStr } from '@/core/utilsI18n';
import { type BusinessUnit, isComplete, isSuspended, pageKeyOf, type WorkItem } from '../records';

/**
 * The business units, then the associated ones. `appShowIndex` moves some to another place: JSON text, the definition's
 * id to the position.
 */
export function unitsOf(work: WorkItem): BusinessUnit[] {
  const given = [...work.businessUnitEntitys, ...work.associatedUnitEntitys];
  const ordered = [...given];
  for (const [id, position] of Object.entries(positionsIn(work.processInstanceEntity.attributes.appShowIndex))) {
    for (const unit of given.filter(({ applicationDefinitionId }) => applicationDefinitionId === id)) {
      const [moved] = ordered.splice(ordered.indexOf(unit), 1);
      if (moved) ordered.splice(Number.parseInt(String(position), 10), 0, withIndex(moved, String(position)));
    }
  }
  return ordered;
}

function positionsIn(text: string | undefined): Record<string, unknown> {
  if (!text) return {};
  try {
    return (JSON.parse(text) ?? {}) as Record<string, unknown>;
  } catch (error) {
    console.error('the order of the steps can not be read', text, error);
    return {};
  }
}

const withIndex = (unit: BusinessUnit, Index: string): BusinessUnit => ({
  ...unit,
  attributes: { ...unit.attributes, Index },
});

type OpinionKind = 'opinion' | 'clearanceOpinion';

/** Whether a unit holds the opinion of the station, or the one of a review. */
export function opinionKindOf(unit: BusinessUnit): OpinionKind | undefined {
  const url = pageKeyOf(unit, false);
  if (url.includes('taskguide/Opinion')) return 'opinion';
  return url.includes('ClearanceOpinion') ? 'clearanceOpinion' : undefined;
}

/** The first step that needs work, from the given one on; the first of all when every one is done. */
export function nextToDo(units: readonly BusinessUnit[], from = 0): BusinessUnit | undefined {
  const isOpen = (unit: BusinessUnit) => !isComplete(unit) && !isSuspended(unit);
  return units.slice(from).find(isOpen) ?? units.find(isOpen) ?? units[from] ?? units[0];
}

export const stepOf = (unit: BusinessUnit) => ({ key: unit.contextId, name: trStr(unit.name), ...standingOf(unit) });

function standingOf(unit: BusinessUnit): Pick<Step, 'state' | 'remark'> {
  if (isSuspended(unit)) return { state: 'locked', remark: trStr('未开始', 'Not open yet') };
  if (!isComplete(unit)) return { state: 'todo', remark: trStr('未完成', 'To do') };
  if (unit.attributes.isLeftOut) return { state: 'todo', remark: trStr('可不填', 'Optional') };
  return { state: 'done', remark: trStr('已完成', 'Done') };
}
