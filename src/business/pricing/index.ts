/** What other areas do with prices. */
export { createQuotationBylimitId } from './rent';
