/** Draws settings from their table: a control for each kind, what it means, and what it names in vain. */
import { FunctionOutlined } from '@ant-design/icons';
import { Button, Tooltip } from 'antd';
import { get, isEqual, pick } from 'lodash-es';
import { memo, type ReactNode, useCallback, useId, useMemo, useRef, useState } from 'react';
import { Field } from '@/components/Fields';
import { hasEnglish } from '@/core/utilsI18n';
import { type Fault, faultsInSetting, reasonOf } from '@/engine/check/faults';
import type { Setting, SettingKind } from '@/engine/settings';
import { inLang } from '../editor/schemaEditorUtils';
import { NARROWING, type Neighbours, optionsFor, recordAround } from './completions';
import { CONTROLS } from './controls';
import type { SettingsOf } from './controls/contract';
import { ExpressionBox } from './controls/ExpressionBox';
import { type Known, useKnown } from './known';
import styles from './panels.module.css';
import { said } from './said';

/**
 * Draws the fields in the order of the table. A key is read as a path, so 'a.b' finds b inside of
 * a, and the same key goes back to `change` unsplit.
 */
export function SettingFields({ settings, record = {}, change }: SettingsOf): ReactNode {
  // The node is another one after each letter, and fields that stay as they are keep what they were given first.
  const latest = useRef(change);
  // Set on each render, so `write` can keep one identity and still reach the newest `change`. The
  // memo below compares functions by identity; a new `write` each time would redraw every field
  // after each letter.
  latest.current = change;
  const write = useCallback((key: string, value: unknown) => latest.current(key, value), []);
  // Only these few keys are handed down, so a change elsewhere in the record doesn't touch fields
  // whose own value is the same.
  const neighbours = pick(record, NARROWING);
  return Object.entries(settings).map(([key, setting]) => (
    <SettingField
      key={key}
      name={key}
      setting={setting}
      value={get(record, key)}
      neighbours={neighbours}
      write={write}
    />
  ));
}

/**
 * Kinds that aren't listed give undefined and so get the ordinary width of Field.
 */
const SIZES: Partial<Record<SettingKind, 'wide' | 'full'>> = {
  lines: 'wide',
  expression: 'wide',
  function: 'wide',
  json: 'wide',
  pairs: 'wide',
  fieldPairs: 'wide',
  rules: 'full',
  linkCalc: 'full',
  refDataGetters: 'full',
  buttons: 'full',
  columns: 'full',
};

/** Their boxes take an expression like any other text. */
const TYPED: readonly SettingKind[] = [
  'text',
  'lines',
  'paramType',
  'form',
  'chart',
  'list',
  'service',
  'collection',
  'field',
  'foreignField',
  'role',
];

interface FieldProps {
  name: string;
  setting: Setting;
  /**
   * Undefined where the setting isn't made; no faults are looked for then.
   */
  value: unknown;
  neighbours: Neighbours;
  write: (key: string, value: unknown) => void;
}

/**
 * Props are compared by content, since `neighbours` and perhaps `value` are new objects after each
 * change though they say the same.
 */
const SettingField = memo(function SettingField({ name, setting, value, neighbours, write }: FieldProps): ReactNode {
  const known = useKnown();
  const id = useId();
  const options = useMemo(() => optionsFor(known, setting, neighbours), [known, setting, neighbours]);
  const faults = useMemo(() => faultsOf(value, setting, known), [value, setting, known]);
  const { kind, label, hint, isComputed } = setting;
  // A leading '$' marks an expression: '$a + 1' is one, while 5 or 'a' is a direct value.
  const isExpression = typeof value === 'string' && value.startsWith('$');
  // Taken from the value once, at the first render; later only the button changes it. So the
  // expression box stays open when its text is emptied, instead of giving way to the control.
  const [wantsExpression, want] = useState(isExpression);
  // An emptied text stands as such, or it would come back from a referenced field; but not where it stands for a default.
  const emptied = TYPED.includes(kind) && setting.default === undefined ? '' : undefined;
  // Null and undefined both count as emptied, while false and 0 are written as they are. An
  // emptied 'text' setting writes '' if it has no default and undefined if it has one.
  const change = (next: unknown) => write(name, next ?? emptied);
  // Each control also gets SettingFields as `Inner`, with which it can draw a table of settings
  // inside of its own.
  const Control = CONTROLS[kind];
  const control = (
    <Control
      id={id}
      setting={setting}
      value={value}
      neighbours={neighbours}
      options={options}
      change={change}
      Inner={SettingFields}
    />
  );
  // The title of the chosen value takes the place of the hint. It is undefined for a value that
  // isn't among the options, and the hint shows again.
  const chosen = options.find((option) => option.value === value)?.text;
  return (
    <Field
      label={said(label)}
      size={SIZES[kind]}
      htmlFor={id}
      extra={chosen && chosen !== value && kind !== 'widget' ? chosen : hint && said(hint)}
      {...(faults.length && { validateStatus: 'warning', help: faults.map(reasonOf).join('; ') })}
    >
      {isComputed && !TYPED.includes(kind) ? (
        <div className={styles.computed}>
          {wantsExpression ? (
            <ExpressionBox id={id} value={isExpression ? value : undefined} change={change} mark="$" />
          ) : (
            control
          )}
          <Tooltip
            title={wantsExpression ? inLang('改为直接设置', 'Set it directly') : inLang('改用表达式', 'Compute it')}
          >
            <Button
              type="text"
              aria-pressed={wantsExpression}
              aria-label={inLang('表达式', 'Expression')}
              icon={<FunctionOutlined />}
              onClick={() => {
                want(!wantsExpression);
                // An expression is dropped, because the direct control can't show it. A direct
                // value stays stored until something is written in the expression box, which
                // begins empty.
                if (isExpression) change(undefined);
              }}
            />
          </Tooltip>
        </div>
      ) : (
        control
      )}
    </Field>
  );
}, isEqual);

/** They are told and stop nothing. What screens offer to their templates can't be known here. */
function faultsOf(value: unknown, setting: Setting, known: Known): Fault[] {
  const { vocabulary, schema, path, templates, paramTypes } = known;
  // Until templates and parameter types are loaded, every name would look unknown, so nothing is
  // reported.
  if (!templates || !paramTypes || value === undefined) return [];
  // These three names are accepted in any record, though its properties don't declare them.
  const fieldsOf = ({ properties = {} }: typeof schema) =>
    new Set([...Object.keys(properties), 'id', 'uniqueId', 'status']);
  const isParamType = (name: string) => paramTypes.some(({ typeName }) => typeName === name);
  const world = { vocabulary, templates, isParamType, hasEnglish, offered: new Set<string>() };
  // `entries` are the fields of the nearest record, `whole` those of the document; for a field at
  // the top they are the same.
  const around = { entries: fieldsOf(recordAround(schema, path)), whole: fieldsOf(schema), world };
  // With `offered` left empty, faults of the kind 'name' would also hit names that a screen does
  // offer.
  return faultsInSetting(value, setting, around).filter(({ kind }) => kind !== 'name');
}
