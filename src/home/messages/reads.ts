/** Messages are listed by POST. See `core/request/reading.ts`. */
export const reads = ['getList', 'getBaseInfo'].map((call) => `/api/message/messageDirectory/list/${call}`);
