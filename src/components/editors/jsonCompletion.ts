/** Completes keys and values of JSON by what the owner of the editor knows of them. */
import type { Completion, CompletionContext, CompletionResult } from '@codemirror/autocomplete';
import { syntaxTree } from '@codemirror/language';
import type { EditorState } from '@codemirror/state';
import { parsed } from './json';

export interface JsonPlace {
  /** The keys that lead to the record in which a key is typed, or to the value. Places in lists have none. */
  path: readonly string[];
  isKey: boolean;
  /** The texts in the records around, the innermost first. */
  around: readonly Readonly<Record<string, string>>[];
}

export interface JsonCompletion {
  value: string | number | boolean;
  /** What it means. */
  text?: string;
}

export type CompleteJson = (place: JsonPlace) => readonly JsonCompletion[];

type SyntaxNode = ReturnType<ReturnType<typeof syntaxTree>['resolveInner']>;

export const completesJson =
  (complete: CompleteJson) =>
  ({ state, pos, explicit }: CompletionContext): CompletionResult | null => {
    const node = syntaxTree(state).resolveInner(pos, -1);
    const isText = node.name === 'PropertyName' || node.name === 'String';
    const typed = isText ? undefined : /[\w.$-]*$/.exec(state.sliceDoc(state.doc.lineAt(pos).from, pos))?.[0];
    if (!isText && !typed && !explicit) return null;
    const from = isText ? node.from : pos - (typed?.length ?? 0);
    const to = isText ? node.to : pos;
    const place = placeOf(state, node, from);
    const options = complete(place).map(({ value, text }): Completion => {
      const written = JSON.stringify(value);
      const hasColon = /^\s*:/.test(state.sliceDoc(to, to + 5));
      return { label: written, detail: text, apply: place.isKey && !hasColon ? `${written}: ` : written };
    });
    return options.length ? { from, to, options, filter: true } : null;
  };

function placeOf(state: EditorState, node: SyntaxNode, from: number): JsonPlace {
  const path: string[] = [];
  const around: Record<string, string>[] = [];
  const textOf = ({ from, to }: SyntaxNode) => parsed(state.sliceDoc(from, to))?.value;
  // What is still being typed may be no value yet: the character before it tells.
  const before = state.sliceDoc(0, from).trimEnd().at(-1);
  const isKey = node.name === 'PropertyName' || (before !== ':' && before !== '[' && !isInList(node));
  let below: SyntaxNode | undefined;
  for (let one: SyntaxNode | null = node; one; one = one.parent) {
    const name = one.name === 'Property' ? one.firstChild : null;
    // The key that is being typed leads nowhere yet.
    if (name?.name === 'PropertyName' && name !== below && !(isKey && name.from === from))
      path.unshift(String(textOf(name)));
    if (one.name === 'Object') {
      const texts = one.getChildren('Property').flatMap((property) => {
        const [key, value] = [property.getChild('PropertyName'), property.getChild('String')];
        return key && value ? [[String(textOf(key)), String(textOf(value))]] : [];
      });
      around.push(Object.fromEntries(texts));
    }
    below = one;
  }
  return { path, isKey, around };
}

function isInList(node: SyntaxNode): boolean {
  let one: SyntaxNode | null = node;
  while (one && one.name !== 'Array' && one.name !== 'Object') one = one.parent;
  return one?.name === 'Array';
}
