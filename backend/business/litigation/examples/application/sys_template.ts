/** The application for a lawsuit, and the form that the committee's papers hold of it. */
import { OVERDUE } from '@backend/business/collection/examples/parts/columns';
import {
  apart,
  type FieldRow,
  form,
  givenRows,
  late,
  list,
  officeTemplate,
  RESET,
  SAVE,
  SEARCH,
  START,
  template,
  wide,
  YES_OR_NO,
} from '@backend/exampleData/templates';

/**
 * Handed to each of the three page templates below.
 */
const contract = { serviceName: 'contract', category: 'contract' };
/**
 * The case form and the application form both work on this collection, so what one of them saves
 * the other can show.
 */
const CASES = 'litigation_management_info';
/**
 * For columns that are filled from the claims: locked in the form as well as in the list. `apart`
 * is spread last and would win over the two settings before it.
 */
const fixed = { disabled: true, editableInList: false, ...apart };

/**
 * A locked amount with two decimals.
 */
const sum = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...fixed, precision: 2, width: 150 },
];
/**
 * The names are those that `claimsOn` returns, so a field renamed there has to be renamed here and
 * in `FORM` too. `late` gives several rows for one column, hence the spread.
 */
const AGREEMENTS: FieldRow[] = [
  ['ContractCodeSchedule', '协议编号', 'Agreement no.', 'InputWidget', fixed],
  ...late('overdueDays', sum('overdueRent', '逾期金额', 'Overdue')),
  sum('overdueInterest', '逾期费', 'Late charges'),
  ...late('overdueDays', [
    'overdueDays',
    '逾期天数',
    'Days late',
    'InputNumberWidget',
    { ...fixed, precision: 0, width: 120 },
  ]),
  sum('undue', '未到期金额', 'Not due yet'),
];
/**
 * The only column of the agreements that can be changed. The claims arrive with it set to yes, so
 * the applicant takes agreements out rather than ticking them one by one.
 */
const SUED: FieldRow = [
  'isSued',
  '是否起诉',
  'Sued on',
  'SelectWidget',
  { must: true, width: 190, ...apart },
  YES_OR_NO,
];

const display = (name: string, chinese: string, english: string): FieldRow => [name, chinese, english, 'DisplayWidget'];
/**
 * A required yes or no that starts at '0', so it has a value even if nobody touches it.
 */
const choice = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'RadioWidget',
  { must: true, defaultValue: '0' },
  YES_OR_NO,
];

/**
 * The two ids are hidden but must stay in the form: `partiesOfClaims` writes them together with
 * the names whenever the agreements are worked out again. Its five targets are the agreement
 * numbers and the four values that `othersIn` in the claims module returns.
 */
const CASE: FieldRow[] = [
  display('custName', '债务人', 'Debtor'),
  display('customerBP', '客户编号', 'Customer no.'),
  display('singleFactorProtocolCode', '涉诉协议', 'Agreements'),
  display('sellerName', '债权人', 'Creditor'),
  display('guarantorName', '担保人', 'Guarantors'),
  ['sellerId', '债权人', 'Creditor', 'InputWidget', { showExpression: 'false' }],
  ['guarantorId', '担保人', 'Guarantors', 'InputWidget', { showExpression: 'false' }],
  choice('isAgent', '是否委托律师', 'With lawyers'),
  choice('isSecurityGuard', '是否保全', 'Assets preserved'),
  ['remark', '申请理由', 'Reasons', 'TextAreaWidget', { must: true, ...wide }],
  givenRows('litigationContractDetail', '诉讼合同明细', 'Agreements to sue on', [...AGREEMENTS, SUED], {
    linkCalc: [
      {
        function: 'partiesOfClaims',
        target: 'singleFactorProtocolCode,sellerId,sellerName,guarantorId,guarantorName',
      },
    ],
  }),
];

/**
 * Only the question column has a name of its own, `operate` or `bondsman`. The answer and the
 * details are called `content` and `remark` in both lists.
 */
const answers = (name: string, chinese: string, english: string): FieldRow[] => [
  [name, chinese, english, 'InputWidget', { ...fixed, width: 500 }],
  ['content', '是/否', 'Answer', 'SelectWidget', { must: true, width: 110, ...apart }, YES_OR_NO],
  ['remark', '说明', 'Details', 'InputWidget', { width: 360, maxLength: 300, ...apart }],
];

/**
 * The names in braces are fields of the case, and a list between its # and / marks repeats its
 * table row. An answer prints as 是 only for '1' and as 否 for whatever else it holds. The lessor
 * and today's date don't come from the forms in this module.
 */
const FORM = `
# 诉讼申请表
| 债务人 | {custName}（{customerBP}） |
| 债权人 | {sellerName} |
| 担保人 | {guarantorName} |
| 涉诉协议 | {singleFactorProtocolCode} |
| 申请理由 | {remark} |
## 诉讼合同明细
| 协议编号 | 逾期天数 | 逾期金额（元） | 逾期费（元） | 未到期金额（元） |
|---|---:|---:|---:|---:|
| {#litigationContractDetail}{ContractCodeSchedule} | {overdueDays} | {overdueRent} | {overdueInterest} | {undue}{/litigationContractDetail} |
## 债务人和担保人情况
| 问题 | 是/否 | 说明 |
|---|---|---|
| {#operateList}{operate} | {content == '1' ? '是' : '否'} | {remark}{/operateList} |
| {#bondsmanList}{bondsman} | {content == '1' ? '是' : '否'} | {remark}{/bondsmanList} |
>> {lessor.name}
>> {longDate(today)}
`;

/**
 * The list of late customers is where an application starts; the case form and the application
 * form follow on the stored case. The office template is tied to the last of them by its name,
 * `lawsuitApplication`, and the start page refers to `lawsuitStart`, so these names can't be
 * changed alone.
 */
export const examples = [
  template(
    'lawsuitStart',
    ['诉讼申请', 'Lawsuit application'],
    'customer_basic_info_res',
    list(OVERDUE, {
      search: ['custName', 'bPNo'],
      searchButtons: [START, SEARCH, RESET],
      command: JSON.stringify({ of: '$$:props.refData.custId' }),
    }),
    contract,
  ),
  template(
    'lawsuitCase',
    ['基本信息', 'Basic information'],
    CASES,
    { ...form(CASE), uiSchema: { facts: ['guarantorName', 'singleFactorProtocolCode'] } },
    contract,
  ),
  template(
    'lawsuitApplication',
    ['诉讼申请表', 'Application form'],
    CASES,
    form(
      [
        givenRows('operateList', '债务人情况', 'The debtor', answers('operate', '问题', 'Question')),
        givenRows('bondsmanList', '担保人情况', 'The guarantors', answers('bondsman', '问题', 'Question')),
        givenRows('litigationContractDetail', '诉讼合同明细', 'Agreements to sue on', AGREEMENTS),
      ],
      [{ btnName: '预览申请表', enName: 'Application form', onClick: 'showContract' }, SAVE],
    ),
    contract,
  ),
  officeTemplate('litigationReviewForm', ['诉讼申请表', 'Application form'], FORM, {
    form: 'lawsuitApplication',
  }),
];
