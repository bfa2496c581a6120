/** Forecasts of new business. */
import {
  apart,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  list,
  RESET,
  SEARCH,
  template,
} from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';

/**
 * apart is spread last, so whatever it sets wins over the precision and width given here.
 */
const money = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { precision: 2, width: 150, ...apart },
];

/**
 * The names are those of the rows that rowsOf computes and finishForecast saves in forecast_amort.
 * A column renamed only here would find no value.
 */
const RESULTS: FieldRow[] = [
  ['senario', '模拟类型', 'Scenario', 'ScenariosWidget', { isDefaultSearchLabel: true, ...apart }],
  ['month', '月末', 'Month end', 'DateWidget', { width: 130, ...apart }],
  money('newBookingAmount', '新业务金额', 'New business'),
  money('currentRent', '租金', 'Rents'),
  money('principal', '本金', 'Principal'),
  money('interest', '利息', 'Interest'),
  money('remainingPrincipal', '剩余本金', 'Principal left'),
];

/** In the order of their codes; other ways need amounts that somebody has agreed. */
const WAYS = [
  text(['等额租金', 'Equal rents']),
  text(['等额本金', 'Equal principal']),
  text(['到期还本', 'Principal at the end']),
];

/**
 * These are the terms that duesOf hands to the schedule. The rate is a percentage a year, so 12
 * means 1% a month. At least one month is needed, as a period of 0 makes the whole forecast fail.
 * The codes in enum and the names in WAYS belong together by position: '2' is the second, equal
 * principal.
 */
const SCENARIOS: FieldRow[] = [
  ['senario', '模拟类型', 'Scenario', 'InputWidget', { must: true, maxLength: 30, width: 170, ...apart }],
  [
    'annualInterestRate',
    '年利率（%）',
    'Interest rate (%)',
    'InputNumberWidget',
    { must: true, precision: 4, rules: [{ min: 0, max: 100 }], width: 110, ...apart },
  ],
  [
    'leasePeriod',
    '期限（月）',
    'Months',
    'InputNumberWidget',
    { must: true, precision: 0, rules: [{ min: 1, max: 360 }], width: 80, ...apart },
  ],
  [
    'algTemplate',
    '租金计算方式',
    'Rents by',
    'RadioWidget',
    { must: true, defaultValue: '1', width: 180, ...apart },
    { enum: ['1', '2', '3'], enumNames: WAYS },
  ],
];

/**
 * The totals leave out remainingPrincipal because it is a balance, not a flow: month ends of 1000,
 * 500 and 0 would add up to 1500, which nobody owes. The settings form keeps its rows in
 * basicSetting, the field that both the forecast and the rule against repeated names read.
 */
export const examples = [
  template(
    'forecastAmort',
    ['业务预测', 'Forecast'],
    'forecast_amort',
    list(RESULTS, {
      search: ['senario', 'month'],
      searchButtons: [
        { btnName: '测算', enName: 'Compute', type: 'primary', onClick: 'onForecast' },
        SEARCH,
        RESET,
        EXPORT,
      ],
      appHasTopButton: true,
      totalUpFields: ['newBookingAmount', 'currentRent', 'principal', 'interest'],
    }),
    'payment',
  ),
  template(
    'forecastSetting',
    ['基础设定', 'Scenarios'],
    'FC_Tool_basic_setting',
    form([innerList('basicSetting', '模拟类型', 'Scenarios', SCENARIOS)]),
    'payment',
  ),
];
