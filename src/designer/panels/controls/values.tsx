/** Boxes for plain values. */
import { DatePicker, Input, InputNumber, Select, Switch } from 'antd';
import { useRef } from 'react';
import { clearable } from '@/components/clearable';
import { isSameText, parsed, textOf } from '@/components/editors/json';
import dayjs from '@/core/dayjs';
import { inLang } from '../../editor/schemaEditorUtils';
import styles from '../panels.module.css';
import { said } from '../said';
import type { Control } from './contract';
import { ExpressionBox } from './ExpressionBox';
import { fits, NameBox, shownOptions, usual } from './names';

/**
 * A text is shown as it stands; only other values go through textOf.
 */
const plain = (value: unknown): string => (typeof value === 'string' ? value : textOf(value));

/**
 * With options this is a NameBox, which suggests them but takes other texts too; without any it is
 * a plain input. Emptying either passes undefined, which removes the setting, rather than ''.
 */
export const TextBox: Control = (box) =>
  box.options.length ? (
    <NameBox {...box} />
  ) : (
    <Input
      id={box.id}
      placeholder={usual(box.setting)}
      value={plain(box.value)}
      onChange={({ target }) => box.change(target.value || undefined)}
    />
  );

export const LinesBox: Control = ({ id, value, change }) => (
  <Input.TextArea
    id={id}
    autoSize={{ minRows: 2, maxRows: 8 }}
    value={plain(value)}
    onChange={({ target }) => change(target.value || undefined)}
  />
);

/**
 * The empty text is checked apart because Number('') is 0 and would show a number nobody entered;
 * '12' becomes 12. A cleared box reports null, which ?? turns into undefined, while a typed 0 is
 * kept.
 */
export const NumberBox: Control = ({ id, value, setting, change }) => (
  <InputNumber
    id={id}
    // Old templates hold numbers as texts.
    value={value === undefined || value === null || value === '' ? null : Number(value)}
    placeholder={usual(setting)}
    onChange={(typed) => change(typed ?? undefined)}
  />
);

/** Old templates say 1 and "true", too. */
const isOn = (value: unknown): boolean => value === true || value === 1 || value === 'true' || value === '1';

/**
 * The default counts only when nothing is stored, so a stored false stays off even if the default
 * is true. Whatever form the old value had, a click stores a real boolean.
 */
export const SwitchBox: Control = ({ id, value, setting, change }) => (
  <Switch id={id} checked={isOn(value ?? setting.default)} onChange={change} />
);

export const ChoiceBox: Control = ({ id, value, setting, change }) => {
  // Inside this function usual is the default value itself and hides the imported function of that
  // name. The default appears only as a placeholder, by its label, and isn't stored.
  const { choices = [], default: usual } = setting;
  // The first entry of a choice is what is stored, the rest are its words: ['a', '甲', 'A'] gives
  // the value 'a' and a label from ['甲', 'A'].
  const options = choices.map(([value, ...words]) => ({ value: value as string, label: said(words) }));
  return (
    <Select
      id={id}
      value={value as string}
      options={options}
      placeholder={options.find((option) => option.value === usual)?.label}
      onChange={change}
      {...clearable}
    />
  );
};

/**
 * Stores the day alone as a text such as 2024-03-05; clearing the box gives undefined.
 */
export const DateBox: Control = ({ id, value, change }) => {
  // An empty value is passed as null, which dayjs takes as invalid, and so the picker stays empty.
  // With undefined dayjs would give the present moment.
  const date = dayjs(value ? String(value) : null);
  return (
    <DatePicker
      id={id}
      value={date.isValid() ? date : null}
      onChange={(chosen) => change(chosen?.format('YYYY-MM-DD'))}
    />
  );
};

/**
 * Unlike NameBox, this takes only names from the options. A stored name that isn't among them is
 * still shown, as itself.
 */
export const WidgetBox: Control = ({ id, value, change, options }) => (
  <Select
    id={id}
    value={value as string}
    options={shownOptions(options)}
    labelRender={({ value }) => options.find((option) => option.value === value)?.text || String(value)}
    showSearch={{
      filterOption: fits,
      // "日期" itself comes before what merely holds the word.
      filterSort: ({ text: one = '' }, { text: other = '' }) => one.length - other.length,
    }}
    popupMatchSelectWidth={false}
    onChange={change}
    {...clearable}
  />
);

/** Data are stored as such, and what is none as the text that it is. */
export const JsonBox: Control = ({ id, value, change }) => {
  // Holds the text as it was typed, since value carries the parsed data and has lost the spacing.
  const typed = useRef('');
  const shown = textOf(value);
  // What was typed stays as it is spaced.
  const text = isSameText(typed.current, shown) ? typed.current : shown;
  // parsed wraps its result in an object, so JSON such as 0 or false counts as parsed too. An
  // unfinished {"a": brings up the note below; a text that starts with $ doesn't.
  const isText = Boolean(text) && !text.startsWith('$') && !parsed(text);
  return (
    <>
      <Input.TextArea
        id={id}
        className={styles.code}
        autoSize={{ minRows: 1, maxRows: 12 }}
        spellCheck={false}
        value={text}
        onChange={({ target }) => {
          // The text is noted before change is called, so that the redraw that follows compares
          // the new text with the new value.
          typed.current = target.value;
          // {"a": 1} is stored as an object, the unfinished {"a": as the text typed so far, and an
          // empty box as undefined.
          change(target.value ? (parsed(target.value)?.value ?? target.value) : undefined);
        }}
      />
      {isText && (
        <p className={styles.note} role="status">
          {inLang('不是 JSON，将按文本保存', 'This is no JSON and is kept as a text')}
        </p>
      )}
    </>
  );
};

/**
 * Neither of these two passes on the options; ExpressionBox finds its own completions. With the
 * mark, a stored $func:a.b is shown as a.b, and the mark is put back in front of what is typed.
 */
export const FormulaBox: Control = ({ id, value, change }) => <ExpressionBox id={id} value={value} change={change} />;
export const FunctionBox: Control = ({ id, value, change }) => (
  <ExpressionBox id={id} value={value} change={change} mark="$func:" />
);
