/** Makes code editors. Only `CodeEditor` imports this, on demand, since the editor itself is large. */
import { json, jsonLanguage } from '@codemirror/lang-json';
import { type Diagnostic, linter, lintGutter } from '@codemirror/lint';
import { Compartment, EditorState, type Extension } from '@codemirror/state';
import { placeholder as placeholderOf } from '@codemirror/view';
import { basicSetup, EditorView } from 'codemirror';
import { isUndefined, omitBy } from 'lodash-es';
import { isEnglish, trStr } from '@/core/utilsI18n';
import { type ParseState, parsed, textOf } from './json';
import { type CompleteJson, completesJson } from './jsonCompletion';
import { PHRASES } from './phrases';

export interface CodeEditorOptions {
  /** The element to fill, or its id. */
  container?: HTMLElement | string;
  /** The text, or a value to show as JSON. */
  data?: unknown;
  readOnly?: boolean;
  /** For the owner; the editor itself makes nothing of it. */
  fullScreen?: boolean;
  /** Attributes of the element that takes the typing. */
  attributes?: Record<string, string>;
  /** Stands in the empty editor. */
  placeholder?: string;
  /** What JSON can say at a place. */
  complete?: CompleteJson;
  /** Called on every change of the text, also when it is set. */
  onChange?: (this: CodeEditorHandle, state: ParseState) => void;
}

export interface CodeEditorHandle {
  /** The same record for the life of the editor. */
  readonly curData: ParseState;
  readonly editor: EditorView;
  /**
   * As given at creation, with defaults filled in: `setReadOnly` changes the editor but not
   * `options.readOnly`.
   */
  readonly options: Required<Omit<CodeEditorOptions, 'onChange' | 'complete'>> &
    Pick<CodeEditorOptions, 'onChange' | 'complete'>;
  getValue(): string;
  setValue(value: unknown): void;
  insertCode(code: string): void;
  /**
   * Settles once the language is loaded. If loading fails the promise rejects and the former
   * language stays.
   */
  setMode(mode: string): Promise<void>;
  setReadOnly(isReadOnly: boolean): void;
}

/** The languages that have highlighting; everything else is plain text. */
const MODES = new Map<string, () => Promise<Extension>>([
  ['javascript', async () => (await import('@codemirror/lang-javascript')).javascript()],
  ['json', async () => [json(), linter(markProblem), lintGutter()]],
  ['xml', async () => (await import('@codemirror/lang-xml')).xml()],
  ['html', async () => (await import('@codemirror/lang-html')).html()],
]);

export function createCodeEditor(given: CodeEditorOptions): CodeEditorHandle {
  // Undefined options are dropped first, because in a spread they would overwrite the defaults. A
  // null does replace its default.
  const options = {
    container: 'mock-editor',
    data: '',
    readOnly: false,
    fullScreen: false,
    attributes: {},
    placeholder: '',
    ...withoutAbsent(given),
  };
  const { container, data, readOnly, attributes, placeholder, onChange, complete } = options;
  const parent = typeof container === 'string' ? document.getElementById(container) : container;
  if (!parent) throw new Error(`there is no element "${String(container)}" for the code editor`);

  // Changed in place, so `handle.curData` and the argument of `onChange` are one object. Whoever
  // wants to keep a state must copy it.
  const curData: ParseState = { text: '', format: true, jsonData: undefined };
  const read = (state: EditorState) => {
    const text = state.doc.toString();
    const json = parsed(text);
    curData.text = text;
    curData.format = json ? true : problemOf(text);
    // Broken text leaves the last valid value: going from `{"a":1}` to `{"a":` puts a message in
    // `format`, while `jsonData` still holds the record.
    if (json) curData.jsonData = json.value;
  };

  // Compartments let the language and the access be replaced later without a new editor, so text,
  // cursor and undo history survive.
  const [language, access] = [new Compartment(), new Compartment()];
  // `readOnly` stops the editing commands and `editable` the typing in the element. Neither stops
  // a dispatch, so `setValue` still works on a read-only editor.
  const accessOf = (isReadOnly: boolean) => [EditorState.readOnly.of(isReadOnly), EditorView.editable.of(!isReadOnly)];
  const editor = new EditorView({
    parent,
    doc: textOf(data),
    extensions: [
      basicSetup,
      EditorView.lineWrapping,
      EditorView.contentAttributes.of(attributes),
      placeholderOf(placeholder),
      complete ? jsonLanguage.data.of({ autocomplete: completesJson(complete) }) : [],
      EditorState.phrases.of(isEnglish() ? {} : PHRASES),
      language.of([]),
      access.of(accessOf(readOnly)),
      EditorView.updateListener.of((update) => {
        // Cursor moves and reconfigurations arrive here too. The state is read before the owner is
        // told, so `getValue` inside `onChange` gives the new text.
        if (!update.docChanged) return;
        read(update.state);
        onChange?.call(handle, curData);
      }),
    ],
  });
  // Creating the view runs no update listener. Without this call `getValue` would return an empty
  // text until the first change; `onChange` isn't called for the initial text.
  read(editor.state);

  let wanted = '';
  const handle: CodeEditorHandle = {
    curData,
    editor,
    options,
    getValue: () => curData.text,
    // Replaces the whole text and puts the cursor at the start. This passes through the listener,
    // so `onChange` runs as it does for typing.
    setValue: (value) =>
      editor.dispatch({
        changes: { from: 0, to: editor.state.doc.length, insert: textOf(value) },
        selection: { anchor: 0 },
      }),
    insertCode: (code) => editor.dispatch(editor.state.replaceSelection(code)),
    async setMode(mode) {
      wanted = mode;
      const extension = (await MODES.get(mode)?.()) ?? [];
      // Languages may load in another order than they were asked for. If "xml" arrives after
      // "json" was requested, it is discarded. An unknown mode gives an empty extension, which
      // removes the highlighting.
      if (wanted === mode) editor.dispatch({ effects: language.reconfigure(extension) });
    },
    setReadOnly: (isReadOnly) => editor.dispatch({ effects: access.reconfigure(accessOf(isReadOnly)) }),
  };
  return handle;
}

const withoutAbsent = <T extends object>(record: T): T => omitBy(record, isUndefined) as T;

/** The first place at which a text stops being JSON. */
function faultIn(text: string): number {
  let fault: number | undefined;
  // This parser tolerates errors: it marks them as nodes and goes on. Nodes are entered in the
  // order of the text, so the first error found is kept. Without an error node the end of the text
  // counts as the place.
  jsonLanguage.parser.parse(text).iterate({
    enter: ({ type, from }) => {
      if (type.isError) fault ??= from;
    },
  });
  return fault ?? text.length;
}

function problemOf(text: string): string {
  if (!text.trim()) return trStr('JSON 内容为空', 'The JSON text is empty');
  const before = text.slice(0, faultIn(text)).split('\n');
  const [line, column] = [before.length, (before.at(-1)?.length ?? 0) + 1];
  return trStr(
    `JSON 格式不正确：第 ${line} 行第 ${column} 个字符`,
    `Not valid JSON at line ${line}, character ${column}`,
  );
}

function markProblem({ state }: EditorView): Diagnostic[] {
  const text = state.doc.toString();
  // An empty text gets no mark, although `format` has a message for it.
  if (!text.trim() || parsed(text)) return [];
  const from = faultIn(text);
  // Marks one character, or an empty range when the fault is at the end of the text.
  return [{ from, to: Math.min(from + 1, text.length), severity: 'error', message: problemOf(text) }];
}
