/** Collateral, with a form for each kind that the parameter types name. */
import {
  apart,
  type FieldRow,
  fields,
  list,
  relation,
  SAVE,
  sublist,
  template,
  together,
} from '@backend/exampleData/templates';

/**
 * Passed to every template below, so all of them share service and category; the relation goes
 * without it.
 */
const assets = { serviceName: 'assets', category: 'lease' };
/**
 * Settings for sums of money, spread into the forms as well as the lists.
 */
const amount = { precision: 2, width: 150 };
const wide = { colspan: 12 };

/** Things are mortgaged, claims pledged. */
const OF_ITS_WAY =
  "$func:['receivable', 'deposit'].includes(arg0.name) == (context.rootFormData.collateralWay == 'pledge')";

/** What a loan was paid out on changes with its project. */
const agreed = { disabled: '$:context.refData.afterLoan && !context.refData.inflow' };

/**
 * The fields every kind of collateral has. A type is shown and required only for a mortgage or a
 * pledge, and OF_ITS_WAY narrows the choice: under a mortgage, receivable and deposit drop out;
 * under a pledge, only those two remain. Choosing an owner also fills in its id, number, names and
 * address through mapValues. Security, type, owner and amount are locked after a loan unless the
 * form is opened within a process; isAsAgreed compares the agreed fields on the server, so both
 * places should name the same ones.
 */
const COMMON: FieldRow[] = [
  ['commodityNum', '担保品编号', 'Collateral no.', 'DisplayWidget', { width: 130 }],
  [
    'collateralWay',
    '担保方式',
    'Security',
    'SelectParamWidget',
    { must: true, paramCode: 'CollateralWay', width: 110, ...agreed, ...apart },
  ],
  [
    'collateralType',
    '担保物类型',
    'Type',
    'SelectParamWidget',
    {
      paramCode: 'CollateralType',
      width: 110,
      optionFilter: OF_ITS_WAY,
      showExpression: "['mortgage', 'pledge'].includes(rootFormData.collateralWay)",
      isMust: "['mortgage', 'pledge'].includes(rootFormData.collateralWay)",
      ...agreed,
      ...apart,
    },
  ],
  [
    'commodityName',
    '担保品名称',
    'Collateral',
    'InputWidget',
    { must: true, isDefaultSearchLabel: true, maxLength: 80 },
  ],
  [
    'subOwnName',
    '所有人',
    'Owner',
    'SelectSchemaWidget',
    {
      must: true,
      ...agreed,
      serviceName: 'customer',
      onlyRelease: true,
      codes: [['custBasicInfo'], ['personBasicInfo']],
      mapValues: {
        subOwnId: 'uniqueId',
        subOwnNum: 'content.formData.custId',
        subOwnName: 'content.formData.custName',
        subOwnEnglishName: 'content.formData.custEnglishName',
        subOwnAdd: 'content.formData.registeredAddress',
        subOwnPersonAdd: 'content.formData.detailAdd',
      },
      width: 220,
      ...apart,
    },
  ],
  ['subOwnAdd', '所有人地址', 'Owner at', 'InputWidget', { maxLength: 120 }],
  ['amount', '担保金额', 'Secures', 'InputNumberWidget', { must: true, ...agreed, ...amount }],
];

/**
 * Shared by real estate, vehicles and equipment; the other kinds have no such field.
 */
const VALUE: FieldRow = ['value', '评估价值', 'Value', 'InputNumberWidget', amount];
/**
 * Not part of any kind's rows, because schemaOf puts it at the end of each form.
 */
const REMARKS: FieldRow = ['remarks', '备注', 'Remarks', 'TextAreaWidget', { ...wide, maxLength: 500 }];

/**
 * The rows are just what a kind adds to COMMON.
 */
type Kind = readonly [code: string, title: readonly [string, string], rows: readonly FieldRow[]];

/**
 * Each entry becomes a template of its own under its code. The first adds no rows and so shows the
 * common fields and the remarks; its code is also the one the example records carry and the
 * relation starts from. The names of the rows are the keys in the form data: the estate in the
 * examples fills certificateNo, estateAddress, area and value. A renamed row would no longer show
 * what was stored before.
 */
const KINDS: readonly Kind[] = [
  ['collateralBasicInfo', ['担保品信息', 'Collateral'], []],
  [
    'collateralEstate',
    ['房产', 'Real estate'],
    [
      ['certificateNo', '不动产权证号', 'Title no.', 'InputWidget', { must: true }],
      ['estateAddress', '坐落', 'Location', 'InputWidget', { must: true }],
      ['area', '建筑面积（㎡）', 'Floor area (m²)', 'InputNumberWidget', { precision: 2 }],
      VALUE,
    ],
  ],
  [
    'collateralVehicle',
    ['车辆', 'Vehicle'],
    [
      ['plateNo', '车牌号', 'Number plate', 'InputWidget', { must: true }],
      ['frameNo', '车架号', 'Chassis no.', 'InputWidget', { must: true, maxLength: 17 }],
      ['registeredOn', '登记日期', 'Registered on', 'DateWidget'],
      VALUE,
    ],
  ],
  [
    'collateralEquipment',
    ['设备', 'Equipment'],
    [
      ['model', '规格型号', 'Model', 'InputWidget', { must: true }],
      ['serialNo', '出厂编号', 'Serial no.'],
      ['boughtOn', '购置日期', 'Bought on', 'DateWidget'],
      VALUE,
    ],
  ],
  [
    'collateralReceivable',
    ['应收账款', 'Receivables'],
    [
      ['payer', '付款人', 'Payer', 'InputWidget', { must: true }],
      ['receivableAmount', '应收账款金额', 'Amount receivable', 'InputNumberWidget', { must: true, ...amount }],
      ['dueOn', '到期日', 'Due on', 'DateWidget'],
    ],
  ],
  [
    'collateralDeposit',
    ['保证金', 'Deposit'],
    [
      ['depositBank', '存入银行', 'Bank', 'InputWidget', { must: true }],
      ['depositAccount', '保证金账号', 'Account no.', 'InputWidget', { must: true }],
    ],
  ],
  [
    'collateralRepurchase',
    ['回购', 'Repurchase'],
    [
      ['repurchasePrice', '回购价格', 'Repurchase price', 'InputNumberWidget', { must: true, ...amount }],
      ['repurchaseTerms', '回购条件', 'Conditions', 'TextAreaWidget', { must: true, ...wide, maxLength: 500 }],
    ],
  ],
  [
    'assureBasicInfo',
    ['保证', 'Guarantee'],
    [
      [
        'isJoint',
        '连带责任保证',
        'Joint and several',
        'RadioParamWidget',
        { paramCode: 'custYesNo', defaultValue: '1' },
      ],
      ['guaranteedUntil', '保证期间至', 'Guaranteed until', 'DateWidget'],
    ],
  ],
];

/**
 * Joins the common fields with the kind's own, remarks last. Before a record is created,
 * commodityNum is filled from the serial number service with DB in front and a pattern of six
 * digits, the shape of DB000001 in the examples. The field is a DisplayWidget in the form, so the
 * number has to come from here.
 */
const schemaOf = (rows: readonly FieldRow[]) => ({
  type: 'object' as const,
  ...together(fields(COMMON), fields([...rows, REMARKS])),
  buttons: [SAVE],
  beforeCreate: [
    {
      function: 'generateCustomerNo',
      params: {
        fieldName: 'commodityNum',
        prefix: 'DB',
        url: '/api/param/serialNumber?moduleCode=collateral&pattern=000000',
      },
    },
  ],
});

/**
 * Serves both the list within another page and the query. The query searches by commodityNum,
 * commodityName and collateralWay, so these three have to stay among the columns.
 */
const COLUMNS: FieldRow[] = [
  ['commodityNum', '担保品编号', 'Collateral no.', 'InputWidget', { width: 130 }],
  ['commodityName', '担保品名称', 'Collateral', 'InputWidget', { isDefaultSearchLabel: true }],
  ['collateralWay', '担保方式', 'Security', 'SelectParamWidget', { paramCode: 'CollateralWay', width: 130, ...apart }],
  ['collateralType', '担保物类型', 'Type', 'SelectParamWidget', { paramCode: 'CollateralType', width: 120, ...apart }],
  ['subOwnName', '所有人', 'Owner', 'InputWidget', { width: 220, ...apart }],
  ['amount', '担保金额', 'Secures', 'InputNumberWidget', { ...amount, ...apart }],
];

/**
 * A valuation is a record of its own, so a collateral can have several over time. Its value is
 * required, while the value in the collateral's own form may be left empty.
 */
const VALUATION: FieldRow[] = [
  ['valuedOn', '评估日期', 'Valued on', 'DateWidget', { must: true, width: 130, ...apart }],
  ['valuer', '评估机构', 'Valued by', 'InputWidget', { must: true }],
  ['value', '评估价值', 'Value', 'InputNumberWidget', { must: true, ...amount }],
];
/**
 * All three are required: a registration without its day, certificate or office can't be entered
 * in this form.
 */
const REGISTRATION: FieldRow[] = [
  ['registeredOn', '登记日期', 'Registered on', 'DateWidget', { must: true, width: 130, ...apart }],
  ['registrationNo', '登记证明号', 'Certificate no.', 'InputWidget', { must: true }],
  ['office', '登记机关', 'Registered with', 'InputWidget', { must: true }],
];
/**
 * The path, within a valuation or registration, to the id of the collateral it belongs to. The
 * examples hold collateral1 there.
 */
const LINK = { relatedFieldName: 'content.formData.collateralUniqueId' };

/**
 * All kinds are kept in one collection and differ only in their form, so a single list or query
 * can show them together. In collateralBasicInfoList the empty buttons must follow the spread of
 * sublist, or they would not replace the buttons it may bring. The relation hangs valuations and
 * registrations under a collateral by their template codes, which therefore have to match the two
 * templates above it.
 */
export const examples = [
  ...KINDS.map(([code, title, rows]) => template(code, title, 'assets_collateral_info', schemaOf(rows), assets)),
  template(
    'collateralBasicInfoList',
    ['担保品', 'Collateral'],
    'assets_collateral_info',
    { ...sublist(COLUMNS), buttons: [] },
    assets,
  ),
  template(
    'collateralQuery',
    ['担保品', 'Collateral'],
    'assets_collateral_info',
    list(COLUMNS, { search: ['commodityNum', 'commodityName', 'collateralWay'] }),
    assets,
  ),
  template(
    'collateralValuation',
    ['评估记录', 'Valuations'],
    'assets_collateral_valuation',
    sublist(VALUATION),
    assets,
  ),
  template(
    'collateralRegistration',
    ['抵押登记', 'Registration'],
    'assets_collateral_registration',
    sublist(REGISTRATION),
    assets,
  ),
  relation(
    'collateralSchemaRelation',
    ['担保品关系', 'What belongs to a collateral'],
    { code: 'collateralBasicInfo', collectionName: 'assets_collateral_info', title: '担保品信息' },
    [
      ['collateralValuation', '评估记录', { collectionName: 'assets_collateral_valuation', ...LINK }],
      ['collateralRegistration', '抵押登记', { collectionName: 'assets_collateral_registration', ...LINK }],
    ],
  ),
];
