/** The money that went out: to suppliers and sellers for each loan, and what else was paid. */
import { companyOf, nameOf } from '../../story/customers';
import { contracts, find, loans } from '../../story/deals';
import { day, released } from '../../story/records';

const SUCCEEDED = '0';

interface Payment {
  id: string;
  /** "0" pays out a loan, "4" is another payment. */
  paymentType: '0' | '4';
  payee: string;
  amount: number;
  /**
   * A day as a number, which day() turns into the payment date. The record is released two days
   * earlier, so -405 is released on -407.
   */
  on: number;
  by: string;
  /** The bank refused it at first. */
  hasFailed?: boolean;
  /**
   * Spread over the common form fields, so a key of the same name would replace theirs; only
   * _isValidate comes after it.
   */
  more?: Record<string, unknown>;
}

/**
 * One payout for each loan, to the seller of its contract and on the day the loan is paid out. The
 * ending of the id is kept: loan3b gives payout3b.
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
      projectUniqueId: contract.project,
      custId: contract.customer,
      custName: nameOf(contract.customer),
    },
  };
});

/**
 * Its id needs the 'payout' prefix too, because the instruction's id is cut from it: payout1b
 * gives instruction1b.
 */
const valuation: Payment = {
  id: 'payout1b',
  paymentType: '4',
  payee: '江苏中信达房地产评估有限公司',
  amount: 8000,
  on: -405,
  by: 'zhangwei',
  more: { projectUniqueId: 'project1', remark: '抵押办公楼评估费' },
};

/**
 * The number comes from the position in the list, PY0001 for the first, so a loan put in between
 * shifts those that follow. The valuation stands last and leaves the loans' numbers alone.
 */
export const examples = [...payments, valuation].map((payment, at) => {
  const { id, paymentType, payee, amount, on, by, hasFailed, more } = payment;
  const instruction = {
    uniqueId: `instruction${id.slice('payout'.length)}`,
    payeeEn: payee,
    bankAccountName: payee,
    payeeAmount: amount,
    workFlowResult: SUCCEEDED,
    isFail: hasFailed ? '1' : '0',
  };
  const formData = {
    workFlowNO: `PY${String(at + 1).padStart(4, '0')}`,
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
