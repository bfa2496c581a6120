/** What other areas do with credit limits. */
export { checkGuaranteeRelShipProhibited } from './stoppedParties';
