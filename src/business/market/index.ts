/** What other areas do with the plans of the sales. */
export { openPlan } from './openPlan';
