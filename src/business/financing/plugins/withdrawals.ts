/** The principal that the firm pays back follows from what it has withdrawn. */
import type { FormValues } from '@/core/documents';
import { roundTo } from '@/core/money';
import { listIn } from '@/core/values';
import type { RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';

/** All of it on one day. */
const AT_ONCE = '01';

/**
 * Gives the new content of the list that the rule's settings name, after the withdrawn amount has
 * changed.
 */
export const linkCalc: Rules['linkCalc'] = {
  principalPlanByWithdrawal({ changedValue, params, formData, refData }) {
    const { firstList = '', currentKey } = params as Readonly<Record<string, string>>;
    // Set on any other field, the rule calculates nothing.
    if (currentKey !== 'withdrawalAmount') return undefined;
    const { principalPayWay } = (refData?.contract ?? {}) as FormValues;
    // Either is enough: the method in the form or the one in the contract.
    const isAtOnce = formData.algTemplate === AT_ONCE || principalPayWay === AT_ONCE;
    // Other methods, and other lists, get their rows back unchanged.
    if (!isAtOnce || firstList !== 'principalPayPlan') return formData[firstList];
    // A single row gets the whole amount: 500 withdrawn makes its planAmount 500. Days stay as
    // they are, and an empty list stays empty, as no row is added.
    return listIn(formData[firstList]).map((row) => ({ ...row, planAmount: roundTo(changedValue) }));
  },
};

export const settings: RuleSettings = {
  linkCalc: {
    principalPlanByWithdrawal: {
      'params.firstList': field('还本计划字段', 'List of repayments'),
      'params.currentKey': field('所在字段', 'Stands on'),
    },
  },
};

export const titles: RuleTitles = {
  linkCalc: { principalPlanByWithdrawal: ['按提款金额计算还本计划', 'Repayments by the amount withdrawn'] },
};
