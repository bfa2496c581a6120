import type { UnitPage } from '@/workflow/unitPage';
import { distributionChecks } from './distribution';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The labels that an application for credit gives to its debtors. */
    checkDiscountLabelId?: string;
    /** Those debtors, joined by commas. */
    custIdList?: string;
    /** The customer who draws, and "1" where that goes by a discount label. */
    custUniqueId?: string;
    discountLabelState?: string;
  }
}

const distribution = () => import('./pages/DiscountLabelDistributionPage');

export const units: UnitPage[] = [
  { key: 'discounts/Distribution', page: distribution, checks: distributionChecks },
  {
    key: 'discounts/DistributionShown',
    page: distribution,
  },
];
