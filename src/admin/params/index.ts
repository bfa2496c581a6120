export { converCodeToName, forgetParams, paramUtil, UNREAD } from './paramUtil';
export type * from './types';
