export { CodeEditor, ComparedCode } from './CodeEditor';
export type { CodeEditorHandle } from './createCodeEditor';
export type { CodeEditorProps } from './EditorBox';
export { isSameText, type ParseState, parsed, textOf } from './json';
export type { CompleteJson, JsonCompletion, JsonPlace } from './jsonCompletion';
