/** What has to be fulfilled before a factoring contract is paid out, and the proof of it. */
import {
  at,
  type FieldRow,
  fields,
  form,
  innerList,
  list,
  RESET,
  SAVE,
  SEARCH,
  START,
  template,
  titledLists,
  together,
  wide,
  YES_OR_NO,
} from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import { conditionsOf, MOST_PAYMENTS } from '@/business/factoring/riskConditions';

/**
 * Shared by all templates of this file, so that they are filed under one service and category.
 */
const contract = { serviceName: 'contract', category: 'payment' };
/** Only there to be read. */
const SHOWN = { readonly: 'true' };
/** What was asked for when the limit was granted stays as it is. */
const added = { disabled: "$:context.formData.isCreditReport == '1'" };

/**
 * The rows of one condition. With isCreditReport at '1' the other rows are locked through `added`.
 * That flag is disabled and starts at '0', so a condition added by hand stays open to changes.
 * `deadline` holds a key of riskConditionDeadline, not its text.
 */
const CONDITION: FieldRow[] = [
  ['conditions', '条件', 'Condition', 'TextAreaWidget', { must: true, ...wide, ...added, width: 320 }],
  ['purpose', '目的', 'Purpose', 'InputWidget', { ...added, width: 160 }],
  [
    'deadline',
    '落实期限',
    'To be met',
    'SelectParamWidget',
    { must: true, paramCode: 'riskConditionDeadline', ...added, width: 140 },
  ],
  ['responsible', '责任人', 'Responsible', 'InputWidget', { ...added, width: 120 }],
  [
    'isCreditReport',
    '授信时要求',
    'Asked for by the limit',
    'RadioWidget',
    { defaultValue: '0', disabled: true },
    YES_OR_NO,
  ],
  ['select', '是否适用', 'Applies', 'RadioWidget', { defaultValue: '1', ...added, width: 120 }, YES_OR_NO],
];

/** The rest stands in the form of a row. */
const COLUMNS = { displayColumns: { conditions: {}, deadline: {}, responsible: {}, select: {} } };

const FIRST = ['riskConditionList', '风险条件', 'Risk conditions'] as const;
/**
 * The same key as in FIRST under another title, so the data has one shape whichever of the two
 * forms it was entered in.
 */
const onDelivery = ['riskConditionList', '交付前的风险条件', 'Conditions of the delivery'] as const;

/**
 * The key comes from conditionsOf, which the example records use too, so form and data agree on
 * it. With refData.payments at 2 the lists of payments 1 and 2 are shown and that of 3 is not.
 */
const ofPayment = (payment: number): FieldRow =>
  innerList(
    conditionsOf(payment),
    `第${payment}次放款`,
    `Payment ${payment}`,
    CONDITION,
    { showExpression: `props.refData.payments >= ${payment}` },
    COLUMNS,
  );

/**
 * The last form holds a list for each possible payment from the start, and showExpression in
 * ofPayment decides how many are seen. Array.from counts from 0 and payments from 1, hence `at +
 * 1`.
 */
const FORMS: [code: string, rows: FieldRow[]][] = [
  ['RiskCondition', [innerList(...FIRST, CONDITION, {}, COLUMNS)]],
  ['RiskConditionOther', [innerList(...onDelivery, CONDITION, {}, COLUMNS)]],
  ['RiskConditionMoreRetsn', Array.from({ length: MOST_PAYMENTS }, (_, at) => ofPayment(at + 1))],
];

/**
 * What was asked for is only displayed; `check` and the proof are what is filled in. Files are
 * found by the row's own id together with the mark 'fileUpload', so two rows with the same id
 * would show the same files.
 */
const PROVED: FieldRow[] = [
  ['conditions', '条件', 'Condition', 'DisplayWidget', { colspan: 12, width: 320 }],
  ['deadline', '落实期限', 'To be met', 'SelectParamWidget', { paramCode: 'riskConditionDeadline', width: 140 }, SHOWN],
  ['responsible', '责任人', 'Responsible', 'DisplayWidget', { width: 100 }],
  ['check', '是否落实', 'Fulfilled', 'RadioWidget', { must: true, width: 120 }, YES_OR_NO],
  [
    'fileUpload',
    '证明文件',
    'Proof',
    'FileUploadWidget',
    { fileListProps: { condition: { fileId: '$:context.formData.id', mark: 'fileUpload' } }, width: 230 },
  ],
];
/**
 * The conditions were settled earlier, so whoever proves them can neither add rows nor take them
 * away.
 */
const given = { noAddButton: true, noRemoveButton: true };
/**
 * These keys are the ones the start page hands over or the record holds, such as grantDate and
 * payAmount; the list of payments has other names for both.
 */
const PAYMENT: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['ContractCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['grantCount', '放款次数', 'Payment', 'DisplayWidget'],
  ['grantDate', '计划放款日期', 'Planned for', 'DateWidget', { disabled: true }],
  ['payAmount', '放款金额', 'Amount', 'InputNumberWidget', { precision: 2, disabled: true }],
];
const BASIC: Title = ['基本信息', 'Basic information'];

/**
 * Columns for picking a payment. planPaymentDate is read by the contextMap of the start page, so a
 * new name here has to be given there as well.
 */
const PAYMENTS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['ContractCode', '合同编号', 'Contract no.', 'InputWidget', at('ContractCode', 140)],
  ['grantCount', '放款次数', 'Payment', 'InputWidget', at('grantCount', 100)],
  ['planPaymentDate', '计划放款日期', 'Planned for', 'DateWidget', at('planPaymentDate', 140)],
  ['planPaymentAmount', '放款金额', 'Amount', 'InputNumberWidget', { precision: 2, ...at('planPaymentAmount', 150) }],
];

/**
 * The three FORMS share contract_riskCondition_list, while the proofs go to
 * contract_riskCondition_listPM. In RiskConditionPayment the order of the spreads matters:
 * form([]) gives the base, what together() returns wins over it, and uiSchema comes last so that
 * its two facts stand.
 */
export const examples = [
  ...FORMS.map(([code, rows]) =>
    template(
      code,
      ['风险条件', 'Risk conditions'],
      'contract_riskCondition_list',
      { type: 'object', ...titledLists(...rows), buttons: [SAVE] },
      contract,
    ),
  ),
  template(
    'RiskConditionPayment',
    ['付款条件落实', 'Conditions of a payment'],
    'contract_riskCondition_listPM',
    {
      ...form([]),
      ...together(
        fields(PAYMENT, { group: BASIC }),
        titledLists(
          innerList(...FIRST, PROVED, given),
          innerList('riskConditionLists', '授信报告条件', 'Conditions of the credit report', PROVED, given),
        ),
      ),
      uiSchema: { facts: ['payAmount', 'grantDate'] },
    },
    contract,
  ),
  template(
    'paymentFulfilledCreate',
    ['待落实条件的放款', 'Payments with conditions'],
    'contract_main_info_res',
    list(PAYMENTS, { search: ['custName', 'ContractCode'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  ),
];
