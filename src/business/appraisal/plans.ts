/** What departments are to reach in a year. One role sets the figures, the other one agrees to them. */
import { isEqual } from 'lodash-es';
import type { BusinessDocument } from '@/core/documents';

export const PLANS = { collectionName: 'department_plan_info', serviceName: 'archive' } as const;

export interface Figures {
  stockSimulationProfit?: number;
  incrementSimulationProfit?: number;
  customerNum?: number;
  /** Percent. */
  straightRentProportion?: number;
}

export interface DepartmentPlan extends Figures {
  /** The year, followed by the department. */
  uniqueId: string;
  id: string;
  /** A code of the parameter type "departmentName". */
  departmentName: string;
  /** A code of `STATE`; new plans have none. */
  KPIStatus?: string;
  /** The day of the last change of the figures, "YYYYMMDD". */
  alteredTime?: string;
}

/** All plans of a year. */
export interface YearOfPlans {
  year?: string;
  newDeptPlan?: readonly DepartmentPlan[];
}

declare module '@/engine/handed' {
  interface Handed {
    departmentPlan: 'isPerformance' | 'isBussess';
  }
}

declare module '@/core/documents' {
  interface Records {
    department_plan_info: YearOfPlans;
  }
}
export type StoredYear = BusinessDocument<YearOfPlans>;

export const STATE = { isNew: '1', submitted: '2', sentBack: '3', valid: '4', invalid: '5' } as const;
export const stateOf = ({ KPIStatus }: Pick<DepartmentPlan, 'KPIStatus'>): string => KPIStatus || STATE.isNew;

const SETS = 'performanceAppraisal';
const AGREES = '24';
export const PLANNERS = [SETS, AGREES] as const;

/** Whoever holds both roles sets the figures, and leaves agreeing to somebody else. */
const partOf = (roles: readonly string[]) => PLANNERS.find((role) => roles.includes(role));
const OPEN: readonly string[] = [STATE.isNew, STATE.sentBack];

export interface Step {
  text: readonly [chinese: string, english: string];
  by: (typeof PLANNERS)[number];
  from: readonly string[];
  to: string;
  isRefusal?: boolean;
}

const STEPS: readonly Step[] = [
  { text: ['提交', 'Submit'], by: SETS, from: OPEN, to: STATE.submitted },
  { text: ['确认', 'Confirm'], by: AGREES, from: [STATE.submitted], to: STATE.valid },
  {
    text: ['退回', 'Send back'],
    by: AGREES,
    from: [STATE.submitted, STATE.valid],
    to: STATE.sentBack,
    isRefusal: true,
  },
  { text: ['设为无效', 'Make invalid'], by: SETS, from: [STATE.valid], to: STATE.invalid, isRefusal: true },
];

export const FIGURES = [
  'stockSimulationProfit',
  'incrementSimulationProfit',
  'customerNum',
  'straightRentProportion',
] as const satisfies readonly (keyof Figures)[];

/** Nobody agrees to a plan that says nothing yet. */
const isFilledIn = (plan: Figures) => FIGURES.every((name) => Number.isFinite(plan[name]));

export const stepsFor = (plan: DepartmentPlan, roles: readonly string[]): readonly Step[] =>
  STEPS.filter(({ by, from }) => by === partOf(roles) && from.includes(stateOf(plan))).filter(
    ({ isRefusal }) => isRefusal || isFilledIn(plan),
  );

export const mayAdd = (roles: readonly string[]): boolean => partOf(roles) === SETS;
export const mayConfirm = (roles: readonly string[]): boolean => partOf(roles) === AGREES;
export const mayEdit = (plan: DepartmentPlan, roles: readonly string[]): boolean =>
  mayAdd(roles) && OPEN.includes(stateOf(plan));

/** Whether somebody with these roles may make the one list of plans of the other. */
export function mayBecome(
  before: readonly DepartmentPlan[],
  after: readonly DepartmentPlan[],
  roles: readonly string[],
): boolean {
  const isKept = before.every(({ uniqueId }) => after.some((plan) => plan.uniqueId === uniqueId));
  const isOnceEach = new Set(after.map(({ uniqueId }) => uniqueId)).size === after.length;
  return (
    isKept &&
    isOnceEach &&
    after.every((plan) =>
      mayStand(
        before.find(({ uniqueId }) => uniqueId === plan.uniqueId),
        plan,
        roles,
      ),
    )
  );
}

function mayStand(before: DepartmentPlan | undefined, after: DepartmentPlan, roles: readonly string[]): boolean {
  if (!before) return mayAdd(roles) && stateOf(after) === STATE.isNew;
  const isSame = isEqual({ ...before, KPIStatus: '' }, { ...after, KPIStatus: '' });
  if (stateOf(before) === stateOf(after)) return isSame || mayEdit(before, roles);
  return isSame && stepsFor(before, roles).some(({ to }) => to === stateOf(after));
}

/** A department has one plan in force at most. */
export const isTwiceValid = (plans: readonly DepartmentPlan[]): boolean => {
  const valid = plans.filter((plan) => stateOf(plan) === STATE.valid).map(({ departmentName }) => departmentName);
  return new Set(valid).size < valid.length;
};

/** A line for each department that has none yet. */
export const missingPlans = (
  year: string,
  departments: readonly string[],
  plans: readonly DepartmentPlan[] = [],
): DepartmentPlan[] =>
  departments
    .map((departmentName) => ({ id: year + departmentName, uniqueId: year + departmentName, departmentName }))
    .filter(({ uniqueId }) => !plans.some((plan) => plan.uniqueId === uniqueId));
