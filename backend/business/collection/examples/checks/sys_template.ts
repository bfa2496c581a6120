/** Customers are looked after once the money is out. */
import {
  type FieldRow,
  form,
  list,
  money,
  RESET,
  SAVE,
  SEARCH,
  START,
  shown,
  template,
  wide,
} from '@backend/exampleData/templates';
import { CUSTOMER, date, LATE, NUMBER, param, person } from '../parts/columns';

/**
 * For fields that are filled in already and are there to be read. The customer, year and quarter
 * of a check come from beginChecks.
 */
const fixed = { disabled: true };
/**
 * Shared by the two forms in which a check is written down; the dialog for the period goes to the
 * archive service instead.
 */
const contract = { serviceName: 'contract', category: 'payment' };

/**
 * Asked before the process begins. The names must stay as they are, since the start page takes
 * them from the dialog as modalFormData.checkYear and so on. The year defaults to the current one
 * in four digits, which is also the longest that fits. All three must be filled in, though
 * beginChecks itself insists on the year and quarter only and takes a missing kind for a lease.
 */
const PERIOD: FieldRow[] = [
  [
    'checkYear',
    '检查年度',
    'Year',
    'InputWidget',
    { must: true, defaultValue: "$:dayjs().format('YYYY')", maxLength: 4 },
  ],
  ['checkQuarter', '检查季度', 'Quarter', 'SelectParamWidget', { must: true, paramCode: 'checkQuarter' }],
  ['checkKind', '检查业务', 'Business', 'SelectParamWidget', { must: true, paramCode: 'checkKind' }],
];

/**
 * The fields that both kinds of check have in common. What is special to one kind goes between the
 * state of the business and the findings: the leased things for a lease, the receivables for
 * factoring.
 */
const checked = (...own: readonly FieldRow[]): FieldRow[] => [
  ['custName', '客户名称', 'Customer', 'InputWidget', { ...fixed, isDefaultSearchLabel: true }],
  ['checkYear', '检查年度', 'Year', 'InputWidget', fixed],
  ['checkQuarter', '检查季度', 'Quarter', 'SelectParamWidget', { ...fixed, paramCode: 'checkQuarter' }],
  ['checkDate', '检查日期', 'Checked on', 'DateWidget', { must: true, defaultDate: '$:dayjs()' }],
  ['businessState', '经营状况', 'Business goes', 'SelectParamWidget', { must: true, paramCode: 'businessState' }],
  ...own,
  ['findings', '检查情况', 'What was found', 'TextAreaWidget', { ...wide, must: true }],
  ['measures', '后续措施', 'To be done', 'TextAreaWidget', wide],
];

/**
 * Other places refer to these templates by name. beginChecks stores its documents under
 * afterRentCheckInfo or afterFactorCheckInfo, and the start page opens customersToCheck as its
 * list and afterRentCheckPeriod as its dialog. The button of that dialog is SAVE under the names
 * of START.
 */
export const examples = [
  template(
    'afterRentCheckPeriod',
    ['贷后检查', 'Check after the payout'],
    'after_rent_check_info',
    form(PERIOD, [{ ...SAVE, btnName: START.btnName, enName: START.enName }]),
    {
      serviceName: 'archive',
      category: 'payment',
    },
  ),
  template(
    'afterRentCheckInfo',
    ['租后检查信息', 'Check of a lease'],
    'after_rent_check_info',
    form(checked(['thingsState', '租赁物状况', 'Leased things', 'InputWidget', { maxLength: 200 }])),
    contract,
  ),
  template(
    'afterFactorCheckInfo',
    ['保理检查信息', 'Check of factoring'],
    'after_rent_check_info',
    form(checked(['receivablesState', '应收账款状况', 'Receivables', 'InputWidget', { maxLength: 200 }])),
    contract,
  ),
  template(
    'customersToCheck',
    ['贷后客户', 'Customers with loans'],
    'customer_basic_info_res',
    list(
      [
        CUSTOMER,
        NUMBER,
        money('remainingAmount', '剩余本金', 'Principal left', 130),
        ...LATE,
        person('sales', '客户经理', 'Manager'),
      ],
      {
        search: ['custName', 'sales'],
        searchButtons: [START, SEARCH, RESET],
        command: JSON.stringify({ of: '$$:props.refData.custId' }),
      },
    ),
    'payment',
  ),
  template(
    'afterRentCheckStatistical',
    ['贷后检查统计', 'Checks after the payout'],
    'after_rent_check_info',
    list(
      [
        CUSTOMER,
        shown('checkYear', '检查年度', 'Year', 90),
        param('checkQuarter', '检查季度', 'Quarter'),
        param('checkKind', '检查业务', 'Business'),
        param('checkState', '检查状态', 'State'),
        date('checkDate', '检查日期', 'Checked on'),
        param('businessState', '经营状况', 'Business goes'),
        shown('findings', '检查情况', 'What was found', 260),
        person('checker', '检查人', 'Checked by'),
      ],
      { search: ['custName', 'checkYear', 'checkQuarter', 'checkKind'] },
    ),
    'payment',
  ),
];
