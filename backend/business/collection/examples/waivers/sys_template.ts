/** Customers are let off a part of their debt, or it is written off. */
import {
  apart,
  type FieldRow,
  form,
  givenRows,
  list,
  RESET,
  SAVE,
  SEARCH,
  template,
  wide,
} from '@backend/exampleData/templates';

/**
 * Shared by the form and the list, so both carry the same title.
 */
const TITLE = ['减免核销申请', 'Waivers and write-offs'] as const;
const COLLECTION = 'waive_write_off_info';
/**
 * `disabled` locks a field and `editableInList` is switched off as well, because these columns
 * stand in rows that are edited within a form.
 */
const fixed = { disabled: true, editableInList: false, ...apart };
/**
 * For amounts inside the rows; `computed` is its counterpart for fields of the form itself and
 * therefore has no width.
 */
const amount = { ...fixed, precision: 2, width: 150 };
const computed = { disabled: true, precision: 2 };

/**
 * Ticking a loan calls `waiveWriteOffActualAmount`, the same function that a change of `applyType`
 * calls, since the actual amounts depend on both.
 */
const CHOICE: FieldRow = [
  'select',
  '选择',
  'Choose',
  'CheckboxWidget',
  { width: 90, linkCalc: [{ function: 'waiveWriteOffActualAmount' }], ...apart },
];
/**
 * Everything but the tick is locked: the amounts of a loan are worked out and not typed.
 */
const LOANS: FieldRow[] = [
  CHOICE,
  ['contractCode', '合同编号', 'Contract no.', 'InputWidget', { ...fixed, isDefaultSearchLabel: true, width: 140 }],
  ['loanNum', '借据编号', 'Loan no.', 'InputWidget', { ...fixed, width: 130 }],
  ['openAmount', '未收金额', 'Open', 'InputNumberWidget', amount],
  ['actualWaiveAmt', '实际减免金额', 'Waived', 'InputNumberWidget', amount],
  ['actualWriteOffAmt', '实际冲销金额', 'Written off', 'InputNumberWidget', amount],
];
/**
 * Has its own tick box instead of `CHOICE`, because choosing a guarantor does not set off the
 * calculation of amounts.
 */
const GUARANTEES: FieldRow[] = [
  ['select', '选择', 'Choose', 'CheckboxWidget', { width: 90, ...apart }],
  ['guarantorName', '担保人', 'Guarantor', 'InputWidget', { ...fixed, width: 260 }],
];
/**
 * `types` is the source text of a list, not a list: "['2']" becomes
 * "['2'].includes(rootFormData.applyType)", which is evaluated later against the form. The field
 * can be typed into only while `isEditEstimate` is set, and never takes less than 0.
 */
const estimate = (types: string) => ({
  precision: 2,
  rules: [{ min: 0 }],
  disabled: '$:!context.refData.isEditEstimate',
  showExpression: `${types}.includes(rootFormData.applyType)`,
});

/**
 * Choosing a customer sets off the rest: only released customers are offered, the id and name are
 * copied into the application by `mapValues`, and `debtsToWaive` is called. The kind then decides
 * which estimate is visible: '0' and '1' show the waiver, '2' the write-off, '3' neither. A new
 * application starts with '0' in both states; `entryStatus` is locked, while `applyStatus` can be
 * set by hand. `backReason` appears once an application has been returned with a reason.
 */
const APPLICATION: FieldRow[] = [
  [
    'custName',
    '客户名称',
    'Customer',
    'SelectSchemaWidget',
    {
      must: true,
      isDefaultSearchLabel: true,
      code: 'custBasicInfo',
      serviceName: 'customer',
      onlyRelease: true,
      disabled: '$:context.auditFormData',
      mapValues: { custId: 'uniqueId', custName: 'content.formData.custName' },
      linkCalc: [{ function: 'debtsToWaive' }],
    },
  ],
  [
    'applyType',
    '申请类型',
    'Kind',
    'SelectParamWidget',
    { must: true, paramCode: 'waiveApplyType', linkCalc: [{ function: 'waiveWriteOffActualAmount' }] },
  ],
  [
    'applyStatus',
    '申请状态',
    'State',
    'SelectParamWidget',
    { must: true, paramCode: 'waiveApplyStatus', defaultValue: '0' },
  ],
  [
    'entryStatus',
    '入账状态',
    'Posting',
    'SelectParamWidget',
    { disabled: true, paramCode: 'waiveEntryStatus', defaultValue: '0' },
  ],
  ['estimateWaiveAmt', '预计减免金额', 'Estimated waiver', 'InputNumberWidget', estimate("['0', '1']")],
  ['estimateWriteOffAmt', '预计冲销金额', 'Estimated write-off', 'InputNumberWidget', estimate("['2']")],
  ['actualWaiveAmt', '实际减免金额', 'Waived', 'InputNumberWidget', computed],
  ['actualWriteOffAmt', '实际冲销金额', 'Written off', 'InputNumberWidget', computed],
  [
    'backReason',
    '退回原因',
    'Returned because',
    'TextAreaWidget',
    { ...wide, disabled: true, showExpression: 'rootFormData.backReason' },
  ],
  givenRows('activationInfo', 'Activation信息', 'Activations', LOANS, { wrapColumns: '$refData.wrapColumns' }),
  givenRows('guaranteeInfo', '担保信息', 'Guarantees', GUARANTEES),
  ['remark', '申请说明', 'Remark', 'TextAreaWidget', wide],
];

/**
 * The field and its list of codes have different names here, as with `applyType` and
 * `waiveApplyType`, so both are passed.
 */
const coded = (name: string, chinese: string, english: string, paramCode: string): FieldRow => [
  name,
  chinese,
  english,
  'SelectParamWidget',
  { paramCode, width: 140, ...apart },
];
/**
 * For the overview list, where nothing is edited; that is why it lacks the locks of `amount`.
 */
const sum = (name: string, chinese: string, english: string): FieldRow => [
  name,
  chinese,
  english,
  'InputNumberWidget',
  { precision: 2, width: 150, ...apart },
];

/**
 * The buttons of the form come in two pairs, each behind a flag of the page's `refData`:
 * `mayDecide` shows returning and posting, `saveBtnShow` shows handing in and saving. The flags
 * are independent here, so whoever opens the page has to set them to suit the user and the state.
 * The second template is the small form that asks for the reason of a return; it reuses `SAVE`
 * with another label and its field has the same name as `backReason` above. The third is the list
 * of all applications, from which a new one is added.
 */
export const examples = [
  template(
    'WaiveAndWriteOffInfo',
    TITLE,
    COLLECTION,
    form(APPLICATION, [
      {
        btnName: '退回',
        enName: 'Return',
        onClick: 'returnApplication',
        showExpression: 'props.refData.mayDecide',
      },
      {
        btnName: '自动入账',
        enName: 'Post',
        type: 'primary',
        onClick: 'autoPosting',
        showExpression: 'props.refData.mayDecide',
      },
      {
        btnName: '申请入账',
        enName: 'Hand in for posting',
        onClick: 'applyForPosting',
        showExpression: 'props.refData.saveBtnShow',
      },
      {
        btnName: '保存',
        enName: 'Save',
        type: 'primary',
        onClick: 'saveHandler',
        showExpression: 'props.refData.saveBtnShow',
      },
    ]),
    'payment',
  ),
  template(
    'WaiveAndWriteBackReason',
    ['退回原因', 'Reason of a return'],
    COLLECTION,
    form(
      [['backReason', '退回原因', 'Why', 'TextAreaWidget', { ...wide, maxLength: 500 }]],
      [{ ...SAVE, btnName: '确定', enName: 'OK' }],
    ),
    'payment',
  ),
  template(
    'WaiveAndWriteOffApply',
    TITLE,
    COLLECTION,
    list(
      [
        ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, width: 240, ...apart }],
        coded('applyType', '申请类型', 'Kind', 'waiveApplyType'),
        coded('applyStatus', '申请状态', 'State', 'waiveApplyStatus'),
        coded('entryStatus', '入账状态', 'Posting', 'waiveEntryStatus'),
        sum('actualWaiveAmt', '实际减免金额', 'Waived'),
        sum('actualWriteOffAmt', '实际冲销金额', 'Written off'),
      ],
      {
        search: ['custName', 'applyType', 'entryStatus'],
        searchButtons: [SEARCH, RESET],
        buttons: [{ btnName: '新增', enName: 'Add', type: 'primary', onClick: 'addApplication' }],
      },
    ),
    'payment',
  ),
];
