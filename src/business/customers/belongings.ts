import { type BusinessDocument, strict } from '@/core/documents';
import type { CustomerId } from './records';

/** What belongs to a customer in one of its lists, as it was stored last. */
export const belongingTo = <F extends object>(collectionName: string, customerId: CustomerId) =>
  strict.getDocuments<BusinessDocument<F>>({ collectionName, serviceName: 'customer', condition: { customerId } });
