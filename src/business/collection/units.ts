import { filledThenShown } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    waiveUniqueId?: string;
  }
}

export const units = filledThenShown('collection/LateChargeWaiver', {
  form: 'waiveApplication',
  service: 'contract',
  document: 'waiveUniqueId',
  from: { custId: 'custId', loanId: 'loanId' },
});
