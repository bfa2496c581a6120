/** Sheets that are the value of a form's field. */
import type { ComponentProps, ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import { gridOf, type PlainRows, rowsIn } from './plainRows';
import { EMPTY, type SheetData, SheetDataWidget } from './SheetDataWidget';
import { CircleAlert, SheetTable } from './SheetTable';
import { getKey } from './sheetCalc';
import { shownText } from './typing';

interface RowsProps extends Omit<ComponentProps<typeof SheetDataWidget>, 'data' | 'onChange'> {
  rows?: PlainRows;
  onChange: (rows: PlainRows) => void;
}

/** For fields that hold plain rows. */
export const RowsInput = ({ rows = [], onChange, ...sheet }: RowsProps): ReactNode => (
  <SheetDataWidget
    {...sheet}
    data={{ sheetData: gridOf(rows) }}
    onChange={({ sheetData }) => onChange(rowsIn(sheetData))}
  />
);

interface RowsTextProps {
  rows?: PlainRows;
  earlier?: PlainRows;
}

/**
 * Without `earlier` the table marks no differences, while an empty list still counts as a version
 * to compare with.
 */
export const RowsText = ({ rows = [], earlier }: RowsTextProps): ReactNode => (
  <SheetText data={{ sheetData: gridOf(rows) }} earlier={earlier && { sheetData: gridOf(earlier) }} />
);

/**
 * Unlike in RowsText, a missing earlier version is compared as one without rows.
 */
export const RowsDifferences = ({ rows = [], earlier = [] }: RowsTextProps): ReactNode => (
  <SheetDifferences data={{ sheetData: gridOf(rows) }} earlier={{ sheetData: gridOf(earlier) }} />
);

interface TextProps {
  data?: SheetData;
  /** The value of the version that the document is compared with. */
  earlier?: SheetData;
}

export function SheetText({ data, earlier }: TextProps): ReactNode {
  // EMPTY is one shared grid, so a missing value doesn't make the memoized table and the search
  // for circles run again.
  const grid = data?.sheetData ?? EMPTY;
  return (
    <div className="sheet">
      <CircleAlert grid={grid} />
      <div className="sheet-frame">
        <SheetTable grid={grid} earlier={earlier?.sheetData} />
      </div>
    </div>
  );
}

const MOST_TOLD = 20;

/** What the earlier version held in the cells that differ. */
export function SheetDifferences({ data, earlier }: TextProps): ReactNode {
  const [now, before] = [textsOf(data), textsOf(earlier)];
  // Cells of the earlier version come first, row by row, then those that only the present one has.
  const keys = new Set([...before.keys(), ...now.keys()]);
  // A cell missing on one side equals an empty one, so an added blank cell is no difference.
  const different = [...keys].filter((key) => (now.get(key) ?? '') !== (before.get(key) ?? ''));
  const told = different.slice(0, MOST_TOLD).map((key) => `${key}: ${before.get(key) || trStr('(空)', '(empty)')}`);
  // With 25 differences, 20 are told and "…" follows; with none the text is empty.
  return told.join('; ') + (different.length > told.length ? '…' : '');
}

/**
 * Skips row 0, the header. Cells are matched by place, so an inserted row shifts those below it
 * against their earlier texts.
 */
const textsOf = (data: SheetData = {}): Map<string, string> =>
  new Map(
    (data.sheetData ?? EMPTY).flatMap((row, i) => (i ? row.map((cell, j) => [getKey(i, j), shownText(cell)]) : [])),
  );
