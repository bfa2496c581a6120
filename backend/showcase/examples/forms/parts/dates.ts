/** Days and terms that follow from others: to try such rules by hand. */
import { amount, type FieldRow, fields, innerList, SAVE, titledLists, together } from '@backend/exampleData/templates';
import type { DocumentSchema, LinkCalc } from '@/admin/templates/types';
import { oneContract } from './oneContract';

/**
 * Shared by the fields that hold whole numbers. Rows that also need links spread it into a new
 * object, so this one stays as it is.
 */
const WHOLE = { precision: 0 };

/**
 * Both names must match rows of the terms below; rename a field there and the three rules that
 * read this pair lose their input.
 */
const START_END = { startDateFieldName: 'startDate', endDateFieldName: 'dueDate' };
/**
 * Linked from startDate and from dueDate, so a change at either end works out all three results
 * again. The middle rule spreads the shared pair to add its own type, which leaves the pair
 * untouched for the others.
 */
const between: LinkCalc[] = [
  { function: 'calDaysBetween', params: START_END, target: 'days' },
  { function: 'calDateDiff', params: { ...START_END, type: 'months' }, target: 'months' },
  { function: 'calMonthsBetween', params: START_END, target: 'monthsOf30Days' },
];
/**
 * Hangs on startDate, period and periodUnit, the three inputs of the first rule. The second rule
 * is handed no unit: it takes the bare number in period as months, whatever periodUnit says.
 */
const after: LinkCalc[] = [
  {
    function: 'addPeriodToDate',
    params: { DateCode: 'startDate', numberCode: 'period', unitCode: 'periodUnit' },
    target: 'endDate',
  },
  {
    function: 'calMonthEndAfterMonths',
    params: { startDateFieldName: 'startDate', monthsFieldName: 'period' },
    target: 'monthEnd',
  },
];

/**
 * Each target of a rule is the name of a row here. The start date carries six rules, as it feeds
 * the spans, the ends and the review date; the due date carries only the three spans. Result
 * fields have no links of their own, so typing into one starts no rule. monthsOf30Days keeps one
 * decimal, which leaves room for a part of a month such as 1.5.
 */
const terms: FieldRow[] = [
  [
    'startDate',
    '起始日期',
    'Start',
    'DateWidget',
    {
      linkCalc: [
        ...between,
        ...after,
        { function: 'addThreeYears', params: { startDate: 'startDate' }, target: 'reviewDate' },
      ],
    },
  ],
  ['dueDate', '到期日期', 'Due date', 'DateWidget', { linkCalc: between }],
  ['days', '天数', 'Days', 'InputNumberWidget', WHOLE],
  ['months', '月数（不足一月按一月）', 'Months, started ones too', 'InputNumberWidget', WHOLE],
  ['monthsOf30Days', '月数（每月30天）', 'Months of 30 days', 'InputNumberWidget', { precision: 1 }],
  ['reviewDate', '复核日期（三年后）', 'Review after three years', 'DateWidget'],
  ['period', '期限', 'Term', 'InputNumberWidget', { ...WHOLE, linkCalc: after }],
  [
    'periodUnit',
    '期限单位',
    'Unit of the term',
    'SelectParamWidget',
    { paramCode: 'periodUnit', defaultValue: '0', linkCalc: after },
  ],
  ['endDate', '结束日期', 'End', 'DateWidget'],
  ['monthEnd', '到期月末', 'End of the last month', 'DateWidget'],
];

/**
 * Builds a list of one rule with empty params: the rule is told its target but not which fields to
 * read. Renaming a start or period field therefore needs a look at the rule as well.
 */
const ends = (rule: string, target: string): LinkCalc[] => [{ function: rule, params: {}, target }];
const CREDIT = ends('manuCreditDate', 'creditEndDate');
const INSURANCE = ends('manuInsuranceDate', 'insuranceDateEnd');
/**
 * Linked from the kind of certificate and from its number, so the order in which they are filled
 * in doesn't matter.
 */
const birth: LinkCalc[] = [{ function: 'calBirthDateFromIdNum', target: 'birthDate' }];

/**
 * Start and period of a pair share one list of rules, so either of them renews the end date. The
 * check on postingDate names no target, unlike the other links here, while the fraud rule is told
 * both its input field and its target.
 */
const periods: FieldRow[] = [
  ['creditStartDate', '授信起始日', 'Credit from', 'DateWidget', { linkCalc: CREDIT }],
  ['creditPeriod', '授信期限（月）', 'Credit in months', 'InputNumberWidget', { ...WHOLE, linkCalc: CREDIT }],
  ['creditEndDate', '授信到期日', 'Credit until', 'DateWidget'],
  ['insuranceDateStart', '保险起始日', 'Insured from', 'DateWidget', { linkCalc: INSURANCE }],
  ['insurancePeriod', '保险期限（月）', 'Insured for months', 'InputNumberWidget', { ...WHOLE, linkCalc: INSURANCE }],
  ['insuranceDateEnd', '保险到期日', 'Insured until', 'DateWidget'],
  [
    'certificateType',
    '证件类型',
    'Kind of certificate',
    'SelectParamWidget',
    { paramCode: 'certificateType', defaultValue: '10', linkCalc: birth },
  ],
  ['idNum', '证件号码', 'Certificate no.', 'InputWidget', { linkCalc: birth }],
  ['birthDate', '出生日期', 'Date of birth', 'DateWidget'],
  ['postingDate', '记账日期', 'Posted on', 'DateWidget', { linkCalc: [{ function: 'checkMonthWindow' }] }],
  [
    'fraud',
    '是否欺诈',
    'Fraud',
    'SelectParamWidget',
    {
      paramCode: 'exampleYesNo',
      linkCalc: [{ function: 'setFraudInputDate', params: { fraud: 'fraud' }, target: 'fraudInputDate' }],
    },
  ],
  ['fraudInputDate', '欺诈录入日期', 'Fraud noted on', 'DateWidget'],
];

/**
 * Two results from the same triggers, rentType and adjustDate: a single date, and the inner list
 * realRepayment that the schema adds further down.
 */
const next: LinkCalc[] = [
  { function: 'getNextAdvPayDate', target: 'nextPayDate' },
  { function: 'dateRangeProcessor', target: 'realRepayment' },
];
/**
 * One string names two targets, parted by a comma without a space.
 */
const prepay: LinkCalc[] = [{ function: 'calPrepaymentInterest', target: 'prepaymentInterest,amountToCollect' }];

/**
 * The default of lastPayDate is an expression kept as text, so loading this module fixes no date.
 * Thirty days back is also the day of the first rent in the schedule below.
 */
const repayments: FieldRow[] = [
  ['lastPayDate', '上次还款日', 'Paid last on', 'DateWidget', { defaultDate: "$:dayjs().subtract(30, 'days')" }],
  ['prePaymentDate', '提前还款日', 'Early payment on', 'DateWidget', { linkCalc: prepay }],
  ['prepaymentInterest', '至还款日利息', 'Interest until then', 'InputNumberWidget', amount],
  ['amountToCollect', '应收金额', 'To be collected', 'InputNumberWidget', amount],
  ['rentType', '还款类型', 'Kind of repayment', 'SelectParamWidget', { paramCode: 'repaymentKind', linkCalc: next }],
  ['adjustDate', '调整日期', 'Adjusted on', 'DateWidget', { linkCalc: next }],
  ['nextPayDate', '下期支付日', 'Next payment', 'DateWidget'],
];

/**
 * Days are written relative to today, so the schedule doesn't age: one rent lies 30 days back with
 * payStatus 1, two lie ahead with payStatus 0. The second differs in rentType and bears no
 * interest, which gives the rules an unlike row to deal with.
 */
const RENTS = [
  { id: 'rent-1', payStatus: '1', rentType: '1', advPayDate: '{today-30d}', principal: 90000, interest: 3200.5 },
  { id: 'rent-2', payStatus: '0', rentType: '-3', advPayDate: '{today+5d}', principal: 10000, interest: 0 },
  { id: 'rent-3', payStatus: '0', rentType: '1', advPayDate: '{today+1m}', principal: 91000, interest: 2200.25 },
];

/**
 * The groups and both lists are merged into one schema, so field names have to be unique across
 * them. The rent list starts with the rows above; realRepayment starts without a default and is a
 * target of the rules in the repayments group.
 */
export const datesSchema: DocumentSchema = {
  type: 'object',
  ...together(
    fields(terms, { group: ['期限', 'Terms'] }),
    fields(periods, { group: ['授信、保险与证件', 'Credit, insurance and certificates'] }),
    fields(repayments, { group: ['还款', 'Repayments'] }),
    titledLists(
      innerList(
        'rentList',
        '租金计划',
        'Rent schedule',
        [
          ['payStatus', '支付状态', 'State', 'SelectParamWidget', { paramCode: 'rentPayStatus' }],
          ['rentType', '还款类型', 'Kind of repayment', 'SelectParamWidget', { paramCode: 'repaymentKind' }],
          ['advPayDate', '支付日', 'Payable on', 'DateWidget'],
          ['principal', '本金', 'Principal', 'InputNumberWidget', amount],
          ['interest', '利息', 'Interest', 'InputNumberWidget', amount],
        ],
        { defaultValue: RENTS },
      ),
      innerList('realRepayment', '实际还款', 'Actual repayment', [
        ['realPayDate', '还款日', 'Paid on', 'DateWidget'],
        ['realPayAmount', '本金', 'Principal', 'InputNumberWidget', amount],
        ['Inprincipal', '利息', 'Interest', 'InputNumberWidget', amount],
        ['realPayMoney', '合计', 'Total', 'InputNumberWidget', amount],
      ]),
    ),
  ),
  refData: { record: oneContract },
  buttons: [SAVE],
};
