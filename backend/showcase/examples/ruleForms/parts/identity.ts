/** Numbers and codes that have a form, belong together, or belong to one record only. */
import type { FieldRow } from '@backend/exampleData/templates';
import { contracts } from '@backend/story/deals';
import { grouped } from './groups';

/**
 * Passed as text to both validators in PERSON, so it is not evaluated here. It names the field
 * certificate and compares with the text '1', the value that field starts with; rename the field
 * or its code and this has to follow.
 */
const isCard = "rootFormData.certificate == '1'";
/**
 * Undefined when there are no contracts, hence the optional access below, which then leaves the
 * placeholder out.
 */
const [taken] = contracts;

/**
 * Links run downwards: certificate names idNum and birthday, and idNum names birthday again. Only
 * idNum must be filled in.
 */
const PERSON: FieldRow[] = [
  [
    'certificate',
    '使用身份证',
    'Has an identity card',
    'RadioParamWidget',
    { paramCode: 'exampleYesNo', defaultValue: '1', linkProperties: ['idNum', 'birthday'] },
  ],
  [
    'idNum',
    '证件号码',
    'Identity number',
    'InputWidget',
    { must: true, linkProperties: ['birthday'], rules: [{ validator: 'idValidation', idType: isCard }] },
  ],
  ['birthday', '出生日期', 'Born on', 'DateWidget', { rules: [{ validator: 'checkBirthday', idType: isCard }] }],
  ['telephone', '联系电话', 'Telephone', 'InputWidget', { rules: [{ validator: 'checkContactNumber' }] }],
];

/**
 * Two selects each name the code that depends on them: businessBack creditCode, custNature
 * taxIdentNum. Their defaults '01' and '1' are codes of the types in pm_param.ts and must stay
 * among them.
 */
const COMPANY: FieldRow[] = [
  [
    'businessBack',
    '机构类别',
    'Kind of institution',
    'SelectParamWidget',
    { paramCode: 'exampleInstitution', defaultValue: '01', linkProperties: ['creditCode'] },
  ],
  [
    'creditCode',
    '机构信用代码',
    'Credit code',
    'InputWidget',
    { rules: [{ validator: 'shareInstituCreditCodeCompare' }] },
  ],
  [
    'custNature',
    '客户性质',
    'Kind of customer',
    'SelectParamWidget',
    { paramCode: 'exampleCustNature', defaultValue: '1', linkProperties: ['taxIdentNum'] },
  ],
  ['taxIdentNum', '纳税人识别号', 'Taxpayer number', 'InputWidget', { rules: [{ validator: 'changeIdentNum' }] }],
  [
    'holderCode',
    '股东机构信用代码',
    "Holder's credit code",
    'InputWidget',
    { rules: [{ validator: 'idValidationgd' }] },
  ],
];

/**
 * blackStatus and unifiedCreditCode name each other and share one validator, so this link runs
 * both ways, unlike those above.
 */
const CODES: FieldRow[] = [
  [
    'ContractCode',
    '合同编号',
    'Contract no.',
    'InputWidget',
    { placeholder: taken?.code, rules: [{ validator: 'ContractCode' }] },
  ],
  [
    'blackStatus',
    '黑名单状态',
    'On the black list',
    'SelectParamWidget',
    {
      paramCode: 'exampleBlackStatus',
      linkProperties: ['unifiedCreditCode'],
      rules: [{ validator: 'checkBlackCreditCode' }],
    },
  ],
  [
    'unifiedCreditCode',
    '黑名单信用代码',
    'Credit code there',
    'InputWidget',
    {
      placeholder: '91320506MA9B3C2D4T',
      linkProperties: ['blackStatus'],
      rules: [{ validator: 'checkBlackCreditCode' }],
    },
  ],
];

/**
 * The names in fieldNames must be those of rows in PERSON and COMPANY, and the collection the one
 * that sys_template.ts gives to this form.
 */
export const identitySchema = grouped(
  [
    [['个人证件', 'Person'], PERSON],
    [['机构代码', 'Company'], COMPANY],
    [['编号查重', 'Taken codes'], CODES],
  ],
  {
    beforeSave: [
      {
        function: 'checkExists',
        params: { serviceName: 'archive', collectionName: 'example_identity', fieldNames: ['idNum', 'creditCode'] },
      },
    ],
  },
);
