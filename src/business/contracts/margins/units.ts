import { filledThenShown } from '@/workflow/unitPage';
import { faultOfDeduction } from './deductions';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The request to deduct from a deposit. */
    maginUniqueId?: string;
    /** Who has paid the deposit. */
    payer?: string;
  }
}

export const units = filledThenShown('contracts/MarginDeduction', {
  form: 'maginDeduction',
  service: 'contract',
  document: 'maginUniqueId',
  guard: faultOfDeduction,
});
