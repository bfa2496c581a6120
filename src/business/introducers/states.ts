import { COMPANY, type CustomerId, stepsToChange } from '@/business/customers';
import type { Step } from '@/core/steps';
import { type Application, customersOf } from './records';

export const stepsToMark = (id: CustomerId, introducerState: string): Step[] =>
  stepsToChange(COMPANY, id, { introducerState });

/** Gives the customers of an application the states that they had before it. */
export function stepsToRestore(application: Application): Step[] {
  const before = (application.IntroducerStates ?? '').split(',');
  return customersOf(application).flatMap((id, at) => stepsToMark(id, before[at] ?? ''));
}
