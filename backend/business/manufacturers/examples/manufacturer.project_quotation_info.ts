/*
 * Shows one released quotation for each lessee, stored under the lessee's own id, which the
 * schedule of the quotation then names as its quotationId.
 */
import { lent, lessees, quotationOf } from '@backend/story/manufacturer';
import { released } from '@backend/story/records';

const schemaUniqueCode = 'lesseeQuotation';

export const examples = [
  ...lessees.map((lessee) =>
    released(lessee.id, { ...quotationOf(lessee), _isValidate: true }, { by: 'huangbo', on: -35, schemaUniqueCode }),
  ),
  ...lent.map((lessee) =>
    released(lessee.id, { ...quotationOf(lessee), _isValidate: true }, { by: 'sunli', on: -450, schemaUniqueCode }),
  ),
];
