export { CodeEditor } from './CodeEditor';
export type { CodeEditorHandle } from './createCodeEditor';
export type { CodeEditorProps } from './EditorBox';
export { type ParseState, parsed, textOf } from './json';
export type { CompleteJson, JsonCompletion, JsonPlace } from './jsonCompletion';
