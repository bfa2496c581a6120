import { filledThenShown } from '@/workflow/unitPage';

export const units = filledThenShown('collection/LateChargeWaiver', {
  form: 'waiveApplication',
  service: 'contract',
  document: 'waiveUniqueId',
  from: { custId: 'custId', loanId: 'loanId' },
});
