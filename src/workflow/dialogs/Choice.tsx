/*
 * Draws a table whose selection belongs to the caller: it gets the chosen rows, and reports each
 * change as a complete new list without keeping any state. Clicks on a row and on its radio button
 * or checkbox end in the same callback.
 */
import type { ReactNode } from 'react';
import { Nothing } from '@/components/Nothing';
import { InnerTable } from '@/components/table/InnerTable';
import { trStr } from '@/core/utilsI18n';
import styles from './choice.module.css';

interface Props<R> {
  /**
   * Undefined means still loading; an empty list shows the empty notice.
   */
  rows: readonly R[] | undefined;
  columns: readonly (readonly [title: readonly [chinese: string, english?: string], cell: (row: R) => ReactNode])[];
  chosen: readonly R[];
  onChoose: (rows: R[]) => void;
  /** Several can be chosen. */
  isMultiple?: boolean;
}

/** A table in a dialog from which one or several rows are chosen; a click anywhere on a row chooses it. */
export function Choice<R extends { id: string }>({ rows, columns, chosen, onChoose, isMultiple = false }: Props<R>) {
  const toggle = (row: R) => {
    const others = isMultiple ? chosen.filter(({ id }) => id !== row.id) : [];
    // With several allowed, a shorter list of others means that the row was chosen, so it is taken
    // out: A and B with a click on A leave B, and a click on C gives A, B, C. With one allowed the
    // clicked row replaces the former, and a second click keeps it.
    onChoose(isMultiple && others.length < chosen.length ? others : [...others, row]);
  };
  return (
    <InnerTable
      className={styles.choice}
      rowKey="id"
      loading={!rows}
      scroll={{ y: 320 }}
      dataSource={rows}
      locale={{ emptyText: <Nothing /> }}
      columns={columns.map(([title, cell]) => ({
        key: title[0],
        title: trStr(...title),
        render: (_: unknown, row: R) => cell(row),
      }))}
      rowSelection={{
        type: isMultiple ? 'checkbox' : 'radio',
        selectedRowKeys: chosen.map(({ id }) => id),
        onChange: (_, selected) => onChoose(selected),
      }}
      onRow={(row) => ({ onClick: () => toggle(row) })}
    />
  );
}
