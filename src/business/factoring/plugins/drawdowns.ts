import { sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

export const linkCalc: Rules['linkCalc'] = {
  receivablesTransferred: ({ changedValue }) => sumOf(listIn(changedValue), 'amount'),
};

export const titles: RuleTitles = {
  linkCalc: { receivablesTransferred: ['转让应收账款合计', 'Receivables in total'] },
};
