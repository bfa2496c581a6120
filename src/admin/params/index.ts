export { getWeekdays } from './calendar';
export { addItem, changeItem, removeItem } from './items';
export { ParamItemsView } from './ParamItemsView';
export { ParamSelect } from './ParamSelect';
export { converCodeToName, forgetParams, paramUtil, UNREAD } from './paramUtil';
export { rateWithFloat } from './rateFloat';
export * from './rates';
export { nextSerial, numberFrom, returnedSerial, serialAt } from './serialNumbers';
export type * from './types';
