/** The record of a person. */
import { type FieldRow, fields, SAVE, together } from '@backend/exampleData/templates';
import type { DocumentSchema } from '@/admin/templates/types';
import { VERSIONS } from './company';

/**
 * The reason below waits for the string '1' from this list, and '0' is the default.
 */
const yesNo = { paramCode: 'custYesNo' };
const wide = { colspan: 12 };

/**
 * The identity number is checked under the condition in idType, which holds for typeCertify '10',
 * the default. Two calculations on the number fill gender and date of birth; both stay open for
 * typing, so they can also be entered by hand. Roles are optional here and start no calculations,
 * unlike those of a company.
 */
const basics: FieldRow[] = [
  ['custId', '客户编号', 'Customer no.', 'DisplayWidget', { width: 110 }],
  ['custName', '姓名', 'Name', 'InputWidget', { must: true, isDefaultSearchLabel: true, maxLength: 40 }],
  ['custEngName', '英文名', 'English name', 'InputWidget', { maxLength: 60 }],
  [
    'typeCertify',
    '证件类型',
    'Document',
    'SelectParamWidget',
    { must: true, paramCode: 'typeCertify', defaultValue: '10' },
  ],
  [
    'idNum',
    '证件号码',
    'Identity number',
    'InputWidget',
    {
      must: true,
      rules: [{ validator: 'idValidation', idType: "rootFormData.typeCertify == '10'" }],
      linkCalc: [
        { function: 'genderFromIdNum', target: 'gender' },
        { function: 'birthDateFromIdNum', target: 'birthDate' },
      ],
    },
  ],
  ['gender', '性别', 'Gender', 'SelectParamWidget', { paramCode: 'gender' }],
  ['birthDate', '出生日期', 'Date of birth', 'DateWidget'],
  ['nation', '国籍', 'Nationality', 'SelectParamWidget', { paramCode: 'CountryCitizen', defaultValue: 'CHN' }],
  ['cellNum', '手机', 'Mobile', 'InputWidget', { width: 130 }],
  ['location', '所在地', 'Lives in', 'SelectParamWidget', { paramCode: 'home' }],
  ['detailAdd', '地址', 'Address', 'InputWidget', { colspan: 8 }],
  ['custRole', '客户角色', 'Roles', 'CheckboxesParamWidget', { paramCode: 'custRole', ...wide }],
];

/**
 * Neither manager is locked after saving, so the hand-over rule of companies does not apply to
 * this form.
 */
const managers: FieldRow[] = [
  ['primaryMG', '主管户经理', 'Relationship manager', 'RbacUserSelectWidget', { defaultValue: 'currentUser' }],
  ['assistMG', '协管经理', 'Assistant', 'RbacUserSelectWidget'],
];

/**
 * Showing and requiring the reason depend on the same answer, so with the default '0' the empty
 * reason is hidden and not demanded.
 */
const relationship: FieldRow[] = [
  ['prohibitedRelationship', '中止关系', 'Relationship stopped', 'RadioParamWidget', { ...yesNo, defaultValue: '0' }],
  [
    'relationshipProhibitedReason',
    '中止原因',
    'Reason',
    'TextAreaWidget',
    {
      ...wide,
      showExpression: "rootFormData.prohibitedRelationship == '1'",
      isMust: "rootFormData.prohibitedRelationship == '1'",
    },
  ],
];

/**
 * Numbers come from the person series with the prefix NP, apart from the ZL numbers of companies,
 * so the two kinds can't share a number. A group title may be a single string, as here, or a pair
 * with English as for companies. Releasing needs a saved record that is open for editing.
 */
export const personSchema: DocumentSchema = {
  type: 'object',
  ...together(fields(basics), fields(managers, { group: '管户' }), fields(relationship, { group: '合作关系' })),
  buttons: [
    VERSIONS,
    { btnName: '发布', enName: 'Release', onClick: 'release', showExpression: '!props.readonlyPage && state.id' },
    SAVE,
  ],
  beforeCreate: [
    {
      function: 'generateCustomerNo',
      params: { fieldName: 'custId', prefix: 'NP', url: '/api/param/serialNumber?moduleCode=person&pattern=000000' },
    },
  ],
  uiSchema: { facts: ['custId', 'idNum', 'primaryMG'] },
  // What other forms show to pick a person by.
  listSchema: { displayColumns: { custId: {}, custName: {}, idNum: {}, custRole: {}, cellNum: {}, primaryMG: {} } },
};
