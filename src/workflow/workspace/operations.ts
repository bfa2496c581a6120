/** The buttons of a task: which are there, how they look, and whether they need an opinion. */

import { evaluate } from '@/core/expressions';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { operationPageKeys } from '../constants';
import type { Pages } from '../pages';
import { type BusinessUnit, isComplete, isSuspended, type Operation, pageKeyOf, type WorkItem } from '../records';
import { opinionKindOf } from './task';

interface Look {
  /** An icon of the kit, for phones. */
  icon?: string;
  kind?: 'main' | 'refusal';
}

/** By the name that the definition gives. */
const LOOKS: readonly (Look & { names: readonly string[] })[] = [
  {
    names: ['提交', '批准', '确定', '确认', '最终批准', 'Activation', '签署完成', '合同签署', '抵押完成'],
    kind: 'main',
  },
  { names: ['退回'], icon: 'rollback' },
  { names: ['取消', '项目终止', '合同作废', '否决'], icon: 'close', kind: 'refusal' },
  { names: ['征询意见'], icon: 'message' },
  { names: ['资料澄清'], icon: 'redo' },
];

/** Operations whose names differ from process to process lead on by their kind. */
const LEADS_ON = new Set(['submit', 'submitSH', 'submitFPZ', 'approve', 'submitBranch', 'endPZ', 'submitOpinion']);

/** Operations that decide nothing about the case, and so go without an opinion. A return has a reason of its own. */
const WITHOUT_OPINION = new Set<string | undefined>([
  'putBack',
  'suspended',
  'revive',
  'closeWorkItem',
  'bringBack',
  'submitOpinion',
  operationPageKeys.sendBack,
  operationPageKeys.askOpinion,
]);

export const needsOpinion = ({ attributes }: Operation): boolean => !WITHOUT_OPINION.has(attributes.url);

const namedLookOf = ({ name }: Operation): Look | undefined => LOOKS.find(({ names }) => names.includes(name));

/** The step that has to be complete before the work leads on. Side ways, such as a request for more documents, don't wait. */
export function unfinishedStep(operation: Operation, { businessUnitEntitys }: WorkItem): BusinessUnit | undefined {
  const leadsOn = LEADS_ON.has(operation.applicationDefinitionId) || namedLookOf(operation)?.kind === 'main';
  return leadsOn ? businessUnitEntitys.find((unit) => !isComplete(unit) && !opinionKindOf(unit)) : undefined;
}

/** Says how the step is completed: one that is a form by its save. */
export function askToComplete(unit: BusinessUnit, { units }: Pages): string {
  const page = units.get(pageKeyOf(unit, false));
  const name = trStr(unit.name);
  return page && 'document' in page
    ? trStr(`业务单元【${name}】未完成，请点击页面保存按钮完成此项`, `Please save the step "${name}" first`)
    : trStr(`业务单元【${name}】未完成，请打开此项完成`, `Please complete the step "${name}" first`);
}

/** Among several that lead on, those with a name of their own are side ways. */
export function lookOf(operation: Operation, all: readonly Operation[]): Look {
  const { attributes, applicationDefinitionId } = operation;
  const named = namedLookOf(operation);
  if (named) return named;
  const isMain = LEADS_ON.has(applicationDefinitionId) && !all.some((one) => namedLookOf(one)?.kind === 'main');
  return isMain ? { kind: 'main' } : { icon: attributes.iconType || 'info-circle' };
}

/** Hidden, suspended and, by a rule of the station, superfluous operations have no button. */
export function visibleOperations(work: WorkItem): Operation[] {
  const operations = work.operationEntitys.filter(
    (operation) => operation.attributes.hidden !== 'true' && !isSuspended({ currentState: operation.state }),
  );
  const rule = work.activityDefinitionEntity.attributes.hiddenOperAttr;
  if (!rule) return operations;
  try {
    return operations.filter((operation, index) => !isHiddenBy(rule, { operation, index, operations, work }));
  } catch (error) {
    console.error(error);
    message.warning(trStr('流程上下文配置有误，请检查！', 'The process is not set up correctly, please check it!'));
    return [];
  }
}

interface Drawn {
  operation: Operation;
  index: number;
  operations: Operation[];
  work: WorkItem;
}

/** The rule names an attribute of the process and the value at which the operation goes. */
function isHiddenBy(rule: string, { operation: item, index, operations, work }: Drawn): boolean {
  const processInstAttr = work.processInstanceEntity.attributes;
  const names = { item, index, operations, actDef: work.activityDefinitionEntity, processInstAttr };
  const [record] = evaluate(`[{${rule}}]`, names) as [Record<string, unknown>];
  const [[name = '', value] = []] = Object.entries(record);
  return Boolean(processInstAttr[name]) && processInstAttr[name] === value;
}
