/** What the departments are to reach this year. */
import { day, written, year } from '@backend/story/records';
import { type Figures, STATE } from '@/business/appraisal/plans';

/**
 * Makes the plan of one department. Its id joins year and department, as in 2024leasing, so a
 * second plan for the same department and year would need another one. `Required` makes a
 * forgotten figure a type error.
 */
const plan = (departmentName: string, KPIStatus: string, figures: Required<Figures>) => {
  const id = `${year(0)}${departmentName}`;
  return { id, uniqueId: id, departmentName, ...figures, KPIStatus, alteredTime: day(-20, '|YYYYMMDD') };
};

/**
 * One document holds the whole year, here with a valid plan beside a submitted one.
 */
export const examples = [
  written(
    'departmentplan0',
    {
      year: year(0),
      newDeptPlan: [
        plan('leasing', STATE.valid, {
          stockSimulationProfit: 250_000,
          incrementSimulationProfit: 200_000,
          customerNum: 5,
          straightRentProportion: 60,
        }),
        plan('factoring', STATE.submitted, {
          stockSimulationProfit: 120_000,
          incrementSimulationProfit: 60_000,
          customerNum: 4,
          straightRentProportion: 0,
        }),
      ],
    },
    { by: 'tangli', on: -20 },
  ),
];
