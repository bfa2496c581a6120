/** What other areas do with prices, terms and rent schedules. */
import { later } from '@/components/later';

export * from './carryOver';
export * from './loanChanges';
export * from './overdue';
export * from './planRows';
export * from './records';
export * from './rent';
export * from './terms';
export * from './view/planKinds';
export * from './view/scheduleKinds';
export { markUnit } from './view/unit';

/** The schedule of a record, with what makes, imports and downloads it. */
export const ScheduleTable = later(() => import('./view/ScheduleTable'));
/** All of it: what was agreed beside the schedule, with its yields. */
export const RepaymentPlan = later(() => import('./view/RepaymentPlan'));
/** The quotation of a project, in the page of that. */
export const ProjectQuotationTabs = later(() => import('./view/ProjectQuotationTabs'));
export type { QuotationHandle } from './view/ProjectQuotationTabs';
/** A plan that users type; saving it makes the schedule. */
export const PlanTable = later(() => import('./view/PlanTable'));
/** Yields and cash flow. */
export const YieldView = later(() => import('./view/YieldView'));

/** The repayment of a running contract while that is adjusted. */
export const RentScheduleImport = later(() => import('./view/RentScheduleImport'));
/** Spreads what was paid too much over the next terms. */
export const RepaymentTermDialog = later(() => import('./view/RepaymentTermDialog'));

/** Opens the version of a quotation by which something was priced. */
export const openQuotation = async (id: string, commitId?: string): Promise<void> =>
  (await import('./view/QuotationDialog')).openQuotation(id, commitId);

export const openSchedule = async (loanId: string, name?: string): Promise<void> =>
  (await import('./view/ScheduleDialog')).openSchedule(loanId, name);
/** How a payout stood when a month ended, and what was late by then. */
export const PortfolioReport = later(() => import('./view/PortfolioReport'));
