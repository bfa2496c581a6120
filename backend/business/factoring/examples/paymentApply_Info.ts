/** The money that went out: to suppliers and sellers for each loan, and what else was paid. */
import { accountOf } from '@backend/business/customers/examples/customer_account_info';
import { vendorOf } from '@backend/business/customers/examples/registers/customer_finance_Info';
import { companyOf, englishOf, nameOf } from '@backend/story/customers';
import { type Contract, contracts, feeOf, find, type Loan, loans } from '@backend/story/deals';
import { day, released, written } from '@backend/story/records';
import { pick } from 'lodash-es';
import { POSTING } from '@/business/factoring/paymentRequests';
import { subtractAmounts, sumOf } from '@/core/money';
import { invoiceOf } from './payments/contract_invoice_info';

/**
 * Result set on the instruction of every payment already made, including the one marked as failed
 * at first.
 */
const SUCCEEDED = '0';

/**
 * What loans and other payments have in common before they become records.
 */
interface Payment {
  /**
   * Has to begin with 'payout', as the instruction's id is made from what follows it.
   */
  id: string;
  /** "0" pays out a loan, "4" is another payment. */
  paymentType: '0' | '4';
  payee: string;
  amount: number;
  /**
   * A day offset, not a date; day() converts it, and the record itself is dated two days earlier.
   */
  on: number;
  by: string;
  /** The bank refused it at first. */
  hasFailed?: boolean;
  /**
   * Spread over the common fields later, so a value given here wins.
   */
  more?: Record<string, unknown>;
}

/** Which payment of a factoring contract it was, and what the contract had left after it. */
function plannedFields(loan: Loan, { id, code, master, amount, project }: Contract) {
  // Contracts without a master have no numbered payments, so only their project is recorded.
  if (!master) return { projectUniqueId: project };
  const paid = loans.filter(({ contract }) => contract === id);
  // Finds the loan by identity, so it must be the very object held in loans. The position gives
  // both the payment's number and what is left: with 1000 agreed and payments of 400 and 350, the
  // second has grantCount '2' and leaves 250. This relies on loans being listed in order of
  // payment.
  const at = paid.indexOf(loan);
  return {
    projectUniqueId: project,
    singleFactorProtocolCode: code,
    grantCount: String(at + 1),
    NowAmount1: loan.principal,
    chargeList: [{ chargeType: '1', chargeAmount: feeOf(loan), ifDeduct: '0' }],
    residuePaymentAmount: subtractAmounts(amount, sumOf(paid.slice(0, at + 1), 'principal')),
  };
}

/**
 * One payment for each loan, under a matching id: loan3b becomes payout3b, the only one that
 * failed at first.
 */
const payments: Payment[] = loans.map((loan) => {
  const contract = find(contracts, loan.contract);
  return {
    id: loan.id.replace('loan', 'payout'),
    paymentType: '0',
    payee: nameOf(contract.seller),
    amount: loan.principal,
    on: loan.paidOut,
    by: companyOf(contract.customer).manager,
    hasFailed: loan.id === 'loan3b',
    more: {
      loanId: loan.id,
      contractUniqueId: contract.id,
      custId: contract.customer,
      custName: nameOf(contract.customer),
      custEnName: englishOf(contract.customer),
      ...plannedFields(loan, contract),
    },
  };
});

/**
 * A cost paid for a project without any loan, so it carries no loan or contract fields.
 */
const valuation: Payment = {
  id: 'payout1b',
  paymentType: '4',
  payee: '江苏金信房地产评估有限公司',
  amount: 8000,
  on: -405,
  by: 'zhangwei',
  more: { projectUniqueId: 'project1', remark: '抵押办公楼评估费' },
};

/**
 * Turns a position counted from 0 into a number counted from 1: 0 gives PY0001 and 11 gives
 * PY0012.
 */
const numberAt = (at: number) => `PY${String(at + 1).padStart(4, '0')}`;

/**
 * Numbers run on through the loans to the valuation, so reordering the list renumbers the
 * payments.
 */
const made = [...payments, valuation].map((payment, at) => {
  const { id, paymentType, payee, amount, on, by, hasFailed, more } = payment;
  // Takes over the ending of the payment's id, so payout1b gets instruction1b.
  const instruction = {
    uniqueId: `instruction${id.slice('payout'.length)}`,
    payeeEn: payee,
    bankAccountName: payee,
    payeeAmount: amount,
    workFlowResult: SUCCEEDED,
    isFail: hasFailed ? '1' : '0',
  };
  // The zero left over is only a default: more comes after it and brings the real remainder for
  // factoring payments. _isValidate follows more, so nothing there can change it.
  const formData = {
    workFlowNO: numberAt(at),
    paymentType,
    paymentDate: day(on),
    payee,
    amount,
    deductActualAmountPaid: amount,
    residuePaymentAmount: 0,
    balanceAmount: 0,
    bankInstructionsList: [instruction],
    ...more,
    _isValidate: true,
  };
  const schemaUniqueCode = paymentType === '0' ? 'paymentApply' : 'OtherPaymentRequest';
  return released(id, formData, { by, on: on - 2, schemaUniqueCode });
});

/** The payment of deal 3 that is being requested, as its process has begun it. */
const contract3 = find(contracts, 'contract3');
/**
 * Zeros stand in if the contract has no later payment planned.
 */
const { amount = 0, on = 0 } = contract3.later ?? {};
/**
 * Payments already made on this contract; their count gives the next one its number.
 */
const paid = loans.filter(({ contract }) => contract === contract3.id);
const seller = companyOf(contract3.seller);
/**
 * The amount appears as planned, as left in the contract and as paid, so this payment uses up the
 * contract and leaves 0. The payee and both posting lines carry it too, and must change with it.
 * made.length is the first position not yet taken, so the number follows the last one made.
 */
const next = {
  custId: contract3.customer,
  custName: nameOf(contract3.customer),
  custEnName: englishOf(contract3.customer),
  contractUniqueId: contract3.id,
  singleFactorProtocolCode: contract3.code,
  grantCount: String(paid.length + 1),
  grantId: `grant3no${paid.length + 1}`,
  planPaymentDate: day(on),
  planPaymentAmount: amount,
  paymentType: '0',
  workFlowNO: numberAt(made.length),
  paymentDate: day(on),
  NowAmount1: amount,
  deductActualAmountPaid: amount,
  contractLeft: amount,
  residuePaymentAmount: 0,
  transferPaymentSum: contract3.amount,
  invoiceInfo: paid.map(({ id, principal }) => ({ id: invoiceOf(id), invoicedFactorAmount: principal })),
  chargeList: [{ id: 'contract3fee', chargeType: '1', chargeAmount: feeOf({ principal: amount }), ifDeduct: '0' }],
  marginList: [],
  bankInstructionsList: [
    {
      id: 'instruction3c',
      uniqueId: 'instruction3c',
      payeeId: seller.id,
      payee: seller.name,
      payeeEn: seller.name,
      ...pick(accountOf(seller), 'bankAccountName', 'openingBank', 'bankAccountNo'),
      payeeAmount: amount,
    },
  ],
  postInstructionList: [
    { id: 1, payeeCode: seller.id, PK: POSTING.PK1, accountNO: POSTING.accountNO1, rmbValue: amount, isShow: 'true' },
    { id: 2, payeeCode: seller.id, PK: POSTING.PK2, accountNO: vendorOf(seller), rmbValue: amount, isShow: 'false' },
  ],
};

/**
 * The payments made are released, while this one is only written because its process still runs.
 * Its id must stay the payoutId of the case process3c.
 */
export const examples = [
  ...made,
  written('payout3c', next, { by: 'huangbo', on: -1, schemaUniqueCode: 'paymentApply' }),
];
