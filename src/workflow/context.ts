/**
 * What the steps of a process tell each other stands in its context. An area adds the keys that its pages write or read, so
 * that a step and a process definition can't name one that nobody knows. Start pages make texts of all values:
 *
 *   declare module '@/workflow/context' {
 *     interface ProcessContext {
 *       limitId?: string;
 *     }
 *   }
 */
export interface ProcessContext {
  /** Who began the process. */
  creator?: { id?: string };
}

export type ContextKey = keyof ProcessContext & string;

/** What stands there, by its keys: everybody in a case can write it, so whoever reads a value looks at it first. */
export type ContextFacts = Partial<Record<ContextKey, unknown>>;
