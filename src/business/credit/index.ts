/** What other areas do with credit limits. */
import { later } from '@/components/later';

export { quotationObstacle } from './quotations';
export { modesFor, resolutionTemplate } from './resolutions';
export { prAppCall } from './roe';
export { checkGuaranteeRelShipProhibited } from './stoppedParties';

export const CreditReportLink = later(async () => ({
  default: (await import('./reporting/CreditReportLink')).CreditReportLink,
}));
