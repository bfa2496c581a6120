/*
 * Builds a small example sheet of income for two quarters. ROWS holds texts, numbers and formulas,
 * cellOf turns each into a cell, and a header row and a header column go around them. The formulas
 * are worked out once, when the module loads.
 */
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { calculateExprCells } from '@/forms/grid/sheetCalc';

const ROWS = [
  ['项目', '一季度', '二季度', '上半年', '占比'],
  ['租金收入', 1250000, 1318500.5, '=B2+C2', '=D2/D4'],
  ['手续费收入', 86000, 92400.25, '=B3+C3', '=D3/D4'],
  ['合计', '=SUM(B2:B3)', '=SUM(C2:C3)', '=SUM(D2:D3)', '=SUM(E2:E3)'],
];

const header = (value: SheetCell['value'], columnWidth = 120): SheetCell => ({
  value,
  readOnly: true,
  textAlign: 'center',
  columnWidth,
});

/**
 * The column is the index that row.map passes in: 0 is aligned to the left, and numbers in 4 show
 * as percentages.
 */
function cellOf(content: string | number, column: number): SheetCell {
  if (typeof content === 'string' && !content.startsWith('=')) {
    return { value: content, textAlign: column ? 'right' : 'left' };
  }
  const format: SheetCell = { type: 'number', ...(column === 4 && { percent: true }) };
  // A formula loses its '=' and has no value until the calculation.
  return typeof content === 'number'
    ? { ...format, value: content }
    : { ...format, value: null, expr: content.slice(1) };
}

/** The income of two quarters with its sums and shares. */
export const sheetData: SheetGrid = [
  [header(null, 44), header('A', 140), ...['B', 'C', 'D', 'E'].map((letter) => header(letter))],
  ...ROWS.map((row, index) => [header(index + 1), ...row.map(cellOf)]),
];
// Must come after the grid is complete. D2 becomes 2568500.5 and D4 2746900.75, so E2 is about
// 93.5 %.
calculateExprCells({ grid: sheetData });
