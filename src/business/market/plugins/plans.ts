/** Plans of departments. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isOwnDocument } from '@/engine/rules/ownDocument';
import type { Rules, RuleTitles } from '@/engine/rules/pluginContract';

export const validators: Rules['validators'] = {
  /** One plan in force for each department of a list. */
  departmentPlanUnique(call) {
    const { value, rule, parentFormData } = call;
    // A form without such a list has no plan that could clash.
    const plans = (parentFormData?.newDeptPlan ?? []) as FormValues[];
    // Only plans with the status "4" count, and the document being checked is left out, or it
    // would clash with itself.
    const isTaken = plans.some(
      (plan) => plan.departmentName === value && plan.KPIStatus === '4' && !isOwnDocument(plan, call),
    );
    // Gives the message on a clash and false otherwise.
    return Boolean(value) && isTaken && trStr(rule.message);
  },
};

export const titles: RuleTitles = {
  validators: {
    departmentPlanUnique: ['每个部门一个有效计划', 'One plan for each department'],
  },
};
