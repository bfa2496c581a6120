/*
 * Describes three screens for the yearly plans of departments: a list to search, a form for the
 * figures of one department, and a form for a whole year. The fields are written once, and
 * `withOptions` and `column` make a copy for each screen with what differs there. The list reads
 * each field from a single plan, while the year's form shows the plans as rows.
 */
import {
  at,
  EXPORT,
  type FieldRow,
  form,
  givenRows,
  list,
  RESET,
  SEARCH,
  template,
} from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';
import { STATE } from '@/business/appraisal/plans';

/**
 * In the list, `newDeptPlan` is one plan and not an array, because its query gives a row to each
 * plan.
 */
const PLAN = 'content.formData.newDeptPlan';
const TITLE = ['部门考核计划', 'Plans of departments'] as const;

const DEPARTMENT = [
  'departmentName',
  '部门',
  'Department',
  'SelectParamWidget',
  { paramCode: 'departmentName' },
] as const;
const amount = { precision: 2 };
/**
 * All three screens show the figures in this order. The profits have no lower limit, so a loss can
 * be entered; a share has to lie between 0 and 100.
 */
const FIGURES: FieldRow[] = [
  ['stockSimulationProfit', '存量模拟利润', 'Profit of existing business', 'InputNumberWidget', amount],
  ['incrementSimulationProfit', '增量模拟利润', 'Profit of new business', 'InputNumberWidget', amount],
  ['customerNum', '客户数', 'Customers', 'InputNumberWidget', { precision: 0, rules: [{ min: 0 }] }],
  [
    'straightRentProportion',
    '直租占比%',
    'Direct leases (%)',
    'InputNumberWidget',
    { ...amount, rules: [{ min: 0 }, { max: 100 }] },
  ],
];
/**
 * Names belong to values by position, so they have to keep the order of `STATE`: a state added in
 * the middle there would shift the names after it.
 */
const STATES = {
  enum: Object.values(STATE),
  enumNames: [
    text(['新增', 'New']),
    text(['已提交', 'Submitted']),
    text(['已退回', 'Sent back']),
    text(['有效', 'Valid']),
    text(['无效', 'Not valid']),
  ],
};
/**
 * Keyed by the value of the state, and so not dependent on the order.
 */
const MARKS = { '1': 'waiting', '2': 'running', '3': 'bad', '4': 'good', '5': 'over' } as const;
const KPI: FieldRow = ['KPIStatus', '状态', 'State', 'SelectWidget', { isState: MARKS }, STATES];

/** Figures that somebody has to agree to, or has agreed to, stay as they are. */
const IS_OPEN = "$:!['2', '4', '5'].includes(context.row.content.formData.KPIStatus)";

/**
 * Returns a new row, since the fields are shared: a width set on the original would turn up on the
 * other screens. `further` wins over the field's own options, and the rest stay: `precision: 2`
 * with `must: true` keeps both.
 */
const withOptions = ([name, chinese, english, widget, options, more]: FieldRow, further: FieldRow[4]): FieldRow => [
  name,
  chinese,
  english,
  widget,
  { ...options, ...further },
  more,
];
const column = (field: FieldRow, width: number) => withOptions(field, at(`${PLAN}.${field[0]}`, width));

/**
 * The plans of one year share the id of their document, so the list tells rows apart by the
 * `uniqueId` inside the plan. In the year's form, department and state can't be edited, and
 * figures only while `IS_OPEN` holds.
 */
export const examples = [
  template(
    'departmentPlan',
    TITLE,
    'department_plan_info',
    list(
      [
        column(DEPARTMENT, 160),
        ['year', '年度', 'Year', 'InputWidget', at('year', 80)],
        ...FIGURES.map((field) => column(field, 160)),
        column(KPI, 110),
      ],
      {
        search: ['year', 'departmentName', 'KPIStatus'],
        searchButtons: [SEARCH, RESET, EXPORT],
        apiConfig: { queryList: { rowKey: `${PLAN}.uniqueId` } },
      },
    ),
    'payment',
  ),
  template(
    'deptEditOne',
    ['部门指标', 'Figures of a department'],
    'department_plan_info',
    form([withOptions(DEPARTMENT, { disabled: true }), ...FIGURES.map((field) => withOptions(field, { must: true }))]),
    { serviceName: 'contract', category: 'payment' },
  ),
  template(
    'newDeptPlan',
    TITLE,
    'department_plan_info',
    form([
      ['year', '年度', 'Year', 'InputWidget', { disabled: true }],
      givenRows('newDeptPlan', '部门指标', 'Figures of departments', [
        withOptions(DEPARTMENT, { editableInList: false, width: 160 }),
        ...FIGURES.map((field) => withOptions(field, { editableInList: IS_OPEN, width: 160 })),
        withOptions(KPI, { editableInList: false, width: 110 }),
      ]),
    ]),
    'payment',
  ),
];
