/**
 * The calls of the workflow engine. They resolve with its reply and reject when there is none, so that silence is never
 * taken for success. Whether a reply is a success, its caller decides: `isDone`.
 */
import { pick } from 'lodash-es';
import { readCustomerNames } from '@/core/lookups';
import { RequestFailure, type RequestOptions, strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { EngineCalls, Rows } from './calls';
import { withParts } from './parts';
import { type EngineCall, enginePaths } from './paths';
import type { EngineReply, Operation, OperationRequest, ProcessInstance, WorkItem } from './records';

export type BodyOf<K extends EngineCall> = EngineCalls[K][0];
export type ReplyOf<K extends EngineCall> = EngineReply<EngineCalls[K][1]>;

/** Screens stay where they are: whoever has typed an opinion must not lose it to an exception page. */
export async function callEngine<K extends EngineCall>(
  name: K,
  body: BodyOf<K>,
  how?: Pick<RequestOptions, 'once'>,
): Promise<ReplyOf<K>> {
  const below = name === 'submitBranch' ? `/${encodeURIComponent((body as OperationRequest).taskGuideContextId)}` : '';
  const reply = await strictRequest<ReplyOf<K>>(enginePaths[name] + below, { ...how, method: 'POST', body });
  if (!reply) throw new RequestFailure('refused');
  return reply.data ? { ...reply, data: withParts(name, reply.data) } : reply;
}

/** Several replies carry no code when the step was done. A notice in place of a result isn't one. */
export const isDone = ({ code }: EngineReply): boolean => code === undefined || code === null || code === 'success';

/** Why a step was not done, in the engine's words. */
const reasonOf = ({ msg, message }: EngineReply): string => msg || message || '';

/** The same in the user's language. */
export const tellReason = (reply: EngineReply): string => trStr(reasonOf(reply), reply.enMsg);

/** What an answer holds, for whom a refusal is a failure like silence. */
export async function dataIn<D>(asked: Promise<EngineReply<D>>): Promise<NonNullable<D> | undefined> {
  const reply = await asked;
  if (!isDone(reply)) throw new RequestFailure('refused', { said: tellReason(reply) });
  return reply.data ?? undefined;
}

/** A page of rows. Nothing at all matches where the answer holds no data. */
export const rowsIn = async <R>(asked: Promise<EngineReply<Rows<R> | null>>): Promise<Rows<R>> =>
  (await dataIn(asked)) ?? { dataArray: [], count: 0 };

/** The same, each row as a list shows it. */
export async function listedIn<R extends Case, S>(asked: Promise<EngineReply<Rows<R> | null>>, rowOf: (row: R) => S) {
  const { dataArray, count } = await rowsIn(asked);
  await readPartyNames(dataArray);
  return { dataArray: dataArray.map(rowOf), count };
}

/** A process, or a step of one. */
interface Case {
  custName?: string;
  attributes?: ProcessInstance['attributes'];
  processInstanceEntity?: Pick<ProcessInstance, 'attributes'>;
}

/** Some installations tell the Chinese name of a case's customer only. */
export const readPartyNames = (cases: readonly Case[]): Promise<void> =>
  readCustomerNames({
    cases: cases.map(({ custName, processInstanceEntity: process, attributes = process?.attributes }) =>
      pick({ custName, ...attributes }, ['custName', 'custEnName']),
    ),
  });

/** The conditions that the work lists offer, and what else the engine tells at the start. */
export const initParams = (): Promise<EngineReply<WorkListParams>> =>
  strictRequest(`/api/taskGuide/param/initParams/taskguide/?_time=${Date.now()}`);

export interface WorkListParams {
  workListQuery?: { value: string; label: string }[];
  otherParamData?: unknown;
}

/** An operation that names an address instead of an effect. */
export const callConfigured = (path: string, taskGuideData: WorkItem, operation: Operation): Promise<EngineReply> =>
  strictRequest(path, { method: 'POST', body: { taskGuideData, operation } });

/** Hands the open work of one participant to another. Whoever asks must know whether it was done. */
export async function flowUpdateParticipant(change: {
  oldParty: string;
  newParty: string;
  param: unknown;
}): Promise<true> {
  const parties = `oldParty=${encodeURIComponent(change.oldParty)}&newParty=${encodeURIComponent(change.newParty)}`;
  const options = { method: 'POST', body: change.param } as const;
  const reply = await strictRequest<EngineReply>(`${enginePaths.workagentUpdate}?${parties}`, options);
  if (!isDone(reply)) throw new RequestFailure('refused', { said: tellReason(reply) });
  return true;
}

export const getUserNamesByUserIds = (body: object) =>
  strictRequest<EngineReply<string[]>>('/api/rbac/userManagerList/getUserNamesByUserIds', { method: 'POST', body });
