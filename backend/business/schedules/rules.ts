import type { Rules } from '@backend/server/collectionRules';
import { ofCustomer } from '@backend/server/customerRights';
import { releaseQuotation } from './quotations';
import { releaseSchedule } from './storedSchedules';

export const rules: Rules = {
  project_quotation_info: { isNamedById: true, onRelease: releaseSchedule },
  // Limits and projects name the released ones.
  quotation_collection: {
    ...ofCustomer(),
    isNamedById: true,
    isKept: ({ status }) => status !== 'NEW',
    onRelease: releaseQuotation,
  },
  first_repay_reference: { write: ['admin'] },
  // The rent service makes them from the terms: nobody writes a schedule by hand.
  rent_collection: { customer: 'custId', write: 'nobody' },
};
