import { RequestFailure } from '@/core/request';
import { PATIENCE } from '../pendingWrites';
import type { PluginServices } from './pluginContract';

/** An answer, or nothing when there was none to be had, which the user is told. */
export const orTold = <T>(
  answer: Promise<T>,
  { tellFailure }: Pick<PluginServices, 'tellFailure'>,
): Promise<T | undefined> => answer.catch((error) => void tellFailure(error));

/**
 * The answer, if it comes while a save would wait for it. A later one is given up: a new term must not be stored with the
 * rate of the former one.
 */
export const inTime = <T>(answer: Promise<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    const timer = setTimeout(() => reject(new RequestFailure('silent')), PATIENCE * 0.8);
    answer.then(resolve, reject).finally(() => clearTimeout(timer));
  });

/** Empties all targets of a processor, however many there are; an empty list would leave them alone. */
export const EMPTIED = [undefined];
