/** What other areas do with credit limits. */

export { checkGuaranteeRelShipProhibited } from './customers/stoppedParties';
export { guardQuotations, quotationObstacle } from './limits/quotations';
export { prAppCall } from './limits/roe';
export { CreditReportLink, reportBesideBasics } from './reporting/reportLink';
export { modesFor, resolutionTemplate } from './resolutions';
