/*
 * Defines the workflow units of a request around the form flowRequest, and adds the optional
 * fields they use to the shared process context.
 */
import { filledThenShown } from '@/workflow/unitPage';

declare module '@/workflow/context' {
  interface ProcessContext {
    requestId?: string;
    subject?: string;
    amount?: number | string;
  }
}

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
