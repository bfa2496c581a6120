/** From when a special value date applies. */
import { businessDate } from '@/core/clock';
import { dayOf } from '@/core/dateUtil';
import { trStr } from '@/core/utilsI18n';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

export const validators: Rules['validators'] = {
  // False lets the value pass, as it does for one without a readable day. The current business day
  // itself passes too; the day before it gets the text.
  notBeforeToday: ({ value }) =>
    Boolean(dayOf(value)) &&
    dayOf(value) < businessDate() &&
    trStr('生效日不能小于当前日期！', 'It can’t apply from a day that has passed!'),
};

export const titles: RuleTitles = { validators: { notBeforeToday: ['不早于今天', 'Not before today'] } };
