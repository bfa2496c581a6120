/** A small spreadsheet inside a form. */

import { onDemand } from '@/components/onDemand';
import { earlierValueOf, widget } from '@/engine/frame';
import type { SheetData } from '../grid';

const loadGrid = () => import('../grid');
const SheetInput = onDemand(loadGrid, 'SheetInput');
const SheetText = onDemand(loadGrid, 'SheetText');
const SheetDifferences = onDemand(loadGrid, 'SheetDifferences');

export const SheetDataWidget = widget<SheetData>({
  title: ['在线表格', 'Spreadsheet'],
  draw: ({ value, disabled, change, input: { id, onFocus, onBlur } }) =>
    disabled ? (
      <SheetText data={value} />
    ) : (
      <SheetInput {...{ id, onFocus, onBlur }} data={value} onChange={(data) => change({ ...value, ...data })} />
    ),
  asText: (value, props, earlier) => {
    if (earlier) return <SheetDifferences data={props.value} earlier={value} />;
    const compared = props.historyDocument && (earlierValueOf<SheetData>(props) ?? {});
    return <SheetText data={value} earlier={compared} />;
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
