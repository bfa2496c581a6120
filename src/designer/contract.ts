/** What the parts of the template designer agree on: the editor, the panels of its fields, the pages that hold it. */
import type { ComponentType } from 'react';
import type { DocumentSchema, FieldSchema } from '@/admin/templates/types';

/** A node of the edited schema: the root, a field, or the elements of a list. */
export type SchemaNode = DocumentSchema & FieldSchema;

/** The keys from the root down to a node or to one of its attributes; the root itself is the empty path. */
export type KeyPath = readonly string[];

/**
 * The settings of one widget, or of whatever else a panel stands for. The panel changes the node in place and reports
 * what it has written: the node's new value under one key. It reads every shown value from the node at each drawing.
 */
export interface PanelProps {
  data: SchemaNode;
  onChange(value: unknown, key: string, node: SchemaNode): void;
}

export type Panel = ComponentType<PanelProps>;

/** What a page gives to the editor that it holds. The schema goes in and comes out as JSON text. */
export interface SchemaEditorProps {
  data?: string;
  onChange?(schema: string): void;
  /** While the text of the schema is no valid JSON, says where it breaks: a host must not save then. */
  onFault?(fault?: string): void;
  isMock?: boolean;
  /** The code of the edited template, by which other templates refer to its fields. */
  schemaCode?: string;
}
