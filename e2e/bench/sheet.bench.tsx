import { useState } from 'react';
import { FinancialReportSheetEditor } from '@/business/reports/sheets/FinancialReportSheetEditor';
import { numFormat } from '@/core/money';
import type { SheetCell, SheetGrid } from '@/forms/grid/sheet';
import { calculateExprCells, getKey } from '@/forms/grid/sheetCalc';
import { type Bench, write } from './bench';

const ROWS = 100;
const COLUMNS = 40;

/** Figures with a subtotal in every tenth row; letters, and so formulas, end with column Z. */
function cellOf(i: number, j: number): SheetCell {
  const letter = getKey(0, j).slice(0, -1);
  if (!i || !j) return { value: i || letter, readOnly: true, columnWidth: 110 };
  if (i % 10 || j > 26) return { type: 'number', value: i * j, warnInfo: { up: 5 } };
  return { type: 'number', expr: `SUM(${letter}${i - 9}:${letter}${i - 1})`, value: 0, readOnly: true };
}

const first: SheetGrid = Array.from({ length: ROWS + 1 }, (_, i) =>
  Array.from({ length: COLUMNS + 1 }, (__, j) => cellOf(i, j)),
);

function Ours() {
  const [grid, setGrid] = useState(first);
  return <FinancialReportSheetEditor grid={grid} onChange={setGrid} isNotTemplate hideToolbar isEdit />;
}

/** A plain table that draws all cells, and a field for the next entry of its first column. */
function ByHand() {
  const [grid, setGrid] = useState(first);
  const [at, setAt] = useState(1);
  const [text, setText] = useState('');
  const enter = () => {
    const next = grid.map((row) => row.map((cell) => ({ ...cell })));
    Object.assign(next[at]?.[1] ?? {}, { value: Number(text) });
    calculateExprCells({ grid: next });
    setGrid(next);
    setText('');
    setAt((at % ROWS) + 1);
  };
  return (
    <>
      <textarea value={text} onChange={(event) => setText(event.target.value)} onKeyDown={enter} />
      <table>
        <tbody>
          {grid.map((row, i) => (
            <tr key={i}>
              {row.map((cell, j) => (
                <td key={j}>{cell.type ? numFormat(cell.value) : cell.value}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </>
  );
}

/** 4,000 cells: an entry with Enter, after which all totals are right, and the next cell is chosen. */
export const bench: Bench = {
  name: 'sheet',
  ours: () => <Ours />,
  byHand: () => <ByHand />,
  typeInto: 'textarea',
  type: (input) => {
    input.focus();
    write(input, String(Math.round(performance.now())));
    input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true }));
  },
};
