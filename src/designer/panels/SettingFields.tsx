/** Draws settings from their table: a control for each kind, what it means, and what it names in vain. */
import { FunctionOutlined } from '@ant-design/icons';
import { Button, Tooltip } from 'antd';
import { get } from 'lodash-es';
import { type ReactNode, useId, useMemo, useState } from 'react';
import { Field } from '@/components/Fields';
import { hasEnglish } from '@/core/utilsI18n';
import { type Fault, faultsInSetting, reasonOf } from '@/engine/check/faults';
import type { Setting, SettingKind } from '@/engine/settings';
import { inLang } from '../editor/schemaEditorUtils';
import { optionsFor, recordAround } from './completions';
import { CONTROLS } from './controls';
import type { SettingsOf } from './controls/contract';
import { ExpressionBox } from './controls/ExpressionBox';
import { type Known, useKnown } from './known';
import styles from './panels.module.css';
import { said } from './said';

export const SettingFields = ({ settings, record = {}, change }: SettingsOf): ReactNode =>
  Object.entries(settings).map(([key, setting]) => (
    <SettingField
      key={key}
      setting={setting}
      value={get(record, key)}
      record={record}
      change={(value) => change(key, value)}
    />
  ));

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
  'list',
  'service',
  'collection',
  'field',
  'foreignField',
  'role',
];

interface FieldProps {
  setting: Setting;
  value: unknown;
  record: object;
  change: (value: unknown) => void;
}

function SettingField({ setting, value, record, change }: FieldProps): ReactNode {
  const known = useKnown();
  const id = useId();
  const options = useMemo(() => optionsFor(known, setting, record), [known, setting, record]);
  const faults = useMemo(() => faultsOf(value, setting, known), [value, setting, known]);
  const { kind, label, hint, isComputed } = setting;
  const isExpression = typeof value === 'string' && value.startsWith('$');
  const [wantsExpression, want] = useState(isExpression);
  const Control = CONTROLS[kind];
  const control = (
    <Control
      id={id}
      setting={setting}
      value={value}
      record={record}
      options={options}
      change={change}
      Inner={SettingFields}
    />
  );
  const chosen = options.find((option) => option.value === value)?.text;
  return (
    <Field
      label={said(label)}
      size={SIZES[kind]}
      htmlFor={id}
      extra={chosen && kind !== 'widget' ? chosen : hint && said(hint)}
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
}

/** They are told and stop nothing. What screens offer to their templates can't be known here. */
function faultsOf(value: unknown, setting: Setting, known: Known): Fault[] {
  const { vocabulary, schema, path, templates, paramTypes } = known;
  if (!templates || !paramTypes || value === undefined) return [];
  const fieldsOf = ({ properties = {} }: typeof schema) =>
    new Set([...Object.keys(properties), 'id', 'uniqueId', 'status']);
  const isParamType = (name: string) => paramTypes.some(({ typeName }) => typeName === name);
  const world = { vocabulary, templates, isParamType, hasEnglish, offered: new Set<string>() };
  const around = { entries: fieldsOf(recordAround(schema, path)), whole: fieldsOf(schema), world };
  return faultsInSetting(value, setting, around).filter(({ kind }) => kind !== 'name');
}
