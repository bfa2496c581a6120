/*
 * Wraps the editor in OnDemand, which gets the import of EditorBox as a function, and passes its
 * props through unchanged.
 */
import type { ReactNode } from 'react';
import { OnDemand } from '../widgets/parts/OnDemand';
import type { CodeEditorProps } from './EditorBox';
import './editors.css';

const loadBox = () => import('./EditorBox');

/** The system's editor for code and JSON. */
export const CodeEditor = (props: CodeEditorProps): ReactNode => (
  <OnDemand load={loadBox}>{({ EditorBox }) => <EditorBox {...props} />}</OnDemand>
);
