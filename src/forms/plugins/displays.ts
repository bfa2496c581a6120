/** The text that stands for a stored value. */
import numeral from 'numeral';
import { getGroupInfo, getUserInfo } from '@/admin/access/Rbac';
import { configOf } from '@/admin/templates/fields';
import dayjs, { type DateLike } from '@/core/dayjs';
import { evaluateRule, orElse } from '@/core/expressions';
import { roundTo } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import type { RuleSettings, Rules } from '@/engine/rules/pluginContract';

export const displayFun: Rules['displayFun'] = {
  trStr: ({ value }) => trStr(String(value)),

  numberFormat(call) {
    const { precision, rawContent } = configOf(call.schema);
    if (call.value === rawContent) return call.value;
    const decimals = typeof precision === 'number' ? precision : 0;
    if (decimals < 0 || !Number.isInteger(decimals)) return 0;
    // The formatter reads no exponents, as in the 1e-7 that is left of a balance.
    const value = typeof call.value === 'number' ? roundTo(call.value, decimals) : call.value;
    return numeral(value).format(decimals ? `0,0.${'0'.repeat(decimals)}` : '0,0');
  },

  /** Old documents also hold words in the place of a date, such as "长期". */
  formatToYYYYMMDD({ value, schema }) {
    const date = dayjs(value as DateLike);
    return date.isValid() ? date.format(String(configOf(schema).formatStr ?? 'YYYY-MM-DD')) : value;
  },

  getUserNameByUserId: async ({ value }) => (value ? ((await getUserInfo(String(value)))?.data?.name ?? '') : ''),

  getGroupNameByGroupId: async ({ value }) =>
    value ? ((await getGroupInfo(String(value)))?.data?.organizationName ?? '') : '',

  eval(call) {
    const { displayExpression } = configOf(call.schema);
    if (typeof displayExpression !== 'string') return undefined;
    return orElse(call.value, () => evaluateRule(displayExpression, { props: call }));
  },
};

export const settings: RuleSettings = {
  displayFun: {
    numberFormat: {
      precision: { kind: 'number', label: ['小数位数', 'Decimals'], default: 0 },
      rawContent: { kind: 'text', label: ['原样显示的值', 'Value that stays as it is'] },
    },
    formatToYYYYMMDD: { formatStr: { kind: 'text', label: ['日期格式', 'Format'], default: 'YYYY-MM-DD' } },
    eval: { displayExpression: { kind: 'expression', label: ['显示表达式', 'Expression'] } },
  },
};
