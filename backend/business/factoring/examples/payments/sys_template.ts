/** The request to pay what a factoring contract plans, and the list of payments from which it begins. */
import { exactly } from '@backend/business/credit/examples/parts/moves';
import {
  amount,
  at,
  type FieldRow,
  fields,
  innerList,
  list,
  RESET,
  SAVE,
  SEARCH,
  START,
  template,
  titledLists,
  together,
  YES_OR_NO,
} from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import { computed, given, PAID_TO, whole } from '../parts/payees';

/**
 * Spread into contractLeft, which the form needs in its data but does not show: the calculation of
 * residuePaymentAmount subtracts from it.
 */
const hidden = { showExpression: 'false' };

/**
 * Names the calculation that fills deductActualAmountPaid from the amount and both lists.
 * NowAmount1 and both lists refer to this one object, so a change to any of the three asks for the
 * same result. The server works out that field too, in standingOf, and demandNet refuses a request
 * whose stored charges and deposits no longer lead to the amount stated there.
 */
const net = {
  function: 'netDrawdownAmount',
  params: { loanAmount: 'NowAmount1', marginList: 'marginList', chargeList: 'chargeList' },
  target: 'deductActualAmountPaid',
};
/**
 * Attached to NowAmount1. The fee stands before net because net reads the chargeList that the fee
 * is written to; the other way round, a fee that is held back would be deducted at its old amount.
 * The last entry subtracts: with 1,501,000 left in the contract and 600.5 asked for, 1,500,399.5
 * remains.
 */
const followsAmount = {
  linkCalc: [
    { function: 'drawdownFactoringFee', target: 'chargeList' },
    net,
    {
      function: 'expressionProcessor',
      params: exactly('contractLeft', 'subtract', 'NowAmount1'),
      target: 'residuePaymentAmount',
    },
  ],
};

const REQUEST: Title = ['付款信息', 'Payment request'];
/**
 * Each row gives a field name, both labels, a widget and its options. The names are the keys under
 * which beginRequest and standingOf store their values, so a field renamed only here loses its
 * value. Of the amounts, NowAmount1 is the one to type in, from one cent upwards; the others
 * follow from it or from the contract.
 */
const REQUESTED: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  ['singleFactorProtocolCode', '合同编号', 'Contract no.', 'DisplayWidget'],
  ['grantCount', '放款次数', 'Payment', 'DisplayWidget'],
  ['planPaymentDate', '计划放款日期', 'Planned for', 'DateWidget', { disabled: true }],
  ['planPaymentAmount', '计划放款金额', 'Planned amount', 'InputNumberWidget', computed],
  ['paymentDate', '付款日期', 'Paid on', 'DateWidget', { must: true }],
  [
    'NowAmount1',
    '本次放款金额',
    'This payment',
    'InputNumberWidget',
    { must: true, ...amount, rules: [{ min: 0.01 }], ...followsAmount },
  ],
  ['deductActualAmountPaid', '实际付款金额（内扣后）', 'Paid after deductions', 'InputNumberWidget', computed],
  ['residuePaymentAmount', '剩余可付款金额', 'Left in the contract', 'InputNumberWidget', computed],
  ['reason', '资金用途', 'Purpose', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 1000 }],
  [
    'files',
    '付款资料',
    'Papers',
    'FileUploadWidget',
    { fileListProps: { condition: '$:context.props.refData.files' } },
  ],
  ['contractLeft', '合同未付款金额', 'Unpaid in the contract', 'InputNumberWidget', { ...amount, ...hidden }],
];

/**
 * The one column of both lists that stays editable, with '1' for held back. stillDue takes the
 * answer from the request before that of the contract, so the applicant's choice survives when the
 * lists are worked out again.
 */
const held: FieldRow = ['ifDeduct', '是否内扣', 'Held back', 'RadioWidget', { must: true, width: 120 }, YES_OR_NO];
/**
 * Kind and amount are locked because they come from the contract: demandSeen compares both with
 * what is due and refuses the request if they differ.
 */
const CHARGES: FieldRow[] = [
  [
    'chargeType',
    '费用类型',
    'Kind',
    'SelectParamWidget',
    { paramCode: 'factorChargeType', disabled: true, editableInList: false },
  ],
  ['chargeAmount', '费用金额', 'Charge', 'InputNumberWidget', { ...computed, editableInList: false }],
  held,
];
/**
 * Built like the charges, but the amount is kept in marginCollectAmount. KINDS in
 * paymentRequests.ts holds the same pairs of field names for the server.
 */
const MARGINS: FieldRow[] = [
  [
    'marginType',
    '保证金类型',
    'Kind',
    'SelectParamWidget',
    { paramCode: 'marginType', disabled: true, editableInList: false },
  ],
  ['marginCollectAmount', '保证金金额', 'Deposit', 'InputNumberWidget', { ...computed, editableInList: false }],
  held,
];

const COSTS: Title = ['费用与保证金', 'Charges and deposits'];

/**
 * Both lists recalculate the net amount, since switching ifDeduct on a row changes what is paid
 * out. Deposits are shown only if there is at least one; the fallback to an empty list keeps the
 * expression from failing while marginList is not set.
 */
const PAYMENT_REQUEST = {
  type: 'object' as const,
  ...together(
    fields(REQUESTED, { group: REQUEST }),
    fields(
      [
        innerList('chargeList', '费用', 'Charges', CHARGES, { ...given, linkCalc: [net] }, whole),
        innerList(
          'marginList',
          '保证金',
          'Deposits',
          MARGINS,
          {
            ...given,
            linkCalc: [net],
            showExpression: '(rootFormData.marginList || []).length > 0',
          },
          whole,
        ),
      ],
      { group: COSTS },
    ),
    titledLists(...PAID_TO),
  ),
  buttons: [SAVE],
  uiSchema: { facts: ['deductActualAmountPaid', 'paymentDate'] },
};

/**
 * The first five columns bear the names of fields that plannedRows gives for each planned payment.
 */
const PAYMENTS: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'InputWidget', { isDefaultSearchLabel: true, ...at('custName') }],
  ['ContractCode', '合同编号', 'Contract no.', 'InputWidget', at('ContractCode', 140)],
  ['grantCount', '放款次数', 'Payment', 'InputWidget', at('grantCount', 100)],
  ['planPaymentDate', '计划放款日期', 'Planned for', 'DateWidget', at('planPaymentDate', 140)],
  [
    'planPaymentAmount',
    '计划放款金额',
    'Planned amount',
    'InputNumberWidget',
    { ...amount, ...at('planPaymentAmount', 150) },
  ],
  ['unpaidAmount', '未付款金额', 'Not requested yet', 'InputNumberWidget', { ...amount, ...at('unpaidAmount', 150) }],
  ['approval', '付款审批', 'Approval', 'InputWidget', at('approval', 100)],
  ['conditions', '付款条件已落实', 'Conditions met', 'RadioWidget', at('conditions', 140), YES_OR_NO],
];

const contract = { serviceName: 'contract', category: 'payment' };

/**
 * The code paymentApply and its collection are those with which beginRequest saves a new draft, so
 * they have to change together.
 */
export const examples = [
  template('paymentApply', ['付款申请', 'Payment request'], 'paymentApply_Info', PAYMENT_REQUEST, contract),
  template(
    'factoringPaymentCreate',
    ['待付款的放款', 'Payments to request'],
    'contract_main_info_res',
    list(PAYMENTS, { search: ['custName', 'ContractCode'], searchButtons: [START, SEARCH, RESET] }),
    contract,
  ),
];
