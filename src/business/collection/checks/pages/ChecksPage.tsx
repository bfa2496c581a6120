import { taskGuide } from '@/workflow/guide';
import type { UnitPlace } from '@/workflow/records';
import { CustomerPapers } from '../../pages/CustomerPapers';
import { CHECKS } from '../records';

/** What was found at each customer of leasing. */
export const LeasingChecks = (place: UnitPlace) => (
  <CustomerPapers
    place={place}
    collection={CHECKS}
    code="afterRentCheckInfo"
    more={{ onDataCreate: ({ id }) => taskGuide.setProcInstContext({ props: place }, { rentCheckUniqueId: id }) }}
  />
);

/** The same of factoring. */
export const FactoringChecks = (place: UnitPlace) => (
  <CustomerPapers place={place} collection={CHECKS} code="afterFactorCheckInfo" />
);
