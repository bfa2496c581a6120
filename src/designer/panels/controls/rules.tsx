/** Lists of named functions with their own settings, and of buttons. */
import type { ReactNode } from 'react';
import type { Family } from '@/engine/rules/pluginContract';
import { buttonSettings } from '@/engine/schemaSettings';
import type { Settings } from '@/engine/settings';
import { useKnown } from '../known';
import type { Control } from './contract';
import { type Row, type RowFormProps, Rows } from './Rows';

const rowsOf = (value: unknown): readonly Row[] => (Array.isArray(value) ? value : []);

const FUNCTION: Settings = {
  function: { kind: 'rule', label: ['function', 'function'], hint: ['要执行的函数', 'What runs'] },
};
const PARAMS: Settings = { params: { kind: 'json', label: ['params', 'params'] } };
const CALL: Settings = { ...FUNCTION, ...PARAMS };
const TARGET: Settings = {
  target: { kind: 'fieldNames', label: ['target', 'target'], hint: ['写入结果的字段', 'Fields that get the result'] },
};

interface CallFormProps extends RowFormProps {
  family: Family;
  before?: Settings;
  after?: Settings;
}

/** A function with what it declares that it can be told, else with whatever one writes. */
function CallForm({ family, before, after, row, ...inner }: CallFormProps): ReactNode {
  const { vocabulary } = useKnown();
  const declared = vocabulary.rules[family].get(String(row.function))?.settings ?? {};
  const named: Settings = { function: { ...FUNCTION.function, family } as Settings[string] };
  const told = Object.keys(declared).length ? declared : PARAMS;
  return <inner.Inner settings={{ ...before, ...named, ...told, ...after }} record={row} change={inner.change} />;
}

export const LinkCalcRowForm = (row: RowFormProps) => <CallForm {...row} family="linkCalc" after={TARGET} />;

export const LinkCalcBox: Control = ({ value, setting, change, ...box }) => (
  <Rows
    {...box}
    title={setting.label}
    rows={rowsOf(value)}
    change={change}
    RowForm={LinkCalcRowForm}
    columns={{ ...CALL, ...TARGET }}
  />
);

const VALIDATOR: Settings = {
  validator: {
    kind: 'rule',
    family: 'validators',
    label: ['校验函数', 'Function'],
    hint: ['留空则只按下面的限制校验', 'The limits below serve without one'],
  },
  message: { kind: 'text', label: ['提示', 'Message'], hint: ['不符合时显示', 'Shown when the value is wrong'] },
};

/** Limits that need no function. */
const LIMITS: Settings = {
  min: { kind: 'number', label: ['最小', 'Least'], hint: ['数值的大小，或文本的长度', 'Of a number, or a length'] },
  max: { kind: 'number', label: ['最大', 'Greatest'] },
  len: { kind: 'number', label: ['长度', 'Length'] },
  pattern: { kind: 'text', label: ['正则表达式', 'Pattern'] },
};

function ValidatorForm({ row, change, Inner }: RowFormProps): ReactNode {
  const { vocabulary } = useKnown();
  const declared = vocabulary.rules.validators.get(String(row.validator))?.settings;
  return <Inner settings={{ ...VALIDATOR, ...declared, ...LIMITS }} record={row} change={change} />;
}

/** A form for each family, made once: another one would be drawn anew at each letter. */
const FORMS: Partial<Record<Family, typeof ValidatorForm>> = {
  validators: ValidatorForm,
  beforeSave: (row) => <CallForm {...row} family="beforeSave" />,
  beforeCreate: (row) => <CallForm {...row} family="beforeCreate" />,
  initFormData: (row) => <CallForm {...row} family="initFormData" />,
  afterQuery: (row) => <CallForm {...row} family="afterQuery" />,
};

export const RulesBox: Control = ({ value, setting, change, ...box }) => {
  const { family = 'validators', label } = setting;
  return (
    <Rows
      {...box}
      title={label}
      rows={rowsOf(value)}
      change={(rows) => change(rows.length ? rows : undefined)}
      RowForm={FORMS[family] ?? ValidatorForm}
      columns={family === 'validators' ? VALIDATOR : CALL}
      keepsPlace
    />
  );
};

const KEY: Settings = {
  key: { kind: 'text', label: ['名称', 'Name'], hint: ['字段按此名称引用', 'By which fields refer to it'] },
};

const RefDataForm = (row: RowFormProps) => <CallForm {...row} family="refData" before={KEY} />;

/** A record of getters, shown as rows with their keys. */
export const RefDataBox: Control = ({ value, setting, change, ...box }) => (
  <Rows
    {...box}
    title={setting.label}
    rows={Object.entries((value ?? {}) as Record<string, object>).map(([key, call]) => ({ key, ...call }))}
    change={(rows) => change(Object.fromEntries(rows.map(({ key, ...call }) => [String(key ?? ''), call])))}
    RowForm={RefDataForm}
    columns={{ ...KEY, ...CALL }}
    keepsPlace
  />
);

export const ListButtonForm = ({ row, change, Inner }: RowFormProps) => (
  <Inner settings={buttonSettings} record={row} change={change} />
);

const { enName: _, ...buttonColumns } = buttonSettings;

export const ButtonsBox: Control = ({ value, change, ...box }) => (
  <Rows
    {...box}
    title={['按钮配置', 'Button']}
    rows={rowsOf(value)}
    change={change}
    RowForm={ListButtonForm}
    columns={buttonColumns}
  />
);
