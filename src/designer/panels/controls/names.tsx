/** Boxes for names of things that exist elsewhere. What doesn't exist can be typed all the same. */
import { AutoComplete, Select } from 'antd';
import { type ReactNode, useState } from 'react';
import { clearable } from '@/components/clearable';
import { isEmptyValue } from '@/core/values';
import type { Setting } from '@/engine/settings';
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

/** Options are found by their names and by what people call them. */
export const fits = (typed: string, option?: Option): boolean =>
  `${option?.value} ${option?.text}`.toLowerCase().includes(typed.toLowerCase());

/** What counts while a box is empty. */
export const usual = ({ default: value }: Setting): string | undefined =>
  value === undefined ? undefined : String(value);

export const NameBox: Control = ({ id, value, setting, change, options }) => (
  <AutoComplete
    id={id}
    value={isEmptyValue(value) ? null : String(value)}
    placeholder={usual(setting)}
    options={shownOptions(options)}
    // Beside one of them all are offered, and what fits the beginning of a name.
    showSearch={{
      filterOption: (typed, option) => options.some(({ value }) => value === typed) || fits(typed, option),
    }}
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

function Several({ id, options, names, onChange }: SeveralProps): ReactNode {
  const [typed, type] = useState('');
  // What is typed can be taken as it stands, too, behind all that it finds.
  const isNew = typed.trim() && !options.some(({ value }) => value === typed.trim());
  return (
    <Select
      id={id}
      mode="multiple"
      value={[...names]}
      options={shownOptions(isNew ? [...options, { value: typed.trim(), text: '' }] : options)}
      labelRender={({ value }) => options.find((option) => option.value === value)?.text || String(value)}
      showSearch={{ searchValue: typed, onSearch: type, filterOption: fits }}
      popupMatchSelectWidth={false}
      notFoundContent={null}
      onBlur={() => type('')}
      onChange={(chosen) => {
        type('');
        onChange(chosen);
      }}
    />
  );
}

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
