/** A small spreadsheet inside a form. */

import { onDemand } from '@/components/onDemand';
import { earlierValueOf, widget } from '@/engine/frame';
import type { PlainRows, SheetData } from '../grid';

/**
 * The six components and plainText share this loader. A module is evaluated once however often it
 * is imported, so the grid is loaded when the first of them needs it and reused afterwards.
 */
const loadGrid = () => import('../grid');
const SheetInput = onDemand(loadGrid, 'SheetDataWidget');
const SheetText = onDemand(loadGrid, 'SheetText');
const SheetDifferences = onDemand(loadGrid, 'SheetDifferences');
const RowsInput = onDemand(loadGrid, 'RowsInput');
const RowsText = onDemand(loadGrid, 'RowsText');
const RowsDifferences = onDemand(loadGrid, 'RowsDifferences');

export const SheetDataWidget = widget<SheetData>({
  title: ['在线表格', 'Spreadsheet'],
  // What the grid reports is laid over the old value, so entries of the value that it doesn't
  // report survive an edit.
  draw: ({ value, disabled, change, input: { id, onFocus, onBlur } }) =>
    disabled ? (
      <SheetText data={value} />
    ) : (
      <SheetInput {...{ id, onFocus, onBlur }} data={value} onChange={(data) => change({ ...value, ...data })} />
    ),
  // With earlier set, value is the older sheet and the current one is in props.value.
  asText: (value, props, earlier) => {
    if (earlier) return <SheetDifferences data={props.value} earlier={value} />;
    // Without a history document there is nothing to compare with. With one that held no sheet,
    // the empty object makes the comparison run against an empty sheet.
    const compared = props.historyDocument && (earlierValueOf<SheetData>(props) ?? {});
    return <SheetText data={value} earlier={compared} />;
  },
  plainText: async (value) => {
    const grid = value?.sheetData;
    if (!grid) return '';
    const { copiedText } = await loadGrid();
    // Row 0 and column 0 are left out, as in isEmpty. Infinity as the last column spares working
    // out the width.
    return copiedText(grid, { start: { i: 1, j: 1 }, end: { i: grid.length, j: Number.POSITIVE_INFINITY } });
  },
  // Only cells beyond the first row and column count: a grid with nothing but texts in row 0 and
  // column 0 is empty. A formula counts even without a value.
  isEmpty: (value) => !value?.sheetData?.slice(1).some((row) => row.slice(1).some((cell) => cell.value || cell.expr)),
  isWide: true,
});

/** A sheet whose value is the rows of a workbook, such as the settings of a business rule. */
export const SheetRowsWidget = widget<PlainRows>({
  title: ['表格行', 'Rows of a sheet'],
  draw: ({ value, disabled, change, input: { id, onFocus, onBlur } }) =>
    disabled ? <RowsText rows={value} /> : <RowsInput {...{ id, onFocus, onBlur }} rows={value} onChange={change} />,
  asText: (value, props, earlier) => {
    if (earlier) return <RowsDifferences rows={props.value} earlier={value} />;
    const compared = props.historyDocument && (earlierValueOf<PlainRows>(props) ?? []);
    return <RowsText rows={value} earlier={compared} />;
  },
  // Null cells become empty text in join: the rows ['a', 1] and ['b', null] give "a", tab, "1" on
  // one line and "b", tab on the next.
  plainText: (value = []) => value.map((row) => row.join('\t')).join('\n'),
  isEmpty: (value) => !value?.some((row) => row.some((cell) => cell !== '' && cell !== null)),
  isWide: true,
});
