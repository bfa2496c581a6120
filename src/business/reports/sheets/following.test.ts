/*
 * Checks that formulas naming other sheets stay right when rows are inserted, when a sheet is
 * removed and when a figure changes. Small panes are built from lists of formulas, passed through
 * the functions under test and read back as formulas or values. Sheets are named by their position
 * from 1, so the order of the panes decides which one '2' means.
 */
import { expect, test } from 'vitest';
import type { SheetPane } from '../panes';
import { followersOf, readersOfPane, takenBack, withFormulas, withoutPane, withReaders } from './following';

/**
 * The empty first row and first cell stand for the headers, so the formulas land in A1, A2 and so
 * on.
 */
const paneOf = (key: string, ...formulas: string[]): SheetPane => ({
  key,
  content: { sheetData: [[], ...formulas.map((expr) => [{}, { expr }])] },
});
const formulasOf = (panes: readonly SheetPane[]) =>
  panes.map(({ content }) => content.sheetData?.slice(1).map((row) => row[1]?.expr));

test('formulas of other sheets follow the rows of this one, and come back with them', () => {
  const panes = [paneOf('a', 'B5', "'2'!B5"), paneOf('b', 'B5'), paneOf('c', "'2'!B5+_'2'_!B6-'1'!B5", "'2'!B3", 'B5')];
  // Two rows come in at index 4, so '2'!B5 moves to B6 and then B7, while B3 above them stays.
  // References to sheet 1 and those without a sheet are left alone.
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

test('formulas name the same sheets as before when another one goes', () => {
  const panes = [
    paneOf('a', 'B5'),
    paneOf('b', '7'),
    paneOf('c', "'2'!B1+1", "_'2'_!B1", "'1'!B1", "SUM(B1:B2)+'3'!B1"),
  ];
  // Kept to show at the end that removing a sheet leaves the panes passed in unchanged.
  const [, , c] = panes;
  expect(readersOfPane(panes, panes[0] as SheetPane)).toEqual([" A3 = '1'!B1"]);
  const left = withoutPane(panes, panes[0] as SheetPane);
  expect(formulasOf(left)[1]).toEqual(["'1'!B1+1", "_'1'_!B1", 'REF', "SUM(B1:B2)+'2'!B1"]);
  expect(left[1]?.content.sheetData?.[3]?.[1]?.value).toBeUndefined();
  expect(c?.content.sheetData?.[3]?.[1]?.expr).toBe("'1'!B1");
});

test('formulas of other sheets are computed when a figure changes, also by way of a third one', () => {
  // With b at 10, the first round computes c as 10*2 = 20 and the second a as 20+1 = 21.
  const before = [paneOf('a', "'3'!A1+1"), paneOf('b', '7'), paneOf('c', "'2'!A1*2")];
  const [a, , c] = before as [SheetPane, SheetPane, SheetPane];
  const changed: SheetPane = { key: 'b', content: { sheetData: [[], [{}, { value: 10 }]] } };
  const valuesOf = (panes: readonly SheetPane[]) => panes.map(({ content }) => content.sheetData?.[1]?.[1]?.value);
  expect(valuesOf(withReaders(before, [a, changed, c]))).toEqual([21, 10, 20]);
  expect(withReaders(before, before)).toEqual(before);
});
