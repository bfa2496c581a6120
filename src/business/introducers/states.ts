import { COMPANY, type CustomerId, stepsToChange } from '@/business/customers';
import { strict } from '@/core/documents';
import { type Step, writeInSteps } from '@/core/steps';
import { type Application, customersOf, STATE } from './records';

export const stepsToMark = (id: CustomerId, introducerState: string): Step[] =>
  stepsToChange(COMPANY, id, { introducerState });

/** Gives the customers of an application the states that they had before it, unless the server has done so. */
export async function restoreStates(application: Application): Promise<void> {
  const ids = customersOf(application);
  const before = (application.IntroducerStates ?? '').split(',');
  const customers = await strict.getDocumentsByIds({ ...COMPANY, ids });
  const marked = customers.filter(({ content }) => content.formData.introducerState === STATE.assessed);
  await writeInSteps(marked.flatMap(({ uniqueId: id }) => stepsToMark(id, before[ids.indexOf(id)] ?? '')));
}
