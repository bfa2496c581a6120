/** Companies and persons, with what belongs to them. */
import {
  apart,
  type FieldRow,
  form,
  list,
  RESET,
  relation,
  SEARCH,
  sublist,
  template,
} from '@backend/exampleData/templates';
import {
  account,
  asset,
  COLLECTION_PLAN,
  collection,
  contact,
  majorEvent,
  manager,
  rating,
  salesVolume,
  shareholder,
} from './parts/belongings';
import { companySchema } from './parts/company';
import { personSchema } from './parts/person';

/**
 * The custId here is the customer number within the form data, not the uniqueId by which
 * belongings point to their company. The names are used again in the search of custBasicInfoQuery.
 * A grade shown in interiorRating can't be changed freely: the rules of the collection accept the
 * one that is stored already or one from an approved rating.
 */
const COMPANIES: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 110 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
  ['licenseNum', '统一社会信用代码', 'Credit code', 'InputWidget', { width: 190, ...apart }],
  ['custRole', '客户角色', 'Roles', 'SelectParamWidget', { paramCode: 'custRole', width: 160, ...apart }],
  [
    'businessUnit',
    '业务领域',
    'Business field',
    'SelectParamWidget',
    { paramCode: 'businessUnit', width: 110, ...apart },
  ],
  [
    'primaryMG',
    '主管户经理',
    'Relationship manager',
    'RbacUserSelectWidget',
    { displayFun: 'getUserNameByUserId', width: 110, ...apart },
  ],
  ['interiorRating', '内部评级', 'Rating', 'InputWidget', { width: 90, ...apart }],
  ['registraDate', '成立日期', 'Founded on', 'DateWidget', { width: 110, ...apart }],
];

/**
 * Stays text because it is evaluated where the buttons are shown, not when this module loads. One
 * matching role is enough: a user who is only BDHead passes by the third call.
 */
const CHANGES_MANAGERS = "hasRole('Sales') || hasRole('SalesHead') || hasRole('BDHead') || hasRole('admin')";
/**
 * A hand-over needs actions of its own because an ordinary save can't replace a manager: the rules
 * refuse a company whose primaryMG, bdMG or shareMG differs from a stored value. Only an owner
 * that is still empty may be filled in by saving the form.
 */
const HAND_OVER = [
  { btnName: '变更主管户经理', enName: 'Change manager', onClick: 'changeSales', showExpression: CHANGES_MANAGERS },
  { btnName: '变更BD经理', enName: 'Change business developer', onClick: 'changeBD', showExpression: CHANGES_MANAGERS },
];

/**
 * Persons have no credit code, business field, rating or founding date, hence columns of their
 * own. Their English name is read from custEngName, whereas that of companies stands in
 * custEnglishName; code that handles both kinds has to tell the two apart.
 */
const PERSONS: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 110 }],
  ['custName', '姓名', 'Name', 'InputWidget', { isDefaultSearchLabel: true }],
  ['custEngName', '英文名', 'English name', 'InputWidget', { width: 150, ...apart }],
  ['custRole', '客户角色', 'Roles', 'SelectParamWidget', { paramCode: 'custRole', width: 160, ...apart }],
  ['cellNum', '手机', 'Mobile', 'InputWidget', { width: 130, ...apart }],
  [
    'primaryMG',
    '主管户经理',
    'Relationship manager',
    'RbacUserSelectWidget',
    { displayFun: 'getUserNameByUserId', width: 110, ...apart },
  ],
];

/** Companies and persons side by side, to choose one of them. */
const PARTIES: FieldRow[] = [
  [
    'custType',
    '主体类型',
    'Party',
    'SelectParamWidget',
    { paramCode: 'partyKind', fieldLocation: 'custType', width: 100, ...apart },
  ],
  ['custId', '客户编号', 'Customer no.', 'InputWidget', { width: 120 }],
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true }],
  ['custRole', '客户角色', 'Roles', 'SelectParamWidget', { paramCode: 'custRole', width: 260, ...apart }],
];

/**
 * Passed to each template here; the two relations go without it.
 */
const customer = { serviceName: 'customer' };
/**
 * Path of the field by which a belonging names its customer. Relations spread it beside the name
 * of the collection. Where a collection names the customer in another field, as visits do with
 * customerUniqueId and schedules with custId, the entry spells out its own relatedFieldName
 * instead.
 */
const LINK = { relatedFieldName: 'content.formData.customerId' };

/** Code, title and collection of what belongs to a customer. */
const BELONGINGS = [
  ['customerContactInfo', ['联系人', 'Contacts'], 'customer_contact_info', contact],
  ['custAccountInfo', ['账户信息', 'Bank accounts'], 'customer_account_info', account],
  ['shareholderInfo', ['股东信息', 'Shareholders'], 'customer_shareholder_info', shareholder],
  ['manageInfo', ['高管信息', 'Management'], 'customer_manage_info', manager],
  ['custRatingInfo', ['评级信息', 'Rating information'], 'customer_rating_info', rating],
  ['sellVolumeManage', ['销量管理', 'Sales volumes'], 'customer_sellvolume_info', salesVolume],
  ['majorInfo', ['重大事项', 'Major events'], 'customer_majorInfo_info', majorEvent],
  ['personAssetsInfo', ['个人资产', 'Assets'], 'customer_assets_info', asset],
] as const;

/** What only one of them may have. */
const ONCE: Readonly<Record<string, string>> = {
  customerContactInfo: 'checkContactRole',
  custAccountInfo: 'checkAccountSort',
  sellVolumeManage: 'checkBUAndYear',
};
/**
 * Gives a hook before saving to the codes in ONCE and an empty object to the rest, so that
 * spreading the result adds nothing to those. For custAccountInfo it yields beforeSave with
 * checkAccountSort, the name of a stored query that looks for accounts of the customer with
 * accountSort '0'; for manageInfo it yields {}.
 */
const checked = (code: string) => (ONCE[code] ? { beforeSave: [{ function: ONCE[code] }] } : {});

/**
 * Each entry of BELONGINGS becomes one template; the check is spread after the sublist, so its
 * beforeSave would replace one that the sublist brings along. In collectionInformation, listSchema
 * is set to undefined after the form is spread, which leaves the template without a list whatever
 * form returns. The relations refer to templates by their codes, some of them defined beside
 * visits and schedules, so a renamed code or collection has to be changed there as well.
 */
export const examples = [
  template('custBasicInfo', ['客户信息', 'Customer'], 'customer_basic_info', companySchema, customer),
  template(
    'custBasicInfoQuery',
    ['客户', 'Customer'],
    'customer_basic_info',
    list(COMPANIES, {
      search: ['custName', 'custId', 'custRole', 'licenseNum', 'primaryMG', 'businessUnit', 'registraDate'],
      appHasTopButton: true,
      buttons: HAND_OVER,
    }),
    customer,
  ),
  template(
    'partyChoice',
    ['选择客户', 'Choose a customer'],
    'customer_basic_info_res',
    list(PARTIES, { search: ['custName', 'custId', 'custType'], searchButtons: [SEARCH, RESET] }),
    customer,
  ),
  template('personBasicInfo', ['个人客户', 'Persons'], 'customer_person_info', personSchema, customer),
  template(
    'personBasicInfoQuery',
    ['个人客户', 'Persons'],
    'customer_person_info',
    list(PERSONS, { search: ['custName', 'custId', 'cellNum', 'primaryMG'], appHasTopButton: true }),
    customer,
  ),
  ...BELONGINGS.map(([code, title, collectionName, rows]) =>
    template(code, title, collectionName, { ...sublist(rows), ...checked(code) }, customer),
  ),
  template(
    'collectionInformation',
    ['催收信息', 'Collection'],
    'customer_collection_info',
    { ...form(collection, [COLLECTION_PLAN]), listSchema: undefined },
    customer,
  ),
  relation(
    'partyRelation',
    ['客户关系', 'What belongs to a customer'],
    { code: 'custBasicInfo', collectionName: 'customer_basic_info' },
    [
      ['customerContactInfo', '联系人', { collectionName: 'customer_contact_info', ...LINK }],
      ['custAccountInfo', '账户信息', { collectionName: 'customer_account_info', ...LINK }],
      ['shareholderInfo', '股东信息', { collectionName: 'customer_shareholder_info', ...LINK }],
      ['manageInfo', '高管信息', { collectionName: 'customer_manage_info', ...LINK }],
      // Visits and the schedule aren't released with the customer.
      [
        'visitRecordInfo',
        '拜访记录',
        { collectionName: 'customer_visitRecord_info', relatedFieldName: 'content.formData.customerUniqueId' },
      ],
      [
        'scheduleList',
        '客户日程',
        { collectionName: 'customer_schedule_info', relatedFieldName: 'content.formData.custId' },
      ],
      ['custRatingInfo', '评级信息', { collectionName: 'customer_rating_info', ...LINK }],
      ['majorInfo', '重大事项', { collectionName: 'customer_majorInfo_info', ...LINK }],
      ['sellVolumeManage', '销量管理', { collectionName: 'customer_sellvolume_info', ...LINK }],
      // These have processes of their own.
      [
        'contractFactorMainCust',
        '保理主协议',
        { collectionName: 'contract_factor_main_info', relatedFieldName: 'content.formData.custId' },
      ],
      [
        'IRRLabelList',
        '定价标签',
        { collectionName: 'allocation_price_Tab', relatedFieldName: 'content.formData.custId' },
      ],
      ['collectionInformation', '催收信息', { collectionName: 'customer_collection_info', ...LINK }],
    ],
  ),
  relation(
    'personRelation',
    ['个人关系', 'What belongs to a person'],
    { code: 'personBasicInfo', collectionName: 'customer_person_info' },
    [['personAssetsInfo', '个人资产', { collectionName: 'customer_assets_info', ...LINK }]],
  ),
];
