/** What other areas do with the prices of single customers and limits. */
export { type DrawdownPriced, otherPrices, quotationOfLimit } from './choice';
