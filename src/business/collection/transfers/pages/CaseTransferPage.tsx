import type { UnitPlace } from '@/workflow/records';
import { CustomerPapers } from '../../pages/CustomerPapers';
import { TRANSFERS } from '../records';

/** Who collects from each customer from now on. */
export default function CaseTransferPage(place: UnitPlace) {
  return <CustomerPapers place={place} collection={TRANSFERS} code="caseTransfer" />;
}
