import { Alert } from 'antd';
import { type CSSProperties, memo, type ReactNode, type Ref, useMemo } from 'react';
import { shallowEqual } from 'react-redux';
import { usePhone } from '@/core/device';
import { trStr } from '@/core/utilsI18n';
import { parseFormula } from './formula';
import type { SheetCell, SheetGrid } from './sheet';
import { cellNamed, circlesIn, formulaCells } from './sheetCalc';
import { isNoNumber, shownText } from './typing';

/** Says that somebody should look at a cell. */
export interface CellMark {
  reason: string;
  /** Stands in place of what the cell holds. */
  text?: string;
}

export type Marks = ReadonlyMap<SheetCell, CellMark>;

interface Props {
  grid: SheetGrid;
  /** The same sheet in an earlier version; what differs from it is marked. */
  earlier?: SheetGrid;
  /** The cells to look at; only those that can't be computed when nobody says more. */
  marks?: Marks;
  /** The first column holds the names of the rows, and stays in sight. */
  isNamed?: boolean;
  ref?: Ref<HTMLTableElement>;
}

/** The cells themselves. They know nothing of the selection, so that moving it and typing draw none of them again. */
export const SheetTable = memo(function SheetTable({ grid, earlier, marks, isNamed, ref }: Props): ReactNode {
  const shownMarks = useMemo(() => marks ?? wrongCells(grid), [grid, marks]);
  const isPhone = usePhone();
  const [header = [], ...rows] = grid;
  const widths = header.map((cell, j) => widthOf(cell, j, isPhone && Boolean(isNamed)));
  const looks = ['sheet-table', isNamed && 'sheet-named', isNamed && isHeading(rows[0]) && 'sheet-headed'];
  return (
    <table
      ref={ref}
      className={looks.filter(Boolean).join(' ')}
      style={
        { width: widths.reduce((sum, width) => sum + width, 0), '--sheet-numbers': `${widths[0]}px` } as CSSProperties
      }
    >
      <colgroup>
        {widths.map((width, j) => (
          <col key={j} style={{ width }} />
        ))}
      </colgroup>
      <thead>
        <tr>
          {header.map((cell, j) => (
            <th key={j} scope="col">
              {cell.value}
            </th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map((row, at) => (
          <Row key={at} cells={row} earlier={earlier && (earlier[at + 1] ?? [])} marks={shownMarks} />
        ))}
      </tbody>
    </table>
  );
});

/** Reports name their columns in the first row, which then stays in sight, too. */
const isHeading = ([, ...cells]: readonly SheetCell[] = []): boolean =>
  cells.length > 1 &&
  cells.every(({ value, type, expr, rowSpan }) => value && type !== 'number' && !expr && !(Number(rowSpan) > 1));

/** A phone shows a figure beside the name of its row. */
const NAME_ON_PHONE = 132;

function widthOf({ columnWidth }: SheetCell, column: number, isNarrow: boolean): number {
  if (!column) return isNarrow ? 32 : 44;
  return isNarrow && column === 1 ? Math.min(columnWidth ?? 120, NAME_ON_PHONE) : (columnWidth ?? 120);
}

/** Numbers that are none, and formulas without a result. */
export function wrongCells(grid: SheetGrid): Map<SheetCell, CellMark> {
  const marks = new Map<SheetCell, CellMark>();
  for (const row of grid) {
    for (const cell of row) {
      if (isNoNumber(cell)) marks.set(cell, { reason: trStr('不是数字', 'Not a number') });
      else if (cell.expr && !isComputed(cell)) marks.set(cell, { reason: trStr('无法计算', 'Cannot be computed') });
    }
  }
  for (const circle of circlesIn(grid)) {
    const reason = trStr(`循环引用：${circle.join('、')}`, `Circular reference: ${circle.join(', ')}`);
    for (const key of circle) {
      const cell = cellNamed(key, grid);
      if (cell) marks.set(cell, { reason, text: trStr('循环引用', 'Circular') });
    }
  }
  if (marks.size) markReaders(grid, marks);
  return marks;
}

/** A total counts what can't be computed as 0, and would look right without it. */
function markReaders(grid: SheetGrid, marks: Map<SheetCell, CellMark>): void {
  const formulas = [...formulaCells(grid).values()];
  for (let known = 0; known !== marks.size; ) {
    known = marks.size;
    for (const cell of formulas) {
      if (marks.has(cell)) continue;
      const names = [...(parseFormula(cell.expr)?.names ?? [])];
      const missing = names.find((name) => marks.has(cellNamed(name, grid) ?? {}));
      if (missing)
        marks.set(cell, {
          reason: trStr(`未计入${missing}，其值无法计算`, `Lacks ${missing}, which can't be computed`),
        });
    }
  }
}

const isComputed = ({ value }: SheetCell) =>
  value !== undefined && (typeof value !== 'number' || Number.isFinite(value));

interface RowProps {
  cells: readonly SheetCell[];
  earlier?: readonly SheetCell[];
  marks: Marks;
}

/** Every change comes as a copy of the whole grid, in which most rows say the same as before. */
const isSameRow = (one: RowProps, other: RowProps): boolean =>
  one.cells.length === other.cells.length &&
  one.earlier === other.earlier &&
  one.cells.every((cell, j) => {
    const now = other.cells[j] ?? {};
    return shallowEqual(cell, now) && shallowEqual(one.marks.get(cell), other.marks.get(now));
  });

const Row = memo(function Row({ cells, earlier, marks }: RowProps): ReactNode {
  return (
    <tr>
      {cells.map((cell, j) =>
        j === 0 ? (
          <th key={j} scope="row">
            {cell.value}
          </th>
        ) : (
          <Cell key={j} cell={cell} mark={marks.get(cell)} earlier={earlier && (earlier[j] ?? {})} />
        ),
      )}
    </tr>
  );
}, isSameRow);

interface CellProps {
  cell: SheetCell;
  mark?: CellMark;
  earlier?: SheetCell;
}

function Cell({ cell, mark, earlier }: CellProps): ReactNode {
  const text = mark?.text ?? shownText(cell);
  const before = earlier && shownText(earlier);
  const isDifferent = before !== undefined && before !== text;
  const style: CSSProperties = {
    textAlign:
      cell.textAlign ?? (typeof cell.value === 'number' || cell.type === 'number' || cell.expr ? 'right' : undefined),
    fontWeight: cell.fontWeight,
    backgroundColor: cell.backgroundColor === 'transparent' ? undefined : cell.backgroundColor,
    paddingLeft: cell.paddingLeft ? `${cell.paddingLeft}em` : undefined,
  };
  const hints = [
    mark?.reason,
    cell.expr && `=${cell.expr}`,
    isDifferent && `${trStr('对比版本：', 'Compared version: ')}${before || trStr('(空)', '(empty)')}`,
  ];
  const looks = [mark && 'sheet-wrong', isDifferent && 'form-different', cell.readOnly && 'sheet-locked'];
  return (
    <td
      colSpan={Number(cell.colSpan) || undefined}
      rowSpan={Number(cell.rowSpan) || undefined}
      className={looks.filter(Boolean).join(' ') || undefined}
      style={style}
      title={hints.filter(Boolean).join('\n') || text || undefined}
    >
      {text}
    </td>
  );
}

/** Names the cells whose formulas lead back to themselves. */
export function CircleAlert({ grid }: { grid: SheetGrid }): ReactNode {
  const circles = useMemo(() => circlesIn(grid), [grid]);
  if (!circles.length) return null;
  const [chinese, english] = ['、', ', '].map((comma) => circles.map((circle) => circle.join(comma)).join('; '));
  const text = trStr(
    `公式循环引用，无法计算：${chinese}。其他公式把它们算作 0。`,
    `Circular formulas, which can't be computed: ${english}. Other formulas count them as 0.`,
  );
  return <Alert type="error" showIcon title={text} />;
}
