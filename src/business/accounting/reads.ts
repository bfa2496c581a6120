/** The year and the period of the books are looked up by POST. See `core/request/reading.ts`. */
export const reads = ['/api/archive/financeYear'];
