/** What the rows of a setting say that holds a list: named functions with their own settings, or buttons. */
import type { Family } from '@/engine/rules/pluginContract';
import { buttonSettings } from '@/engine/schemaSettings';
import type { Setting, Settings } from '@/engine/settings';
import type { Vocabulary } from '@/engine/vocabulary';

export type Row = Readonly<Record<string, unknown>>;

/** The settings of a row depend on the function that it names. */
export function rowSettings({ kind, family }: Setting, row: Row, vocabulary: Vocabulary): Settings {
  if (kind === 'buttons') return buttonSettings;
  if (kind === 'linkCalc') return { ...call('linkCalc', row, vocabulary), ...TARGET };
  if (kind === 'refDataGetters') return { ...KEY, ...call('refData', row, vocabulary) };
  if (family && family !== 'validators') return call(family, row, vocabulary);
  const declared = vocabulary.rules.validators.get(String(row.validator))?.settings;
  return { ...VALIDATOR, ...declared, ...LIMITS };
}

function call(family: Family, row: Row, { rules }: Vocabulary): Settings {
  const declared = rules[family].get(String(row.function))?.settings ?? {};
  return {
    function: { kind: 'rule', family, label: ['function', 'function'], hint: ['要执行的函数', 'What runs'] },
    // What a function doesn't declare can be written all the same.
    ...(Object.keys(declared).length ? declared : PARAMS),
  };
}

const PARAMS: Settings = {
  params: { kind: 'json', label: ['params', 'params'], hint: ['函数的参数', 'What it is told'] },
};

const TARGET: Settings = {
  target: { kind: 'fieldNames', label: ['target', 'target'], hint: ['写入结果的字段', 'Fields that get the result'] },
};

const KEY: Settings = {
  key: { kind: 'text', label: ['名称', 'Name'], hint: ['字段按此名称引用', 'By which fields refer to it'] },
};

const VALIDATOR: Settings = {
  validator: {
    kind: 'rule',
    family: 'validators',
    label: ['校验函数', 'Function'],
    hint: ['留空则只按下面的限制校验', 'The limits below serve without one'],
  },
  message: { kind: 'text', label: ['提示', 'Message'], hint: ['不符合时显示', 'Shown when the value is wrong'] },
};

/** They need no function. */
const LIMITS: Settings = {
  min: { kind: 'number', label: ['最小', 'Least'], hint: ['数值的大小，或文本的长度', 'Of a number, or a length'] },
  max: { kind: 'number', label: ['最大', 'Greatest'] },
  len: { kind: 'number', label: ['长度', 'Length'] },
  pattern: { kind: 'text', label: ['正则表达式', 'Pattern'] },
};
