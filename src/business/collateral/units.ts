/*
 * Both keys draw the same page, whose code is imported on demand.
 */
import type { UnitPage } from '@/workflow/unitPage';

const page = () => import('./pages/ProjectCollateralUnit');

export const units: UnitPage[] = [
  { key: 'collateral/ProjectCollateral', page },
  { key: 'collateral/ProjectCollateralShown', page: page },
];
