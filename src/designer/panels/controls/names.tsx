/** Boxes for names of things that exist elsewhere. What doesn't exist can be typed all the same. */
import { AutoComplete, Select } from 'antd';
import type { ReactNode } from 'react';
import { clearable } from '@/components/clearable';
import type { Option } from '../completions';
import styles from '../panels.module.css';
import type { Control, ControlProps } from './contract';

/** A name with what people call it. */
export const shownOptions = (options: readonly Option[]) =>
  options.map(({ value, text }) => ({
    value,
    text,
    label: (
      <span className={styles.option}>
        {text && text !== value ? text : value}
        {text && text !== value && <small>{value}</small>}
      </span>
    ),
  }));

const fits = (typed: string, option?: Option) =>
  `${option?.value} ${option?.text}`.toLowerCase().includes(typed.toLowerCase());

export const NameBox: Control = ({ id, value, change, options }) => (
  <AutoComplete
    id={id}
    value={value === undefined || value === null ? '' : String(value)}
    options={shownOptions(options)}
    // All are offered until something else is typed.
    showSearch={{ filterOption: (typed, option) => typed === value || fits(typed, option) }}
    defaultActiveFirstOption={false}
    popupMatchSelectWidth={false}
    onChange={(typed) => change(typed || undefined)}
    {...clearable}
  />
);

interface SeveralProps extends Pick<ControlProps, 'id' | 'options'> {
  names: readonly string[];
  onChange: (names: string[]) => void;
}

const Several = ({ id, options, names, onChange }: SeveralProps): ReactNode => (
  <Select
    id={id}
    mode="tags"
    value={[...names]}
    options={shownOptions(options)}
    showSearch={{ filterOption: fits }}
    tokenSeparators={[',']}
    popupMatchSelectWidth={false}
    onChange={onChange}
  />
);

export const NamesBox: Control = ({ value, change, ...box }) => (
  <Several
    {...box}
    names={Array.isArray(value) ? value.map(String) : []}
    onChange={(names) => change(names.length ? names : undefined)}
  />
);

/** Several names that are stored as one text. */
export const JoinedNamesBox: Control = ({ value, change, ...box }) => (
  <Several
    {...box}
    names={String(value ?? '')
      .split(',')
      .map((name) => name.trim())
      .filter(Boolean)}
    onChange={(names) => change(names.join() || undefined)}
  />
);
