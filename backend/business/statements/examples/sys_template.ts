/** What customers are told of what they owe: statements of account and payment advices. */
import {
  amount,
  apart,
  EXPORT,
  type FieldRow,
  form,
  innerList,
  late,
  list,
  officeTemplate,
  RESET,
  SEARCH,
  template,
  without,
} from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';

const TITLE = ['对账单', 'Statements'] as const;
/**
 * Handed to each `template` call below, but not to the two office templates.
 */
const contract = { category: 'payment' };

/** These are only asked for. */
const ASKED: FieldRow[] = [
  ['singleFactorProtocolCode', '单个保理协议编号', 'Agreement no.', 'InputWidget'],
  ['ActivationNoFrom', '放款次数从', 'Payments from', 'InputNumberWidget', { precision: 0 }],
  ['to', '放款次数至', 'Payments to', 'InputNumberWidget', { precision: 0 }],
  [
    'state',
    '合同状态',
    'State',
    'SelectWidget',
    {},
    { enum: ['1', '2'], enumNames: [text(['未结清', 'Running']), text(['已结清', 'Paid up'])] },
  ],
  ['custCode', '客户编号', 'Customer no.', 'InputWidget'],
];
const days = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { precision: 0, width: 80, ...apart },
];
/**
 * The width stands after the spread of `amount`, so it wins over one that `amount` might bring.
 */
const sum = (name: string, chinese: string, english: string, width = 112): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { ...amount, width, ...apart },
];
/**
 * `late` answers a list of rows, which other places spread; here only its first is taken, because
 * TERMS needs one column in this place and adds the days late itself through LATENESS.
 */
const OPEN = late('overdueDays', sum('openAmount', '未收租金', 'Open'))[0] as FieldRow;
/**
 * Shared by the statement and the list by loan. The phone leaves out whatever is named here, so a
 * row added here appears at the desk and in the loans, but not on the phone.
 */
const LATENESS: FieldRow[] = [
  ...late('overdueDays', days('overdueDays', '逾期天数', 'Days late')),
  sum('collectedOverdueInterest', '已收逾期利息', 'Charge paid', 105),
  sum('openOverdueInterest', '未收逾期利息', 'Charge open', 105),
];
const PLANNED = [sum('planCollectAmount', '应收租金', 'Rents'), sum('collectedAmount', '已收租金', 'Paid')];
const no = (name: string, chinese: string, english: string, width: number): FieldRow => [
  name,
  chinese,
  english,
  'InputWidget',
  { width, ...apart },
];
const CONTRACT = no('contractCode', '合同编号', 'Contract no.', 100);
const LOAN = no('loanNum', '借据编号', 'Loan no.', 80);
const DUE: FieldRow = ['planCollectDate', '应收日期', 'Due', 'DateWidget', { width: 100, ...apart }];
/**
 * Searched by default. BY_LOAN does without this column; the statement and both lists of advices
 * begin with it.
 */
const CUSTOMER: FieldRow = [
  'custName',
  '客户名称',
  'Customer',
  'InputWidget',
  { isDefaultSearchLabel: true, ...apart },
];
const TERMS: FieldRow[] = [
  CUSTOMER,
  CONTRACT,
  LOAN,
  no('term', '期次', 'Term', 55),
  DUE,
  ...PLANNED,
  OPEN,
  ...LATENESS,
];

/** Rows of the server's own queries hold their values at the top. */
const atTop = (rows: readonly FieldRow[]) =>
  rows.map(([name, chinese, english, widget, options, more]): FieldRow => {
    // The location comes after the spread and so replaces one given in the options: `custName` is
    // read from `custName` of the row itself, and its other options stay. Only six places of a row
    // are carried over, so a seventh would be lost here.
    return [name, chinese, english, widget, { ...options, fieldLocation: name }, more];
  });

/**
 * One row sums up a loan, so term and due date are missing. Open and late rents are separate
 * amounts here, and the first four sums and columns of TERMS can't simply be reused because these
 * are wider, 130 instead of 112.
 */
const BY_LOAN: FieldRow[] = [
  CONTRACT,
  LOAN,
  sum('planCollectAmount', '应收租金', 'Rents', 130),
  sum('collectedAmount', '已收租金', 'Paid', 130),
  sum('openAmount', '未收租金', 'Open', 130),
  ...late('overdueDays', sum('lateAmount', '逾期租金', 'Late rents')),
  ...LATENESS,
];

/**
 * Offered both on the phone's statement and under the list of loans.
 */
const BY_LOANS = { btnName: '按借据导出', enName: 'Export by loan', onClick: 'exportByLoan' };

const search = [...ASKED.map(([name]) => name), 'custName'];
/**
 * The fields of ASKED have to be in the list for `search` to name them; `without` then takes the
 * same names out, since rows have no values for them. `more` is spread last, so it can replace the
 * search fields and buttons as well as add to them.
 */
const statement = (searchButtons: (typeof SEARCH)[], more?: object) =>
  without(list([...ASKED, ...atTop(TERMS)], { search, searchButtons, ...more }), ...ASKED.map(([name]) => name));
/**
 * Stands before the phone's list, which takes its display columns for the export; a column added
 * to the desk therefore reaches the phone's workbooks too.
 */
const atDesk = statement([SEARCH, RESET, EXPORT]);
/** A card has room for one amount beside its date; workbooks hold them all. */
const onPhone = without(
  statement([{ ...SEARCH, onClick: 'onQuery1' }, RESET], {
    buttons: [{ btnName: '导出', enName: 'Export', onClick: 'onMyExport' }, BY_LOANS],
    exportDisplayColumns: atDesk.listSchema?.displayColumns,
  }),
  ...['planCollectAmount', 'collectedAmount', ...LATENESS.map(([name]) => name)],
);

/** What is asked for goes into the server's query; the screen names what a chooser leaves out. */
const asked = (name: string, chinese: string, english: string, widget = 'InputNumberWidget'): FieldRow => [
  name,
  chinese,
  english,
  widget,
  { isNoCondition: true, ...(widget === 'InputNumberWidget' && { precision: 0 }) },
];
/**
 * The stored queries read these three names from `queryFormData`, and the values of a payment
 * advice read the first two from its request. A renamed field must be renamed there as well, or
 * its limit silently stops applying.
 */
const RANGE = [
  asked('activationNoStart', '放款次数从', 'Payments from'),
  asked('activationNoEnd', '放款次数至', 'Payments to'),
  asked('collectedDateEnd', '应付日期至', 'Due until', 'DateWidget'),
];
/**
 * Lists the six values that the query is given. `$$:queryFormData.activationNoStart`, for example,
 * arrives there under `queryFormData.activationNoStart`. The last three come from the screen that
 * opens the chooser: two say which advices to leave out, `PNCustId` which customer to keep to. The
 * list by contract reads only the first three.
 */
const command = JSON.stringify({
  of: [
    ...RANGE.map(([name]) => `$$:queryFormData.${name}`),
    ...['PNRowKey', 'ROWKEY', 'PNCustId'].map((name) => `$$:props.refData.${name}`),
  ],
});
/**
 * RANGE is put in so that it can be searched by, and its names are taken out again, as the rows
 * carry no such fields. `more` comes last and may override what stands before it, though so far it
 * only adds buttons.
 */
const advices = (rows: readonly FieldRow[], more?: object) =>
  without(
    list([...RANGE, ...atTop(rows)], {
      search: ['custName', ...RANGE.map(([name]) => name)],
      searchButtons: [SEARCH, RESET],
      command,
      ...more,
    }),
    ...RANGE.map(([name]) => name),
  );
/**
 * The names must match the fields that `advicesIn` answers, letter by letter, including the
 * spelling of `shoouldCollectAmount`; otherwise the column stays empty.
 */
const ADVICE: FieldRow[] = [
  CUSTOMER,
  no('contractCodeList', '合同编号', 'Contracts', 200),
  ['planCollectDate', '应付日期', 'Due', 'DateWidget', { width: 110, ...apart }],
  sum('shoouldCollectAmount', '应付金额', 'Amount due', 140),
];
const ADVICE_TITLE = ['付款通知书', 'Payment advices'] as const;
/**
 * Rows by contract name the same things differently from whole advices: the date is
 * `collectedDate`, the amount `openAmount`, and there is a single `contractCode` instead of a
 * list.
 */
const BY_CONTRACT: FieldRow[] = [
  CUSTOMER,
  no('contractCode', '合同编号', 'Contract no.', 120),
  ['collectedDate', '应付日期', 'Due', 'DateWidget', { width: 110, ...apart }],
  sum('openAmount', '应付金额', 'Amount due', 140),
];

/**
 * The names in braces are those that the document's values define, such as `payerName` and
 * `dueOn`. Between `{#dues}` and `{/dues}` the table row repeats for each due, and names there are
 * fields of that due. Paid dues are listed as well, but the total adds up only the open column:
 * dues with 600 and 0 open give 600.
 */
const ADVICE_TEXT = `
# 付款通知书
致：{payerName}（{payerCode}）
根据贵司与我司签订的合同，以下款项将于{longDate(dueOn)}到期，请于当日前足额支付。
| 合同编号 | 借据编号 | 期次 | 应付金额（元） | 已付金额（元） | 未付金额（元） |
|-----|----|---|-----:|-----:|-----:|
| {#dues}{contractCode} | {loanNum} | {term} | {numFormat(planCollectAmount, 2)} | {numFormat(collectedAmount, 2)} | {numFormat(openAmount, 2)}{/dues} |
本次应付合计（元）：**{numFormat(total, 2)}**（{inCapitals(total)}）
收款账户：{lessor.name}，{lessor.bank}，{lessor.account}
>> {lessor.name}
>> {longDate(noticeOn)}
>> {%seal}
`;

/**
 * Both office templates let the user pick through `choosePaymentAdvice`, so that code has to stay
 * the same in all three places. The codes of the three lists of advices also recur in the names of
 * their stored queries; the chooser and `paymentAdviceQuery` share one query, while the download
 * gets rows by contract.
 */
export const examples = [
  officeTemplate('paymentAdviceJson', '付款通知书', ADVICE_TEXT, { form: 'choosePaymentAdvice' }),
  officeTemplate('paymentAdviceJsons', '付款通知书', ADVICE_TEXT, { form: 'choosePaymentAdvice' }),
  template('choosePaymentAdvice', ADVICE_TITLE, 'account_receivable', advices(ADVICE), contract),
  template(
    'paymentAdviceQuery',
    '付款通知书',
    'account_receivable',
    advices(ADVICE, {
      buttons: [
        { btnName: '按合同下载', enName: 'Download by contract', onClick: 'downloadByContract' },
        { btnName: '批量下载', enName: 'Download', type: 'primary', onClick: 'downloadTicked' },
      ],
    }),
    contract,
  ),
  template(
    'paymentAdviceDownload',
    ['下载付款通知书', 'Download payment advices'],
    'account_receivable',
    advices(BY_CONTRACT, {
      buttons: [{ btnName: '下载', enName: 'Download', type: 'primary', onClick: 'onSelectFinish' }],
    }),
    contract,
  ),
  template('statementOfAccountWaive', TITLE, 'contract_bookkeeping', atDesk, contract),
  template('statementOfAccountQueryApp', TITLE, 'contract_bookkeeping', onPhone, contract),
  template(
    'statementOfAccountSum',
    ['对账单合计', 'Total of a statement'],
    'contract_bookkeeping',
    form(
      [
        sum('planCollectAmount', '应收租金合计', 'Rents'),
        sum('collectedAmount', '已收租金合计', 'Paid'),
        sum('openAmount', '未收租金合计', 'Open'),
        ...late('lateAmount', sum('lateAmount', '逾期租金', 'Late rents')),
        sum('openOverdueInterest', '未收逾期利息', 'Late charge open'),
        sum('owedNow', '当前应付合计', 'To be paid now'),
      ],
      [],
    ),
    contract,
  ),
  template(
    'statementOfAccountList',
    ['各笔借据', 'Loans of a statement'],
    'contract_bookkeeping',
    form([innerList('loans', '各笔借据', 'Loans', BY_LOAN, {}, { hideOperationColumn: true })], [BY_LOANS]),
    contract,
  ),
];
