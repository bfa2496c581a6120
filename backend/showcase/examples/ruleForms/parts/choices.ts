/** What may be chosen together, and what only one record may hold. */
import { type FieldRow, innerList } from '@backend/exampleData/templates';
import { grouped, ownGroup } from './groups';

/**
 * Options for a field of checkboxes that one validator judges as a whole. `more` goes into the
 * rule and not into the options of the field, as with the message for `choiceCustRole`.
 */
const several = (paramCode: string, validator: string, more: object = {}) => ({
  paramCode,
  colspan: 12,
  rules: [{ validator, ...more }],
});

/**
 * `operator` names `values` in `linkProperties`, because whether several values such as `A,B` may
 * be entered depends on the comparison chosen. The placeholder of `payingAgentName` is the same
 * name that the form loads as `custBasicInfo`, which gives a value to try the rule with.
 */
const CHOICES: FieldRow[] = [
  [
    'paymentType',
    '款项类型',
    'Payment types',
    'CheckboxesParamWidget',
    several('examplePaymentType', 'validatePaymentType'),
  ],
  ['amendLoan', '贷后修正方式', 'Amendments', 'CheckboxesParamWidget', several('exampleAmendLoan', 'amendLoanCheck')],
  [
    'guaranteeWay',
    '担保方式',
    'Guarantees',
    'CheckboxesParamWidget',
    several('exampleGuaranteeWay', 'guaranteeWayValidator'),
  ],
  [
    'relatedRole',
    '关联角色',
    'Related roles',
    'CheckboxesParamWidget',
    several('exampleRole', 'choiceCustRole', { msg: '请同时维护客户的角色' }),
  ],
  [
    'operator',
    '比较方式',
    'Comparison',
    'SelectParamWidget',
    { paramCode: 'exampleOperator', defaultValue: 'is', linkProperties: ['values'] },
  ],
  [
    'values',
    '比较值',
    'Compared with',
    'InputWidget',
    {
      placeholder: 'A,B',
      rules: [{ validator: 'checkIsMultipleInUserDefineQuery', errorMessage: '此比较方式只能填写一个值' }],
    },
  ],
  [
    'payingAgentName',
    '代付人名称',
    'Paid by',
    'InputWidget',
    { placeholder: '江宁安和医院有限公司', rules: [{ validator: 'paymentValidate' }] },
  ],
];

/**
 * `accountSort` and `accountNo` are checked together before saving. The placeholder repeats the
 * number of the stored example, so entering it with the sort `0` tries the case of a number
 * already taken.
 */
const RECORDS: FieldRow[] = [
  ['primaryMG', '主办经理', 'Account manager', 'RbacUserSelectWidget', { defaultValue: 'currentUser' }],
  ['assistMG', '协办经理', 'Assistant manager', 'RbacUserSelectWidget'],
  ['accountSort', '账户分类', 'Kind of account', 'SelectParamWidget', { paramCode: 'custRole' }],
  ['accountNo', '账号', 'Account no.', 'InputWidget', { placeholder: '6222001001000037' }],
];

/**
 * The checks before saving refer to `team` and `user` as text, so both names have to change there
 * too.
 */
const TEAM = innerList('team', '项目成员', 'Team', [
  ['user', '成员', 'Member', 'RbacUserSelectWidget', { must: true }],
  ['duty', '职责', 'Duty'],
]);

/**
 * The second argument is spread last by `grouped`, so it adds to the finished form and could
 * replace its keys. Of the checks before saving, two look at the list of members: that it has an
 * entry, and that no `user` stands in it twice. `checkNumExists` looks beyond the form, into the
 * collection `example_choice`, and takes both account fields, since a number counts together with
 * its kind.
 */
export const choicesSchema = grouped(
  [[['选项', 'Choices'], CHOICES], [['查重', 'Taken values'], RECORDS], ownGroup(TEAM)],
  {
    refData: {
      custBasicInfo: {
        function: 'getDocumentByExampleFormData',
        params: { collectionName: 'customer_basic_info', condition: { custName: '江宁安和医院有限公司' } },
      },
    },
    beforeSave: [
      { function: 'whetherCurrentUser' },
      { function: 'checkListLength', params: { fieldName: 'team', errorMessage: '请至少添加一名项目成员' } },
      { function: 'checkRepeat', params: { listName: 'team', fieldName: 'user' } },
      {
        function: 'checkNumExists',
        params: {
          serviceName: 'archive',
          collectionName: 'example_choice',
          fieldNames: ['accountSort', 'accountNo'],
        },
      },
    ],
  },
);
