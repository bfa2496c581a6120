/*
 * Registers the rating pages by key, each loaded through a dynamic import; two keys share one
 * page, and only the second adds the check that follows an approval.
 */
import type { UnitChecks } from '@/workflow/checks';
import type { UnitPage } from '@/workflow/unitPage';

/**
 * Both are optional: `toldOfRating` gives the id to one process alone, and no holder where posts
 * were chosen.
 */
declare module '@/workflow/context' {
  interface ProcessContext {
    ratingUniqueId?: string;
    RatingAuthorityHolder?: string;
  }
}

const page = () => import('./pages/CustomerRatingPage');

/** The approval may make the customer a problem for collection, or no longer one. */
const checks: UnitChecks = {
  beforeOperation: ({ operation, context }) =>
    operation.applicationDefinitionId === 'approve'
      ? {
          async follow() {
            const { custId } = await context();
            if (custId) await (await import('@/business/customers')).updateCollection(String(custId));
          },
        }
      : undefined,
};

export const units: UnitPage[] = [
  { key: 'ratings/CustomerRating', page },
  { key: 'ratings/CustomerRatingShown', page, checks },
  { key: 'ratings/RatingReport', page: () => import('./pages/RatingReportView') },
];
