/** Letters to customers who are late. */
import {
  apart,
  at,
  count,
  type FieldRow,
  form,
  givenRows,
  late,
  list,
  money,
  officeTemplate,
  RESET,
  SEARCH,
  START,
  shown,
  template,
} from '@backend/exampleData/templates';
import { OVERDUE } from '../parts/columns';

/**
 * For what the applicant reads but does not change.
 */
const fixed = { disabled: true };
/**
 * The same for money, with two decimals.
 */
const amount = { ...fixed, precision: 2 };

/**
 * The rows of the grid in the application. Who may get a letter is given, by name and role; the
 * applicant ticks the recipients and can correct the address and telephone right in the list.
 */
const RECIPIENTS: FieldRow[] = [
  ['Select', '发函', 'Gets a letter', 'CheckboxWidget', { width: 90, editableInList: true, ...apart }],
  ['custName2', '收函人', 'Recipient', 'InputWidget', { ...fixed, width: 240, isDefaultSearchLabel: true, ...apart }],
  ['role', '身份', 'As', 'SelectParamWidget', { ...fixed, paramCode: 'letterRecipient', width: 90, ...apart }],
  ['address', '寄送地址', 'Address', 'InputWidget', { editableInList: true, width: 280, ...apart }],
  ['cellNum', '联系电话', 'Telephone', 'InputWidget', { editableInList: true, width: 130, ...apart }],
];

/**
 * The application for letters about one customer. Everything is given except the grid of
 * recipients and the remark. The field for the days is spelled overduedays here and overdueDays in
 * the list for manufacturers; the two are different names and cannot be exchanged.
 */
const LETTER: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { ...fixed, isDefaultSearchLabel: true }],
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', fixed],
  ['singleFactorProtocolCode', '合同编号', 'Contract no.', 'InputWidget', fixed],
  ...late(
    'overduedays',
    ['overduedays', '逾期天数', 'Days late', 'InputNumberWidget', { ...fixed, precision: 0 }],
    ['overdueAmount', '逾期金额', 'Late', 'InputNumberWidget', amount],
  ),
  ['unpaidLPCSum', '未收违约金', 'Late charges', 'InputNumberWidget', amount],
  ['allCollection', '催收总额', 'To be collected', 'InputNumberWidget', amount],
  ['CollectionManager', '催收员', 'Collector', 'RbacUserSelectWidget', fixed],
  ['salesManager', '客户经理', 'Manager', 'RbacUserSelectWidget', fixed],
  ['applyDate', '申请日期', 'Asked for on', 'DateWidget', fixed],
  givenRows('info', '收函人', 'Recipients', RECIPIENTS),
  ['remark', '申请说明', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

/**
 * The title and the last sentence are put in at once; names in braces stay in the text until a
 * letter is made. The five about the lease, from manufacturerName to amountLate, have their values
 * in documentValues.ts and must be spelled alike in both places. amountLate arrives formatted, so
 * the text adds only the currency.
 */
const letterOf = (title: string, rest: string) => `
# ${title}
{manufacturerName}：
贵公司推荐的承租人{lesseeName}承租的{thingName}已逾期{daysLate}天，逾期金额{amountLate}元。${rest}
>> {lessor.name}
>> {longDate(today)}
`;
/**
 * The milder letter: it asks the manufacturer to urge the lessee to pay.
 */
const NOTICE = letterOf('催收告知函', '请贵公司协助督促承租人尽快付款。');
/**
 * The sharper one: it demands payment within seven days and announces legal steps.
 */
const LAWYERS = letterOf('催收律师函', '请贵公司在收到本函后七日内付清，否则我公司将采取法律措施。');
/**
 * Both letters are made from a lease, so they name the same form.
 */
const ofLease = { form: 'manufacturerleases' };

/**
 * The names of the two letters must equal the keys of documents in documentValues.ts, or they find
 * no values. The list for manufacturers shows leases for reading: adding, removing and the column
 * of operations are switched off. overdueCustomers is the list that the start page for letters
 * opens, and it has a START button for that reason.
 */
export const examples = [
  officeTemplate('manufacturerCollectionNotice', ['催收告知函', 'Notice'], NOTICE, ofLease),
  officeTemplate('manufacturerSolicitationLetter', ['催收律师函', "Lawyer's letter"], LAWYERS, ofLease),
  template(
    'manufacturerCollection',
    ['厂商催收', 'Letters to manufacturers'],
    'assets_lease_info_res',
    list(
      [
        [
          'manufacturerName',
          '厂商',
          'Manufacturer',
          'InputWidget',
          { isDefaultSearchLabel: true, ...at('manufacturerName') },
        ],
        shown('lesseeName', '承租人', 'Lessee', 240),
        shown('leasesName', '租赁物', 'Leased thing', 200),
        shown('term', '期次', 'Term', 70),
        ...late(
          'overdueDays',
          count('overdueDays', '逾期天数', 'Days late'),
          money('overdueAmount', '逾期金额', 'Late', 130),
        ),
      ],
      {
        search: ['manufacturerName', 'lesseeName'],
        noAddButton: true,
        noRemoveButton: true,
        hideOperationColumn: true,
      },
    ),
    { serviceName: 'manufacturer', category: 'payment' },
  ),
  template('vorbCsglHjsqApply', ['催收函申请', 'Letters to customers'], 'vorb_csgl_hjsq', form(LETTER), {
    serviceName: 'contract',
    category: 'payment',
  }),
  template(
    'overdueCustomers',
    ['逾期客户', 'Customers who are late'],
    'customer_basic_info_res',
    list(OVERDUE, {
      search: ['custName', 'collector'],
      searchButtons: [START, SEARCH, RESET],
      command: JSON.stringify({ of: '$$:props.refData.custId' }),
    }),
    'payment',
  ),
];
