/*
 * Works out the lines of entries beforehand, one entry per step, for `oncePerDocument` to keep.
 */
import type { Ahead } from '@backend/server/workAhead';
import { linesIn } from './batches';
import { entriesIn } from './entries';

export const ahead: Ahead = function* (store) {
  for (const entry of entriesIn(store)) yield linesIn([entry]);
};
