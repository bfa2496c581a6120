/** What the monitor of processes asks the server. */
import { groupBy } from 'lodash-es';
import { dispatch } from '@/core/store';
import type { ProcessStep } from '../calls';
import type { PictureStation, ProcessPicture } from '../picture';
import { stateText } from '../progress/ProcessSteps';
import type { ContextId } from '../records';
import { callEngine, dataIn } from '../service';

/** What a picture shows: how a process is meant to run, how one runs, or how one has run. */
export const PICTURES = {
  0: { path: 'definitionPicture', label: ['定义图', 'definition'] },
  1: { path: 'runningPicture', label: ['运行实例图', 'running'] },
  2: { path: 'historyPicture', label: ['历史实例图', 'ended'] },
} as const;

export type PictureKind = keyof typeof PICTURES;

const ask = <T>(url: string) => dispatch({ type: 'taskguide/processMonitor', url }) as Promise<T | undefined>;

/** Without the stations at which somebody is only told, and the ways to them. */
export async function readPicture(id: string, kind: PictureKind, contextId?: ContextId): Promise<ProcessPicture> {
  const picture = await ask<ProcessPicture>(`/api/monitor/${PICTURES[kind].path}/${encodeURIComponent(id)}`);
  if (!picture?.mainActs) throw new Error('the server sent no picture');
  const [copies, stations] = await Promise.all([
    copiesAmong(picture.mainActs),
    contextId ? withDetails(picture.mainActs, contextId) : picture.mainActs,
  ]);
  const isCopy = ({ defId }: { defId: string }) => copies.has(defId);
  return {
    ...picture,
    mainActs: stations.filter((station) => !copies.has(station.actIns?.actDefinitionId ?? '')),
    mainTrans: picture.mainTrans.filter(({ actFrom, actTo }) => !isCopy(actFrom) && !isCopy(actTo)),
  };
}

/** Who had each station, as often as it was worked on. Both stand in the order in which that began. */
async function withDetails(stations: readonly PictureStation[], taskGuideContextId: ContextId) {
  const steps = await dataIn(callEngine('unClosedWorkGetItemDataList', { taskGuideContextId }));
  const left = groupBy(steps, 'actDefId');
  return stations.map((station): PictureStation => {
    const step = station.actIns && left[station.defId]?.shift();
    return step ? { ...station, details: detailsOf(step) } : station;
  });
}

function detailsOf(step: ProcessStep): Fact[] {
  const lines = {
    活动执行人: step.parameters.participantName,
    被代理人: step.masterUserNames,
    活动状态: stateText(step),
    开始时间: step.createTimeStr,
    完成时间: step.endTime,
  };
  return Object.entries(lines).flatMap(([label, value]) => (value ? { label, value } : []));
}

/** A station whose attributes can't be read stays. */
async function copiesAmong(stations: readonly PictureStation[]): Promise<Set<string>> {
  const definitions = new Map(stations.flatMap(({ actIns }) => (actIns ? [[actIns.actDefinitionId, actIns]] : [])));
  const ids = [...definitions.values()].map(async ({ actDefinitionId: actDefId, processModelId: procModelId }) => {
    const reply = await callEngine('getActivityDefExtAttrs', { actDefId, procModelId }).catch(() => undefined);
    const isCopy = reply?.data?.some(({ name, value }) => name === 'OutputType' && value === 'None');
    return isCopy ? [actDefId] : [];
  });
  return new Set((await Promise.all(ids)).flat());
}

export interface Fact {
  label: string;
  value: string;
}

/** What there is to know of the process itself. */
export async function readFacts(id: string, kind: PictureKind): Promise<Fact[]> {
  const facts = await ask<Record<string, string>>(`/api/information/process/${encodeURIComponent(id)}/${kind}`);
  return Object.entries(facts ?? {}).map(([label, value]) => ({
    label,
    value: label === '流程实例创建者：' ? creatorIn(value) : value,
  }));
}

/** "user-lina{李娜【风险管理部】" */
const creatorIn = (value: string): string => /^[^{【]*\{([^{【]*)/.exec(value)?.[1] ?? '';
