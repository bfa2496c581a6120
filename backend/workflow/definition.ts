/**
 * Process definitions of the local back end: data, found in `definitions/<area>.ts` beside this file. An area adds its
 * processes in a file of its own:
 *
 *   export const definitions: ProcessDefinition[] = [
 *     {
 *       key: 'marginReturn', name: '保证金退还',
 *       stations: [
 *         { act: 1, name: '申请', roles: ['Sales'], units: [{ id: 'marginReturn', name: '退还申请', page: 'rent/MarginReturn' }], operations: [submit()] },
 *         { act: 2, name: '审批', roles: ['SalesHead'], units: [opinion()], operations: [approve(), sendBack(), veto()] },
 *       ],
 *     },
 *   ];
 */
import type { BusinessDocument } from '@/core/documents/types';
import type { Store } from '../contract';

export interface ProcessDefinition {
  /** "specialPriceApply"; the definition's id is the key twice, joined by ":". */
  key: string;
  name: string;
  attributes?: Record<string, string>;
  /** In their order; the first one begins. */
  stations: Station[];
  /** What the server does when the process ends: releases documents, gives others back. */
  onEnd?(end: ProcessEnd): void;
}

export interface ProcessEnd {
  outcome: 'approved' | 'vetoed' | 'terminated' | 'aborted';
  context: Record<string, unknown>;
  record: BusinessDocument;
  store: Store;
  now: Date;
}

export interface Station {
  /** Number in the station's id: 5 is "annualReview_Act5". */
  act: number;
  name: string;
  /** Role codes whose holders may take the work; or the users whom a key of the process context names. */
  roles?: readonly string[];
  usersFrom?: string;
  /** Everybody works on it at the same time, as a committee does, and all have to send theirs. */
  together?: boolean;
  units: UnitOfStation[];
  associated?: UnitOfStation[];
  operations: OperationOfStation[];
  /** Where a submit leads; the next station in the list when absent. The first that holds is taken. */
  next?: readonly Transition[];
  attributes?: Record<string, string>;
}

export interface Transition {
  /** "_Act" number, or the end of the process. */
  to: number | 'end';
  /** Looks at the operation and at the context as pages have just written it. */
  when?(facts: { operation: string; context: Record<string, unknown> }): boolean;
}

export interface UnitOfStation {
  /** `applicationDefinitionId` */
  id: string;
  name: string;
  /** Page key while the step is worked on, and where it is only looked at (the same when absent). */
  page: string;
  queryPage?: string;
  /** A submit waits for it to be complete. True when absent. */
  required?: boolean;
  attributes?: Record<string, string>;
}

export interface OperationOfStation {
  /** `applicationDefinitionId`, such as "submit" or "approve". */
  id: string;
  name: string;
  description?: string;
  /** `attributes.url`: the effect that performs it, a page key, or an address. */
  url: string;
  attributes?: Record<string, string>;
}
