/*
 * Turns the documents of years into rows, one for each plan, with the latest year first. Rows of
 * one year share `id` and `revision`, and a year without plans gives none.
 */
import type { StoredQuery } from '@backend/server/contract';
import { PLANNERS, stateOf, type YearOfPlans } from '@/business/appraisal/plans';

export const callers = PLANNERS;

/** Each plan with the document of its year. */
export const query: StoredQuery = (_, { store }) =>
  store
    .all('department_plan_info')
    .flatMap(({ id, revision, content }) => {
      const { year, newDeptPlan = [] } = content.formData as YearOfPlans;
      return newDeptPlan.map((plan) => ({
        ...{ id, uniqueId: id, revision, year: year ?? '' },
        content: { formData: { newDeptPlan: { ...plan, KPIStatus: stateOf(plan) } } },
      }));
    })
    .toSorted((one, other) => other.year.localeCompare(one.year));
