/*
 * Joins a sheet editor to a record that keeps its grid under `sheetData`. The grid comes from that
 * record, and each change is reported as a new object with this key alone, without the record's
 * other entries.
 */
import { Component, type ReactNode } from 'react';
import { SheetEditor, type SheetEditorProps } from './SheetEditor';
import type { SheetGrid } from './sheet';

export interface SheetData {
  sheetData?: SheetGrid;
  [other: string]: unknown;
}

interface Props extends Pick<SheetEditorProps, 'panes' | 'id' | 'onFocus' | 'onBlur'> {
  data?: SheetData;
  onChange?: (data: { sheetData: SheetGrid }) => void;
}

/** A sheet without its toolbar, over the record that holds it. */
export class SheetDataWidget extends Component<Props> {
  /** The editor, for the screen around it. */
  sheetInfo: SheetEditor | null = null;

  override render(): ReactNode {
    const { data, onChange, ...input } = this.props;
    return (
      <SheetEditor
        {...input}
        ref={(editor) => {
          this.sheetInfo = editor;
        }}
        hideToolbar
        grid={data?.sheetData ?? EMPTY}
        onChange={(sheetData) => onChange?.({ sheetData })}
      />
    );
  }
}

/**
 * One shared grid serves all records without a sheet: the editor caches its layout by the grid's
 * identity, and its changes go into a copy.
 */
export const EMPTY: SheetGrid = [
  [
    { value: null, readOnly: true, columnWidth: 10, textAlign: 'center' },
    { value: 'A', readOnly: true, textAlign: 'center' },
  ],
];
