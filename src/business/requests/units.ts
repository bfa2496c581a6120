import { filledThenShown } from '@/workflow/unitPage';

export const units = filledThenShown('requests/Request', {
  form: 'flowRequest',
  service: 'contract',
  document: 'requestId',
  from: { custName: 'custName', subject: 'subject', amount: 'amount', projectUniqueId: 'projectUniqueId' },
});
