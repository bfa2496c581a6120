/*
 * Guards the yearly documents of plans, which `PLANNERS` read and write and nobody removes.
 * `takes` judges the step from the stored plans to the new ones, and `objection` looks for
 * conflicts among plans and years.
 */
import type { Rules } from '@backend/server/collectionRules';
import { isTwiceValid, mayBecome, PLANNERS, type YearOfPlans } from '@/business/appraisal/plans';

export const rules: Rules = {
  department_plan_info: {
    read: PLANNERS,
    write: PLANNERS,
    remove: 'nobody',
    // For a new document nothing is found, so its plans are judged against an empty list. Once a
    // year is set, it can't be changed.
    takes({ id = '', content }, user, store) {
      const before = (store.find('department_plan_info', id)?.content.formData ?? {}) as YearOfPlans;
      const after = content.formData as YearOfPlans;
      const isSameYear = !before.year || before.year === after.year;
      return isSameYear && mayBecome(before.newDeptPlan ?? [], after.newDeptPlan ?? [], user.roleCodes);
    },
    refusal: '该计划的状态或您的角色不允许此操作 / The state of the plan, or your role, does not allow this',
    // The document itself is passed over; otherwise saving it again would clash with its own year.
    objection({ id, content }, store) {
      const { year, newDeptPlan = [] } = content.formData as YearOfPlans;
      if (isTwiceValid(newDeptPlan)) return '该部门存在有效计划，不能确认！ / This department has a valid plan already';
      const isTaken = store
        .all('department_plan_info')
        .some((one) => one.id !== id && one.content.formData.year === year);
      return isTaken ? '该年度的计划已存在 / There are plans for this year already' : undefined;
    },
  },
};
