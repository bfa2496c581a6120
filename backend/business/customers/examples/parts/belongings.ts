/** The fields of what belongs to a customer: each kind has a list, and a form for its rows. */
import { apart, type FieldRow } from '@backend/exampleData/templates';

/**
 * For fields with long text, such as the remarks on an event.
 */
const wide = { colspan: 12 };

/**
 * Each row has the field name, the Chinese and English labels, the widget, its options and, if
 * needed, additions to the schema. The mobile number is checked by a validator given by name, the
 * e-mail address by the schema's format.
 */
export const contact: FieldRow[] = [
  ['contact', '联系人', 'Contact', 'InputWidget', { must: true }],
  ['contactRole', '角色', 'Role', 'SelectParamWidget', { must: true, paramCode: 'contactRole', width: 130, ...apart }],
  [
    'cellNum',
    '手机',
    'Mobile',
    'InputWidget',
    { must: true, width: 130, rules: [{ validator: 'checkContactNumber' }] },
  ],
  ['emailAdd', '电子邮箱', 'E-mail', 'EmailWidget', { width: 220 }, { format: 'email' }],
  ['mailAdd', '邮寄地址', 'Postal address', 'InputWidget', { width: 300, ...apart }],
];

/**
 * The account name starts as the name of the customer whose form is open, read from the parent
 * form, and can be changed. The choices for accountSort are the customer roles, so an account is
 * tied to the role it is used for; the example accounts use the customer's first role.
 */
export const account: FieldRow[] = [
  [
    'bankAccountName',
    '户名',
    'Account name',
    'InputWidget',
    { must: true, defaultValue: '$:context.parentFormData.custName' },
  ],
  ['bankAccountNo', '账号', 'Account no.', 'InputWidget', { must: true, width: 180 }],
  ['openingBank', '开户行', 'Bank', 'InputWidget', { must: true, width: 180, ...apart }],
  [
    'accountSort',
    '账户类别',
    'Used as',
    'SelectParamWidget',
    { must: true, paramCode: 'custRole', width: 120, ...apart },
  ],
  ['currency', '币种', 'Currency', 'SelectParamWidget', { paramCode: 'Currency', width: 110, ...apart }],
];

/**
 * The share is a percentage, not a fraction, and may not be below 0; a named validator checks it
 * further. Capital is in units of 10,000, so 80% of 8000 is 6400, the way the example shareholders
 * are computed.
 */
export const shareholder: FieldRow[] = [
  ['custShareholderName', '股东名称', 'Shareholder', 'InputWidget', { must: true }],
  ['investorType', '出资人类型', 'Kind', 'SelectParamWidget', { paramCode: 'investorType', width: 110, ...apart }],
  [
    'shareholdingRatio',
    '持股比例（%）',
    'Share %',
    'InputNumberWidget',
    { must: true, precision: 2, width: 120, rules: [{ min: 0 }, { validator: 'shareholdingValidate' }] },
  ],
  ['receivableCapital', '认缴出资（万元）', 'Subscribed (10,000)', 'InputNumberWidget', { precision: 2, width: 160 }],
  ['actualController', '实际控制人', 'Controlled by', 'InputWidget', { width: 150, ...apart }],
  ['shareholderCreditCode', '信用代码', 'Credit code', 'InputWidget', { width: 180, ...apart }],
];

/**
 * Checkboxes let one person hold several positions, so executCategory is an array: the legal
 * representatives in the examples have both 00 and 01. The identity number is optional, and the
 * finance heads have none.
 */
export const manager: FieldRow[] = [
  ['name', '姓名', 'Name', 'InputWidget', { must: true }],
  [
    'executCategory',
    '高管类别',
    'Position',
    'CheckboxesParamWidget',
    { must: true, paramCode: 'ManageCheck', width: 260, ...apart },
  ],
  ['idNum', '证件号码', 'Identity number', 'InputWidget', { width: 190 }],
];

/**
 * Only the result and its date must be filled in. The examples set the next review one year after
 * the rating, but the form doesn't demand one.
 */
export const rating: FieldRow[] = [
  [
    'ratingResult',
    '评级结果',
    'Rating',
    'SelectParamWidget',
    { must: true, paramCode: 'obligorRating', width: 180, ...apart },
  ],
  ['ratingDate', '评级日期', 'Rated on', 'DateWidget', { must: true, width: 130, ...apart }],
  ['nextReviewDate', '下次复评日期', 'Next review', 'DateWidget', { width: 130, ...apart }],
];

/**
 * Here age is a calendar year, not a number of days as in the example data. The pattern wants
 * exactly four digits, so 2020 passes and 20 doesn't. The backslash is doubled because the pattern
 * is written as a string.
 */
export const salesVolume: FieldRow[] = [
  ['age', '年度', 'Year', 'InputWidget', { must: true, width: 90, rules: [{ pattern: '^\\d{4}$' }] }],
  ['bu', '业务领域', 'Business field', 'SelectParamWidget', { paramCode: 'businessUnit', ...apart }],
  ['sellTarget', '销售目标（万元）', 'Target (10,000)', 'InputNumberWidget', { precision: 2, width: 150 }],
  ['sellVolume', '销量（万元）', 'Sales (10,000)', 'InputNumberWidget', { precision: 2, width: 150 }],
  ['performance', '完成率（%）', 'Reached %', 'InputNumberWidget', { precision: 2, width: 120 }],
];

/**
 * Remarks carry two sizes because the same row serves the form and the list: colspan for the form,
 * width for the column.
 */
export const majorEvent: FieldRow[] = [
  ['occurTime', '发生日期', 'On', 'DateWidget', { must: true, width: 120, ...apart }],
  [
    'majorEvent',
    '重大事项',
    'Event',
    'SelectParamWidget',
    { must: true, paramCode: 'majorEvent', width: 140, ...apart },
  ],
  ['remarks', '说明', 'Remarks', 'TextAreaWidget', { ...wide, width: 800 }],
];

/**
 * The kind and the address are required. The mortgage state is free text rather than a code, so
 * code that compares it depends on the exact wording, such as 已抵押 in the examples.
 */
export const asset: FieldRow[] = [
  ['assetType', '资产类型', 'Kind', 'SelectParamWidget', { must: true, paramCode: 'assetType', width: 130, ...apart }],
  ['location', '所在地', 'Located in', 'SelectParamWidget', { paramCode: 'home', width: 200, ...apart }],
  ['officeAdd', '地址', 'Address', 'InputWidget', { must: true }],
  ['mortgageAndPledge', '抵质押情况', 'Mortgaged or pledged', 'InputWidget', { width: 200, ...apart }],
];

/** Made by the system; the screen of a customer only shows it. */
export const collection: FieldRow[] = [
  ['problemObligor', '问题债务人', 'Problem obligor', 'RadioParamWidget', { paramCode: 'custYesNo' }],
  ['problemObligorDate', '认定日期', 'Since', 'DateWidget'],
  ['fraud', '欺诈标识', 'Fraud', 'RadioWidget', {}, { enum: ['1', '2'], enumNames: ['是', '否'] }],
  ['workoutFlag', '重组标识', 'Workout', 'RadioParamWidget', { paramCode: 'custYesNo' }],
  ['paymentNotice', '付款通知', 'Payment notices', 'RadioParamWidget', { paramCode: 'custYesNo' }],
  ['quorlenPaymentNoticeContract', '通知联系人', 'Notices go to'],
  ['quorlenPaymentNoticePhoneNum', '联系电话', 'Telephone'],
  ['quorlenPaymentNoticeEmail', '电子邮箱', 'E-mail'],
  ['paymentNoticeAdress', '邮寄地址', 'Postal address', 'InputWidget', { colspan: 8 }],
];
/**
 * The button is shown only to users with the role Collector. Both the handler and the condition
 * are strings that the screen has to resolve, so renaming showCollectionPlan there means changing
 * it here too.
 */
export const COLLECTION_PLAN = {
  btnName: '催收方案',
  enName: 'Collection plan',
  onClick: 'showCollectionPlan',
  showExpression: "hasRole('Collector')",
};
