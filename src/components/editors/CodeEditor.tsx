import { onDemand } from '../onDemand';
import './editors.css';

/** The system's editor for code and JSON. */
export const CodeEditor = onDemand(() => import('./EditorBox'), 'EditorBox');

/** What differs between two states of the same record. */
export const ComparedCode = onDemand(() => import('./ComparedCode'), 'ComparedCode');
