/**
 * What the workflow engine tells of a task. A user works on one work item at a time: one station (activity) of one
 * process, held by that user. The client keeps these records as they come and never builds them itself.
 *
 * Every object of the engine is addressed by a context id: a letter for its kind, a letter for its state ("R" while it
 * runs, "H" where it is only looked at), then text that is the server's own business.
 */
import { taskguideConstants } from './constants';

export type ContextId = string;

/** Names to texts, as definitions and running processes carry them. */
export type Attributes = Readonly<Record<string, string | undefined>>;

export interface WorkItem {
  contextId: ContextId;
  id: string;
  /** The station, such as "部门负责人审批". */
  name: string;
  /** Some engines call it so, others `currentState`, or leave it out: see `isOpen`. */
  state?: string;
  currentState?: string;
  /** "annualReview_Act5" */
  actDefId: string;
  /** The process key twice: "specialPriceApply:specialPriceApply". */
  processDefinitionId: string;
  /** Also the `uniqueId` of the process context, a document of `flow_business_record`. */
  processInstId: string;
  participantId: string;
  parameters: { participantName?: string; participantGroupId?: string; stateName?: string; amount?: number };
  /** The document that is decided on: where it lies, and the pages on which it is filled in. */
  subject?: { id: string; collection: string; form?: string; pages: readonly string[] };
  /** What is decided on in figures, by their titles. */
  amounts?: Readonly<Record<string, number>>;
  /** What whoever decides has to know besides, in Chinese and English. */
  remarks?: readonly (readonly [chinese: string, english: string])[];
  processInstanceEntity: ProcessInstance;
  processDefinitionEntity: { packageId: string; attributes: Attributes };
  activityDefinitionEntity: { id?: string; name: string; attributes: Attributes };
  businessUnitEntitys: BusinessUnit[];
  associatedUnitEntitys: BusinessUnit[];
  operationEntitys: Operation[];
}

export interface ProcessInstance {
  /** The number that users read. */
  id: string;
  contextId: ContextId;
  name: string;
  processDefinitionId?: string;
  creator: { id?: string; name: string };
  createdTimeStr: string;
  parameters: { stateName?: string };
  /** The engine's copy of the process context. */
  attributes: Attributes;
}

/** One step of the work item: a page that its holder has to fill in, or only to read. */
export interface BusinessUnit {
  contextId: ContextId;
  name: string;
  currentState: string;
  applicationDefinitionId: string;
  applicationDefinitionEntity: { id: string; name: string; url?: string; attributes: Attributes };
  /**
   * `url` and `queryURL` are page keys; `isLeftOut` says of a complete one that nothing was filled in, nor has to be. The
   * rest are settings of the page.
   */
  attributes: Attributes;
}

/** The page that shows a unit: another one where it is only looked at, if the definition has one. */
export function pageKeyOf(
  { attributes, applicationDefinitionEntity: definition }: BusinessUnit,
  isLook: boolean,
): string {
  const edited = attributes.url || definition.url || '';
  return (isLook && (attributes.queryURL || definition.attributes.queryURL)) || edited;
}

/** A button that moves the process on. */
export interface Operation {
  contextId: ContextId;
  id: string;
  name: string;
  description?: string;
  state: string;
  /** "submit", "approve", "abort", "backSpecial" … */
  applicationDefinitionId: string;
  applicationDefinitionEntity: { id: string };
  processDefinitionId: string;
  processInstanceId: string;
  attributes: Attributes;
}

/** What a unit's page and all that it embeds know of their place in the process. */
export interface UnitPlace {
  taskGuideData: WorkItem;
  /** Context id of the page's own unit. */
  taskGuideContextId: ContextId;
  /** "query" where the task is only looked at. */
  taskGuideFlag: 'query' | '';
  /** Reads the workspace again; hands its reply to the callback and resolves when it is applied. */
  onFrush(callback?: (reply: unknown) => void): Promise<unknown>;
  allBusinessArr: readonly BusinessUnit[];
}

/** The answer of an engine call. `code` is "success", nothing, or says why not. */
export interface EngineReply<D = unknown> {
  code?: string | null;
  message?: string;
  msg?: string;
  /** The same in English, where the server has it. */
  enMsg?: string;
  messageType?: string;
  data?: D | null;
}

/** What an operation did: whom the work went to stands in `messageList`. */
export interface OperationResult {
  message: string;
  messageList?: { message: string; messageUser: string[] }[];
  workItemId?: ContextId;
}

export interface OperationRequest {
  taskGuideContextId: ContextId;
  context: Record<string, unknown>;
  param: {
    operationName?: string;
    /** The chosen receivers, joined by ",". Nobody chosen: the process decides. */
    userId?: string;
    /** The chosen station, where an operation can lead to several. */
    branchId?: string;
    /** Receivers for each of several stations at which the work goes on side by side. */
    workers?: Readonly<Record<string, string>>;
    operation?: Operation;
    [more: string]: unknown;
  };
}

type WithState = { readonly currentState: string };

export const isComplete = (unit: WithState): boolean =>
  unit.currentState.startsWith(taskguideConstants.STATE_COMPLETED);

export const isSuspended = (unit: WithState): boolean => unit.currentState.includes('not_running.suspended');

/** Whether what a context id names still runs, or is only looked at. */
export const isRunning = (contextId: ContextId): boolean => contextId[1] === taskguideConstants.CONTEXT_STATE_RUNNING;

type Task = Pick<WorkItem, 'contextId' | 'state' | 'currentState'>;

/** Whether somebody still has to work on it. A task that doesn't tell its state is open as long as it can be worked on. */
export const isOpen = ({ state, currentState = state, contextId }: Task): boolean =>
  currentState ? currentState.startsWith('open.') : isRunning(contextId);

/** It came back from a later station. */
export const isReturned = ({ state, currentState = state }: Pick<Task, 'state' | 'currentState'>): boolean =>
  currentState === taskguideConstants.STATE_BACKRUNNING;
