/** What other areas ask for: letters about what is due, and the statement of a customer. */
export { previewAdvice, type Range } from './advices';
export { openStatement } from './opening';
export type { Advice } from './records';
export { previewColumn } from './view/adviceColumns';
