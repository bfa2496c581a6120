/** Rates are looked up by POST. See `core/request/reading.ts`. */
export const reads = [
  'rate/query',
  'rate/libor/query',
  'rate/lpr/query',
  'exchangerate/condition',
  ':table/startDateBefore',
].map((call) => `/api/param/${call}`);
