import { Alert } from 'antd';
import { isEqual } from 'lodash-es';
import { type CSSProperties, memo, type ReactNode, type Ref, useMemo } from 'react';
import { trStr } from '@/core/utilsI18n';
import type { SheetCell, SheetGrid } from './sheet';
import { circlesIn, getKey } from './sheetCalc';
import { shownText } from './typing';

interface Props {
  grid: SheetGrid;
  /** The same sheet in an earlier version; what differs from it is marked. */
  earlier?: SheetGrid;
  ref?: Ref<HTMLTableElement>;
}

/** The cells themselves. They know nothing of the selection, so that moving it and typing draw none of them again. */
export const SheetTable = memo(function SheetTable({ grid, earlier, ref }: Props): ReactNode {
  const circular = useMemo(
    () => new Map(circlesIn(grid).flatMap((circle) => circle.map((key) => [key, circle]))),
    [grid],
  );
  const [header = [], ...rows] = grid;
  return (
    <table
      ref={ref}
      className="sheet-table"
      style={{ width: header.reduce((sum, cell, j) => sum + widthOf(cell, j), 0) }}
    >
      <colgroup>
        {header.map((cell, j) => (
          <col key={j} style={{ width: widthOf(cell, j) }} />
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
          <tr key={at}>
            {row.map((cell, j) =>
              j === 0 ? (
                <th key={j} scope="row">
                  {cell.value}
                </th>
              ) : (
                <Cell
                  key={j}
                  cell={cell}
                  circle={circular.get(getKey(at + 1, j))}
                  earlier={earlier && (earlier[at + 1]?.[j] ?? {})}
                />
              ),
            )}
          </tr>
        ))}
      </tbody>
    </table>
  );
});

const widthOf = ({ columnWidth }: SheetCell, column: number): number => (column ? (columnWidth ?? 120) : 44);

interface CellProps {
  cell: SheetCell;
  circle?: string[];
  earlier?: SheetCell;
}

/** Every change comes as a copy of the whole grid, in which most cells say the same as before. */
const Cell = memo(function Cell({ cell, circle, earlier }: CellProps): ReactNode {
  const text = shownText(cell);
  const before = earlier && shownText(earlier);
  const isDifferent = before !== undefined && before !== text;
  const style: CSSProperties = {
    textAlign:
      cell.textAlign ?? (typeof cell.value === 'number' || cell.type === 'number' || cell.expr ? 'right' : undefined),
    fontWeight: cell.fontWeight,
    backgroundColor: cell.backgroundColor,
    paddingLeft: cell.paddingLeft ? `${cell.paddingLeft}em` : undefined,
  };
  const hints = [
    circle && trStr(`循环引用：${circle.join('、')}`, `Circular reference: ${circle.join(', ')}`),
    !circle && text === '-' && trStr('无法计算', 'Cannot be computed'),
    cell.expr && `=${cell.expr}`,
    isDifferent && `${trStr('对比版本：', 'Compared version: ')}${before || trStr('(空)', '(empty)')}`,
  ];
  return (
    <td
      colSpan={Number(cell.colSpan) || undefined}
      rowSpan={Number(cell.rowSpan) || undefined}
      className={circle ? 'sheet-circle' : isDifferent ? 'form-different' : undefined}
      style={style}
      title={hints.filter(Boolean).join('\n') || undefined}
    >
      {circle ? trStr('循环引用', 'Circular') : text}
    </td>
  );
}, isEqual);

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
