/** What other areas know of projects. */
export { type Standing, standingOf } from './information/standing';
export * from './records';
export { withProjectNames } from './rows';
