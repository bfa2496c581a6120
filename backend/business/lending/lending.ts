/**
 * Loans on contracts in force. One begins with what its contract has left, and takes that from then on, so that two
 * applications never get the same money. A good end pays it out; any other leaves nothing behind.
 */
import { LEASE } from '@backend/business/contracts/drawdownContracts';
import { demandNet, stillDue } from '@backend/business/factoring/paymentRequests';
import { noteUse } from '@backend/business/factoring/usedAmounts';
import { activate, demandRoom, type Held, leftOn, nextLoanNumber } from '@backend/business/loans/activations';
import { told } from '@backend/business/projects/projectLife';
import { allLoansOf } from '@backend/business/receipts/contractDebts';
import { dayOfPayment, type Payee, recordPayment } from '@backend/business/receipts/payments';
import { faultOfTerms, LOANS, SCHEDULES, scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { mayChangeCustomer } from '@backend/server/customerRights';
import { englishNameOf } from '@backend/server/customers';
import { apart, text } from '@backend/server/texts';
import { need, releasedOf, remove, save, withFields } from '@backend/store/versions';
import type { Demanded, Opened, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { isEqual, pick } from 'lodash-es';
import { heldBack } from '@/business/factoring/paymentCharges';
import dayjs from '@/core/dayjs';
import { compareAmounts, isPayable, readAmount, subtractAmounts, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';

const ACCOUNTS = 'contract_account_info';
const TAXES = 'contract_tax_info';
const CONTRACTS = 'contract_main_info';
const PROJECTS = ['project_basic_info', 'projectFacting_basic_info'];

const IN_FORCE = '1';
const CLOSED = '1';

const NO_CONTRACT = text(['请选择已生效且有余额的合同', 'Please choose a contract in force that has money left']);
const ENDED = text([
  '该合同已结清或作废，不能放款',
  'This contract has ended or is void: nothing can be paid out on it',
]);
const NO_LOAN = text(['没有找到放款申请', 'The loan application was not found']);
const NO_PAYEE = text(['收款人信息未维护！', 'Please enter who is paid!']);
/** What funds the deal is paid back on agreed days. */
const BY_PLAN = '02';
const NO_FUNDING = text(['融资还款明细丢失了', 'The repayments of the funding are missing']);
const WRONG_AMOUNT = text(['金额应大于0且精确到分', 'Amounts have to be more than 0, in yuan and cents']);
const WRONG_PAYEES = text([
  '收款金额之和不等于实际放款金额！',
  'What the payees get doesn’t add up to the amount that is paid out!',
]);
const WRONG_ACCOUNTS = text([
  '本次支付金额之和不等于实际投放金额！',
  'The payments don’t add up to the amount that is paid out!',
]);

type Fields = Record<string, unknown>;

export interface Kind {
  /** The form of its applications. */
  form: string;
  takes(contract: Fields): boolean;
}

/** Factoring contracts that plan their payments have these requested one by one. */
const isPlanned = ({ grantPlan }: Fields): boolean => listIn(grantPlan).length > 0;

export const ON_LEASE: Kind = { form: 'lendApplication', takes: ({ businessType }) => businessType === LEASE };
export const ON_FACTORING: Kind = {
  form: 'lendApplicationFactor',
  takes: (contract) => contract.businessType !== LEASE && !isPlanned(contract),
};

const isOpen = ({ content: { formData } }: Stored): boolean =>
  formData.state === IN_FORCE && formData.isClosed !== CLOSED;

/** The contracts on which the user can apply for a loan. */
function contractsToLendOn({ store, user }: Pick<ProcessStart, 'store' | 'user'>, { takes }: Kind): Stored[] {
  return store.all(releasedOf(CONTRACTS)).filter((contract) => {
    const { formData } = contract.content;
    return (
      isOpen(contract) &&
      takes(formData) &&
      leftOn(store, contract) > 0 &&
      mayChangeCustomer(String(formData.custId), user, store)
    );
  });
}

const projectOf = (store: Store, id: unknown): Stored | undefined =>
  PROJECTS.flatMap((name) => store.find(releasedOf(name), String(id ?? '')) ?? [])[0];

/** The same as start pages list them. */
export const rowsToLendOn = (sees: Pick<ProcessStart, 'store' | 'user'>, kind: Kind) =>
  contractsToLendOn(sees, kind).map((contract) => {
    const { id, content } = contract;
    const { custId, custName, ContractCode, principal, projectUniqueId } = content.formData;
    const { projectName } = projectOf(sees.store, projectUniqueId)?.content.formData ?? {};
    const left = leftOn(sees.store, contract);
    return { id, uniqueId: id, custId, custName, ContractCode, principal, projectName, left };
  });

/** Whose it is, and how much it can be for, follows from the contract, whatever the start page says. */
function begin(start: ProcessStart, kind: Kind): Fields {
  const { store, user, context, now } = start;
  const contract = contractsToLendOn(start, kind).find(({ id }) => id === context.contractUniqueId);
  if (!contract) throw new EngineFailure(NO_CONTRACT);
  const { formData } = contract.content;
  const project = projectOf(store, formData.projectUniqueId);
  const loanAmount = leftOn(store, contract);
  const own = pick(formData, ['custId', 'custName', 'custCode', 'projectUniqueId', 'primaryMG']);
  const fields = {
    ...own,
    custEnName: englishNameOf(store, formData.custId),
    preRentPeriod: formData.preRentPeriod ?? 0,
    ...{ loanNum: nextLoanNumber(store), contractId: contract.id, contractCode: formData.ContractCode },
    ...{ loanAmount, estimateLoanDate: dayjs(now).format('YYYY-MM-DD') },
    payeeInfo: [payeeOf(store, formData)],
    ...agreedOnce(store, contract),
  };
  const content = { formData: { ...fields, ...paidOutOf(fields) } };
  const loan = save(store, LOANS, { schemaUniqueCode: kind.form, content }, user.id);
  return {
    ...(project && told(project)),
    ...{ custId: formData.custId, custName: formData.custName },
    ...{ contractId: contract.id, contractUniqueId: contract.id, lendId: loan.id, lendCommitId: loan.commitId },
  };
}

export function beginOnLease(start: ProcessStart): ContextFacts {
  return begin(start, ON_LEASE);
}

export function beginOnFactoring(start: ProcessStart): ContextFacts {
  return begin(start, ON_FACTORING);
}

/** What was agreed on once falls due with the first loan, and what that leaves out, or gives back, with the next one. */
function agreedOnce(store: Store, contract: Stored, loan?: Stored): Fields {
  const others = allLoansOf(store, contract.id).filter(({ id }) => id !== loan?.id);
  const { chargeList, marginList } = loan?.content.formData ?? {};
  const payer = contract.content.formData.custId;
  const isShared = () => false;
  return {
    chargeList: stillDue(contract, others, chargeList, 'chargeList', isShared),
    marginList: stillDue(contract, others, marginList, 'marginList', isShared).map((row) => ({ payer, ...row })),
  };
}

/** Whoever sells the leased things or the receivables; the customer where nobody else does. */
function payeeOf(store: Store, contract: Fields): Fields {
  const { supplierId, supplierName, sellerId, sellerName } = contract;
  const [custId, custName] = [
    [supplierId, supplierName],
    [sellerId, sellerName],
    [contract.custId, contract.custName],
  ].find(([id]) => !isEmptyValue(id)) as [unknown, unknown];
  const account = store.all('customer_account_info').find(({ content }) => content.formData.customerId === custId);
  const where = pick(account?.content.formData, ['bankAccountName', 'openingBank', 'bankAccountNo']);
  return { custId, custName, ...where };
}

/** The loan that was applied for, with what is due with it by now: others on its contract may have been given up. */
function loanIn(store: Store, context: ContextFacts): Stored {
  const loan = store.find(LOANS, String(context.lendId ?? ''));
  const contract = store.find(releasedOf(CONTRACTS), String(context.contractUniqueId ?? ''));
  if (!contract || loan?.content.formData.contractId !== contract.id) throw new EngineFailure(NO_LOAN);
  return withFields(loan, agreedOnce(store, contract, loan));
}

const accountsOf = (store: Store, { id }: Stored): readonly Fields[] =>
  listIn<Fields>(
    store.all(ACCOUNTS).findLast(({ content }) => content.formData.lendId === id)?.content.formData.lendAccount,
  );

/** Where the money goes: to the accounts that were entered for the loan, or else to its payees. */
function payeesOf(store: Store, loan: Stored): Payee[] {
  const accounts = accountsOf(store, loan);
  if (!accounts.length) {
    return listIn<Fields>(loan.content.formData.payeeInfo).map((payee) => ({
      accountName: payee.bankAccountName ?? payee.custName,
      ...pick(payee, ['openingBank', 'bankAccountNo']),
      amount: amountOf(payee.chargeAmount),
    }));
  }
  return accounts.map(({ accountName, openingBank, bankAccountNo, amountPayment }) => ({
    ...{ accountName, openingBank, bankAccountNo },
    amount: amountOf(amountPayment),
  }));
}

const amountOf = (value: unknown): number => readAmount((value as string) || 0);

/** All amounts of a loan fit each other, and its contract. */
function demandRight(store: Store, loan: Stored): void {
  const { contractId, loanAmount, actualAmount, payeeInfo, chargeList, marginList } = loan.content.formData;
  const amounts = [
    ...payeesOf(store, loan).map(({ amount }) => amount),
    ...listIn<Fields>(chargeList).map(({ chargeAmount }) => chargeAmount),
    ...listIn<Fields>(marginList).map(({ marginCollectAmount }) => marginCollectAmount),
  ];
  if (!isPayable(loanAmount) || amounts.some((amount) => amount && !isPayable(amount))) {
    throw new EngineFailure(WRONG_AMOUNT);
  }
  // It may have ended since.
  const contract = demandRoom(store, String(contractId), amountOf(loanAmount), loan.id);
  if (!isOpen(contract)) throw new EngineFailure(ENDED);
  const { businessType, financeRepayMethod } = contract.content.formData;
  const { financialRepayMent } = loan.content.formData;
  const isLost = Array.isArray(financialRepayMent) && !financialRepayMent.length;
  if (isLost && businessType === LEASE && financeRepayMethod === BY_PLAN) throw new EngineFailure(NO_FUNDING);
  if (!listIn(payeeInfo).length) throw new EngineFailure(NO_PAYEE);
  demandNet(actualAmount, netOf(loan.content.formData));
  if (compareAmounts(sumOf(payeesOf(store, loan), 'amount'), amountOf(actualAmount)) !== 0) {
    throw new EngineFailure(accountsOf(store, loan).length ? WRONG_ACCOUNTS : WRONG_PAYEES);
  }
}

const netOf = ({ loanAmount, chargeList, marginList }: Fields): number =>
  subtractAmounts(amountOf(loanAmount), heldBack(chargeList, marginList));

/** What leaves the firm after what is held back; a single payee gets all of it. */
function paidOutOf(loan: Fields): Fields {
  const actualAmount = netOf(loan);
  const [payee, ...others] = listIn<Fields>(loan.payeeInfo);
  return {
    actualAmount,
    ...(payee && !others.length && { payeeInfo: [{ ...payee, chargeAmount: actualAmount }] }),
  };
}

/** Whoever applies reads what is due with the loan by now, and what that leaves to be paid out. */
export function renewLoan({ store, context, user }: Opened): void {
  const loan = loanIn(store, context);
  const renewed = withFields(loan, paidOutOf(loan.content.formData));
  const before = store.find(LOANS, loan.id)?.content.formData;
  if (!isEqual(renewed.content.formData, before)) save(store, LOANS, renewed, user.id);
}

export function demandLoan({ store, context, now }: Demanded): void {
  const loan = loanIn(store, context);
  demandRight(store, loan);
  // Where its day has passed, the money leaves today, and what was agreed on may lie before that.
  const actualLoanDate = dayOfPayment(loan.content.formData.estimateLoanDate, now);
  const [fault, english] = apart(faultOfTerms(store, LOANS, withFields(loan, { actualLoanDate })) ?? '');
  if (!fault) return;
  throw new Unfit([
    `${actualLoanDate}放款无法生成租金表：${fault}`,
    `No schedule can be made for a payout on ${actualLoanDate}: ${english}`,
  ]);
}

export function handInLoan({ store, context, user }: Sent): void {
  save(store, LOANS, loanIn(store, context), user.id);
}

export function settleLoan({ outcome, context, store, record, now }: ProcessEnd): void {
  if (outcome !== 'approved') {
    discard(store, String(context.lendId ?? ''));
    return;
  }
  const by = record.createdUserId;
  const loan = loanIn(store, context);
  const { formData } = loan.content;
  const date = dayOfPayment(formData.estimateLoanDate, now);
  const of = pick(formData, ['custId', 'custName', 'custCode', 'projectUniqueId']);
  const more = { ...of, loanId: loan.id, contractUniqueId: formData.contractId };
  const payment = recordPayment(store, { kind: 0, flowId: record.id, date, payees: payeesOf(store, loan), more }, by);
  const amount = amountOf(formData.loanAmount);
  activate(
    store,
    {
      applied: loan,
      contractId: String(formData.contractId),
      amount,
      date,
      payees: listIn<Fields>(formData.payeeInfo),
      charges: listIn<Held>(formData.chargeList),
      deposits: listIn<Held>(formData.marginList),
      requestId: payment.id,
      more: { actualAmount: formData.actualAmount },
    },
    by,
  );
  const contract = need(store.find(releasedOf(CONTRACTS), String(formData.contractId)));
  if (contract.content.formData.businessType === LEASE) return;
  // Later drawdowns on the agreement bear only what is left of its fee.
  noteUse(store, { contract, loanId: loan.id, amount, charges: listIn(formData.chargeList) }, by);
}

function discard(store: Store, id: string): void {
  const loan = store.find(LOANS, id);
  if (!loan || store.find(releasedOf(LOANS), id)) return;
  const schedule = scheduleDocumentOf(store, id);
  if (schedule) remove(store, SCHEDULES, [schedule.id]);
  for (const papers of [ACCOUNTS, TAXES]) {
    const own = store.all(papers).filter(({ content }) => content.formData.lendId === id);
    remove(
      store,
      papers,
      own.map((one) => one.id),
    );
  }
  remove(store, LOANS, [id]);
}
