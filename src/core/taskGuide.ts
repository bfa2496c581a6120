/**
 * What forms and lists ask the workflow. It offers these helpers as the namespace `taskGuide`; until it is there, every
 * screen stands outside the workspace of a task.
 */
import { findNamespace } from './namespaces';

/** A screen or widget that carries `taskGuideData` while it runs inside the workspace. */
interface GuidedComponent {
  readonly props: object;
}

export interface TaskGuide {
  inTaskGuideWorkSpace(component: GuidedComponent): boolean;
  isTaskGuideReadOnlyPage(component: GuidedComponent): boolean;
  completeBusinessUnit(component: GuidedComponent, unit?: { taskGuideContextId?: string }): Promise<unknown>;
  startBusinessUnit(component: GuidedComponent, unit?: { taskGuideContextId?: string }): Promise<unknown>;
  getTaskGuideContextId(component: GuidedComponent): string | undefined;
  getProcInstId(component: GuidedComponent): string | undefined;
  getProcDefId(component: GuidedComponent): string | undefined;
  getActiDefId(component: GuidedComponent): string | undefined;
  getWorkItemId(component: GuidedComponent): string | undefined;
  /** The settings of the screen's own business unit. */
  getApplicationAttrs(component: GuidedComponent): Readonly<Record<string, string | undefined>>;
  getProcInstContext(component: GuidedComponent): Promise<Record<string, unknown>>;
  /** Whether documents are shown as they were at the work item's last save. */
  isShowHistoryData(component: GuidedComponent): boolean;
  /** Whether they are shown as the work item itself has stored them. */
  isShowStaticData(component: GuidedComponent): boolean;
  getWorkItemAttrs(component: GuidedComponent): Promise<LastSave>;
  _getProcInstAttrs(component: GuidedComponent): Promise<LastSave>;
  /** The times at which the steps of a process stored their documents. */
  getAllCommitTime(contextId: string | undefined): Promise<string[]>;
}

/** The work item that stored documents last, and when. */
interface LastSave {
  latestWid?: string;
  latestTime?: string;
}

const OUTSIDE: TaskGuide = {
  inTaskGuideWorkSpace: () => false,
  isTaskGuideReadOnlyPage: () => false,
  completeBusinessUnit: async () => undefined,
  startBusinessUnit: async () => undefined,
  getTaskGuideContextId: () => undefined,
  getProcInstId: () => undefined,
  getProcDefId: () => undefined,
  getActiDefId: () => undefined,
  getWorkItemId: () => undefined,
  getApplicationAttrs: () => ({}),
  getProcInstContext: async () => ({}),
  isShowHistoryData: () => false,
  isShowStaticData: () => false,
  getWorkItemAttrs: async () => ({}),
  _getProcInstAttrs: async () => ({}),
  getAllCommitTime: async () => [],
};

export const taskGuide = (): TaskGuide => ({ ...OUTSIDE, ...findNamespace('taskGuide') });
