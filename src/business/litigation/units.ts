/*
 * Sets up the two steps of a lawsuit application: choosing the agreements of the case, then
 * filling in the application. Both share `lawsuit`, so they work on the one document whose id
 * stands in the context as litigationUniqueId. The first step also passes the codes of the
 * agreements on through the context.
 */
import { later } from '@/components/later';
import { filledThenShown, type UnitPage } from '@/workflow/unitPage';
import { isAnswered, suedIn } from './application';
import { applicationChecks, caseChecks, preparedCase } from './applicationSteps';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The case that is applied for. */
    litigationUniqueId?: string;
    /** The agreements that are sued on, once they were chosen. */
    singleFactorProtocolCodes?: string;
    custCode?: string;
    sales?: string;
    collectorField?: string;
  }
}

const lawsuit = { service: 'contract', document: 'litigationUniqueId' } as const;

export const units: UnitPage[] = [
  ...filledThenShown('litigation/Case', {
    ...lawsuit,
    form: 'lawsuitCase',
    begins: preparedCase,
    // Undefined lets the step go on; a pair of texts says why it can't.
    guard: ({ litigationContractDetail }) =>
      suedIn(litigationContractDetail).length
        ? undefined
        : ['请至少选择一个起诉的合同！', 'Please choose at least one agreement to sue on!'],
    tells: { singleFactorProtocolCodes: 'singleFactorProtocolCode' },
    checks: caseChecks,
  }),
  ...filledThenShown('litigation/Application', {
    ...lawsuit,
    form: 'lawsuitApplication',
    view: later(() => import('./ApplicationForm')),
    done: ({ state }) => isAnswered(state.currentFormData),
    checks: applicationChecks,
  }),
];
