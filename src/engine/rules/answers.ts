import type { PluginServices } from './pluginContract';

/** An answer, or nothing when there was none to be had, which the user is told. */
export const orTold = <T>(
  answer: Promise<T>,
  { tellFailure }: Pick<PluginServices, 'tellFailure'>,
): Promise<T | undefined> => answer.catch((error) => void tellFailure(error));

/** Empties all targets of a processor, however many there are; an empty list would leave them alone. */
export const EMPTIED = [undefined];
