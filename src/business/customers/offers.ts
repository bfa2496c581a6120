/*
 * Offers `getCustomerDocumentType` to expressions under its own name.
 */
import { offerHelpers } from '@/core/expressions';
import { getCustomerDocumentType } from './documentType';

offerHelpers('getCustomerDocumentType', () => getCustomerDocumentType);
