/** What all records of talks have in common. */
import { apart, type FieldRow } from '@backend/exampleData/templates';

/**
 * As in the other functions here, options are spread last, so a caller's width wins: visitDate({
 * width: 90 }) gives 90, not 120.
 */
export const visitDate = (options = {}): FieldRow => [
  'visitDate',
  '拜访日期',
  'Visited on',
  'DateWidget',
  { width: 120, ...apart, ...options },
];
/**
 * The default is an expression kept as text, so that the day is found when it is evaluated;
 * calling dayjs here would fix the day on which the module was loaded.
 */
export const VISITED_TODAY = { must: true, defaultDate: '$:dayjs()' };
export const visitMethod = (options = {}): FieldRow => [
  'visitMethod',
  '拜访方式',
  'Way',
  'SelectParamWidget',
  { paramCode: 'visitMethod', width: 120, ...apart, ...options },
];
export const advanceOpinions = (options = {}): FieldRow => [
  'advanceOpinions',
  '推进意见',
  'Advice',
  'SelectParamWidget',
  { paramCode: 'advanceOpinions', width: 120, ...apart, ...options },
];
/**
 * A plain row, shared as one object by its users, so none of them may change it in place.
 */
export const visitor: FieldRow = [
  'visitor',
  '接访人',
  'Received by',
  'InputWidget',
  { width: 120, maxLength: 40, ...apart },
];
export const contactjob: FieldRow = [
  'contactjob',
  '职务',
  'Position',
  'InputWidget',
  { width: 120, maxLength: 40, ...apart },
];
export const sell = (options = {}): FieldRow => [
  'sell',
  '拜访人',
  'Visited by',
  'RbacUserSelectWidget',
  { displayFun: 'getUserNameByUserId', width: 100, ...apart, ...options },
];
