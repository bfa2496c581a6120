/** What other areas do with discount labels. */
export { DiscountChoice } from './DiscountChoice';
export { labelStateOf } from './records';
