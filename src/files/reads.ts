/** Types of files are listed by POST, and documents to look at are asked for by it. See `core/request/reading.ts`. */
export const reads = [
  '/api/webfs/getFileTypeManagerList',
  '/api/:service/path/key',
  '/api/contract/poiHandleWord',
  '/api/contract/poiHandelWordReceipt',
  '/api/contract/poiHandelWordReceiptSingle',
];
