/** What other areas show of collateral. */
export { openCollateral } from './CollateralDialog';
export { ProjectCollateral } from './ProjectCollateral';
export * from './records';
