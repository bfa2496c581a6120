/** What other areas show of collateral. */
export { ProjectCollateral } from './ProjectCollateral';
export * from './records';
export { formOf, useSwitchedForm } from './switching';
