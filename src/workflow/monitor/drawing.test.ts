/*
 * Checks how `draw` merges entries with the same `defId` and which ways it counts as taken, on
 * small pictures put together by `station` and `way`.
 */
import { expect, test } from 'vitest';
import type { PictureStation, PictureTransition } from '../picture';
import { draw } from './drawing';

/**
 * Stations lie 200 apart by letter: 'a' at 0, 'b' at 200. 'END' isn't found and lands at -200,
 * which doesn't matter to what is checked.
 */
const station = (defId: string, state: number, more: Partial<PictureStation> = {}): PictureStation => ({
  defId,
  id: defId,
  name: defId,
  x: 'abc'.indexOf(defId) * 200,
  y: 0,
  state,
  type: 1,
  ...more,
});

const way = (from: string, to: string, performed = true): PictureTransition => ({
  actFrom: { defId: from },
  actTo: { defId: to },
  fromActDefEdge: 'RightMiddle',
  toActDefEdge: 'LeftMiddle',
  lineType: '0',
  bendpointList: [],
  performed,
});

const [RUNNING, COMPLETED, ENDED] = [1, 3, 7];

test('a station that was worked on twice is one box and shows how it stands now', () => {
  // Two entries for 'a' with different ids show which one the box takes over.
  const mainActs = [station('a', COMPLETED, { id: '1' }), station('b', ENDED), station('a', RUNNING, { id: '2' })];
  const picture = { mainActs, mainTrans: [way('a', 'b'), way('b', 'a')], blockActs: {}, processDefName: '' };
  // `draw` puts ways not taken in front, so 'a b' would come first in any case.
  const { stations, ways } = draw(picture, '');
  expect(stations.map(({ defId, id, state }) => [defId, id, state])).toEqual([
    ['a', '2', RUNNING],
    ['b', 'b', ENDED],
  ]);
  // Work that runs again has not gone on from there yet.
  expect(ways.map(({ id, isTaken }) => [id, isTaken])).toEqual([
    ['a b', false],
    ['b a', true],
  ]);
  // A replay that has come to the first entry knows nothing of the later ones.
  expect(draw(picture, '', 0).stations.map(({ state }) => state)).toEqual([COMPLETED, 0]);
});

test('the way to the end counts as taken when the process has ended there', () => {
  // The way isn't marked as performed, so only state 7 at its start together with the target 'END'
  // can make it taken.
  const mainActs = [station('a', ENDED), station('END', COMPLETED)];
  const picture = { mainActs, mainTrans: [way('a', 'END', false)], blockActs: {}, processDefName: '' };
  expect(draw(picture, '').ways[0]?.isTaken).toBe(true);
});
