import { expect, test } from 'vitest';
import type { SheetPane } from '../panes';
import { followersOf, takenBack, withFormulas } from './following';

const paneOf = (key: string, ...formulas: string[]): SheetPane => ({
  key,
  content: { sheetData: [[], ...formulas.map((expr) => [{}, { expr }])] },
});
const formulasOf = (panes: readonly SheetPane[]) =>
  panes.map(({ content }) => content.sheetData?.slice(1).map((row) => row[1]?.expr));

test('formulas of other sheets follow the rows of this one, and come back with them', () => {
  const panes = [paneOf('a', 'B5', "'2'!B5"), paneOf('b', 'B5'), paneOf('c', "'2'!B5+_'2'_!B6-'1'!B5", "'2'!B3", 'B5')];
  const changes = followersOf(panes, 2, [{ rowIndex: 4 }, { rowIndex: 4 }]);
  const followed = withFormulas(panes, changes);
  expect(formulasOf(followed)).toEqual([['B5', "'2'!B7"], ['B5'], ["'2'!B7+_'2'_!B8-'1'!B5", "'2'!B3", 'B5']]);

  // What somebody has written anew meanwhile stays.
  const [a, b] = followed;
  const rewritten = [a, b, paneOf('c', "'2'!B9", "'2'!B3", 'B5')] as SheetPane[];
  expect(formulasOf(withFormulas(rewritten, takenBack(changes)))).toEqual([
    ['B5', "'2'!B5"],
    ['B5'],
    ["'2'!B9", "'2'!B3", 'B5'],
  ]);
});
