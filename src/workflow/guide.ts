/**
 * Where a screen stands in a process, and what it may do there. The members are the namespace `taskGuide`: business
 * screens, forms, lists and stored expressions reach them through `utils`. Each takes the screen, or just `{ props }`,
 * and gives its empty answer outside the workspace.
 */

import { mapValues } from 'lodash-es';
import { type FormValues, type SearchFactor, strict } from '@/core/documents';
import { message, msgCreate } from '@/core/notices';
import { createOnce } from '@/core/request';
import { dispatch } from '@/core/store';
import { trStr } from '@/core/utilsI18n';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import { RUNNING_TOP } from './constants';
import { type BusinessUnit, isComplete, isOpen, isRunning, type Operation, pageKeyOf, type UnitPlace } from './records';
import { callEngine, isDone, type ReplyOf, tellReason } from './service';

/** A screen, widget or plain record that may carry the workspace's properties. */
interface Guided {
  readonly props: object;
}

type Place = Partial<UnitPlace>;
const placeOf = (page: Guided): Place => page.props as Place;
const workOf = (page: Guided) => placeOf(page).taskGuideData;

export const PROCESS_CONTEXT = { collectionName: 'flow_business_record', serviceName: 'contract' };

export const inTaskGuideWorkSpace = (page: Guided): boolean => Boolean(workOf(page));

/** Only looked at: opened from a list of passed work, a step that has ended, or one whose page is there to be read. */
export function isTaskGuideReadOnlyPage(page: Guided): boolean {
  const { taskGuideData, taskGuideContextId, taskGuideFlag } = placeOf(page);
  if (!taskGuideData) return false;
  const unit = ownUnit(page);
  return (
    taskGuideFlag === 'query' ||
    Boolean(unit && pageKeyOf(unit, false).endsWith('Shown')) ||
    ![taskGuideData.contextId, taskGuideContextId].every((id) => !id || isRunning(id))
  );
}

/** A step that has ended shows what was decided then; one that somebody works on shows how things stand. */
export function isShowHistoryData(page: Guided): boolean {
  const work = workOf(page);
  return Boolean(work) && isTaskGuideReadOnlyPage(page) && !isOpen(work as UnitPlace['taskGuideData']);
}

/** The four properties that a page hands on to the forms, lists and parts that it holds. */
export function getTaskGuideProps(page: Guided) {
  const { taskGuideData, taskGuideContextId, taskGuideFlag, onFrush } = placeOf(page);
  return { taskGuideData, taskGuideContextId, taskGuideFlag, onFrush };
}

const ownUnit = (page: Guided): BusinessUnit | undefined => {
  const { taskGuideData: work, taskGuideContextId } = placeOf(page);
  const units = [...(work?.businessUnitEntitys ?? []), ...(work?.associatedUnitEntitys ?? [])];
  return units.find(({ contextId }) => contextId === taskGuideContextId);
};

const asEntry = <T extends BusinessUnit | Operation>(entry: T) => ({ ...entry, taskGuideContextId: entry.contextId });

/** The process context; a process whose definition makes none is told of. */
async function getProcInstContext(page: Guided): Promise<FormValues> {
  const work = workOf(page);
  if (!work) return {};
  const record = await strict.getDocumentByUniqueId({ ...PROCESS_CONTEXT, id: work.processInstId });
  if (record?.content?.formData) return record.content.formData;
  message.warning(
    trStr(
      '获取流程上下文失败，检查流程定义是否配置了初始化数据javaCard?',
      'The process has no context; please check whether its definition creates the initial data',
    ),
  );
  return {};
}

async function _setProcInstRelation(page: Guided, values: FormValues): Promise<unknown> {
  const work = workOf(page);
  if (!work) return undefined;
  for (const [key, value] of Object.entries(values)) {
    if (value === undefined || value === null) console.warn(`the process context gets no value for "${key}"`);
  }
  const written = mapValues(values, (value) => value ?? null);
  return strict.updateFields(fieldsOf(PROCESS_CONTEXT, work.processInstId, written));
}

/** Writes the engine's copy, which its transitions read. */
async function _setProcInstAttrs(page: Guided, attributes: FormValues): Promise<void> {
  if (workOf(page)) await told('setProcInstAttrs', { taskGuideContextId: idOf(page), attributes });
}

const idOf = (page: Guided): string => placeOf(page).taskGuideContextId ?? workOf(page)?.contextId ?? '';

/** A call whose refusal rejects with the engine's reason. */
async function told<K extends 'setProcInstAttrs' | 'setWorkItemAttrs' | 'completeBusinessUnit' | 'startBusinessUnit'>(
  name: K,
  body: Parameters<typeof callEngine<K>>[1],
  once?: string,
): Promise<void> {
  const reply = await callEngine(name, body, { once });
  if (!isDone(reply)) throw new Error(tellReason(reply));
}

type UnitEntry = { taskGuideContextId?: string };

const marksUnit =
  (call: 'completeBusinessUnit' | 'startBusinessUnit') =>
  async (page: Guided, unit?: UnitEntry): Promise<void> => {
    if (!workOf(page)) return;
    const taskGuideContextId = unit?.taskGuideContextId ?? idOf(page);
    await told(call, { taskGuideContextId }, `${call} ${taskGuideContextId}`);
    await placeOf(page).onFrush?.();
  };

const CREATED: Readonly<Record<string, readonly [string, string]>> = {
  'contractAccessoryProcess:contractAccessoryProcess': [
    '担保合同签订流程创建成功',
    'The signing of the guarantee contract has begun',
  ],
};
const CREATED_FOR_OTHERS: Readonly<Record<string, readonly [string, string]>> = {
  'specialPriceApply:specialPriceApply': ['特殊价格审批流程创建成功', 'The approval of the special price has begun'],
};

interface NewProcess {
  procDefId: string;
  context?: FormValues;
  noRoutePush?: unknown;
  /** The page whose values begin one process: after a lost answer, the next press brings its newest values to that one. */
  once?: object;
}

const withContext = (context: FormValues) => async (made: ReplyOf<'createflow'>) => {
  const [first] = made.data ?? [];
  if (!first) return made;
  const { data: taskGuideData } = await callEngine('initWorkSpace', { taskGuideContextId: first.contextId });
  const props = { taskGuideData, taskGuideContextId: first.contextId };
  await taskGuide.setProcInstContext({ props }, context);
  return made;
};

/** Starts a process and says so. Whoever opens the new task finds its id in the answer. */
async function create(_page: unknown, { procDefId, context = {}, noRoutePush, once }: NewProcess) {
  const request = { context, param: { procDefId }, taskGuideContextId: RUNNING_TOP } as const;
  const response = once
    ? await createOnce(once, context, () => callEngine('createflow', request, { once }), withContext(context))
    : await dispatch({ type: 'taskguide/createflow', payload: request });
  const [first] = response.data ?? [];
  if (response.code !== 'success') {
    msgCreate(response.code ?? null, tellReason(response));
    return { taskGuideContextId: '', response };
  }
  const said = first
    ? (CREATED[procDefId] ?? (['流程创建成功', 'The process has begun'] as const))
    : (CREATED_FOR_OTHERS[procDefId] ??
      ([
        '流程创建成功，但该用户没有第一岗权限',
        'The process has begun; its first step is for somebody else',
      ] as const));
  msgCreate('success', trStr(...said));
  const isOpened = noRoutePush !== true && Number(noRoutePush) !== 1;
  return { taskGuideContextId: (isOpened && first?.contextId) || '', response };
}

export const taskGuide = {
  inTaskGuideWorkSpace,
  isTaskGuideReadOnlyPage,
  isShowHistoryData,
  isShowStaticData: isShowHistoryData,
  isUseWorkItemContextCommitId: isShowHistoryData,
  isQueryRes: (_page: Guided): boolean => false,
  isBusinessUnitComplete: (page: Guided): boolean => {
    const unit = ownUnit(page);
    return Boolean(unit && isComplete(unit));
  },
  autoCompleteBusinessUnitWhenSave: (): boolean => true,

  getTaskGuideProps,
  getTaskGuideContextId: (page: Guided) => placeOf(page).taskGuideContextId,
  getProcInstId: (page: Guided) => workOf(page)?.processInstId,
  getProcDefId: (page: Guided) => workOf(page)?.processDefinitionId,
  getActiDefId: (page: Guided) => workOf(page)?.actDefId,
  getWorkItemId: (page: Guided) => workOf(page)?.id,
  getProcInstTaskGuideContextId: (page: Guided) => workOf(page)?.processInstanceEntity.contextId,
  getWorkItemTaskGuideContextId: (page: Guided) => workOf(page)?.contextId,
  getProcessDef(page: Guided) {
    const { processDefinitionId: id, processDefinitionEntity } = workOf(page) ?? {};
    return { ...processDefinitionEntity, id, procDefId: id };
  },
  getWorkItemDef(page: Guided) {
    const { actDefId: id, activityDefinitionEntity } = workOf(page) ?? {};
    return { ...activityDefinitionEntity, id };
  },
  getBusinessUnitDef: (page: Guided) => ownUnit(page)?.applicationDefinitionEntity,
  getApplicationAttrs: (page: Guided) => ownUnit(page)?.attributes ?? {},
  getBusinessUnitList: (page: Guided) => (workOf(page)?.businessUnitEntitys ?? []).map(asEntry),
  getButtonList: (page: Guided) => (workOf(page)?.operationEntitys ?? []).map(asEntry),

  async getWorkItemAttrs(page: Guided) {
    const work = workOf(page);
    if (!work) return {};
    return (await callEngine('getWorkItemAttrs', { taskGuideContextId: work.contextId })).data ?? {};
  },
  async setWorkItemAttrs(page: Guided, attributes: FormValues): Promise<void> {
    if (workOf(page)) await told('setWorkItemAttrs', { taskGuideContextId: idOf(page), attributes });
  },
  async getAllCommitTime(contextId: string | undefined): Promise<string[]> {
    if (!contextId) return [];
    return (await callEngine('getAllCommitTime', { taskGuideContextId: contextId })).data ?? [];
  },

  getProcInstContext,
  _getProcInstRelation: getProcInstContext,
  _setProcInstRelation,
  /** The record first: the engine's copy must never run ahead of what pages read. */
  async setProcInstContext(page: Guided, values: FormValues): Promise<void> {
    await _setProcInstRelation(page, values);
    await _setProcInstAttrs(page, values);
  },
  _getProcInstAttrs: async (page: Guided) => workOf(page)?.processInstanceEntity.attributes ?? {},
  _setProcInstAttrs,
  searchProcInstContext: (by: { condition?: FormValues; contentCondition?: FormValues }) =>
    strict.getDocuments({ ...PROCESS_CONTEXT, ...by }),
  searchProcInstContextByCondition: ({ searchFactors }: { searchFactors: SearchFactor[] }) =>
    strict.getDocumentsByCondition({ payLoad: { ...PROCESS_CONTEXT, searchFactors } }),

  completeBusinessUnit: marksUnit('completeBusinessUnit'),
  startBusinessUnit: marksUnit('startBusinessUnit'),
  create,
};
