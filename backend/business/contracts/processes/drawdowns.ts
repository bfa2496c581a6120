/** What customers, or those who look after them, apply for on a limit in force. */
import { dueBy } from '@backend/business/schedules/storedSchedules';
import { type Title, text } from '@backend/server/texts';
import {
  approval,
  opinion,
  sendBack,
  shown,
  submit,
  type UnitOfStation,
  unitOf,
  veto,
} from '@backend/workflow/definition';
import { SOLD, SOLD_ONCE } from '@/business/factoring/receivables';
import { PAPERS } from '@/business/factoring/vouchers';
import { ACCESSORY } from '../accessoryContracts';
import { codeDrawdown, handInSigned } from '../drawdownContracts';
import {
  beginDrawdown,
  demandDrawn,
  handInDrawdown,
  hasContract,
  isAccepted,
  LEASE,
  renewSellers,
  settleDrawdown,
} from '../drawdowns';
import { beginPayment, CONDITIONS, handInPayment, PAYMENT_CONDITIONS } from '../riskConditions';

/**
 * The arrow function is needed: isFactoring is a const declared further down, and naming it here
 * directly would throw while the module loads. Wrapped, it is read only when the condition is
 * evaluated.
 */
const conditions = unitOf(['riskConditions', ['风险条件', 'Risk conditions'], 'factoring/RiskConditions'], {
  when: (context) => isFactoring(context),
});
/**
 * Whatever is not a lease counts as factoring, a context without a businessType included.
 */
const isFactoring = ({ businessType }: Record<string, unknown>) => businessType !== LEASE;
/** A master agreement is drawn up while none is in force. */
const master = step('masterAgreement', ['主协议', 'Master agreement'], 'contracts/MasterAgreement', {
  // This replaces the default condition of step: the id alone decides, not the kind of business.
  // An id that is null, undefined or empty hides the unit.
  when: ({ masterContractId }) => Boolean(masterContractId),
});
/**
 * The page of this unit is also a key in the papers below, where it says which forms are written
 * there. Taking it from the unit keeps the two in agreement.
 */
const contracts = step('contracts', ['合同清单', 'Contracts'], 'contracts/DrawdownList');
const single = step('singleAgreement', ['单个保理协议', 'Single agreement'], 'contracts/SingleAgreement');
/**
 * The condition in holds travels with the unit when a later station copies it by spreading, as the
 * signing station does to make it optional.
 */
const acceptance = step('acceptance', ['受理', 'Acceptance'], 'factoring/Acceptance', { holds: isAccepted });
/**
 * On this page the list takes the form contractSign, while the contracts in it have no forms to
 * write.
 */
const signing = step('signing', ['合同签署', 'Signing'], 'contracts/DrawdownSigning');

/**
 * As a function declaration this can be called above its own place, but it reads isFactoring at
 * once, so calls have to stand below that const. What is given in more is spread last and
 * therefore overrides the default when.
 */
function step(id: string, name: Title, page: string, more?: Partial<UnitOfStation>): UnitOfStation {
  return { id, name: text(name), page, when: isFactoring, ...more };
}

/**
 * It bears the same id as the unit of the first station but has another page: the request is
 * entered on factoring/Application and read on this one in the stations after it. It is not
 * required, so it need not be filled in there.
 */
const application = unitOf(['factorApplication', ['用款申请', 'Drawdown request'], 'factoring/ApplicationShown'], {
  required: false,
});

/**
 * The payment process builds its own unit from the id, name and page of this one, so a change here
 * reaches both.
 */
const proof = unitOf(['paymentConditions', ['付款条件落实', 'Conditions of a payment'], 'factoring/PaymentConditions']);
/** What was sold with the contract. */
const sold = unitOf(['receivableInvoices', ['应收账款', 'Receivables'], 'receipts/ReceivableInvoices'], {
  required: false,
});

/** The process and the step in which a proof was saved last. */
const STEP = ['procInstId', 'workItemId'];

/**
 * Three forms share the one page of the conditions, and a record found by riskConditionId may be
 * written in any of them.
 */
const CONDITION_FORMS = ['RiskCondition', 'RiskConditionOther', 'RiskConditionMoreRetsn'];

/** Each kind of factoring has its own application. The receivables and their papers stand in other forms beside it. */
const APPLIED_FOR = {
  forms: ['factorApplication1', 'revolvingFactorApply', 'factorApplicationThird3'],
  besides: [
    ...[SOLD, SOLD_ONCE, PAPERS, 'applicationAmount', 'accountsReceivableTransfer', 'amountAcailable'],
    ...['discountLabelId', 'discountLabelCode', 'PricingLabel', 'pricedBy', 'firstSubmitDate'],
  ],
};

/**
 * The field accountsReceivableTransfer is allowed beside the application as well, so both stations
 * can write it.
 */
const ACCEPTED = { forms: ['factorAcceptance'], besides: ['accountsReceivableTransfer'] };

/**
 * The drawdown passes through its handlers in order: handInDrawdown when the request is sent,
 * codeDrawdown after acceptance, handInSigned after the signing, and settleDrawdown at the end.
 * The step numbers are given by hand and are not positions in the array: 4 follows 2. Each entry
 * in papers ties a key of the context to a collection, and its pages name the forms written there.
 */
export const definitions = [
  approval({
    key: 'drawdown',
    name: ['用款审批流程', 'Drawdown'],
    subject: {
      key: 'factorUniqueId',
      collection: 'contract_main_info',
      form: 'factorApplication1',
      pages: { [single.page]: 'singleFactorProtocol', [acceptance.page]: ACCEPTED },
      amount: 'applicationAmount',
    },
    papers: [
      {
        key: 'contractListUniqueId',
        collection: 'contract_accessory_list',
        pages: { [contracts.page]: 'contractList', [signing.page]: 'contractSign' },
        parts: {
          contract_accessory_info: {
            field: 'contractListUniqueId',
            pages: { [contracts.page]: ACCESSORY, [signing.page]: { forms: [] } },
          },
        },
      },
      {
        key: 'masterContractId',
        collection: 'contract_factor_main_info',
        pages: { [master.page]: 'contractFactorMain' },
      },
      {
        key: 'orderModificationId',
        collection: 'factor_order_modification',
        pages: { 'factoring/Application': 'orderModfifyList2' },
      },
      {
        key: 'riskConditionId',
        collection: CONDITIONS,
        pages: { [conditions.page]: { forms: CONDITION_FORMS } },
      },
    ],
    unit: ['factorApplication', ['用款申请', 'Drawdown request'], 'factoring/Application', APPLIED_FOR, hasContract],
    steps: [
      [
        1,
        ['用款申请', 'Drawdown request'],
        ['custAccount', 'Sales'],
        { onOpened: renewSellers, onSent: handInDrawdown },
      ],
      [
        2,
        ['运营受理', 'Acceptance'],
        ['OP'],
        { units: [application, acceptance, master, contracts, single, conditions, opinion()], onSent: codeDrawdown },
      ],
      [
        4,
        ['合同复核', 'Check of the contracts'],
        ['OPTL'],
        { units: [application, ...[acceptance, master, contracts, single, conditions].map(shown), opinion()] },
      ],
      [
        5,
        ['合同签署', 'Signing'],
        ['OP'],
        {
          units: [application, { ...acceptance, required: false }, signing, opinion()],
          operations: [submit(), sendBack(), veto()],
          onSent: handInSigned,
        },
      ],
      [
        6,
        ['放款审批', 'Payout approval'],
        ['OPTL'],
        { units: [application, ...[acceptance, signing, conditions].map(shown), opinion()] },
      ],
    ],
    // The steps show the report and the prices of this limit; which of them there are goes by the business.
    keeps: {
      ...{ businessType: null, custUniqueId: null, sales: null, OP: null },
      ...{ LimitUniqueId: null, riskConditionId: null, creditUniqueId: null },
      ...{ masterContractId: null, contractListUniqueId: null },
    },
    // What is due is looked up by factorUniqueId, the key of the subject itself.
    restsOn: (store, { factorUniqueId }) => dueBy(store, factorUniqueId),
    demands: demandDrawn,
    onStart: beginDrawdown,
    onEnd: settleDrawdown,
  }),
  approval({
    key: 'paymentTermsFulfilled',
    name: ['付款条件落实流程', 'Conditions of a payment'],
    subject: {
      key: 'uniqueId',
      collection: PAYMENT_CONDITIONS,
      immaterial: [...STEP],
    },
    unit: [proof.id, proof.name, proof.page, { forms: ['RiskConditionPayment'], besides: STEP }],
    steps: [
      [1, ['落实条件', 'Proof'], ['OP'], { units: [proof, sold], onSent: handInPayment }],
      [2, ['运营复核', 'Check by operations'], ['OPTL'], { units: [shown(proof), sold, opinion()] }],
    ],
    keeps: { uniqueId: null, factorUniqueId: null, grantCount: null },
    onStart: beginPayment,
  }),
];
