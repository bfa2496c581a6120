/** What the editor offers to everything that is drawn inside of it, the panels of its settings dialog included. */
import { createContext, useContext, useSyncExternalStore } from 'react';
import type { FieldSchema, SchemaType } from '@/admin/templates/types';
import type { KeyPath, SchemaNode } from '../contract';
import type { SchemaEditorState, SchemaEditorStore } from './SchemaEditorStore';

export interface SchemaEditorContext {
  Model: SchemaEditorStore;
  /** Whether the node with these `properties` shows its fields; nothing until somebody has chosen. */
  getOpenValue(key: KeyPath): boolean | undefined;
  /** Makes a node the current value of the settings dialog. */
  changeCustomValue(node: SchemaNode): void;
  /** Opens the dialog for a long text, which an attribute of a field holds. */
  showEdit(path: KeyPath, attribute: TextAttribute, value: string, type?: SchemaType): void;
  /** Opens the settings of a node, or those of the field that a reference stands for. */
  showAdv(path: KeyPath, node: SchemaNode, reference?: FieldSchema): void;
  isMock?: boolean;
  /** The code of the edited template. */
  schemaCode?: string;
  /** Whose settings are open: nothing for the root, which holds the settings of the whole page. */
  itemKey: KeyPath;
}

export type TextAttribute = 'description' | 'mock';

export const EditorContext = createContext<SchemaEditorContext | undefined>(undefined);

export function useEditor(): SchemaEditorContext {
  const editor = useContext(EditorContext);
  if (!editor) throw new Error('this part is drawn inside of a schema editor');
  return editor;
}

/** What `pick` takes from the editor's state: a part of it, not something made of it. */
export function useEditorState<T>(pick: (state: SchemaEditorState) => T): T {
  const { Model } = useEditor();
  return useSyncExternalStore(Model.subscribe, () => pick(Model.getState()));
}
