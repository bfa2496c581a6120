import { filledThenShown } from '@/workflow/unitPage';

export const units = filledThenShown('requests/Request', {
  form: 'flowRequest',
  service: 'contract',
  document: 'requestId',
  from: {
    custId: 'custId',
    custName: 'custName',
    subject: 'subject',
    amount: 'amount',
    projectUniqueId: 'projectUniqueId',
  },
});
