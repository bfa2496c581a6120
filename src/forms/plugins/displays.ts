/** The text that stands for a stored value. */
import numeral from 'numeral';
import { getGroupInfo, getUserInfo } from '@/admin/access/Rbac';
import dayjs, { type DateLike } from '@/core/dayjs';
import { evaluate, orElse } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import type { UiConfig } from '../contract';
import type { DisplayCall, Rules } from '../pluginContract';

const settingsOf = ({ schema }: DisplayCall): UiConfig => schema?.uiSchema?.uiWidget?.uiConfig ?? {};

export const displayFun: Rules['displayFun'] = {
  trStr: ({ value }) => trStr(String(value)),

  numberFormat(call) {
    const { precision, rawContent } = settingsOf(call);
    if (call.value === rawContent) return call.value;
    const decimals = typeof precision === 'number' ? precision : 0;
    if (decimals < 0 || !Number.isInteger(decimals)) return 0;
    return numeral(call.value).format(decimals ? `0,0.${'0'.repeat(decimals)}` : '0,0');
  },

  formatToYYYYMMDD: (call) => dayjs(call.value as DateLike).format(String(settingsOf(call).formatStr ?? 'YYYY-MM-DD')),

  getUserNameByUserId: async ({ value }) => (value ? ((await getUserInfo(String(value)))?.data?.name ?? '') : ''),

  getGroupNameByGroupId: async ({ value }) =>
    value ? ((await getGroupInfo(String(value)))?.data?.organizationName ?? '') : '',

  eval(call) {
    const { displayExpression } = settingsOf(call);
    if (typeof displayExpression !== 'string') return undefined;
    return orElse(call.value, () => evaluate(displayExpression, { props: call }));
  },
};
