import { filledThenShown } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The request to close a contract. */
    finishId?: string;
  }
}

export const units = filledThenShown('contracts/Finish', {
  form: 'contractFinish',
  service: 'contract',
  document: 'finishId',
});
