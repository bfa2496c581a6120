/*
 * Registers the two steps of an adjustment. The explanation form works with a document under
 * `contractAdjustId`, and the schedule page reads that same key to find the adjustment.
 */
import { drawnThenShown, filledThenShown, type UnitPage } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    contractAdjustId?: string;
  }
}

export const units: UnitPage[] = [
  ...filledThenShown('contracts/AdjustExplain', {
    form: 'contractAdjustExplain',
    service: 'contract',
    document: 'contractAdjustId',
    from: { contractUniqueId: 'contractUniqueId' },
    finds: { contractUniqueId: 'contractUniqueId' },
  }),
  drawnThenShown('contracts/AdjustedSchedule', () => import('./pages/AdjustedSchedulePage')),
];
