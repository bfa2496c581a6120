/** The forms and lists of manufacturers' projects, plans, lessees and loans. */
import { STEPS } from '@backend/business/leases/examples/parts/quotations';
import {
  amount,
  apart,
  type FieldRow,
  form,
  innerList,
  late,
  list,
  officeTemplate,
  RESET,
  relation,
  SAVE,
  SEARCH,
  START,
  sublist,
  template,
  withColumns,
} from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';

/**
 * For figures that are shown in a form but not typed in, such as totals.
 */
const disabled = { disabled: true };
/**
 * An amount that has to be filled in, with one cent as the least: 0 and negative amounts are
 * refused.
 */
const positive = { must: true, ...amount, rules: [{ min: 0.01 }] };
/**
 * Ties a field to the list of codes that it offers, with other options beside it.
 */
const param = (paramCode: string, more?: object) => ({ paramCode, ...more });

/**
 * Where most templates here belong; the bank accounts and the charges of a payout go to the
 * contract service below.
 */
const manufacturer = { serviceName: 'manufacturer', category: 'lease' };
const contract = { serviceName: 'contract', category: 'payment' };

/**
 * The order is the one that flat takes apart. Without a widget, a column gets the plain input.
 */
type Column = readonly [name: string, chinese: string, english: string, widget?: string, options?: object];

/** Columns of rows that a stored query brings, which are no documents. */
const flat = (...columns: readonly Column[]): FieldRow[] =>
  columns.map(([name, chinese, english, widget, options]) => [
    ...[name, chinese, english].map(String),
    widget ?? 'InputWidget',
    { fieldLocation: name, ...apart, ...options },
  ]) as unknown as FieldRow[];

/**
 * Makes list columns of form fields, so that both keep the same names and labels. Just the fields
 * named in widths stay, in the order of the form and not of widths. A width of 0 keeps the column
 * but sets no width: with { projectNo: 110, projectName: 0 } both columns are there and only the
 * first is given one. Nothing is mandatory in a column, so must is turned off.
 */
const inTable = (rows: readonly FieldRow[], widths: Readonly<Record<string, number>>): FieldRow[] =>
  rows
    .filter(([name]) => name in widths)
    .map(([name, chinese, english, widget, options]) => [
      name,
      chinese,
      english,
      widget,
      { ...options, must: false, ...apart, ...(widths[name] && { width: widths[name] }) },
    ]);

/**
 * The order matters: the form of the payout application takes the first three rows. The three
 * totals are disabled, since they come from the lessees and not from whoever fills in the form.
 */
const PROJECT: FieldRow[] = [
  ['projectNo', '项目编号', 'Project no.', 'DisplayWidget'],
  ['projectName', '项目名称', 'Project', 'InputWidget', { must: true, maxLength: 80 }],
  ['custName', '厂商', 'Manufacturer', 'DisplayWidget'],
  ['principalSum', '融资金额合计', 'Financed in all', 'InputNumberWidget', { ...amount, ...disabled }],
  ['chargeAmountSum', '手续费合计', 'Handling fees', 'InputNumberWidget', { ...amount, ...disabled }],
  ['serviceChargeSum', '服务费合计', 'Service fees', 'InputNumberWidget', { ...amount, ...disabled }],
];
const project = { ...form(PROJECT), uiSchema: { facts: ['projectNo', 'custName', 'principalSum'] } };

/** What manufacturers offer, and how rents are reckoned then. */
const TERMS: FieldRow[] = [
  [
    'algTemplate',
    '租金计算方式',
    'Rents by',
    'SelectParamWidget',
    param('algTemplate', { must: true, defaultValue: '1' }),
  ],
  [
    'rentalFrequency',
    '租金收取频次',
    'Frequency',
    'SelectParamWidget',
    param('rentalFrequency', { must: true, defaultValue: '1' }),
  ],
  ...STEPS,
];

/**
 * Picking a released customer as the manufacturer also fills in custId, which has no field of its
 * own here. The TERMS are shared with the quotation, so a plan and what is made of it offer the
 * same ways to reckon rents.
 */
const PLAN: FieldRow[] = [
  ['quotationName', '方案名称', 'Plan', 'InputWidget', { must: true, maxLength: 60, isDefaultSearchLabel: true }],
  [
    'custName',
    '厂商',
    'Manufacturer',
    'SelectSchemaWidget',
    {
      must: true,
      code: 'custBasicInfo',
      serviceName: 'customer',
      onlyRelease: true,
      mapValues: { custId: 'uniqueId', custName: 'content.formData.custName' },
    },
  ],
  ['leasePeriod', '期限（月）', 'Months', 'InputNumberWidget', { must: true, precision: 0, rules: [{ min: 1 }] }],
  ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { must: true, precision: 4 }],
  ...TERMS,
  ['remark', '备注', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

/**
 * Picking a plan copies its period, rate and way of reckoning into the quotation, where the fields
 * can still be edited. The plan's leasePeriod lands in leasePeriodStr, which is a text: its
 * pattern takes whole numbers from 1 to 999 without a leading zero, so 24 passes, while 0, 024 and
 * 1000 do not. The deposit and the two fees aren't marked as mandatory, unlike the price and the
 * financed amount.
 */
const QUOTATION: FieldRow[] = [
  ['custName', '客户名称', 'Lessee', 'InputWidget', { must: true, maxLength: 80, isDefaultSearchLabel: true }],
  [
    'selectQuotationCode',
    '方案名称',
    'Plan',
    'SelectSchemaWidget',
    {
      must: true,
      code: 'manufacturerPlan',
      serviceName: 'customer',
      mapValues: {
        selectQuotationCode: 'content.formData.quotationName',
        leasePeriodStr: 'content.formData.leasePeriod',
        annualInterestRate: 'content.formData.annualInterestRate',
        algTemplate: 'content.formData.algTemplate',
        rentalFrequency: 'content.formData.rentalFrequency',
        tolerance: 'content.formData.tolerance',
        commonRatio: 'content.formData.commonRatio',
      },
    },
  ],
  ['assetsAmount', '设备价款', 'Price of the device', 'InputNumberWidget', positive],
  ['principal', '融资金额', 'Financed amount', 'InputNumberWidget', positive],
  ['leasePeriodStr', '期限（月）', 'Months', 'InputWidget', { must: true, rules: [{ pattern: '^[1-9]\\d{0,2}$' }] }],
  ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { must: true, precision: 4 }],
  ...TERMS,
  ['marginCollectAmount', '保证金', 'Deposit', 'InputNumberWidget', amount],
  ['chargeAmount', '手续费', 'Handling fee', 'InputNumberWidget', amount],
  ['serverAmount', '服务费', 'Service fee', 'InputNumberWidget', amount],
];
const quotation = { ...form(QUOTATION), uiSchema: { facts: ['principal', 'annualInterestRate', 'leasePeriodStr'] } };

/**
 * The first five columns are fields of the quotation form and take their labels from there. The
 * other three describe the leased thing, which is a record of its own, so they are spelled out.
 */
const QUOTATIONS: FieldRow[] = [
  ...inTable(QUOTATION, {
    custName: 0,
    principal: 120,
    leasePeriodStr: 90,
    annualInterestRate: 100,
    chargeAmount: 100,
  }),
  ['leasesName', '租赁物', 'Leased', 'InputWidget', { width: 190, ...apart }],
  ['count0', '数量', 'Quantity', 'InputNumberWidget', { precision: 0, width: 70, ...apart }],
  ['unitPrice', '单价', 'Price', 'InputNumberWidget', { ...amount, width: 120, ...apart }],
];

/**
 * Serves as the columns of a sublist that is filled in by row, hence widths beside the rules. A
 * quantity is a whole number from 1 up. The proof of ownership reads the name, model and quantity
 * under these field names.
 */
const THING: FieldRow[] = [
  ['leasesName', '租赁物名称', 'Leased asset', 'InputWidget', { must: true, maxLength: 80, ...apart }],
  ['modelLeaseItem', '型号', 'Model', 'InputWidget', { must: true, maxLength: 60, width: 160, ...apart }],
  ['unitPrice', '单价', 'Price', 'InputNumberWidget', { ...positive, width: 140, ...apart }],
  [
    'count0',
    '数量',
    'Quantity',
    'InputNumberWidget',
    { must: true, precision: 0, rules: [{ min: 1 }], width: 90, ...apart },
  ],
];

/**
 * The number and the lessee are only displayed. The day of the payout can't be typed in either; it
 * shows once it has a value, and not while workItemFlag is true.
 */
const LOAN: FieldRow[] = [
  ['loanNum', '借据编号', 'Loan no.', 'DisplayWidget', { width: 110 }],
  ['custName', '客户名称', 'Lessee', 'DisplayWidget', { isDefaultSearchLabel: true }],
  ['loanAmount', '放款金额', 'Paid out', 'InputNumberWidget', positive],
  ['estimateLoanDate', '预计放款日', 'Planned payout', 'DateWidget', { must: true }],
  [
    'actualLoanDate',
    '实际放款日',
    'Payout',
    'DateWidget',
    { ...disabled, showExpression: 'refData.workItemFlag !== true && rootFormData.actualLoanDate' },
  ],
];

/**
 * What mandatory fields have in common, in the inner lists and in the account of a fee request.
 */
const row = { must: true, ...apart };
/**
 * The kind and the direction are codes of the lists lesseePayment and collectOrExpend. These field
 * names differ from those in the charges of the payout, where fees and deposits stand in two
 * lists.
 */
const PLANNED = innerList('zeroRentAndCharge', '计划收支', 'Planned charges', [
  ['collOrExpType', '款项类型', 'Kind', 'SelectParamWidget', param('lesseePayment', row)],
  ['collectOrExpend', '收/支', 'Direction', 'SelectParamWidget', param('collectOrExpend', row)],
  ['planCollOrExpAmount', '金额', 'Amount', 'InputNumberWidget', { ...row, ...amount }],
  ['planCollOrExpDate', '计划日期', 'Planned on', 'DateWidget', row],
]);
/**
 * The planned charges are added just here, since the list of loans makes its columns from LOAN
 * alone.
 */
const loan = { ...form([...LOAN, PLANNED]), uiSchema: { facts: ['loanNum', 'loanAmount', 'estimateLoanDate'] } };

/**
 * Used for the rows of payout accounts, where an amount is added to each, and for the one account
 * of a fee request.
 */
const ACCOUNT: FieldRow[] = [
  ['accountName', '户名', 'Holder', 'InputWidget', { ...row, maxLength: 80 }],
  ['openingBank', '开户行', 'Bank', 'InputWidget', { ...row, maxLength: 80, width: 190 }],
  ['bankAccountNo', '账号', 'Account', 'InputWidget', { ...row, maxLength: 40, width: 190 }],
];

/**
 * Fees and deposits have the same columns but store the date and the amount under names of their
 * own, which the caller passes in. The date comes first in the call, although the amount comes
 * first in the row: charged('chargeDate', 'chargeAmount').
 */
const charged = (dateField: string, amountField: string): FieldRow[] => [
  ['custName', '承租人', 'Lessee', 'DisplayWidget', apart],
  ['chargeType', '款项类型', 'Kind', 'SelectParamWidget', param('lesseePayment', row)],
  ['collectOrExpend', '收/支', 'Direction', 'SelectParamWidget', param('collectOrExpend', row)],
  [amountField, '金额', 'Amount', 'InputNumberWidget', { ...row, ...amount }],
  [dateField, '日期', 'Date', 'DateWidget', row],
];

/**
 * The lessee and the leased asset are there to recognise the lease by; what is filled in is the
 * day, an amount of at least 0.01 and, if need be, a remark.
 */
const BUYBACK: FieldRow[] = [
  ['custName', '承租人', 'Lessee', 'DisplayWidget'],
  ['leasesName', '租赁物名称', 'Leased asset', 'DisplayWidget'],
  ['buybackDate', '回购日期', 'Bought back on', 'DateWidget', { must: true }],
  ['buybackAmount', '回购金额', 'Amount', 'InputNumberWidget', positive],
  ['remark', '回购说明', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

/**
 * The total and the list of fees can't be edited, so the applicant gives the account and a remark.
 * The direction is dropped from the columns of the list, the rest being the same as in the charges
 * of a payout.
 */
const FEES: FieldRow[] = [
  ['custName', '厂商', 'Manufacturer', 'DisplayWidget'],
  ['applyAmount', '申请金额', 'Amount', 'InputNumberWidget', { ...amount, ...disabled }],
  ...ACCOUNT,
  ['remark', '备注', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
  innerList(
    'chargeList',
    '费用明细',
    'Fees',
    charged('chargeDate', 'chargeAmount').filter(([name]) => name !== 'collectOrExpend'),
    disabled,
  ),
];
const fees = { ...form(FEES), uiSchema: { facts: ['custName'] } };

/**
 * Shared by both lists of leases. The keys of isState are codes of lesseeLeaseState, so a code
 * that is added there needs a state here: 01, leased, is running and 02, paid up, is good.
 * isOver90 is shown as a number of days, not as a yes or no.
 */
const STANDING = late(
  'isOver90',
  ...flat(
    [
      'status',
      '状态',
      'State',
      'SelectParamWidget',
      param('lesseeLeaseState', { width: 90, isState: { '01': 'running', '02': 'good' } }),
    ],
    ['isOver90', '逾期天数', 'Days late', 'InputNumberWidget', { precision: 0, width: 80 }],
  ),
);
/**
 * Lessee, project, asset and loan stand side by side in a row of the query. The undefined holds
 * the place of the widget so that options can follow it.
 */
const LEASES = [
  ...flat(
    ['custName', '承租人', 'Lessee', undefined, { isDefaultSearchLabel: true }],
    ['projectName', '项目名称', 'Project', undefined, { width: 190 }],
    ['leasesName', '租赁物名称', 'Leased asset', undefined, { width: 180 }],
    ['modelLeaseItem', '型号', 'Model', undefined, { width: 90 }],
    ['loanNum', '借据编号', 'Loan no.', undefined, { width: 90 }],
  ),
  ...STANDING,
];

/**
 * Holds the columns for leasing projects and for manufacturers together; which of them are shown
 * is chosen by name below. businessType is in neither choice: it is there to search by.
 */
const ALL_LEASES: FieldRow[] = [
  ['businessType', '业务类型', 'Business', 'SelectParamWidget', param('leaseOrigin', { isNoCondition: true })],
  ...flat(
    ['custName', '承租人', 'Lessee', undefined, { isDefaultSearchLabel: true }],
    ['projectName', '项目名称', 'Project', undefined, { width: 240 }],
    ['leasesName', '租赁物名称', 'Leased asset', undefined, { width: 180 }],
    ['LeaseItemNumber', '租赁物编号', 'Lease no.', undefined, { width: 110 }],
    ['totalNetWorth', '租赁物总价值', 'Worth', 'InputNumberWidget', { ...amount, width: 150 }],
    ['modelLeaseItem', '型号', 'Model', undefined, { width: 90 }],
    ['unitPrice', '单价', 'Price', 'InputNumberWidget', { ...amount, width: 120 }],
    ['count0', '数量', 'Quantity', 'InputNumberWidget', { precision: 0, width: 70 }],
  ),
  ...STANDING,
];
/**
 * These names have to be found in ALL_LEASES. Projects show the worth of the whole lease and its
 * number, where lessees of manufacturers show the model, price and quantity.
 */
const OF_PROJECTS = ['custName', 'projectName', 'leasesName', 'LeaseItemNumber', 'totalNetWorth'];
/**
 * The names of STANDING are taken over, so a column added there shows up here without more ado.
 */
const OF_LESSEES = [
  ...['custName', 'projectName', 'leasesName', 'modelLeaseItem', 'unitPrice', 'count0'],
  ...STANDING.map(([name]) => name),
];
/**
 * The commands and the sets of columns go by position: the first two ask for leasing projects and
 * the third for manufacturers, in the same order as the columns passed below. Whoever moves one
 * has to move the other. The values of "of" are the codes of leaseOrigin.
 */
const allLeases = withColumns(
  list(ALL_LEASES, {
    search: ['businessType', 'custName', 'leasesName'],
    appHasTopButton: true,
    command: JSON.stringify({ of: 'lease' }),
    command1: JSON.stringify({ of: 'lease' }),
    command2: JSON.stringify({ of: 'Manufacturer' }),
  }),
  OF_PROJECTS,
  OF_PROJECTS,
  OF_LESSEES,
);

/**
 * custName is the lessee here, and the manufacturer has a name of its own; in the forms for
 * projects and fees, custName is the manufacturer.
 */
const LENT = flat(
  ['manufacturerName', '厂商', 'Manufacturer', undefined, { isDefaultSearchLabel: true }],
  ['custName', '承租人', 'Lessee', undefined, { width: 180 }],
  ['loanNum', '借据编号', 'Loan no.', undefined, { width: 110 }],
  ['loanAmount', '放款金额', 'Paid out', 'InputNumberWidget', { ...amount, width: 140 }],
  ['actualLoanDate', '放款日', 'Payout', 'DateWidget', { width: 120 }],
  ['fees', '待申请费用', 'Open fees', 'InputNumberWidget', { ...amount, width: 130 }],
);

/**
 * The four names for the lessee and the thing are the keys under ownershipTransferProve in the
 * document values. A name that is changed here has to be changed there, too.
 */
const PROOF = `
# 所有权转移证明
兹证明：{lesseeName}承租的{thingName}（型号{thingModel}，数量{thingCount}）的全部租金已经付清，该租赁物的所有权自本证明出具之日起转移给承租人。
>> {lessor.name}
>> {longDate(today)}
`;

/**
 * A leased asset doesn't know its loan by this link, but the quotation it was offered in.
 */
const ofQuotation = {
  collectionName: 'assets_lease_info',
  relatedFieldName: 'content.formData.projectQuotationUniqueId',
};
const THINGS: Title = ['租赁物', 'Leased assets'];
/**
 * Both relations below use this one part, so a loan shows its assets through the quotation as
 * well.
 */
const parts = [['manufacturerleases', THINGS, ofQuotation]] as const;

/**
 * The first argument is the code that records carry as schemaUniqueCode, so renaming a template
 * cuts it off from them. A form and its list are two templates over the same records, such as
 * lesseeQuotation and lesseeQuotationQuery. In the list of projects, the options of projectName
 * are replaced as a whole, so that it becomes the label to search by and loses its length limit.
 * The lessees to lend to are limited to one project: the command takes its id from refData when
 * the list is used.
 */
export const examples = [
  template('manufacturerProject', ['厂商项目', "Manufacturers' projects"], 'project_basic_info', project, manufacturer),
  template(
    'manufacturerLoanFlowCreate',
    ['厂商项目', "Manufacturers' projects"],
    'project_basic_info_res',
    list(
      inTable(
        PROJECT.map(
          (row): FieldRow =>
            row[0] === 'projectName' ? ([...row.slice(0, 4), { isDefaultSearchLabel: true }] as never) : row,
        ),
        { projectNo: 110, projectName: 0, custName: 260, principalSum: 150 },
      ),
      { search: ['projectName', 'custName'], searchButtons: [START, SEARCH, RESET] },
    ),
    manufacturer,
  ),
  template('lesseeQuotation', ['承租人报价', "Lessees' quotations"], 'project_quotation_info', quotation, manufacturer),
  relation(
    'lesseeQuotationRelation',
    ['报价', 'Quotation'],
    { code: 'lesseeQuotation', collectionName: 'project_quotation_info' },
    parts,
  ),
  template(
    'lesseeQuotationQuery',
    ['承租人报价', "Lessees' quotations"],
    'project_quotation_info',
    sublist(QUOTATIONS),
    manufacturer,
  ),
  template('manufacturerleases', THINGS, 'assets_lease_info', sublist(THING), manufacturer),
  template('manufacturerPlan', ['厂商方案', "Manufacturer's plan"], 'manufacturer_plan_info', form(PLAN), {
    serviceName: 'customer',
    category: 'lease',
  }),
  template(
    'manufacturerPlanQuery',
    ['厂商方案管理', "Manufacturers' plans"],
    'manufacturer_plan_info',
    list(
      inTable(PLAN, { quotationName: 0, custName: 260, leasePeriod: 90, annualInterestRate: 110, algTemplate: 150 }),
      {
        search: ['quotationName', 'custName'],
      },
    ),
    { serviceName: 'customer', category: 'lease' },
  ),
  template('tenantLoanInfo', ['合作方放款申请', "Lessees' loans"], 'contract_loan_info', loan, manufacturer),
  relation(
    'lesseeLoanRelation',
    ['放款申请', 'Payout request'],
    { code: 'tenantLoanInfo', collectionName: 'contract_loan_info' },
    parts,
  ),
  template(
    'manufacturerLoanExamine',
    ['合作方放款申请', "Lessees' loans"],
    'contract_loan_info',
    sublist(inTable(LOAN, { loanNum: 110, custName: 0, loanAmount: 150, estimateLoanDate: 130 })),
    manufacturer,
  ),
  template(
    'lesseesToLend',
    ['待放款承租人', 'Lessees'],
    'project_quotation_info_res',
    list(
      flat(
        ['custName', '客户名称', 'Lessee', undefined, { isDefaultSearchLabel: true }],
        ['principal', '融资金额', 'Financed amount', 'InputNumberWidget', { ...amount, width: 150 }],
        ['leasePeriodStr', '期限（月）', 'Months', undefined, { width: 100 }],
        ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { precision: 4, width: 120 }],
        ['leasesName', '租赁物', 'Leased', undefined, { width: 240 }],
      ),
      {
        search: ['custName'],
        searchButtons: [SEARCH, RESET],
        command: JSON.stringify({ of: '$$:props.refData.projectUniqueId' }),
      },
    ),
    manufacturer,
  ),
  template(
    'manufacturerLoanApplication',
    ['厂商放款申请', 'Loans of a manufacturer'],
    'loan_application_info',
    {
      ...form(PROJECT.slice(0, 3)),
      uiSchema: { facts: ['projectNo', 'projectName'] },
    },
    manufacturer,
  ),
  template(
    'accountMaintenance',
    ['银行账号', 'Bank accounts'],
    'contract_account_info',
    form([
      ['actualAmount', '实际投放金额', 'Paid out', 'InputNumberWidget', { ...amount, ...disabled }],
      innerList('lendAccount', '放款账号', 'Accounts', [
        ...ACCOUNT,
        ['amountPayment', '本次支付金额', 'Paid now', 'InputNumberWidget', positive],
      ]),
    ]),
    contract,
  ),
  template(
    'zeroRentAndChargeList',
    ['零期租金及费用', 'Charges and deposits'],
    'contract_zero_rent_info',
    form([
      // Each row is a lessee's, as it was planned.
      innerList('chargeList', '费用', 'Charges', charged('chargeDate', 'chargeAmount'), { noAddButton: true }),
      innerList('marginList', '保证金', 'Deposits', charged('marginCollectDate', 'marginCollectAmount'), {
        noAddButton: true,
      }),
    ]),
    contract,
  ),
  template(
    'manufacturerBuyback',
    ['厂商回购', 'Buyback'],
    'buyback_info',
    form(BUYBACK, [
      { btnName: '返回', enName: 'Back', onClick: 'onReturn' },
      { ...SAVE, onClick: 'save' },
    ]),
    manufacturer,
  ),
  template(
    'manufacturerChargeApply',
    ['厂商费用申请', "Manufacturers' fees"],
    'charge_application_info',
    fees,
    manufacturer,
  ),
  template(
    'manufacturerFeeQuery',
    ['厂商费用申请', "Manufacturers' fees"],
    'contract_loan_info_res',
    list(LENT, { search: ['manufacturerName', 'loanNum'], searchButtons: [START, SEARCH, RESET] }),
    manufacturer,
  ),
  template(
    'manufacturerleasesQuery',
    ['厂商租赁物', "Manufacturers' leases"],
    'assets_lease_info_res',
    list(LEASES, { search: ['custName', 'leasesName', 'status'] }),
    manufacturer,
  ),
  template('compositiveQuery', ['租赁物综合查询', 'All leased assets'], 'assets_lease_info', allLeases, {
    serviceName: 'archive',
    category: 'lease',
  }),
  officeTemplate('ownershipTransferProve', ['所有权转移证明', 'Proof of ownership'], PROOF, {
    form: 'manufacturerleases',
  }),
];
