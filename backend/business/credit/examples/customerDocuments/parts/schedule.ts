/** The schedule of a customer's business: it says which lists apply, and fills these in. */
import { type FieldRow, fields, innerList, SAVE, together } from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';
import type { ButtonRecord, DocumentSchema } from '@/admin/templates/types';

/**
 * `paramCode` has to be a type name from the parameters, or the field has no choices to offer.
 */
const coded = (paramCode: string) => ({ paramCode, width: 130 });
/**
 * Amounts have two decimals and can't be negative. Other helpers spread this object and override
 * its width.
 */
const amount = { precision: 2, width: 150, rules: [{ min: 0 }] };
/**
 * A percentage from 0 to 100, not a fraction: 42 stands for 42%.
 */
const share = { precision: 2, width: 110, rules: [{ min: 0, max: 100 }] };

/**
 * Both labels get the unit, since amounts are kept in ten thousands: a debtBalance of 1500 means
 * 15,000,000. Callers pass the bare label.
 */
const money = (name: string, chinese: string, english: string): FieldRow => [
  name,
  `${chinese}（万元）`,
  `${english} (10,000)`,
  'InputNumberWidget',
  amount,
];
/**
 * A field that stores a code and offers the names listed for it under `paramCode`.
 */
const code = (name: string, chinese: string, english: string, paramCode: string): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  coded(paramCode),
];
/**
 * An amount whose one label serves both languages. It gets no unit, unlike `money`, and its own
 * width of 210 replaces the 150 of `amount` because it is spread first.
 */
const yearly = (name: string, at: string): FieldRow => [name, at, at, 'InputNumberWidget', { ...amount, width: 210 }];

/**
 * One entry yields three things: the question whether the list applies, the table itself, and a
 * line in listCheckConfigs. A new list therefore needs only an entry in LISTS.
 */
interface List {
  /**
   * The field at the root of the form that holds '1' when the list applies and '0' when it
   * doesn't.
   */
  flag: string;
  /**
   * The key under which the form keeps the rows. Example records use the same key, so both change
   * together.
   */
  name: string;
  /**
   * Chinese first, then English; the schema takes them by position.
   */
  title: Title;
  /**
   * The columns of the table. Names need to be unique only within one list: cooperationYears
   * stands in both suppliers and customers.
   */
  rows: FieldRow[];
  /** The categories of customers that fill it in when it applies; all when absent. */
  askedOf?: readonly string[];
  /**
   * The columns to be summed up. When absent, innerList gets no options at all, whereas an empty
   * array still passes an empty totalUpFields, as the subsidies do.
   */
  totals?: string[];
}

/**
 * These are the category keys used in the configured document list, so the spelling has to agree,
 * down to the small h of HCprivatehospital.
 */
const HOSPITALS = ['HCpublicHospital', 'HCprivatehospital'];

/** What was done on a building site so far. */
const PROGRESS: FieldRow[] = [
  code('progressItem', '工程投资明细', 'Part of the work', 'progressWorks'),
  money('investedAmount', '已投资金额', 'Invested'),
  money('unpaidAmount', '未付金额', 'Unpaid'),
  code('unpaidSource', '未付资金来源', 'Source of the rest', 'capitalSource'),
];

/**
 * The order here is the order of the questions, of the tables and of the checks. The construction
 * list is nested: each of its rows holds a further list of PROGRESS rows.
 */
const LISTS: readonly List[] = [
  {
    flag: 'showStructure',
    name: 'ownershipStructure_list',
    title: ['股权结构', 'Shareholders'],
    rows: [
      ['shareholderName', '股东名称', 'Shareholder', 'InputWidget', { must: true }],
      ['shareholdingRatio', '持股比例（%）', 'Share %', 'InputNumberWidget', { must: true, ...share }],
      money('paidCapital', '实缴出资', 'Paid in'),
    ],
  },
  {
    flag: 'showSupplier',
    name: 'supplier_list',
    title: ['上年五大供应商', 'Five largest suppliers of last year'],
    rows: [
      ['supplierName', '供应商名称', 'Supplier', 'InputWidget', { must: true }],
      money('purchaseAmount', '采购金额', 'Purchases'),
      ['purchaseShare', '采购占比（%）', 'Share of purchases %', 'InputNumberWidget', share],
      code('cooperationYears', '合作年限', 'Years of business', 'cooperationAgeLimit'),
      code('settlementPeriod', '结算账期', 'Payment term', 'settlementPayment'),
    ],
  },
  {
    flag: 'showCustomer',
    name: 'customer_list',
    title: ['上年五大客户', 'Five largest customers of last year'],
    rows: [
      ['customerName', '客户名称', 'Customer', 'InputWidget', { must: true }],
      money('salesAmount', '销售金额', 'Sales'),
      ['customer_revenueShare', '收入占比（%）', 'Share of sales %', 'InputNumberWidget', share],
      code('cooperationYears', '合作年限', 'Years of business', 'cooperationAgeLimit'),
      code('settlementPeriod', '结算账期', 'Payment term', 'settlementPayment'),
    ],
  },
  {
    flag: 'showDebtDetails',
    name: 'debtDetails_list',
    title: ['有息债务明细', 'Interest-bearing debts'],
    rows: [
      ['creditorName', '债权人', 'Creditor', 'InputWidget', { must: true }],
      code('debtType', '债务类型', 'Kind of debt', 'custDebtType'),
      money('debtBalance', '余额', 'Balance'),
      ['dueDate', '到期日', 'Due on', 'DateWidget', { width: 120 }],
      code('securityMeasure', '担保措施', 'Security', 'securityMeasure'),
      code('accountingSubject', '记账科目', 'Booked as', 'accountingSubject'),
      code('repaymentWay', '本金偿还方式', 'Repayment', 'principalRepaymentWay'),
    ],
    totals: ['debtBalance'],
  },
  {
    flag: 'showExternalGuarantee',
    name: 'ExternalGuarantee_list',
    title: ['对外担保', 'Guarantees for others'],
    rows: [
      ['guaranteedName', '被担保人', 'Guaranteed', 'InputWidget', { must: true }],
      money('guaranteeAmount', '担保金额', 'Amount'),
      ['guaranteeEnd', '担保到期日', 'Ends on', 'DateWidget', { width: 120 }],
      code('lawsuits', '诉讼记录', 'Lawsuits', 'isHave'),
    ],
  },
  {
    flag: 'showConstructionInProgress',
    name: 'ConstructionInProgress_list',
    title: ['在建工程明细', 'Construction in progress'],
    rows: [
      ['constructionName', '工程名称', 'Construction', 'InputWidget', { must: true }],
      money('totalInvestment', '总投资', 'Total investment'),
      code('progress', '工程进度', 'Progress', 'progressWorks'),
      innerList('progressWorksList', '投资明细', 'Investments', PROGRESS),
    ],
  },
  {
    flag: 'showBasicHospitalFigures',
    name: 'BasicHospitalFigures_list',
    title: ['医院基本数字表', 'Figures of the hospital'],
    rows: [
      ['figureYear', '年度', 'Year', 'InputWidget', { must: true, maxLength: 4, width: 90 }],
      ['openBeds', '开放床位数', 'Beds', 'InputNumberWidget', { precision: 0, width: 110 }],
      ['outpatients', '门急诊人次', 'Outpatients', 'InputNumberWidget', { precision: 0, width: 120 }],
      ['inpatients', '出院人次', 'Inpatients', 'InputNumberWidget', { precision: 0, width: 120 }],
      money('medicalIncome', '医疗收入', 'Medical income'),
    ],
    askedOf: HOSPITALS,
  },
  {
    flag: 'showSalesBreakdownProducts',
    name: 'SalesBreakdownProducts_list',
    title: ['销售额明细（按产品分类）', 'Sales by product'],
    rows: [
      ['productName', '产品名称', 'Product', 'InputWidget', { must: true }],
      money('productSales', '销售额', 'Sales'),
    ],
    askedOf: ['IND', 'HCdealer'],
    totals: ['productSales'],
  },
  {
    flag: 'showSalesDetails',
    name: 'salesDetails_list',
    title: ['销售额明细（按客户分类）', 'Sales by customer'],
    rows: [
      ['buyerName', '客户名称', 'Customer', 'InputWidget', { must: true }],
      money('buyerSales', '销售额', 'Sales'),
    ],
    askedOf: ['IND', 'HCdealer'],
    totals: ['buyerSales'],
  },
  {
    flag: 'showInvestmentPlanAndSourceOfFunds',
    name: 'InvestmentPlanAndSourceOfFunds_list',
    title: ['资本投资计划以及资金来源', 'Planned investments and their funds'],
    rows: [
      ['planName', '投资项目', 'Investment', 'InputWidget', { must: true }],
      money('planAmount', '计划投资', 'Planned'),
      code('planSource', '资金来源', 'Funds', 'capitalSource'),
    ],
  },
  {
    flag: 'showFinancialSubsidies',
    name: 'FinancialSubsidies_list',
    title: ['财政补贴明细', 'Subsidies'],
    rows: [
      code('subsidyName', '财政补贴名称', 'Subsidy', 'fiscalSubsidiesName'),
      code('subsidyLevel', '补贴级别', 'Granted by', 'fiscalSubsidiesLevel'),
      code('frequency', '发放频率', 'Paid', 'distributionFrequency'),
      yearly('entryAmountTwoYears', '前三年入账'),
      yearly('receiptAmountTwoYears', '前三年回单'),
      yearly('entryAmountOneYears', '前两年入账'),
      yearly('receiptAmountOneYears', '前两年回单'),
      yearly('currentEntryAmount', '上年入账'),
      yearly('currentReceiptAmount', '上年回单'),
      yearly('amountReceivedAtPresent', '本年已收'),
    ],
    askedOf: ['TECBus', 'TECSanitation', 'HCpublicHospital'],
    totals: [],
  },
  {
    flag: 'showProjectsInOperation',
    name: 'projectsInOperation_list',
    title: ['运营中项目清单', 'Projects in operation'],
    rows: [
      ['projectName', '项目名称', 'Project', 'InputWidget', { must: true }],
      money('contractAmount', '合同金额', 'Contract'),
      yearly('thatYear', '上年收入'),
      yearly('nextYear1', '本年收入'),
      yearly('nextYear2', '次年收入'),
      yearly('nextYear3', '后年收入'),
    ],
    askedOf: ['TECEnergy', 'TECSanitation'],
    totals: ['contractAmount'],
  },
];

/**
 * The values are strings because the tables' showExpression compares with '1'. Names match values
 * by position, so both arrays keep the same order.
 */
const YES_NO = { enum: ['1', '0'], enumNames: [text(['适用', 'Applies']), text(['不适用', "Doesn't apply"])] };

/**
 * Every list gets one question. The shareholders are always asked for: their answer is preset to
 * '1' and locked. The others have no default, so their tables stay hidden until the user chooses
 * '1'.
 */
const flags = LISTS.map(
  ({ flag, title, name }): FieldRow => [
    flag,
    text(title),
    title[1],
    'RadioWidget',
    name === 'ownershipStructure_list' ? { defaultValue: '1', disabled: true } : {},
    YES_NO,
  ],
);

/**
 * Filling in by workbook changes the form, so both of its buttons disappear on a read-only page.
 */
const BUTTONS: ButtonRecord[] = [
  {
    btnName: '下载模板',
    enName: 'Workbook to fill in',
    onClick: 'onTemplateDownload',
    showExpression: '!props.readonlyPage',
  },
  { btnName: '导入', enName: 'Import', onClick: 'doImportExcel', showExpression: '!props.readonlyPage' },
  SAVE,
];

/**
 * The questions come first, then a group for each list with its table inside. A table looks at
 * `rootFormData` because its flag lies at the root and not in its rows: the suppliers show when
 * rootFormData.showSupplier == '1'. Each entry of listCheckConfigs is flag, name, Chinese title
 * and categories, in that order; a list without askedOf passes an empty array, which stands for
 * all categories. The suppliers give ['showSupplier', 'supplier_list', '上年五大供应商', []].
 */
export const scheduleSchema: DocumentSchema = {
  type: 'object',
  ...together(
    fields(flags, { group: ['适用的附表', 'Lists that apply'] }),
    ...LISTS.map(({ flag, name, title, rows, totals }) =>
      fields(
        [
          innerList(
            name,
            ...title,
            rows,
            { showExpression: `rootFormData.${flag} == '1'` },
            totals && { totalUpFields: totals },
          ),
        ],
        { group: title },
      ),
    ),
  ),
  listCheckConfigs: LISTS.map(({ flag, name, title, askedOf = [] }) => [flag, name, title[0], askedOf]),
  buttons: BUTTONS,
};
