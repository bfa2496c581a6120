/** What other areas ask for: letters about what is due, and the statement of a customer. */
export { openStatement } from './opening';
export type { Advice } from './records';
