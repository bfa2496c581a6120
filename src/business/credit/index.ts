/** What other areas do with credit limits. */

export { quotationObstacle } from './quotations';
export { CreditReportLink, reportBesideBasics } from './reportLink';
export { modesFor, resolutionTemplate } from './resolutions';
export { prAppCall } from './roe';
export { checkGuaranteeRelShipProhibited } from './stoppedParties';
