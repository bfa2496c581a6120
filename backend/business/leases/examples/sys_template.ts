/*
 * Gathers the templates for leases, quotations and rent starts into one list. Larger forms come
 * ready from the parts, while the small column sets, the two workbook layouts and the printed
 * proposal are built here from rows. `template` ties a code and its titles to a collection, a
 * schema and the service that it belongs to.
 */
import { apart, type FieldRow, form, officeTemplate, sublist, template } from '@backend/exampleData/templates';
import { algorithmTemplates } from './parts/algorithms';
import { leasedTemplates } from './parts/leased';
import { loanLists } from './parts/lists';
import { calculatorSchema, projectTerms, quotationList, quotationSchema } from './parts/quotations';
import { loansToStart, startingRent } from './parts/starting';

/**
 * Shared by each money column here: two decimals and one width.
 */
const amount = { precision: 2, width: 130, ...apart };

/**
 * The short view of a quotation, used as the sublist `limitQuotation`. Its names match fields that
 * the quotation documents carry.
 */
const QUOTATION: FieldRow[] = [
  ['quotationCode', '报价编号', 'Quotation', 'InputWidget', { width: 100, isDefaultSearchLabel: true, ...apart }],
  ['quotationName', '名称', 'Name', 'InputWidget', { width: 230, ...apart }],
  [
    'annualInterestRate',
    '年利率（%）',
    'Interest rate (%)',
    'InputNumberWidget',
    { precision: 4, width: 110, ...apart },
  ],
  ['leasePeriod', '期限（月）', 'Months', 'InputNumberWidget', { width: 90, ...apart }],
  ['selledReceivables', '转让的应收账款', 'Receivables', 'InputNumberWidget', amount],
  ['startDate', '起息日', 'Value date', 'DateWidget', { width: 110, ...apart }],
];

const day: FieldRow = ['payDate', '支付日', 'Due', 'DateWidget', { width: 110, ...apart }];
/**
 * Makes one money column, so that the schedule and the agreed repayments show amounts alike.
 */
const money = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  amount,
];

/** The columns of a schedule in a workbook. */
const RENTS: FieldRow[] = [
  ['term', '期次', 'Term', 'InputWidget', { must: true, ...apart }],
  ['payDate', '支付日', 'Due', 'DateWidget', { must: true, ...apart }],
  money('currentRent', '当期租金', 'Rent'),
  money('principal', '本金', 'Principal'),
  money('interest', '利息', 'Interest'),
  money('remainingPrincipal', '剩余本金', 'Principal left'),
  money('chargeAmount', '费用、押金', 'Charges, deposits'),
];

/** Those of agreed repayments. */
const AGREED: FieldRow[] = [
  ['startTerm', '开始期数', 'From term', 'InputNumberWidget', { precision: 0, ...apart }],
  ['endTerm', '结束期数', 'To term', 'InputNumberWidget', { precision: 0, ...apart }],
  day,
  money('agreedPrincipal', '约定每期还本金额', 'Agreed principal'),
  money('agreedInterest', '约定每期还息金额', 'Agreed interest'),
  money('agreedRent', '约定每期租金', 'Agreed rent'),
];

/**
 * Names in braces are filled from the quotation. The table row between `{#rents}` and `{/rents}`
 * is repeated for each rent, and `{principal}` means the principal of that rent there, while in
 * the upper table it is the amount financed.
 */
const PROPOSAL = `
# 融资租赁报价单
致：{custName}
| 报价编号 | {quotationCode} | 融资金额（元） | {principal} |
| 年利率（%） | {annualInterestRate} | 期限（月） | {leasePeriod} |
| 租金计算方式 | {algTemplate} | 租金收取频次 | {rentalFrequency} |
## 租金支付表
| 期次 | 支付日 | 租金 | 本金 | 利息 | 剩余本金 |
|---|-------|-----:|-----:|-----:|-----:|
| {#rents}{term} | {payDate} | {currentRent} | {principal} | {interest} | {remainingPrincipal}{/rents} |
本报价单仅供参考，以双方签订的合同为准。
>> {lessor.name}
>> {longDate(today)}
`;

const ofRents = { serviceName: 'rent', category: 'credit' };
/**
 * Terms and scheme are kept in the same collection. They differ in the parameter that lists their
 * kinds of charges: `chargeType` for the one, `factorChargeType` for the other.
 */
const PROJECT_TERMS = 'project_quotation_info';
const ofProjects = { serviceName: 'contract', category: 'lease' };
const ofContracts = { serviceName: 'contract', category: 'payment' };

/**
 * Codes are how the rest refers to a template: `projectQuotation` and `projectScheme` are passed
 * to `asItsProject` by the example documents, and `pricingProposal` names `quotationBasicInfo` as
 * its form. Several templates share `quotation_collection`, so a renamed field has to be followed
 * through the form, the query list and the sublist.
 */
export const examples = [
  ...loanLists,
  ...algorithmTemplates,
  ...leasedTemplates,
  template('projectQuotation', ['项目报价', 'Terms'], PROJECT_TERMS, projectTerms('chargeType'), ofProjects),
  template('projectScheme', ['融资方案', 'Scheme'], PROJECT_TERMS, projectTerms('factorChargeType'), ofProjects),
  template('quotationBasicInfo', ['报价', 'Quotation'], 'quotation_collection', quotationSchema, ofRents),
  template('leaseCalculator', ['租赁计算器', 'Lease calculator'], 'quotation_collection', calculatorSchema, ofRents),
  officeTemplate('pricingProposal', ['报价单', 'Price proposal'], PROPOSAL, { form: 'quotationBasicInfo' }),
  template('quotationBasicInfoQuery', ['报价管理', 'Quotations'], 'quotation_collection', quotationList, ofRents),
  template('rentSheet', ['租金表工作簿', 'Rent schedule workbook'], 'rent_collection', form(RENTS), ofRents),
  template(
    'agreedSheet',
    ['约定还款工作簿', 'Agreed repayments workbook'],
    'quotation_collection',
    form(AGREED),
    ofRents,
  ),
  template('startingRent', ['起租申请', 'Rent start request'], 'contract_startingRent_info', startingRent, ofContracts),
  template('loansToStart', ['待起租借据', 'Loans to start'], 'contract_loan_info_res', loansToStart, ofContracts),
  template('limitQuotation', ['报价', 'Quotation'], 'quotation_collection', sublist(QUOTATION), {
    serviceName: 'rent',
    category: 'credit',
  }),
];
