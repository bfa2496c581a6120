/** Plans are looked up by POST. See `core/request/reading.ts`. */
export const reads = ['getCount', 'getInfoList'].map((call) => `/api/customer/marketPlan/${call}`);
