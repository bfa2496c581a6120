/** What a receipt can pay is looked up by POST. See `core/request/reading.ts`. */
export const reads = [
  'terms/:flowid',
  'checkRentPayStatus',
  'checkRentPayStatusById/:debtId',
  'checkProcessStatusById/:debtId/:type',
].map((call) => `/api/rent/verificationManage/${call}`);
