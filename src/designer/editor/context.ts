/** What the editor offers to everything that is drawn inside of it, the panels of its settings dialog included. */
import { createContext, useContext, useSyncExternalStore } from 'react';
import type { KeyPath, SchemaNode } from '../contract';
import type { EditorModel, SchemaEditorState, SchemaEditorStore } from './SchemaEditorStore';

export interface SchemaEditorContext {
  /** Whether the node with these `properties` shows its fields. */
  getOpenValue(key: KeyPath): boolean | undefined;
  /** Makes a node the current value of the settings dialog. */
  changeCustomValue(node: SchemaNode): void;
  Model: EditorModel;
  isMock?: boolean;
  store: SchemaEditorStore;
  /** The code of the edited template. */
  schemaCode?: string;
  /** Whose settings are open: nothing for the root, which holds the settings of the whole page. */
  itemKey: KeyPath;
}

export const EditorContext = createContext<SchemaEditorContext | undefined>(undefined);

export function useEditor(): SchemaEditorContext {
  const editor = useContext(EditorContext);
  if (!editor) throw new Error('this part is drawn inside of a schema editor');
  return editor;
}

/** What `pick` takes from the editor's state: a part of it, not something made of it. */
export function useEditorState<T>(pick: (state: SchemaEditorState) => T): T {
  const { store } = useEditor();
  return useSyncExternalStore(store.subscribe, () => pick(store.getState()));
}
