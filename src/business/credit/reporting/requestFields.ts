import { REPORT_PARTS } from './reportParts';

/** The fields of a request that the system fills, anew at each refresh. */
export const READ = [
  ...['currentROE', 'customerInterestRate', 'otherCollateral', 'obligor', 'ifExisting'],
  ...['obligorRatingHistory', 'obligorTimeList', 'groupRatingHistory', 'groupTimeList'],
  ...['limitOverviewList', 'fulfillmentRatio'],
  ...[...REPORT_PARTS.owners, ...REPORT_PARTS.figures, ...REPORT_PARTS.security],
] as const;

/** What it only begins, and the author goes on with. It is written anew for another customer. */
export const BEGUN = ['groupCustInfo', 'majorInfo'] as const;
