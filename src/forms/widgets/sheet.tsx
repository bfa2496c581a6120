/** A small spreadsheet inside a form. */
import type { ReactNode } from 'react';
import { earlierValueOf, widget } from '../frame';
import type { SheetData } from '../grid';
import { OnDemand } from './parts/OnDemand';

const loadGrid = () => import('../grid');
type Grid = Awaited<ReturnType<typeof loadGrid>>;

const withGrid = (draw: (grid: Grid) => ReactNode) => <OnDemand load={loadGrid}>{draw}</OnDemand>;

export const SheetDataWidget = widget<SheetData>({
  draw: ({ value, disabled, change, input: { id, onFocus, onBlur } }) =>
    withGrid(({ SheetInput, SheetText }) =>
      disabled ? (
        <SheetText data={value} />
      ) : (
        <SheetInput {...{ id, onFocus, onBlur }} data={value} onChange={(data) => change({ ...value, ...data })} />
      ),
    ),
  asText: (value, props, earlier) => {
    if (earlier) return withGrid(({ SheetDifferences }) => <SheetDifferences data={props.value} earlier={value} />);
    const compared = props.historyDocument && (earlierValueOf<SheetData>(props) ?? {});
    return withGrid(({ SheetText }) => <SheetText data={value} earlier={compared} />);
  },
  plainText: async (value) => {
    const grid = value?.sheetData;
    if (!grid) return '';
    const { copiedText } = await loadGrid();
    return copiedText(grid, { start: { i: 1, j: 1 }, end: { i: grid.length, j: Number.POSITIVE_INFINITY } });
  },
  isEmpty: (value) => !value?.sheetData?.slice(1).some((row) => row.slice(1).some((cell) => cell.value || cell.expr)),
  isWide: true,
});
