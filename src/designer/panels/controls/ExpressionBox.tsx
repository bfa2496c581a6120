import { AutoComplete, Input } from 'antd';
import type { ReactNode } from 'react';
import { mentionable } from '../completions';
import { useKnown } from '../known';
import { fits, shownOptions } from './names';

interface Props {
  id: string;
  value: unknown;
  change: (value: string | undefined) => void;
  /** Stands before the stored expression and isn't typed. */
  mark?: string;
}

/** A word at the end of what is typed: a part of a path, or of a field's label. */
const WORD = /[\p{L}\p{N}_.]*$/u;

/** Takes an expression and completes the fields of the form, which are found by their labels, too. */
export function ExpressionBox({ id, value, change, mark = '' }: Props): ReactNode {
  const known = useKnown();
  const stored = value === undefined || value === null ? '' : String(value);
  const text = stored.startsWith(mark) ? stored.slice(mark.length) : stored;
  const word = WORD.exec(text)?.[0] ?? '';
  const before = text.slice(0, text.length - word.length);
  const options =
    word || !text ? mentionable(known).filter((option) => option.value !== word && fits(word, option)) : [];
  return (
    <AutoComplete
      id={id}
      value={text}
      options={shownOptions(options).map((option) => ({ ...option, value: before + option.value }))}
      defaultActiveFirstOption={false}
      popupMatchSelectWidth={false}
      onChange={(typed: string | undefined) => change(typed ? mark + typed : undefined)}
    >
      <Input.TextArea autoSize={{ minRows: 1, maxRows: 8 }} spellCheck={false} />
    </AutoComplete>
  );
}
