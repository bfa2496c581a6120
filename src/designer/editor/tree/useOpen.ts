/*
 * Tells whether a node is unfolded, from the editor's state.
 */
import { useMemo } from 'react';
import type { KeyPath } from '../../contract';
import { useEditor, useEditorState } from '../context';

/** Whether a node shows its fields. */
export function useOpen(path: KeyPath, isOpenAtFirst = false): boolean {
  const { getOpenValue } = useEditor();
  const key = useMemo(() => [...path, 'properties'], [path]);
  // A stored false counts; the default only stands in while nothing is stored.
  return useEditorState(() => getOpenValue(key)) ?? isOpenAtFirst;
}
