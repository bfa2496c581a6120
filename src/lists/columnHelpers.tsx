/** What screens want of single columns. These are known by key: titles follow the language. */
import type { MouseEvent, ReactNode } from 'react';
import { findPropValue, offer } from '@/core/expressions';
import { hrefOf } from '@/core/routing/navigation';
import { followLink } from '@/core/unsaved';
import { isEmptyValue } from '@/core/values';
import { SELECTION, selectionColumn } from '@/engine';
import type { ColumnLink, ListColumn, ListHandle, ListRow, WrapColumns } from './contract';

/** The columns with one of them changed, also where it stands below a common header. */
export const changeColumn = (
  columns: readonly ListColumn[],
  key: string,
  change: (column: ListColumn) => ListColumn,
): ListColumn[] =>
  columns.map((column) => {
    if (column.key === key) return change(column);
    return column.children ? { ...column, children: changeColumn(column.children, key, change) } : column;
  });

/** A row is picked once the screen agrees to it, whether by the link in the row or by a tap on it. */
export const guardPicks = (mayPick: (row: ListRow) => Promise<boolean>): WrapColumns =>
  offer((columns, { component }) =>
    changeColumn(columns, SELECTION, ({ pick, ...column }) => {
      const guarded = async (row: ListRow) => ((await mayPick(row)) ? pick?.(row) : undefined);
      return { ...column, ...selectionColumn(guarded, component.props) };
    }),
  );

const stay = (event: MouseEvent) => event.stopPropagation();

/** The texts of a column lead to another screen, or do what the screen wants. */
export const linked = (columns: ListColumn[], { column: key, opens }: ColumnLink, list: ListHandle): ListColumn[] =>
  changeColumn(columns, key, (column) => ({
    ...column,
    render(value, row, index) {
      const text = column.render ? column.render(value, row, index) : (value as ReactNode);
      // No amount leads nowhere.
      if (row._sum || isEmptyValue(value) || value === 0) return text;
      if (typeof opens === 'string') {
        return (
          <a href={hrefOf(addressFor(row, opens))} onClick={stay}>
            {text}
          </a>
        );
      }
      const open = (event: MouseEvent) => {
        stay(event);
        follow(row, { column: key, opens }, list);
      };
      return (
        <button type="button" className="list-link" onClick={open}>
          {text}
        </button>
      );
    },
  }));

/** Does what the link of a row does. */
export function follow(row: ListRow, { opens }: ColumnLink, list: ListHandle): void {
  if (typeof opens === 'string') followLink(addressFor(row, opens));
  else void opens(row, list);
}

/** "/Customer/CustAdd?id={id}" with the values of a row. */
export const addressFor = (row: ListRow, address: string): string =>
  address.replace(/\{(\w+)\}/g, (_, name: string) => {
    const value = name === 'id' ? (row.uniqueId ?? row.id) : (row.content?.formData[name] ?? findPropValue(row, name));
    return encodeURIComponent(String(value ?? ''));
  });
