/** Pricing labels, who has them, and what single customers and limits get instead. */
import {
  apart,
  at,
  type FieldRow,
  fields,
  form,
  list,
  RESET,
  SAVE,
  SEARCH,
  START,
  sublist,
  template,
  together,
  wide,
  withoutDefaults,
} from '@backend/exampleData/templates';
import type { DocumentSchema } from '@/admin/templates/types';
import { STRUCTURES, structureSchema } from './parts/structures';

/**
 * Rates keep four decimals. Rows that need another width spread `at(...)` after this, so that its
 * keys win.
 */
const percent = { precision: 4, width: 110, ...apart };
/**
 * The row in `LABEL` sets its own width after spreading this, and so gets 130 instead of 200.
 */
const kinds = { paramCode: 'limitBusiness', width: 200, ...apart };
/**
 * Codes of `priceLabelState`: '1' is in force, '0' is out of force.
 */
const state = { paramCode: 'priceLabelState', isState: true, width: 100, ...apart };

/**
 * Serves both the form of a label and the list of labels. Two fields depend on earlier answers:
 * `businessAttribute` shows for segment '1' alone, and `hospitalCategory` needs businessAttribute
 * '0', a hospital, as well. With segment '2' neither shows. The expressions compare with codes as
 * text, so a changed code list has to be followed here.
 */
const LABEL: FieldRow[] = [
  ['labelName', '标签名称', 'Label', 'InputWidget', { must: true, isDefaultSearchLabel: true, ...apart }],
  [
    'segment',
    '业务领域',
    'Field',
    'SelectParamWidget',
    { must: true, paramCode: 'businessUnit', width: 110, ...apart },
  ],
  [
    'businessType',
    '业务种类',
    'Kind of business',
    'SelectParamWidget',
    { must: true, defaultValue: '2', ...kinds, width: 130 },
  ],
  [
    'businessAttribute',
    '医疗业务属性',
    'In health care',
    'SelectParamWidget',
    { paramCode: 'businessAttribute', width: 110, showExpression: "rootFormData.segment == '1'", ...apart },
  ],
  [
    'hospitalCategory',
    '医院性质',
    'Hospital',
    'SelectParamWidget',
    {
      paramCode: 'hospitalCategory',
      width: 100,
      showExpression: "rootFormData.segment == '1' && rootFormData.businessAttribute == '0'",
      ...apart,
    },
  ],
  ['standardAIR', '标准年利率（%）', 'Rate (%)', 'InputNumberWidget', { must: true, ...percent }],
  ['standardXIRR', '标准XIRR（%）', 'XIRR (%)', 'InputNumberWidget', { must: true, ...percent }],
  ['standardROE', '标准ROE（%）', 'ROE (%)', 'InputNumberWidget', { must: true, ...percent }],
  ['state', '状态', 'State', 'SelectParamWidget', { must: true, defaultValue: '1', ...state }],
];

/** Whoever assigns a label takes its rates. Other ones are decided on in a process. */
const ofLabel = { disabled: '$:!context.refData.isOwnPrice' };

/**
 * Choosing a label fills four fields through `mapValues`: the label's id and name, and its
 * standard rate and XIRR under the names used here. Only labels in force are offered. The two
 * rates stay locked unless the context says `isOwnPrice`, so that an assigned label keeps the
 * rates it came with. `labelId` has no row of its own.
 */
const ASSIGNED: FieldRow[] = [
  [
    'labelName',
    '定价标签',
    'Pricing labels',
    'SelectSchemaWidget',
    {
      must: true,
      code: 'priceLabelDetails',
      serviceName: 'customer',
      condition: { state: '1' },
      mapValues: {
        labelId: 'uniqueId',
        labelName: 'content.formData.labelName',
        annualinterestrate: 'content.formData.standardAIR',
        xirr: 'content.formData.standardXIRR',
      },
      ...apart,
    },
  ],
  [
    'annualinterestrate',
    '年利率（%）',
    'Interest rate (%)',
    'InputNumberWidget',
    { must: true, ...percent, ...ofLabel },
  ],
  ['xirr', 'XIRR（%）', 'XIRR (%)', 'InputNumberWidget', { must: true, ...percent, ...ofLabel }],
  ['businessType', '业务种类', 'Kinds of business', 'CheckboxesParamWidget', { ...kinds, disabled: true, colspan: 12 }],
  // A price that is being approved has none yet.
  ['state', '状态', 'State', 'SelectParamWidget', { ...state, disabled: true, showExpression: '!!rootFormData.state' }],
];
/**
 * In a form the state hides while it is empty. As a column it is shown regardless, so the
 * expression of the row is replaced by one that holds for each line.
 */
const SHOWN = { uiSchema: { uiWidget: { widgetName: 'SelectParamWidget', uiConfig: { showExpression: 'true' } } } };
/**
 * Gives each field of `ASSIGNED` a column with no settings of its own, as in `labelName: {}`.
 * `state` comes after the spread, or its empty entry would win over `SHOWN`. A row added to
 * `ASSIGNED` becomes a column by itself.
 */
const ASSIGNED_COLUMNS = { ...Object.fromEntries(ASSIGNED.map(([name]) => [name, {}])), state: SHOWN };

/**
 * The name has to stay first: `DISCOUNTED` takes it by position and leaves the number out.
 */
const CUSTOMER: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', at('custCode', 110)],
];

/**
 * The columns of customers with their label and its rates. The template lists
 * `customer_basic_info_res`, while the label fields bear the names they have in
 * `allocation_price_Tab`.
 */
const ALLOCATION: FieldRow[] = [
  ...CUSTOMER,
  ['segment', '业务领域', 'Field', 'SelectParamWidget', { paramCode: 'businessUnit', ...at('segment', 100) }],
  ['businessTypeDisplay', '业务分类', 'Kind of factoring', 'InputWidget', at('businessTypeDisplay', 200)],
  ['labelName', '定价标签', 'Pricing labels', 'InputWidget', at('labelName', 160)],
  [
    'annualinterestrate',
    '年利率（%）',
    'Interest rate (%)',
    'InputNumberWidget',
    { ...percent, ...at('annualinterestrate', 110) },
  ],
  ['xirr', 'XIRR（%）', 'XIRR (%)', 'InputNumberWidget', { ...percent, ...at('xirr', 100) }],
];

/**
 * The list from which a special price is started. `custName`, `custCode`, `standardAIR` and
 * `standardXIRR` are also named in the `contextMap` of the start page, which hands them on to the
 * process, so a field renamed here has to be renamed there.
 */
const PRICED: FieldRow[] = [
  ...CUSTOMER,
  ['labelName', '标准定价标签', 'Standard label', 'InputWidget', at('labelName', 180)],
  [
    'standardAIR',
    '标准年利率（%）',
    'Standard rate (%)',
    'InputNumberWidget',
    { ...percent, ...at('standardAIR', 140) },
  ],
  [
    'standardXIRR',
    '标准XIRR（%）',
    'Standard XIRR (%)',
    'InputNumberWidget',
    { ...percent, ...at('standardXIRR', 140) },
  ],
];

/**
 * Customers by discount label. Of the customer just the name is shown.
 */
const DISCOUNTED: FieldRow[] = [
  ['discountLabelCode', '折扣标签编号', 'Discount label no.', 'InputWidget', at('discountLabelCode', 140)],
  ['discountLabelName', '折扣标签', 'Discount label', 'InputWidget', at('discountLabelName', 240)],
  ...CUSTOMER.slice(0, 1),
  // Where it isn't the label that the customer holds now.
  ['ContractCode', '合同编号', 'Contract no.', 'InputWidget', at('ContractCode', 140)],
  ['labelDistributionDate', '分配日期', 'Assigned on', 'DateWidget', at('labelDistributionDate', 120)],
];

/** What a special price takes over from its quotation. */
const QUOTATION = {
  code: 'limitQuotation',
  serviceName: 'rent',
  onlyRelease: true,
  mapValues: {
    pricingCode: 'content.formData.quotationCode',
    pricingUniqueId: 'uniqueId',
    startDate: 'content.formData.startDate',
    annualInterestRate: 'content.formData.annualInterestRate',
    xirr: 'content.formData.xirr',
    selledReceivables: 'content.formData.selledReceivables',
  },
};
/**
 * For figures that the applicant sees but can't type over.
 */
const taken = { disabled: true };

/**
 * The applicant chooses a quotation and gives a reason; the rest is shown but can't be edited. The
 * choice fills value date, rate, XIRR and receivables through `QUOTATION.mapValues`, and also
 * `pricingUniqueId`, which has no row. `forfaitingAmount` and `roe` are locked too, but don't come
 * with the quotation: the amount is that of the limit, and the return has to be set on the
 * application separately.
 */
const SPECIAL: FieldRow[] = [
  ['limitCode', '额度编号', 'Limit no.', 'DisplayWidget'],
  ['forfaitingAmount', '保理额度', 'Factoring limit', 'InputNumberWidget', { precision: 2, ...taken }],
  ['pricingCode', '报价编号', 'Quotation', 'LimitQuotationWidget', { must: true, ...QUOTATION }],
  ['startDate', '起息日', 'Value date', 'DateWidget', taken],
  ['annualInterestRate', '年利率（%）', 'Interest rate (%)', 'InputNumberWidget', { precision: 4, ...taken }],
  ['xirr', 'XIRR（%）', 'XIRR (%)', 'InputNumberWidget', { precision: 2, ...taken }],
  ['selledReceivables', '转让应收账款', 'Receivables sold', 'InputNumberWidget', { precision: 2, ...taken }],
  ['roe', 'ROE（%）', 'ROE (%)', 'InputNumberWidget', { precision: 2, ...taken }],
  ['guarantorRating', '担保人评级', 'Rating of the guarantor', 'DisplayWidget', { paramCode: 'obligorRating' }],
  ['transactionRating', '交易评级', 'Rating of the deal', 'DisplayWidget', { paramCode: 'obligorRating' }],
  ['reason', '申请理由', 'Reason', 'TextAreaWidget', { must: true, ...wide }],
];

/**
 * Puts all fields into one titled group, with saving as the button given here.
 */
const specialPrice: DocumentSchema = {
  type: 'object',
  ...together(fields(SPECIAL, { group: ['本次申请基本信息', 'This application'] })),
  buttons: [SAVE],
  uiSchema: { facts: ['limitCode', 'annualInterestRate', 'selledReceivables'] },
};

/**
 * `debtorId` is never shown, yet needs its row: choosing a debtor writes the id there beside the
 * name. It has to stay first, as the list of these applications drops it with `slice(1)`.
 */
const STRUCTURE: FieldRow[] = [
  ['debtorId', '债务人标识', 'Debtor id', 'InputWidget', { showExpression: 'false' }],
  [
    'debtorName',
    '债务人',
    'Debtor',
    'SelectSchemaWidget',
    {
      must: true,
      code: 'custBasicInfo',
      serviceName: 'customer',
      onlyRelease: true,
      isDefaultSearchLabel: true,
      mapValues: { debtorId: 'uniqueId', debtorName: 'content.formData.custName' },
      ...apart,
    },
  ],
  [
    'algTemplate',
    '还款方式',
    'Repayment',
    'SelectParamWidget',
    { must: true, paramCode: 'algTemplate', width: 200, ...apart },
  ],
  ['reason', '申请理由', 'Reason', 'TextAreaWidget', { must: true, ...wide, width: 360, ...apart }],
];

/**
 * Both fields are required: a rate counts from a date on.
 */
const FACTORING: FieldRow[] = [
  [
    'minimumRate',
    '保理最低年利率（%）',
    'Lowest rate for factoring (%)',
    'InputNumberWidget',
    { must: true, precision: 4 },
  ],
  ['effectiveDate', '生效日期', 'In force from', 'DateWidget', { must: true }],
];

/**
 * Says by which service the documents are handled. The two differ in that alone.
 */
const ofCustomers = { serviceName: 'customer', category: 'credit' };
const ofRents = { serviceName: 'rent', category: 'credit' };
/**
 * The usual pair for lists. A list from which a process starts adds `START`, either among these or
 * among its `buttons`.
 */
const searchButtons = [SEARCH, RESET];

/**
 * The list of structures does without mark and segment, which the form still has. `filter` makes a
 * new array, so the rows of the form stay whole.
 */
const LISTED_STRUCTURES = STRUCTURES.filter(([name]) => !['schemaMark', 'segment'].includes(name));

/**
 * Each template has a code, two titles, the collection it works on, its schema and its service.
 * One collection can have several: `price_label` has a form and a list, and
 * `customer_basic_info_res` has the lists of assignments and of special prices. The codes are used
 * elsewhere as plain text, for instance `priceLabelDetails` in the label field of `ASSIGNED` and
 * as `schemaUniqueCode` of the example labels. A code, even an oddly spelled one such as
 * `MinimunFactoringRate`, can therefore only change together with its uses.
 */
export const examples = [
  template('specialPriceApply', ['特殊价格申请', 'Special price application'], 'pricing_special_apply', specialPrice, {
    serviceName: 'credit',
    category: 'credit',
  }),
  template('priceLabelDetails', ['定价标签', 'Pricing labels'], 'price_label', sublist(LABEL), ofCustomers),
  template(
    'priceLabelQuery',
    ['定价标签', 'Pricing labels'],
    'price_label',
    list(withoutDefaults(LABEL), {
      search: ['labelName', 'segment', 'state'],
      searchButtons,
      isCloseModalOnSave: true,
    }),
    ofCustomers,
  ),
  template(
    'assignLabelsTabulate',
    ['定价标签分配', 'Pricing label assignment'],
    'allocation_price_Tab',
    {
      ...sublist(ASSIGNED, { displayColumns: ASSIGNED_COLUMNS }),
      uiSchema: { facts: ['labelName', 'annualinterestrate', 'xirr'] },
    },
    ofRents,
  ),
  template(
    'IRRLabelList',
    ['定价标签', 'Pricing labels'],
    'allocation_price_Tab',
    sublist(ASSIGNED, { displayColumns: ASSIGNED_COLUMNS }),
    ofRents,
  ),
  template(
    'allocationPricingTab',
    ['定价标签分配', 'Pricing label assignment'],
    'customer_basic_info_res',
    list(ALLOCATION, {
      search: ['custName', 'custCode', 'segment'],
      searchButtons,
      buttons: [{ btnName: '导入', enName: 'Import', onClick: 'doImportExcel' }],
    }),
    ofRents,
  ),
  template(
    'DiscountLabelCustomerList',
    ['折扣标签客户', 'Discount holders'],
    'discountLabel_distribution_mapping',
    list(DISCOUNTED, { search: ['custName', 'discountLabelCode'] }),
    ofRents,
  ),
  template(
    'specialPriceApproveStart',
    ['客户特殊价格', 'Special prices of customers'],
    'customer_basic_info_res',
    list(PRICED, { search: ['custName', 'custCode'], searchButtons: [START, SEARCH, RESET] }),
    ofCustomers,
  ),
  template(
    'specialSchemaApply',
    ['特殊还款结构', 'Special repayment structure'],
    'special_schema_apply',
    { ...form(STRUCTURE), uiSchema: { facts: ['debtorName', 'algTemplate'] } },
    ofRents,
  ),
  template(
    'specialSchemaApproveStart',
    ['特殊还款结构', 'Special repayment structure'],
    'special_schema_apply',
    list(STRUCTURE.slice(1), {
      search: ['debtorName', 'algTemplate'],
      searchButtons,
      buttons: [START],
      isCloseModalOnSave: true,
    }),
    ofRents,
  ),
  template('priceSchema', ['还款结构', 'Repayment structure'], 'price_schema', structureSchema, ofRents),
  template(
    'priceSchemaQuery',
    ['还款结构', 'Repayment structure'],
    'price_schema',
    list(withoutDefaults(LISTED_STRUCTURES), {
      search: ['schemaName', 'businessUnit', 'state'],
      searchButtons,
      isCloseModalOnSave: true,
    }),
    ofRents,
  ),
  template(
    'MinimunFactoringRate',
    ['保理最低利率', 'Lowest factoring rate'],
    'minimum_factoring_rate',
    form(FACTORING),
    ofRents,
  ),
];
