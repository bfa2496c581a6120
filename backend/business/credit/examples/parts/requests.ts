/**
 * What the account manager writes about a limit. The forms share what the system knows; each has words of its own for its
 * business. A refresh leaves the words alone.
 */
import {
  apart,
  type FieldRow,
  type FieldSet,
  fields,
  innerList,
  SAVE,
  titledLists,
  together,
} from '@backend/exampleData/templates';
import type { DocumentSchema } from '@/admin/templates/types';
import { BEGUN, READ } from '@/business/credit/reporting/requestFields';
import { known } from './reports';

/**
 * For amounts that people type in lists; those that are only shown come from "sum".
 */
const amount = { precision: 2, width: 150, ...apart };
/**
 * Twice the length that the reports allow for their texts.
 */
const words = { colspan: 12, maxLength: 4000 };

/** What the system reads: there is nothing to type. */
const read = (name: string, chinese: string, english: string, options?: FieldRow[4]): FieldRow => [
  name,
  chinese,
  english,
  'DisplayWidget',
  options,
];

/** Other records name these. */
const hidden = (name: string): FieldRow => [name, name, name, 'InputWidget', { showExpression: 'false' }];

/**
 * The three ids are hidden but needed: the visits to choose from, for one, are filtered by custId.
 * The start of the relation shows only for customers with the code "2", and the date of submission
 * only once there is one.
 */
const ASKED: FieldRow[] = [
  ...['limitId', 'applyId', 'custId'].map(hidden),
  read('requestedLimit', '申请额度', 'Limit applied for', { precision: 2 }),
  read('limitAmount', '额度金额', 'Limit', { precision: 2 }),
  read('salesName', '客户经理', 'Account manager'),
  read('obligor', '客户状态', 'Customer', { paramCode: 'requestObligor' }),
  read('ifExisting', '存量客户起始日', 'Customer since', { showExpression: "formData.obligor == '2'" }),
  read('applyDate', '授信提交日期', 'Submitted on', { showExpression: 'formData.applyDate' }),
  [
    'typeOfContract',
    '合同类型',
    'Kinds of contract',
    'CheckboxesParamWidget',
    { must: true, paramCode: 'limitBusiness', colspan: 12 },
  ],
  ['period', '最长期限', 'Longest maturity', 'InputWidget', { must: true, maxLength: 100 }],
  ['nextDate', '下次审查', 'Next review', 'InputWidget', { maxLength: 100, colspan: 8 }],
];

/**
 * All of it is read from the system, each field across the full width, as the values can be long
 * texts.
 */
const PRICE: FieldRow[] = [
  read('currentROE', '当前ROE', 'Return on equity', { colspan: 12 }),
  read('customerInterestRate', '客户利率', 'Interest rate', { colspan: 12 }),
  read('otherCollateral', '担保种类', 'Kinds of security', { colspan: 12 }),
  read('fundingToEnDisplay', '收款方', 'Paid to', { colspan: 12 }),
];

/**
 * The detail shows for CatA2 and CatB only, and its choices follow the category by the start of
 * their names. With CatB chosen, names that begin with "CatB" stay and so does "0"; with CatA2,
 * "0" is dropped. A new category with details has to be added to the showExpression as well.
 */
const RELEVANCE: FieldRow[] = [
  ['Cat', '相关性类别', 'Category', 'SelectParamWidget', { must: true, paramCode: 'quorlenRelevance' }],
  [
    'CatDetail',
    '相关性明细',
    'Detail',
    'SelectParamWidget',
    {
      paramCode: 'quorlenRelevanceDetail',
      showExpression: "['CatA2', 'CatB'].includes(formData.Cat)",
      // "0" says that none of the details of CatB applies.
      optionFilter:
        "$func:arg0.name.startsWith(context.rootFormData.Cat) || (context.rootFormData.Cat === 'CatB' && arg0.name === '0')",
    },
  ],
];

/**
 * Closed to editing even where the list around it lets people add rows or fill in other cells.
 */
const column = (name: string, chinese: string, english: string, width = 150): FieldRow =>
  read(name, chinese, english, { width, editableInList: false, ...apart });
/**
 * Like column, but with two decimals and the type "number" in the sixth place, which read can't
 * pass on. For totals and other amounts that nobody types.
 */
const sum = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'DisplayWidget',
  { width: 150, precision: 2, editableInList: false, ...apart },
  { type: 'number' },
];

/** Rows that only the system writes. */
const readRows = (name: string, chinese: string, english: string, rows: readonly FieldRow[]): FieldRow =>
  innerList(name, chinese, english, rows, { noAddButton: true, noRemoveButton: true }, { hideOperationColumn: true });

/**
 * From the oldest to the latest rating, left to right; the reports show the same fields the other
 * way round.
 */
const HISTORY: FieldRow[] = [
  column('custName', '名称', 'Name', 260),
  column('ratingHistory1', '历史评级1', 'Rating 1', 120),
  column('ratingHistory2', '历史评级2', 'Rating 2', 120),
  column('ratingHistory3', '最新评级', 'Latest rating', 120),
];

/** What the parties owe; people may add rows, such as limits at other entities of the group. */
export const OVERVIEW: FieldRow = innerList('limitOverviewList', '额度总览', 'Limits at a glance', [
  ['custName', '债务人', 'Obligor', 'InputWidget', { must: true, width: 240, ...apart }],
  ['bu', '业务单元', 'Business unit', 'SelectParamWidget', { paramCode: 'businessUnit', width: 120, ...apart }],
  ['legalEntity', '法律实体', 'Legal entity', 'InputWidget', { width: 120, ...apart }],
  ['limitType', '额度类型', 'Kind', 'SelectParamWidget', { paramCode: 'overviewLimitType', width: 110, ...apart }],
  ['openResidual', '未偿余值', 'Open residual', 'InputWidget', { width: 120, ...apart }],
  ['maxMatunity', '最长期限', 'Longest maturity', 'InputWidget', { width: 120, ...apart }],
  ['existingLimits', '现有额度', 'Existing', 'InputNumberWidget', amount],
  ['limitChange', '本次变动', 'Change', 'InputNumberWidget', amount],
  sum('newLimits', '变动后额度', 'New'),
]);

/**
 * The name varies because one form keeps its rows under another list than the rest. The rows are
 * given, and the purpose is the one column to fill in.
 */
const requested = (name: string): FieldRow =>
  innerList(
    name,
    '申请明细',
    'What is asked for',
    [
      column('custName', '客户名称', 'Customer', 260),
      sum('existAmt', '现有额度', 'Existing'),
      sum('applyAmt', '本次申请', 'Applied for'),
      sum('totalAmt', '合计', 'Together'),
      ['purpose', '资金用途', 'Purpose', 'InputWidget', { width: 300, ...apart }],
    ],
    { noAddButton: true, noRemoveButton: true },
  );

/**
 * Rows can be added and removed freely here. Units are whole numbers, and the total is shown
 * rather than typed. The printed request uses these same column names.
 */
const EQUIPMENT = innerList('equipmentList', '设备清单', 'List of equipment', [
  ['name', '设备名称', 'Equipment', 'InputWidget', { must: true, width: 240, ...apart }],
  ['manufacturer', '生产厂商', 'Manufacturer', 'InputWidget', { width: 240, ...apart }],
  ['units', '数量', 'Units', 'InputNumberWidget', { precision: 0, width: 150, ...apart }],
  ['unitPrice', '单价', 'Unit price', 'InputNumberWidget', amount],
  sum('totalAmount', '总价', 'Total'),
]);

/**
 * The parties get their role as an additional first column, while the group has no need of one.
 * displayFun is specific to that column.
 */
const RATINGS = [
  readRows('groupRatingHistory', '集团评级历史', 'Ratings of the group', HISTORY),
  readRows('obligorRatingHistory', '客户评级历史', 'Ratings of the parties', [
    read('role', '角色', 'Role', { width: 100, editableInList: false, displayFun: 'trStr', ...apart }),
    ...HISTORY,
  ]),
];

/**
 * Targets and sales are plain columns without decimals set, so they appear as the system delivers
 * them.
 */
const SALES = readRows('fulfillmentRatio', '销量完成情况', 'Sales for the firm', [
  column('fiscalYear', '财年', 'Year', 100),
  column('bu', '业务单元', 'Business unit', 120),
  column('targetValue', '目标', 'Target'),
  column('salesValue', '销量', 'Sales'),
  column('completion', '完成率', 'Reached', 120),
]);

/**
 * "must" follows the spread and is always set, to false unless the caller asks for more.
 */
const text = (name: string, chinese: string, english: string, must = false): FieldRow => [
  name,
  chinese,
  english,
  'TextAreaWidget',
  { ...words, must },
];
/**
 * The one text that every form requires. Each form places it itself, after its own questions.
 */
const reason = text('applyReason', '申请理由', 'Why it should be granted', true);
/**
 * Both close the section on customer and business in every form, and neither is a must.
 */
const begun = [text('groupCustInfo', '集团情况', 'The group'), text('majorInfo', '重大事项', 'Major events')];

/**
 * Only visits to the customer of this request are offered. Choosing one puts its id into the
 * hidden visitId and its date into visitName; the other fields of the meeting aren't mapped and
 * are filled in by hand.
 */
const MEETING: FieldRow[] = [
  [
    'visitName',
    '拜访记录',
    'Take over a visit',
    'SelectSchemaWidget',
    {
      code: 'siteVisitsRecord',
      serviceName: 'archive',
      condition: { customerId: '$rootFormData.custId' },
      mapValues: { visitId: 'uniqueId', visitName: 'content.formData.visitDate' },
    },
  ],
  hidden('visitId'),
  ['meetingDate', '会谈日期', 'Met on', 'DateWidget'],
  ['meetingPlace', '会谈地点', 'Place', 'InputWidget', { maxLength: 200 }],
  ['VorbParticipant', '我方参加人', 'For the firm', 'InputWidget', { maxLength: 200 }],
  ['customerNameAndPosition', '客户参加人及职务', 'For the customer', 'InputWidget', { maxLength: 200 }],
  text('issue', '会谈内容', 'What was said'),
];

/**
 * Used once as it is and once negated, so that exactly one of the two fields for the business
 * model shows. The default "0" leads to the general one. The printed request makes the same choice
 * with the same test.
 */
const isHospital = "formData.refBusinessUnit == '1'";

/**
 * "own" stands before the texts common to all, "lists" before the shared lists, and "more" adds
 * whole sections at the end. Figures cover three years in every request. The first button is a
 * copy of SAVE with another handler, for work that isn't complete yet. In refreshField only names
 * from READ are marked to be read anew each time; a name in both lists would take the empty entry
 * of BEGUN, which is spread later.
 */
const request = (
  own: readonly FieldRow[],
  lists: readonly FieldRow[],
  more: readonly FieldSet[] = [],
): DocumentSchema => ({
  type: 'object',
  ...together(
    fields(ASKED, { group: ['申请内容', 'Request'] }),
    fields(PRICE, { group: ['价格与担保', 'Price and security'] }),
    fields(RELEVANCE, { group: 'Quorlen Relevance' }),
    titledLists(...lists, ...RATINGS, OVERVIEW, known.guarantors, known.owners, known.assets, known.figures(3), SALES),
    fields([...own, ...begun], { group: ['客户与业务', 'Customer and business'] }),
    ...more,
  ),
  buttons: [
    { ...SAVE, btnName: '暂存', enName: 'Save for later', type: 'default', onClick: 'saveButNotValidHandler' },
    SAVE,
  ],
  refreshField: {
    ...Object.fromEntries(READ.map((name) => [name, { alwaysRefresh: true }])),
    ...Object.fromEntries(BEGUN.map((name) => [name, {}])),
  },
});

/**
 * Built once and shared by four of the forms; CreditRequestIND has its rows in creditRequstList1
 * instead. The spelling is part of the stored name and must stay the same wherever the list is
 * used.
 */
const listed = requested('creditRequstList2');

/** By the codes under which requests are stored. */
export const REQUESTS = {
  CreditRequestLessFourM: request([reason], [listed, EQUIPMENT]),
  CreditRequestHC: request(
    [
      text('shareholderRecord', '股权结构', 'Owners', true),
      text('hospitalProfile', '医院概况', 'The hospital'),
      reason,
    ],
    [listed, EQUIPMENT],
  ),
  CreditRequestTransaction: request(
    [
      [
        'mainBusinessType',
        '主营业务',
        'Main business',
        'SelectParamWidget',
        { must: true, paramCode: 'creditMainBusiness' },
      ],
      text('routes', '线路与车辆', 'Routes and vehicles'),
      reason,
    ],
    [listed, EQUIPMENT],
  ),
  CreditRequestTransportation: request(
    [text('routes', '线路与车辆', 'Routes and vehicles'), reason],
    [listed, EQUIPMENT],
  ),
  CreditRequestIND: request(
    [
      text('actualController', '实际控制人', 'Who is in control', true),
      [
        'refBusinessUnit',
        '是否医疗业务',
        'Health care',
        'RadioParamWidget',
        { paramCode: 'custYesNo', defaultValue: '0' },
      ],
      ['quorlenAuthorizationSince', '授权经销起始日', 'Authorised since', 'DateWidget'],
      [
        'HCBusinessModel',
        '医疗业务模式',
        'Business in health care',
        'TextAreaWidget',
        { ...words, showExpression: isHospital },
      ],
      ['businessModel', '业务模式', 'Business', 'TextAreaWidget', { ...words, showExpression: `!(${isHospital})` }],
      reason,
    ],
    [requested('creditRequstList1')],
    [fields(MEETING, { group: ['客户会谈', 'Meeting with the customer'] })],
  ),
} as const;
