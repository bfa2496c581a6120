/*
 * Tests the way from a sheet to reported values: calculating single formulas, filling in a
 * scorecard, merging the entries of two people, and turning a workbook into a model and back. All
 * but the workbook test build their sheet from plain rows with `modelWith`, which gives addresses
 * by position, so the second cell of the third row is B3. Formulas, cell settings and outputs
 * refer to cells by these addresses, so moving a row means changing them too.
 */
import { expect, test } from 'vitest';
import { mergeChanges } from '@/core/documents/merging';
import { newWorkbook } from '@/files/workbook';
import { calcSheetFormulas } from './formula';
import { gridOf, modelOf, type SheetModel, workbookOf } from './model';
import { missingIn, NOTHING_CHOSEN, newInput, recomputed, withValue, withVariables } from './scorecard';

/** Rows of values; a text with "=" is a formula. */
const modelWith = (...rows: (string | number | null)[][]): SheetModel => ({
  sheet: {
    name: 'Sheet',
    rows: rows.map((row, at) => ({
      cells: row.map((one, column) => ({
        address: `${'ABCDE'[column]}${at + 1}`,
        value: typeof one === 'string' && one.startsWith('=') ? { formula: one.slice(1) } : one,
      })),
    })),
  },
});

// Negation binds tighter than the power, so -2^2 is (-2)^2 = 4. Texts compare without regard to
// case, an error in the branch that IF doesn't take stays hidden, and names that every object
// inherits, such as toString, count as unknown.
test.each([
  ['1+2*3-4/2', 5],
  ['-2^2', 4],
  ['0.1+0.2', 0.3],
  ['50%*A1', 5],
  ['"a ""b"""&A1', 'a "b"10'],
  ['IF(A1>=10,"high","low")', 'high'],
  ['IF(B1="X",1,1/0)', 1],
  ['IF(A9="",1,2)', 1],
  ['SUM(A1:B2,$A$1)', 40],
  ['VLOOKUP("y",B1:C2,2,FALSE)', 7],
  ['IFERROR(1/0,"none")', 'none'],
  ['AND(A1>5,NOT(A2>15))', false],
  ['size*2', 8],
  ['1/0', '#DIV/0!'],
  ['SUM(A1:A2)+D1', '#DIV/0!'],
  ['WORKDAY(A1,1000000000)', '#NUM!'],
  ['unknown+1', '#NAME?'],
  ['constructor(1)', '#NAME?'],
  ['toString', '#NAME?'],
  ['B1*2', '#VALUE!'],
  ['A1 A2', '#NAME?'],
  ['E1', '#REF!'],
])('%s is %j', (formula, value) => {
  // E1 holds the formula under test, so the case "E1" refers to itself and gives #REF!.
  // SUM(A1:B2,$A$1) passes over the texts x and y: 10+20+10 = 40.
  const grid = gridOf(modelWith([10, 'x', 5, '=1/0', `=${formula}`], [20, 'y', 7]));
  expect(calcSheetFormulas({}, grid, { size: 4 }).E1).toBe(value);
});

const template = {
  model: modelWith(['Years', null], ['Sector', null], ['Score', '=B1*2+IF(B2="MD",10,0)']),
  cellsConfig: {
    B1: { component: 'input', props: { type: 'number' }, isMust: true },
    B2: { component: 'select', options: ['Medical', 'Other'], values: ['MD', 'OT'] },
  },
  outputValuesConfig: {
    score: 'parseValues.B3',
    sector: 'inputValues.B2',
    double: 'outputValues.score * 2',
    wrong: 'nothing.at.all',
  },
};

test('what is entered goes through formulas into outputs; a choice can be taken back', () => {
  const empty = newInput(template);
  expect(missingIn(empty)).toEqual(['B1']);
  const full = withValue(withValue(empty, 'B1', '5'), 'B2', 'MD');
  expect(full).toMatchObject({ inputValues: { B1: 5, B2: 'MD' }, parseValues: { B3: 20 } });
  // B3 is 5*2+10 = 20. `double` reads the score put in just before it, so the order of the outputs
  // matters; `wrong` can't be evaluated and is left out.
  expect(full.outputValues).toEqual({ score: 20, sector: 'MD', double: 40 });
  expect(missingIn(full)).toEqual([]);
  const back = withValue(full, 'B2', NOTHING_CHOSEN);
  expect(back.outputValues).toEqual({ score: 10, double: 20 });
  expect(back.model.grid[1]?.[1]).not.toHaveProperty('value');
  // What was reported before stays as it was.
  expect(full.inputValues.B2).toBe('MD');
});

test('two people who fill in a scorecard lose none of their entries, and one who writes beside it changes nothing', () => {
  const model = modelWith(['Years', null], ['Size', null], ['Score', '=B1*2+B2+size']);
  const start = newInput({ ...template, model }, { size: 1, comments: 'none' });
  expect(start.variables).toEqual({ size: 1 });
  // No formula or output names `comments`, so the very same object comes back.
  expect(withVariables(start, { size: 1, comments: 'another' })).toBe(start);

  const [one, other] = [withValue(start, 'B1', 5), withValue(start, 'B2', 7)];
  const { data } = mergeChanges({ ...start }, { ...one }, { ...other });
  const together = recomputed(data as never);
  // Each score was computed without the other's entry, so neither fits the merged inputs;
  // computing anew gives 5*2+7+1 = 18.
  expect(together).toMatchObject({ inputValues: { B1: 5, B2: 7 }, outputValues: { score: 18 } });
  expect(recomputed(together)).toBe(together);
});

test('a workbook becomes a scorecard and a workbook again', async () => {
  const workbook = await newWorkbook();
  const sheet = workbook.addWorksheet('Card');
  sheet.addRows([['Title'], ['Points', 5], ['Twice', { formula: 'B2*2', result: 10 }]]);
  sheet.mergeCells('A1:B1');
  sheet.getCell('A1').font = { bold: true };
  sheet.getColumn(1).width = 30;
  const model = modelOf(workbook);
  if (!model) throw new Error('no sheet');
  const { grid, columns } = gridOf(model);
  expect(grid[0]).toMatchObject([{ value: 'Title', colspan: 2, style: { fontWeight: 600 } }, { willRemove: true }]);
  expect(grid[2]?.[1]).toMatchObject({ formula: 'B2*2', value: 10 });
  // The width of 30 becomes 30*8 = 240 pixels.
  expect(columns[0]?.wpx).toBe(240);
  const again = (await workbookOf(model)).worksheets[0];
  expect([again?.name, again?.getCell('B3').formula, again?.getCell('B1').master.address]).toEqual([
    'Card',
    'B2*2',
    'A1',
  ]);
});
