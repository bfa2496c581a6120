/*
 * Lays out a small income table as a grid of cells, with a row of column letters on top and a row
 * number before each line. Formulas refer to these letters and numbers, so moving a row or column
 * means rewriting them and the values beside them.
 */
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';

/** A formula with its value, which the sheet computes only at the first change. */
type Content = string | number | [expr: string, value: number];

/**
 * The first entry is row 1, so the rent is row 2: B2+C2 is 1250000 + 1318500.5 = 2568500.5.
 */
const ROWS: Content[][] = [
  ['项目', '一季度', '二季度', '上半年', '占比'],
  ['租金收入', 1250000, 1318500.5, ['B2+C2', 2568500.5], ['D2/D4', 2568500.5 / 2746900.75]],
  ['手续费收入', 86000, 92400.25, ['B3+C3', 178400.25], ['D3/D4', 178400.25 / 2746900.75]],
  ['合计', ['SUM(B2:B3)', 1336000], ['SUM(C2:C3)', 1410900.75], ['SUM(D2:D3)', 2746900.75], ['SUM(E2:E3)', 1]],
];

const header = (value: SheetCell['value'], columnWidth = 120): SheetCell => ({
  value,
  readOnly: true,
  textAlign: 'center',
  columnWidth,
});

function cellOf(content: Content, column: number): SheetCell {
  if (typeof content === 'string') return { value: content, textAlign: column ? 'right' : 'left' };
  const [expr, value] = typeof content === 'number' ? [undefined, content] : content;
  // Column 4 counts from 0 and is E, the shares. Plain numbers get no expr.
  return { type: 'number', ...(column === 4 && { percent: true }), value, ...(expr && { expr }) };
}

/** The income of two quarters with its sums and shares. */
export const sheetData: SheetGrid = [
  [header(null, 44), header('A', 140), ...['B', 'C', 'D', 'E'].map((letter) => header(letter))],
  ...ROWS.map((row, index) => [header(index + 1), ...row.map(cellOf)]),
];
