/** The fields of a request that the system fills, anew at each refresh. */
export const READ = [
  ...['currentROE', 'customerInterestRate', 'otherCollateral', 'obligor', 'ifExisting'],
  ...['obligorRatingHistory', 'obligorTimeList', 'groupRatingHistory', 'groupTimeList'],
  ...['limitOverviewList', 'fulfillmentRatio'],
] as const;

/** What it only begins, and the author goes on with. It is written anew for another customer. */
export const BEGUN = ['groupCustInfo', 'majorInfo'] as const;
