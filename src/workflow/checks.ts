/**
 * What a unit has to say when an operation of its work item is pressed. The checks of all units are asked, shown or not,
 * so they are plain functions that see the work item, their own unit and the server, never a screen:
 *
 *   export const limitChecks: UnitChecks = {
 *     async beforeOperation({ operation, context }) {
 *       if (operation.applicationDefinitionId !== 'submit') return;
 *       const missing = await limitsWithoutRating((await context()).applyId);
 *       if (missing.length) return { refuse: ['以下额度没有评级：…', 'No rating yet: …'] };
 *       return { write: () => stampLimits(missing), follow: () => notifyManagers() };
 *     },
 *   };
 *
 * The check itself only reads, since it may be asked twice, or for an operation that somebody then cancels.
 */
import type { ReactNode } from 'react';
import type { BusinessUnit, ContextId, EngineReply, Operation, WorkItem } from './records';

export interface PressedOperation {
  operation: Operation;
  work: WorkItem;
  /** The unit whose check this is. */
  unit: BusinessUnit;
  units: readonly BusinessUnit[];
  /** The process context, read once for all checks of a press. */
  context(): Promise<Record<string, unknown>>;
}

export interface CheckAnswer {
  /** The operation isn't sent; the text says why, in both languages. */
  refuse?: readonly [chinese: string, english: string] | 'told';
  /** The station opinion is asked for first, in a dialog that belongs to this opinion unit. */
  askOpinion?: { unit: ContextId };
  /** The question before sending: its title and what it shows. */
  confirm?: { title?: ReactNode; content?: ReactNode; okText?: ReactNode; cancelText?: ReactNode };
  /**
   * Written after the user has confirmed and before the operation is sent, because the process branches on it. When it
   * rejects, the operation isn't sent.
   */
  write?(): Promise<unknown>;
  /**
   * Done once the operation has succeeded. The step has ended then; its opinion is still taken, and those keys of the
   * process context that its definition names. A failure is told and can be tried again, so it may happen twice.
   */
  follow?(reply: EngineReply): unknown;
}

/** Nothing to say lets the operation go on. */
type Answer = CheckAnswer | undefined;

export interface UnitChecks {
  /** Before the operation is sent. */
  beforeOperation?(pressed: PressedOperation): Answer | Promise<Answer>;
  /** Instead of the former, when a dialog has gathered something: the person returned to, the next participant. */
  afterDialog?(pressed: PressedOperation, gathered: Record<string, unknown>): Answer | Promise<Answer>;
}
