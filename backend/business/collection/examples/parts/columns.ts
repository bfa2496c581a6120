/** Columns that several lists of the collectors have. */
import { at, count, type FieldRow, late, money } from '@backend/exampleData/templates';

/**
 * The name serves twice, as the key of the column and as the path handed to `at`, so this suits
 * fields whose path is their plain name.
 */
export const date = (name: string, chinese: string, english: string, width = 110): FieldRow => [
  name,
  chinese,
  english,
  'DateWidget',
  at(name, width),
];
/**
 * The record holds a user id; `displayFun` names the function that turns it into a name for the
 * list.
 */
export const person = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'RbacUserSelectWidget',
  { displayFun: 'getUserNameByUserId', ...at(name, 90) },
];
/**
 * `paramCode` says which list of codes gives the wording. It falls back to the name of the field,
 * so it is passed only where the two differ.
 */
export const param = (name: string, chinese: string, english: string, width = 110, paramCode = name): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  { paramCode, ...at(name, width) },
];

export const CUSTOMER: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...at('custName') },
];
export const NUMBER: FieldRow = ['bPNo', '客户编号', 'Customer no.', 'InputWidget', at('bPNo', 110)];
export const COLLECTOR = person('collector', '催收员', 'Collector');

/**
 * `late` is given the field that counts the days and then the columns that depend on it, and
 * returns several rows, hence the spread in `OVERDUE`.
 */
export const LATE = late(
  'maxArrear',
  count('maxArrear', '逾期天数', 'Days late'),
  money('overdueAmount', '逾期金额', 'Late', 130),
);
export const CHARGES = money('unpaidLPCSum', '未收违约金', 'Late charges', 120);

/** Whoever is late, to choose from. */
export const OVERDUE: FieldRow[] = [
  CUSTOMER,
  NUMBER,
  ...LATE,
  CHARGES,
  date('lastPaymentDate', '最近还款日', 'Last paid'),
  COLLECTOR,
];
