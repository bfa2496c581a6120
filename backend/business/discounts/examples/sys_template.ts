/** Discount labels, the customers who hold them, and what a credit application gives to its debtors. */
import {
  apart,
  at,
  count,
  type FieldRow,
  form,
  innerList,
  list,
  SAVE,
  template,
  titledLists,
} from '@backend/exampleData/templates';
import { type Title, text } from '@backend/server/texts';

/**
 * Service and category shared by all five templates below.
 */
const rent = { serviceName: 'rent', category: 'credit' };
/**
 * Kept as text because the templates hold their conditions as expressions; this also lets the
 * button that ticks all rows join a second condition to it.
 */
const whileOpen = '!props.readonlyPage';

/**
 * The fields of one label. An end date equal to the start date passes the comparison, while a day
 * earlier is refused with the message. The discount must lie between 0.01 and 100 whichever kind
 * is chosen. The scope starts as '1', all debtors; only '2' both shows the customer list and makes
 * it compulsory, so those two expressions have to change together. The number is display only, as
 * it is generated when a label is created.
 */
const LABEL: FieldRow[] = [
  ['discountLabelCode', '标签编号', 'Label no.', 'DisplayWidget'],
  ['discountLabelName', '标签名称', 'Name', 'InputWidget', { must: true, maxLength: 60 }],
  ['discountLabelEnglishName', '英文名称', 'English name', 'InputWidget', { maxLength: 80 }],
  ['effectiveDate', '生效日期', 'In force from', 'DateWidget', { must: true, linkProperties: ['dueDate'] }],
  [
    'dueDate',
    '到期日期',
    'Until',
    'DateWidget',
    {
      must: true,
      rules: [
        {
          validator: 'compare',
          compareTo: 'effectiveDate',
          operator: '>=',
          isDateCompare: true,
          type: 'date',
          message: text(['到期日期不能早于生效日期', 'It ends before it begins']),
        },
      ],
    },
  ],
  ['discountMode', '折扣方式', 'Kind', 'SelectParamWidget', { must: true, paramCode: 'discountMode' }],
  [
    'discountValue',
    '折扣',
    'Discount',
    'InputNumberWidget',
    { must: true, precision: 2, rules: [{ min: 0.01, max: 100 }] },
  ],
  [
    'scopeApplication',
    '适用范围',
    'Meant for',
    'RadioParamWidget',
    {
      must: true,
      paramCode: 'scopeApplication',
      defaultValue: '1',
      linkCalc: [
        {
          function: 'scopeCustList',
          params: { scopeApplication: 'scopeApplication', custList: 'scopeCustList' },
          target: 'scopeCustList',
        },
      ],
    },
  ],
  [
    'scopeCustList',
    '指定客户',
    'Customers',
    'SelectMultiSchemaWidget',
    {
      code: 'custBasicInfo',
      serviceName: 'customer',
      onlyRelease: true,
      displayFiledName: 'custName',
      colspan: 12,
      isMust: "rootFormData.scopeApplication == '2'",
      showExpression: "rootFormData.scopeApplication == '2'",
    },
    { type: 'array' },
  ],
  ['remark', '说明', 'Note', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
  [
    'review',
    '标签审核文件',
    'Review',
    'ShowFileListWidget',
    { colspan: 12, identification: '$:({ uniqueId: context.auditFormData && context.auditFormData.uniqueId })' },
  ],
];

/**
 * Columns of the label list. The state appears here but not among the form's fields, so nobody
 * enters it by hand. The list's search refers to three of these columns by key, so a renamed key
 * has to be changed there too.
 */
const LABELS: FieldRow[] = [
  ['discountLabelName', '标签名称', 'Name', 'InputWidget', { isDefaultSearchLabel: true }],
  ['discountLabelCode', '标签编号', 'Label no.', 'InputWidget', { width: 110, ...apart }],
  [
    'discountLabelState',
    '状态',
    'State',
    'SelectParamWidget',
    { paramCode: 'discountLabelState', isState: { 1: 'good', 0: 'over' }, width: 140, ...apart },
  ],
  ['discountMode', '折扣方式', 'Kind', 'SelectParamWidget', { paramCode: 'discountMode', width: 180, ...apart }],
  ['discountValue', '折扣', 'Discount', 'InputNumberWidget', { precision: 2, width: 100, ...apart }],
  ['effectiveDate', '生效日期', 'In force from', 'DateWidget', { width: 120, ...apart }],
  ['dueDate', '到期日期', 'Until', 'DateWidget', { width: 120, ...apart }],
];

/**
 * Options of a customer's name column. DEBTORS spreads them first and then sets its own width, so
 * 190 replaces 260 there.
 */
const name = { isDefaultSearchLabel: true, editableInList: false, width: 260, ...apart };
/**
 * Options for a column that can be read but not edited in the list: column(130) gives a width of
 * 130 with editing off.
 */
const column = (width: number) => ({ width, editableInList: false, ...apart });
const NAME: FieldRow = ['custNameCn', '客户名称', 'Customer', 'DisplayWidget', name];
const NUMBER: FieldRow = ['custCode', '客户编号', 'Customer no.', 'DisplayWidget', column(130)];
/**
 * When and by whom a label was given. The three customer lists share these columns, and both are
 * read-only.
 */
const GIVEN: FieldRow[] = [
  ['labelDistributionDate', '分配日期', 'Given on', 'DisplayWidget', column(120)],
  ['assignorName', '分配人', 'By', 'DisplayWidget', column(110)],
];
const LABEL_NAME: FieldRow = ['discountLabelName', '折扣标签', 'Discount labels', 'DisplayWidget', column(200)];

/**
 * For customers who can only have this one label, so a tick is enough. Ticking passes the row's
 * tick and label id to discountLabelDetail, which has the label name, the assignor and the date as
 * its targets. The tick is the only column here that can be edited; the others show what results
 * from it.
 */
const SINGLE: FieldRow[] = [
  NAME,
  NUMBER,
  LABEL_NAME,
  [
    'select',
    '分配',
    'Holds it',
    'CheckboxWidget',
    {
      width: 80,
      linkCalc: [
        {
          function: 'discountLabelDetail',
          params: { select: 'select', discountLabelId: 'discountLabelId' },
          target: 'discountLabelName,assignorName,labelDistributionDate',
        },
      ],
      ...apart,
    },
  ],
  ...GIVEN,
];

/**
 * For customers with several labels to choose from, so a selection stands where SINGLE has the
 * label's name and tick. The options come from labelsOfCustomer in the page's reference data. The
 * map turns an option such as { value: 'a', label: 'Spring' } into a tree node with key, id and
 * value 'a' and the title 'Spring'.
 */
const MULTIPLE: FieldRow[] = [
  NAME,
  NUMBER,
  [
    'discountLabelId',
    '折扣标签',
    'Discount labels',
    'SelectDataTreeWidget',
    {
      getDataSource: '$refData.labelsOfCustomer',
      treeRecordMap: { key: 'value', id: 'value', value: 'value', title: 'label' },
      isHideSwitcher: true,
      width: 240,
      ...apart,
    },
  ],
  ...GIVEN,
];

/**
 * Leaves users no buttons to add or remove customers, so they can only work on the rows that the
 * page supplies.
 */
const rows = { noAddButton: true, noRemoveButton: true };

/**
 * The page on which a label is given to customers. showS and showM decide which of the first two
 * lists appear. The third is never displayed, yet its key matters: the query for a customer's
 * labels searches exportList for the holders. Export stays available on a read-only page, the
 * other buttons don't. Ticking all also needs showS, because only the single list has ticks.
 */
const CUSTOMERS = {
  type: 'object' as const,
  ...titledLists(
    innerList('singleLabelCustList', '仅适用本标签的客户', 'Customers for this label alone', SINGLE, {
      ...rows,
      showExpression: 'props.refData.showS',
    }),
    innerList('multipleLabelCustList', '适用多个标签的客户', 'Customers with a choice of labels', MULTIPLE, {
      ...rows,
      showExpression: 'props.refData.showM',
    }),
    innerList('exportList', '已分配客户', 'Holders', [NUMBER, NAME, LABEL_NAME, ...GIVEN], { showExpression: 'false' }),
  ),
  buttons: [
    { btnName: '导出', enName: 'Export', onClick: 'exportToXlsx' },
    {
      btnName: '全选',
      enName: 'Tick all',
      onClick: 'selectAll',
      showExpression: `${whileOpen} && props.refData.showS`,
    },
    {
      btnName: '保存分配',
      enName: 'Save',
      type: 'primary',
      onClick: 'saveDiscountLabelCustomerInfo',
      showExpression: whileOpen,
    },
  ],
};

/**
 * The debtors of a credit application, each with a choice among labelsOfDebtor. Only that last
 * column can be edited in the list; the others are there to inform the choice.
 */
const DEBTORS: FieldRow[] = [
  ['debtorNameCn', '债务人', 'Debtor', 'DisplayWidget', { ...name, width: 190 }],
  ['debtorCode', '客户编号', 'Customer no.', 'DisplayWidget', column(94)],
  ['businessUnit', '业务领域', 'Business field', 'SelectParamWidget', { paramCode: 'businessUnit', ...column(80) }],
  ['startDate', '额度起始日', 'Limit from', 'DisplayWidget', column(100)],
  [
    'paymentMode',
    '可用租金计算方式',
    'Rents by',
    'CheckboxesParamWidget',
    { paramCode: 'algTemplate', ...column(150) },
  ],
  [
    'discountLabelId',
    '折扣标签',
    'Discount labels',
    'SelectDataTreeWidget',
    {
      getDataSource: '$refData.labelsOfDebtor',
      treeRecordMap: { key: 'value', id: 'value', value: 'value', title: 'label' },
      isHideSwitcher: true,
      width: 200,
      ...apart,
    },
  ],
];

/**
 * The keys are those of the rows built by the query DiscountLabelUseingList, so a key renamed on
 * one side only leaves its column empty. A customer who no longer holds the label has isHeld '0'
 * and is shown as over.
 */
const USE: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['discountLabelName', '折扣标签', 'Discount labels', 'InputWidget', at('discountLabelName', 180)],
  ['discountLabelCode', '标签编号', 'Label no.', 'InputWidget', at('discountLabelCode', 100)],
  [
    'isHeld',
    '状态',
    'State',
    'SelectParamWidget',
    { paramCode: 'discountHeld', isState: { 1: 'good', 0: 'over' }, ...at('isHeld', 110) },
  ],
  ['labelDistributionDate', '分配日期', 'Given on', 'DateWidget', at('labelDistributionDate', 120)],
  ['dueDate', '标签到期日', 'Label until', 'DateWidget', at('dueDate', 120)],
  count('drawdowns', '用款笔数', 'Drawdowns', 100),
  ['applicationAmount', '用款金额', 'Drawn', 'InputNumberWidget', { precision: 2, ...at('applicationAmount', 150) }],
];

const TITLE: Title = ['折扣标签', 'Discount labels'];

/**
 * The first two templates are the form and the list of the same collection. Before a label is
 * created, generateCustomerNo is called to fill discountLabelCode with a serial number prefixed
 * 'ZK'. Release is offered only while the page is open for changes.
 */
export const examples = [
  template(
    'DiscountLabelInfo',
    TITLE,
    'discountLabel_detailed_info',
    {
      ...form(LABEL, [{ btnName: '发布', enName: 'Release', onClick: 'release1', showExpression: whileOpen }, SAVE]),
      beforeCreate: [
        {
          function: 'generateCustomerNo',
          params: {
            fieldName: 'discountLabelCode',
            prefix: 'ZK',
            url: '/api/param/serialNumber?moduleCode=discountLabel&pattern=0000',
          },
        },
      ],
      uiSchema: { facts: ['discountLabelCode', 'effectiveDate', 'dueDate'] },
    },
    rent,
  ),
  template(
    'discountLabelQuery',
    ['折扣标签', 'Discount labels'],
    'discountLabel_detailed_info',
    list(LABELS, { search: ['discountLabelName', 'discountLabelCode', 'discountLabelState'] }),
    rent,
  ),
  template(
    'DiscountLabelCustomerInfo',
    ['适用客户清单', 'Customers of a label'],
    'discountLabel_customer_info',
    CUSTOMERS,
    rent,
  ),
  template(
    'distributionDLabel',
    ['折扣标签分配', 'Discount labels'],
    'discountLabel_distribution_info',
    {
      type: 'object',
      ...titledLists(
        innerList('distributionList', '债务人', 'Debtor', DEBTORS, { noAddButton: true, noRemoveButton: true }),
      ),
      buttons: [SAVE],
    },
    rent,
  ),
  template(
    'DiscountLabelUseingList',
    ['折扣标签使用情况', 'Discounts in use'],
    'discountLabel_distribution_mapping',
    list(USE, { search: ['custName', 'discountLabelName', 'isHeld'] }),
    rent,
  ),
];
