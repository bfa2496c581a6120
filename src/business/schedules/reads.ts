/** Schedules and interest are computed by POST. See `core/request/reading.ts`. */
export const reads = [
  '/api/rent/calculate',
  '/api/rent/getContractAdjAgreedRepayMentList/:id',
  '/api/param/earlyEnd/queryInterest',
];
