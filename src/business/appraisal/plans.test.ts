/*
 * Checks the rules for plans of departments: which steps a role may take, which changes of a list
 * are accepted, and that lines and valid plans aren't doubled. The table runs `stepsFor` and
 * `mayBecome` on the same cases, so that what is offered and what is accepted can't drift apart.
 */
import { expect, test } from 'vitest';
import { type DepartmentPlan, isTwiceValid, mayBecome, missingPlans, stepsFor } from './plans';

/**
 * Complete unless `more` says otherwise, since a figure of 0 counts as filled in. `more` is spread
 * last, so it can also blank a figure.
 */
const plan = (KPIStatus?: string, more: Partial<DepartmentPlan> = {}): DepartmentPlan => ({
  ...{ id: '2027A', uniqueId: '2027A', departmentName: 'A', KPIStatus },
  ...{ stockSimulationProfit: 1, incrementSimulationProfit: 0, customerNum: 1, straightRentProportion: 0 },
  ...more,
});

// Columns: description, roles, present state, and the states that can follow. The order counts:
// "4" stands before "3" because Confirm precedes Send back in `STEPS`.
test.each<[string, string[], (string | undefined)[], (string | undefined)[]]>([
  ['new', ['performanceAppraisal'], [undefined], ['2']],
  ['submitted', ['24'], ['2'], ['4', '3']],
  ['submitted, for who holds both roles', ['24', 'performanceAppraisal'], ['2'], []],
  ['valid', ['performanceAppraisal'], ['4'], ['5']],
  ['invalid', ['performanceAppraisal'], ['5'], []],
  ['new, for others', ['Sales'], [undefined], []],
])('what can be done with a plan that is %s', (_, roles, [state], next) => {
  expect(stepsFor(plan(state), roles).map(({ to }) => to)).toEqual(next);
  // The present state is left out, because an unchanged plan is accepted although no step leads to
  // it. A plan without a state counts as "1".
  for (const to of ['1', '2', '3', '4', '5'].filter((one) => one !== (state ?? '1'))) {
    expect(mayBecome([plan(state)], [plan(to)], roles)).toBe(next.includes(to));
  }
});

test('figures change while a plan is open, by those who set them, and never with a decision', () => {
  const setter = ['performanceAppraisal'];
  const changed = (state?: string) => plan(state, { customerNum: 9 });
  expect(mayBecome([plan('3')], [changed('3')], setter)).toBe(true);
  expect(mayBecome([plan('4')], [changed('4')], setter)).toBe(false);
  // Going from "2" to "4" is open to this role; it is refused here because `customerNum` went from
  // 1 to 9 along with it.
  expect(mayBecome([plan('2')], [changed('4')], ['24'])).toBe(false);
  expect(mayBecome([plan('2')], [], setter)).toBe(false);
  // A plan that wasn't there before has to begin as new.
  expect(mayBecome([], [plan('4')], setter)).toBe(false);
  // The figures are equal on both sides, so what stops the submission is the missing
  // `customerNum`.
  const empty = (state?: string) => plan(state, { customerNum: undefined });
  expect(mayBecome([empty()], [empty('2')], setter)).toBe(false);
});

test('a department has one line a year, and one plan in force', () => {
  expect(missingPlans('2027', ['A', 'B'], [plan()]).map(({ uniqueId }) => uniqueId)).toEqual(['2027B']);
  // Departments are compared, not ids: both plans belong to A.
  expect(isTwiceValid([plan('4'), plan('4', { uniqueId: 'other' })])).toBe(true);
  expect(isTwiceValid([plan('4'), plan('5', { uniqueId: 'other' })])).toBe(false);
});
