/** The forms by which introducers are assessed. Fields of the first part are repeated for each customer of an application. */
import {
  apart,
  type FieldRow,
  type FieldSet,
  fields,
  innerList,
  LATER,
  SAVE,
  together,
} from '@backend/exampleData/templates';
import type { DocumentSchema } from '@/admin/templates/types';

const wide = { colspan: 12 };
const half = { colspan: 8 };
/**
 * The conditions further down compare such answers with '1', which is the one that opens the field
 * for an explanation.
 */
const yesNo = { paramCode: 'custYesNo' };
const text = 'TextAreaWidget';

/**
 * The customer's id is part of the form but never shown, since its showExpression is 'false'. Name
 * and number can be seen but not edited.
 */
const identity: FieldRow[] = [
  ['bpId', '客户', 'Customer', 'InputWidget', { showExpression: 'false' }],
  ['bpName', '客户名称', 'Customer', 'InputWidget', { disabled: true }],
  ['englishName', '英文名称', 'English name'],
  ['custCode', '客户编号', 'Customer no.', 'InputWidget', { disabled: true }],
];
/**
 * Kept apart from identity because sellerDD puts the credit code between the two.
 */
const founded: FieldRow[] = [
  ['foundation', '成立日期', 'Founded on'],
  ['isicCode', '国际标准行业', 'ISIC code'],
];
/**
 * Only the two introducer forms ask for this; sellerDD does without it.
 */
const purpose: FieldRow = [
  'purposeOfRequest',
  '评估目的',
  'Purpose',
  'SelectParamWidget',
  { must: true, paramCode: 'introducerPurpose' },
];
const terms: FieldRow[] = [
  ['yearOfFirstCooperation', '首次合作年份', 'Working with us since', 'InputWidget', { maxLength: 4 }],
  ['introducerTypeOrSubtype', '介绍人类型', 'Kind', 'SelectParamWidget', { paramCode: 'introducerCategory' }],
  ['dateOfNextReview', '下次复评日期', 'Next review', 'DateWidget'],
  ['isRating', '是否需要评级', 'Needs a rating', 'RadioParamWidget', yesNo],
  ['rating', '内部评级', 'Rating'],
  ['ratingMethod', '评级方法', 'Rated by'],
];
/**
 * The order matters: sellerDD takes people.slice(1) to leave out the shareholders, so a row put in
 * front would change what that form shows.
 */
const people: FieldRow[] = [
  ['shareholder', '股东及持股比例', 'Shareholders', text, wide],
  ['contactInformation', '联系方式', 'Contact', text, wide],
];

/** Read anew from the customers whenever the values are fetched. */
const registers: FieldRow[] = [
  [
    'addressChanged',
    '近一年变更过注册地址',
    'Moved within a year',
    'DisplayWidget',
    { paramCode: 'trueFalse', defaultValue: '$refData.checkResult.registeredAddressIsChange' },
  ],
  ['addressRemark', '变更地址的客户', 'Who moved', 'DisplayWidget', { defaultValue: '$refData.checkResult.desc' }],
  [
    'lastSales',
    '上年销售目标合计（万元）',
    "Last year's target (10,000)",
    'DisplayWidget',
    { precision: 2, defaultValue: '$refData.sellTarget' },
  ],
  ['managers', '高级管理人员', 'Senior managers', 'DisplayWidget', { ...wide, defaultValue: '$refData.ggInfo' }],
  [
    'lastSalesText',
    '上年各客户销售目标',
    "Last year's targets",
    'DisplayWidget',
    { ...wide, defaultValue: '$refData.sellVolumeInfo' },
  ],
];
/**
 * Rows can be neither added nor removed, so the list has to arrive filled with the customers. The
 * user only answers for each of them and may add a remark.
 */
const adverse = innerList(
  'AdverseInformationCheck',
  '负面信息核查',
  'Adverse information',
  [
    ['custName', '客户名称', 'Customer', 'DisplayWidget', { width: 240 }],
    ['known', '系统记录', 'On record', 'DisplayWidget', { width: 240, ...apart }],
    ['result', '有负面信息', 'Anything found', 'RadioParamWidget', { must: true, ...yesNo, width: 150 }],
    ['desc', '说明', 'Remarks', 'InputWidget', { width: 320 }],
  ],
  { noAddButton: true, noRemoveButton: true },
  { hideOperationColumn: true, hidePagination: true },
);

/**
 * The names overview1_3 and so on are used again in seller with other meanings: overview5_3 is a
 * yes or no about lawsuits in risks, but a percentage of returned goods there. The two groups
 * therefore can't stand in one form, and whoever reads a stored value has to know which form it
 * came from.
 */
const overview: FieldRow[] = [
  ['overview1_3', '主营业务', 'Main business', text, { must: true, ...half }],
  ['overview2_3', '可介绍的客户', 'Whom it can introduce', text, half],
  ['overview3_3', '与本公司的合作历史', 'Past cooperation', text, half],
  ['overview4_3', '佣金安排', 'Commission', text, { must: true, ...half }],
];
/**
 * The explanations appear once the question before them is answered with '1'. The conditions hold
 * the field names as text, so renaming overview5_3 or overview8_3 means changing them too; no type
 * check would notice.
 */
const risks: FieldRow[] = [
  ['overview5_3', '存在未决诉讼', 'Open lawsuits', 'RadioParamWidget', yesNo],
  [
    'overview5_4',
    '诉讼说明',
    'About the lawsuits',
    'InputWidget',
    { ...half, showExpression: "rootFormData.overview5_3 == '1'" },
  ],
  ['overview6_3', '与本公司存在关联', 'Related to the firm', 'RadioParamWidget', yesNo],
  ['overview7_3', '股东中有公职人员', 'Officials own it', 'RadioParamWidget', yesNo],
  ['overview8_3', '存在不良记录', 'Bad records', 'RadioParamWidget', yesNo],
  [
    'overview8_4',
    '不良记录说明',
    'About the records',
    'InputWidget',
    { ...half, showExpression: "rootFormData.overview8_3 == '1'" },
  ],
];
/**
 * Asked only in the full assessment.
 */
const relevance: FieldRow[] = [
  ['reievance1_2', '行业经验', 'Experience in the field', text, half],
  ['reievance2_2', '介绍业务的能力', 'Ability to bring business', text, half],
  ['reievance3_2', '合规意识', 'Sense of compliance', text, half],
  ['complianceDocuments', '合规文件', 'Compliance documents', text, half],
];

/**
 * Both lists of participants have the same two columns, and a row needs at least a name. The first
 * argument is the field under which the list is stored.
 */
const person = (name: string, chinese: string, english: string) =>
  innerList(name, chinese, english, [
    ['name', '姓名', 'Name', 'InputWidget', { must: true }],
    ['position', '职务', 'Position'],
  ]);
/**
 * Belongs to the full assessment alone, together with the two lists of participants below, which
 * share its section.
 */
const visit: FieldRow[] = [
  ['introducerOnSiteVisit', '已现场拜访', 'Visited', 'RadioParamWidget', yesNo],
  ['visitDate', '拜访日期', 'On', 'DateWidget'],
  ['meetingPlace', '会面地点', 'Place'],
  ['sales', '拜访人', 'Visited by', 'RbacUserSelectWidget'],
  ['salesLogNumber', '拜访记录编号', 'No. of the visit record'],
  ['legalRepresentative', '法定代表人', 'Legal representative'],
  ['otherKeyPersons', '其他关键人员', 'Other key persons', 'InputWidget', half],
  ['sceneVisitLog', '现场情况', 'What was seen', text, wide],
  ['followNotice', '后续事项', 'To follow up', text, wide],
];
const ourSide = person('entourageInfoList', '我方参加人员', 'On our side');
const theirSide = person('visitorInfoList', '对方参加人员', 'On their side');

/**
 * Each row stands for a question of the parameter introducerQuestion. itemId holds its code, and
 * the widget is given the same parameter to show the wording. As the rows are fixed, they have to
 * be filled in beforehand; only answer and explanation are left to the user.
 */
const checklist = innerList(
  'checklist',
  '附件检查表',
  'Appendix checklist',
  [
    ['itemId', '检查项', 'Question', 'DisplayWidget', { paramCode: 'introducerQuestion', width: 400, ...apart }],
    ['result', '结果', 'Answer', 'RadioParamWidget', { must: true, paramCode: 'trueFalse', width: 200, ...apart }],
    ['desc', '说明', 'Explanation', 'InputWidget', { width: 400, ...apart }],
  ],
  { noAddButton: true, noRemoveButton: true },
  { hideOperationColumn: true, hidePagination: true },
);

/**
 * Takes the place of overview and risks in the seller's form. Lawsuits and bad records are asked
 * about under overview7_3 and overview8_3, without a field for explanations.
 */
const seller: FieldRow[] = [
  ['overview1_3', '主营产品', 'Main products', text, { must: true, ...half }],
  ['overview2_3', '销售渠道', 'Sales channels', text, half],
  ['overview3_3', '主要买方', 'Main buyers', text, half],
  ['overview4_3', '账期政策', 'Terms of payment', text, half],
  ['overview5_3', '上年退货率（%）', 'Goods returned last year (%)', 'InputNumberWidget', { precision: 2 }],
  ['overview5_6', '退货说明', 'About the returns', 'InputWidget', half],
  ['overview6_3', '上年坏账率（%）', 'Bad debts last year (%)', 'InputNumberWidget', { precision: 2 }],
  ['overview6_6', '坏账说明', 'About the bad debts', 'InputWidget', half],
  ['overview7_3', '存在未决诉讼', 'Open lawsuits', 'RadioParamWidget', yesNo],
  ['overview8_3', '存在不良记录', 'Bad records', 'RadioParamWidget', yesNo],
];
/**
 * The countries are required under the same condition that shows them, so that a hidden field is
 * never demanded. The exchange rate appears with them but may stay empty.
 */
const program: FieldRow[] = [
  ['sellerProgramDescription', '卖方合作方案', 'The programme', text, { must: true, ...wide }],
  ['ratingReview', '评级意见', 'On its rating', text, wide],
  ['sellerAssessment', '卖方评价', 'Judgement of the seller', text, { must: true, ...wide }],
  ['areCrossBorder', '涉及跨境业务', 'Crosses borders', 'RadioParamWidget', yesNo],
  [
    'pleaseSpecifyWhichCountries',
    '涉及的国家或地区',
    'Countries',
    'InputWidget',
    { showExpression: "rootFormData.areCrossBorder == '1'", isMust: "rootFormData.areCrossBorder == '1'" },
  ],
  [
    'exchangeRate',
    '采用汇率',
    'Exchange rate',
    'InputNumberWidget',
    { precision: 4, showExpression: "rootFormData.areCrossBorder == '1'" },
  ],
  ['validUntil', '有效期至', 'Valid until', 'DateWidget'],
];

/**
 * A whole set of options to be passed to fields or spread into others, while the two constants
 * below are only the pairs of names. Where just the pair is needed, as in titled, BASICS.section
 * is used.
 */
const BASICS = { section: ['基本信息', 'Basic information'] } as const;
/**
 * as const keeps this a pair; as an ordinary array of strings it wouldn't fit the type that titled
 * asks for.
 */
const JUDGEMENT = ['评估', 'Judgement'] as const;
const VISIT = ['现场拜访', 'Visit on site'] as const;

/** A list under its own name. */
const titled = (list: FieldRow, section: readonly [string, string]) =>
  fields([list], { section, group: [list[1], list[2]] });

/**
 * Joins the sets in the order given, which is the order of the form, and gives each form the same
 * two buttons.
 */
const schema = (...sets: FieldSet[]): DocumentSchema => ({
  type: 'object',
  ...together(...sets),
  buttons: [LATER, SAVE],
});

/**
 * This set and those below are built once and put into several forms, so a change to one of them
 * shows in each form that contains it.
 */
const found = fields(registers, { ...BASICS, group: ['核查结果', 'What the records say'] });
const adverseFound = titled(adverse, BASICS.section);
/**
 * A list of two sets, which is why the forms spread it.
 */
const judged = [
  fields(overview, { section: JUDGEMENT, group: ['概况', 'Overview'] }),
  fields(risks, { section: JUDGEMENT, group: ['风险', 'Risks'] }),
];
const answers = titled(checklist, ['检查表', 'Checklist']);

/**
 * The whole first part of both introducer forms. A field added here appears in fullAssessment and
 * lightCheck, but not in sellerDD, which puts its first part together itself.
 */
const ofIntroducer = fields(
  [...identity, ...founded, ['companyWebSite', '公司网站', 'Website'], purpose, ...terms, ...people],
  BASICS,
);

/**
 * The longest form: what lightCheck asks, and in addition relevance, the visit and who took part
 * in it. The checklist stays last in all three forms.
 */
export const fullAssessment = schema(
  ofIntroducer,
  found,
  adverseFound,
  ...judged,
  fields(relevance, { section: JUDGEMENT, group: ['业务相关性', 'Relevance'] }),
  fields(visit, { section: VISIT }),
  titled(ourSide, VISIT),
  titled(theirSide, VISIT),
  answers,
);

/** Without a visit. */
export const lightCheck = schema(ofIntroducer, found, adverseFound, ...judged, answers);

/**
 * Uses the shared rows but leaves out website, purpose, shareholders and the check for adverse
 * information. Its judgement consists of seller and program, and it adds the credit code after the
 * customer's names and number.
 */
export const sellerDD = schema(
  fields(
    [
      ...identity,
      ['unifySocialCreditCode', '统一社会信用代码', 'Credit code'],
      ...founded,
      ...terms,
      ...people.slice(1),
    ],
    BASICS,
  ),
  found,
  fields(seller, { section: JUDGEMENT, group: '概况' }),
  fields(program, { section: JUDGEMENT, group: ['合作方案', 'Programme'] }),
  answers,
);
