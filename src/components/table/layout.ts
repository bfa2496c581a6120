/** Widths, fixed columns and scrolling of a table, as its list template asks for them. */
import type { CSSProperties } from 'react';
import type { TableConfig } from '@/admin/templates/types';
import { settings } from '@/core/settings';
import { flatTree } from '@/core/trees';
import type { ListColumn } from '@/lists/contract';

interface TableLayout<R> {
  columns: ListColumn<R>[];
  scroll: { x?: number | string | true; y?: number };
}

interface LayoutOptions<R> {
  /** The visible columns. */
  columns: readonly ListColumn<R>[];
  tableConfig: TableConfig;
  hasColumnGroups: boolean;
  /** Gives the handler that takes a column's new width. */
  resize: (key: string) => (event: unknown, data: { size: { width: number } }) => void;
}

/** The columns that hold values, without the common headers above them. */
export const leavesOf = <R>(columns: readonly ListColumn<R>[]): ListColumn<R>[] =>
  flatTree(columns).filter(({ children }) => !children);

export function arrangeColumns<R>({ columns, tableConfig, hasColumnGroups, resize }: LayoutOptions<R>): TableLayout<R> {
  const { fixColumn, fixHeader, isAutoTableWidth, tableWidth = 0.5, tableHeight = 0.5 } = tableConfig;
  const isPhone = settings.usePlus === '1';
  const isFixed = !isPhone && Boolean(fixColumn || fixHeader || hasColumnGroups);
  const fixed = isFixed && fixColumn ? fixedColumns(columns, tableConfig) : undefined;
  return {
    columns: fixed?.columns ?? (isFixed ? [...columns] : columns.map((column) => resizable(column, resize))),
    scroll: {
      ...(fixColumn && { x: isAutoTableWidth ? (fixed?.width ?? 0) : tableWidth }),
      ...(fixHeader && { y: window.screen.availHeight * Number(tableHeight) }),
    },
  };
}

/** The first and the last columns stay at their sides; the one before the last ones takes the room that is left. */
function fixedColumns<R>(columns: readonly ListColumn<R>[], config: TableConfig) {
  const { left = 0, right = 0, defaultWidth = 100, isAutoTableWidth } = config;
  const firstRight = columns.length - right;
  let width = 0;
  const arranged = columns.map((column, at): ListColumn<R> => {
    const result = { ...column };
    if (!column.width || column.width === 100) {
      result.width = defaultWidth;
      width += Number.parseFloat(String(defaultWidth));
    }
    if (at < left) result.fixed = 'left';
    else if (at >= firstRight) result.fixed = 'right';
    else if (right && at === firstRight - 1 && !isAutoTableWidth) delete result.width;
    return result;
  });
  return { columns: arranged, width };
}

const resizable = <R>(column: ListColumn<R>, resize: LayoutOptions<R>['resize']): ListColumn<R> => ({
  ...column,
  onHeaderCell: () => ({ width: column.width, onResize: resize(column.key) }),
});

/** Texts make their column as wide as it is set, and wider where there is room; see `fitTexts`. Longer ones are cut. */
export const endingInside = (width: ListColumn['width'] = 'var(--name)'): CSSProperties => ({
  overflow: 'hidden',
  textOverflow: 'ellipsis',
  maxWidth: `calc(${typeof width === 'number' ? `${width}px` : width} + var(--spare, 0px))`,
});

/** What a column may take beyond its width, in pixels. The first that fits is the best; few tables need a second look. */
const SPARES = [200, 60, 0];
const MOST_ROWS = 60;

/**
 * Long texts get the room that other columns don't need. Before a column is out of sight, names are cut earlier and
 * titles take two lines.
 */
export function fitTexts(place: HTMLElement): void {
  const table = place.querySelector('.ant-table-content');
  // Hundreds of rows keep what few had: each try takes as long as they take to appear.
  if (!table?.clientWidth || table.querySelectorAll('tr').length > MOST_ROWS) return;
  place.removeAttribute('data-tight');
  const isFitting = SPARES.some((spare) => {
    // A window that gets narrower takes it back.
    place.style.setProperty('--spare', `clamp(0px, 100cqi - ${table.clientWidth - spare}px, ${spare}px)`);
    return table.scrollWidth <= table.clientWidth;
  });
  place.toggleAttribute('data-tight', !isFitting);
}
