/** Companies that are no customers yet. */
import {
  apart,
  type FieldRow,
  form,
  list,
  relation,
  SAVE,
  template,
  withoutDefaults,
} from '@backend/exampleData/templates';
import { text } from '@backend/server/texts';
import { omit } from 'lodash-es';
import { CREDIT_CODE } from '@/business/customers/prospects/records';

/**
 * The options stand outside the table only to keep the row short; the form and the list both
 * receive them.
 */
const unit = { paramCode: 'businessUnit', width: 110, ...apart };
/**
 * The default suits the form, where whoever enters a prospect follows it. In a search it would
 * narrow the result to one's own, which is why the list takes its rows through withoutDefaults.
 */
const manager = { width: 110, ...apart, displayFun: 'getUserNameByUserId', defaultValue: 'currentUser' };

// A released prospect can't be changed any more, and its process begins with this code.
const RIGHT_CODE = {
  pattern: CREDIT_CODE.source,
  message: text(['请输入正确的统一社会信用代码', 'This is no credit code']),
};

/**
 * These rows serve the form and, through COLUMNS, the list. The company form copies custName,
 * custEnglishName, licenseNum and businessUnit from here by name, so renaming one of them breaks
 * that mapping.
 */
const PROSPECT: FieldRow[] = [
  ['fileNumber', '档案编号', 'File no.', 'DisplayWidget', { width: 120 }],
  [
    'custName',
    '客户名称',
    'Customer',
    'InputWidget',
    { must: true, isDefaultSearchLabel: true, width: 240, maxLength: 80 },
  ],
  ['custEnglishName', '英文名称', 'English name', 'InputWidget', { width: 220, maxLength: 120, ...apart }],
  [
    'licenseNum',
    '统一社会信用代码',
    'Credit code',
    'InputWidget',
    { width: 180, maxLength: 18, ...apart, rules: [RIGHT_CODE] },
  ],
  ['businessUnit', '业务领域', 'Business field', 'SelectParamWidget', unit],
  [
    'customerStatus',
    '跟进状态',
    'Stage',
    'SelectParamWidget',
    { must: true, paramCode: 'prospectState', defaultValue: '1', width: 110, ...apart },
  ],
  ['contact', '联系人', 'Contact', 'InputWidget', { width: 110, ...apart }],
  ['cellNum', '手机', 'Mobile', 'InputWidget', { width: 130, ...apart }],
  ['primaryMG', '跟进人', 'Followed by', 'RbacUserSelectWidget', manager],
];
/**
 * Adapts the form rows for the list. The file number is displayed in the form but must accept
 * typing as a search field, so it becomes an InputWidget. Rules are dropped because someone may
 * search by part of a credit code: licenseNum keeps its width and maxLength 18 but loses the
 * pattern. omit returns a new object, so the options of the form stay as they are.
 */
const COLUMNS = withoutDefaults(PROSPECT).map(([name, chinese, english, widget, options]): FieldRow => {
  return [name, chinese, english, name === 'fileNumber' ? 'InputWidget' : widget, omit(options, 'rules')];
});
/**
 * Kept apart from PROSPECT so that it appears in the form without becoming a column.
 */
const REMARKS: FieldRow = ['remarks', '备注', 'Remarks', 'TextAreaWidget', { colspan: 12 }];
const RELEASE = {
  btnName: '发布',
  enName: 'Release',
  onClick: 'release',
  showExpression: '!props.readonlyPage && state.id',
};

const buttons = [
  { btnName: '发起流程', enName: 'Start a process', onClick: 'startFlow' },
  { btnName: '新增', enName: 'Add', type: 'primary', onClick: 'addProspect' },
];
const customer = { serviceName: 'customer' };
const TITLE = ['商机客户', 'Prospects'] as const;
/**
 * The form, the list and the relation must name the same collection, or the list would not find
 * what the form saves.
 */
const COLLECTION = 'customer_business_info';

/**
 * The form draws its file number before creation, with the prefix SJ as in SJ000001. The relation
 * attaches visits through the customerUniqueId stored in their form data.
 */
export const examples = [
  template(
    'businessCustBasicInfo',
    ['商机客户信息', 'Prospect'],
    COLLECTION,
    {
      ...form([...PROSPECT, REMARKS], [RELEASE, SAVE]),
      beforeCreate: [
        {
          function: 'generateCustomerNo',
          params: {
            fieldName: 'fileNumber',
            prefix: 'SJ',
            url: '/api/param/serialNumber?moduleCode=prospect&pattern=000000',
          },
        },
      ],
      uiSchema: { facts: ['fileNumber', 'licenseNum', 'primaryMG'] },
    },
    customer,
  ),
  template(
    'businessCustBasicInfoQuery',
    TITLE,
    COLLECTION,
    list(COLUMNS, { search: ['fileNumber', 'custName', 'licenseNum', 'customerStatus', 'primaryMG'], buttons }),
    customer,
  ),
  relation('businessRelation', TITLE, { code: 'businessCustBasicInfo', collectionName: COLLECTION }, [
    [
      'businessCustVisitRecord',
      '拜访记录',
      { collectionName: 'customer_businessVisit_info', relatedFieldName: 'content.formData.customerUniqueId' },
    ],
  ]),
];
