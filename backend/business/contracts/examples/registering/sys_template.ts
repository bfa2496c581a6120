/** What has to be known of a company or a person that signs electronically. */
import { type FieldRow, form, template } from '@backend/exampleData/templates';

/**
 * Spread into a row, it shows the field only while userKind is '0'; PERSON does the same for '1',
 * so the two sets never stand side by side.
 */
const COMPANY = { showExpression: "rootFormData.userKind == '0'" };
const PERSON = { showExpression: "rootFormData.userKind == '1'" };
const must = true;

/**
 * userKind is hidden itself but decides what else is shown: '0' brings the four company rows, '1'
 * brings personName. idNumber, telephone and email carry no condition, so both kinds are asked for
 * them.
 */
const REGISTRATION: FieldRow[] = [
  ['userKind', '用户类型', 'Kind of user', 'InputWidget', { showExpression: 'false' }],
  ['enterpriseName', '企业名称', 'Company', 'InputWidget', { must, ...COMPANY }],
  ['licenseNum', '统一社会信用代码', 'Credit code', 'InputWidget', { must, rules: [{ len: 18 }], ...COMPANY }],
  ['legalPerson', '法定代表人', 'Legal representative', 'InputWidget', { must, ...COMPANY }],
  ['agentName', '经办人姓名', 'Who signs', 'InputWidget', { must, ...COMPANY }],
  ['personName', '姓名', 'Name', 'InputWidget', { must, ...PERSON }],
  [
    'idNumber',
    '身份证号码',
    'Identity number',
    'InputWidget',
    { must, rules: [{ validator: 'idValidation', idType: 'true' }] },
  ],
  ['telephone', '手机号码', 'Mobile phone', 'InputWidget', { must, rules: [{ validator: 'checkContactNumber' }] }],
  ['email', '电子邮箱', 'E-mail', 'EmailWidget', { must, rules: [{ type: 'email' }] }],
];

export const examples = [
  template(
    'ElectronicSignRegister',
    ['电子签章注册', 'E-sign registration'],
    'electronic_sign_register',
    form(REGISTRATION),
    'customer',
  ),
];
