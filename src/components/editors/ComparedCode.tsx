/*
 * Shows two values side by side, or one within the other on a phone, with their differences
 * marked. Both pass through `textOf`, so records are compared as indented JSON. An effect builds
 * the CodeMirror view inside an empty div whose content React doesn't manage, and destroys it
 * before each rebuild and on unmount.
 */
import { json } from '@codemirror/lang-json';
import { MergeView, unifiedMergeView } from '@codemirror/merge';
import { EditorState } from '@codemirror/state';
import { basicSetup, EditorView } from 'codemirror';
import { type ReactNode, useEffect, useRef } from 'react';
import { usePhone } from '@/core/device';
import { isEnglish } from '@/core/utilsI18n';
import { textOf } from './json';
import { PHRASES } from './phrases';

interface Props {
  /** Texts, or values that are shown as JSON. */
  before: unknown;
  after: unknown;
  /** What the two are called. */
  titles: readonly [before: string, after: string];
}

/** Two texts side by side, on a phone one within the other. What is the same in both is folded. */
export function ComparedCode({ before, after, titles }: Props): ReactNode {
  const place = useRef<HTMLDivElement>(null);
  const isPhone = usePhone();
  const [old, now] = [textOf(before), textOf(after)];
  // Depends on the texts, not on the values: a new object with the same JSON keeps the view, and
  // with it the scroll position and opened folds.
  useEffect(() => {
    const parent = place.current as HTMLDivElement;
    const view = isPhone
      ? new EditorView({ parent, doc: now, extensions: [shown(), unifiedMergeView({ original: old, ...INSIDE })] })
      : new MergeView({
          parent,
          a: { doc: old, extensions: shown() },
          b: { doc: now, extensions: shown() },
          ...FOLDED,
        });
    return () => view.destroy();
  }, [old, now, isPhone]);
  return (
    <div className="compared-code">
      <div className="compared-code-titles">
        {titles.map((title) => (
          <span key={title}>{title}</span>
        ))}
      </div>
      <div ref={place} />
    </div>
  );
}

const shown = () => [
  basicSetup,
  json(),
  EditorView.lineWrapping,
  EditorState.readOnly.of(true),
  EditorView.editable.of(false),
  EditorState.phrases.of(isEnglish() ? {} : PHRASES),
];
/**
 * Three equal lines stay visible beside a change. Between two changes 12 equal lines leave six to
 * fold, while 11 leave five and stay open.
 */
const FOLDED = { collapseUnchanged: { margin: 3, minSize: 6 } };
const INSIDE = { ...FOLDED, mergeControls: false };
