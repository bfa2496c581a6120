/*
 * Describes the waiver form to the workflow once, in relief, and offers it under two keys that
 * differ in what they take from the process: the loan or the contract. A new document is filled by
 * begins, checked by guard at the steps of applying, and given its own id by done.
 */
import { later } from '@/components/later';
import { businessDate } from '@/core/clock';
import { strict } from '@/core/documents';
import { fieldsOf } from '@/engine/rules/otherDocuments';
import { type FormUnit, filledThenShown, type UnitPage, type UnitStart } from '@/workflow/unitPage';
import { openOn } from './charges';
import { faultOfRelief, RELIEFS } from './records';

declare module '@/workflow/context' {
  interface ProcessContext {
    waiveUniqueId?: string;
    loanNum?: string;
  }
}

/** The steps in which a waiver is applied for. */
const APPLIED_AT: readonly string[] = ['LPCWaive_Act4', 'liquDamaRelief_Act1'];

const relief: Omit<FormUnit, 'key' | 'from'> = {
  form: 'waiveApplication',
  service: RELIEFS.serviceName,
  document: 'waiveUniqueId',
  finds: { flowId: 'procInstId' },
  /** Stored forms read these names, and the customer's of the process context. */
  async refData({ context: { waiveUniqueId: id } }) {
    // Before the document exists there is no id to ask for, and the form gets an empty object
    // instead of the dates.
    const found = id ? await strict.getDocumentById({ ...RELIEFS, id: String(id) }) : undefined;
    return found ? { applyDate: found.content.formData.applyDate, createdTime: found.createdTime } : {};
  },
  view: later(() => import('./ReliefForm')),
  // openOn is given no earlier application here, so there are no asked amounts to carry over: the
  // charges come as they are open today.
  begins: async ({ work, context }: UnitStart) => ({
    ...(await openOn(context)),
    flowId: work.processInstId,
    applyDate: businessDate(),
  }),
  // Steps outside APPLIED_AT pass unchecked, whatever the amounts are.
  guard: (values, { work }) => (APPLIED_AT.includes(work.actDefId) ? faultOfRelief(values) : undefined),
  async done({ state: { id, currentFormData } }) {
    // Its number is known once it is stored, and is written alone: what was typed meanwhile stays.
    if (currentFormData.waiveUniqueId !== id) await strict.updateFields(fieldsOf(RELIEFS, id, { waiveUniqueId: id }));
    return true;
  },
};

const NUMBERS = { contractCode: 'contractCode', loanNum: 'loanNum' } as const;

export const units: UnitPage[] = [
  ...filledThenShown('collection/LateChargeWaiver', {
    ...relief,
    from: { ...NUMBERS, custId: 'custId', loanId: 'loanId' },
  }),
  ...filledThenShown('contracts/Relief', {
    ...relief,
    from: { ...NUMBERS, custId: 'custId', contractId: 'contractId' },
  }),
  { key: 'contracts/WaiveDetail', page: () => import('./pages/WaiveDetailPage') },
];
