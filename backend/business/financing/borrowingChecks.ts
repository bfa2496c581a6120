/** What must hold for the firm's own contracts, withdrawals and repayments: at each save, and whenever a process sends them on. */
import type { Owned } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import { releasedOf } from '@backend/store/versions';
import type { Demanded, Sent } from '@backend/workflow/definition';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { CONTRACT, METHOD, REPAYMENT, WITHDRAWAL, type Withdrawal } from '@/business/financing/records';
import { addDate, dayOf } from '@/core/dateUtil';
import { addAmounts, compareAmounts, formatAmount, isPayable, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { ContextKey } from '@/workflow/context';
import {
  availableOf,
  contractOf,
  drawnOf,
  hasRows,
  makePlan,
  openUnder,
  periodOf,
  planOf,
  restOf,
  unplannedRepayment,
} from './borrowing';

/**
 * Only tells the compiler what to expect: nothing is converted or checked here.
 */
const numberIn = (value: unknown) => value as number | string | undefined;

const NO_MONEY = '金额应大于0且精确到分 / The amount has to be more than 0, in yuan and cents';

/** A schedule that is missing, or was made from other terms, lets nothing into force. */
const withoutPlan = ({ id = '', status }: Owned, store: Store): string | undefined =>
  status === 'RELEASE' && !hasRows(planOf(store, id))
    ? '还本付息表尚未生成，或与现行条款不符 / There is no repayment schedule that follows from the terms in force'
    : undefined;

/**
 * Answers the first fault found, or undefined. What is still empty is mostly let through, so that
 * a draft can be saved; the schedule is asked for only with the status RELEASE.
 */
export function contractObjection(document: Owned, store: Store): string | undefined {
  const { id = '', content } = document;
  const { financingCustId, financingAmount, startDate, dueDate } = content.formData;
  const amount = numberIn(financingAmount);
  if (amount && !isPayable(amount)) return NO_MONEY;
  // The id keeps the contract from being counted against itself: with a credit of 1000, 600 taken
  // by others and 100 of that repaid, 500 are available. Undefined means that the lender has no
  // credit amount entered, and then no limit applies.
  const available = availableOf(store, String(financingCustId ?? ''), id);
  if (available !== undefined && compareAmounts(amount, available) > 0) {
    // The rest falls below zero when the credit was lowered after it was used; the message then
    // says 0.
    const most = formatAmount(Math.max(0, available));
    return `融资金额不能大于剩余可用额${most} / The lender lends no more than ${most}`;
  }
  // Withdrawals that were paid back count here too, since drawnOf doesn't look at their status.
  // With 300 and 200 drawn, the contract can't go below 500.
  const drawn = drawnOf(store, id);
  if (amount && compareAmounts(amount, drawn) < 0) {
    const least = formatAmount(drawn);
    return `融资金额不能小于已提款和提款审批中的金额${least} / The amount can’t be less than the ${least} that were drawn or are being approved`;
  }
  return outsideOf(id, [dayOf(startDate), dayOf(dueDate)], store) ?? withoutPlan(document, store);
}

/** A new term of a contract covers what was drawn. One that stays as it is in force changes nothing for that. */
function outsideOf(id: string, [first, last]: [string, string], store: Store): string | undefined {
  const inForce = store.find(releasedOf(CONTRACT.collectionName), id)?.content.formData;
  if (inForce && dayOf(inForce.startDate) === first && dayOf(inForce.dueDate) === last) return undefined;
  // An empty start or end isn't compared, and a withdrawal may begin or end on the very first or
  // last day. openUnder has already left out what is fully repaid.
  const isOutside = ({ withdrawalDate, withdrawalEndDate }: Withdrawal) =>
    (first && withdrawalDate && dayOf(withdrawalDate) < first) || (last && dayOf(withdrawalEndDate) > last);
  const outside = openUnder(store, id).find(isOutside);
  if (!outside) return undefined;
  const { withdrawalCode = '', withdrawalDate, withdrawalEndDate } = outside;
  const [from, until] = [dayOf(withdrawalDate), dayOf(withdrawalEndDate)];
  return `合同期限应包含提款${withdrawalCode}的期限（${from}至${until}） / The contract has to cover the withdrawal ${withdrawalCode}, from ${from} to ${until}`;
}

/**
 * Measures a withdrawal against its contract in force: first the amount, then the days, and last,
 * for a release, the schedule.
 */
export function withdrawalObjection(document: Owned, store: Store): string | undefined {
  const { id = '', status, content } = document;
  const { contractId, withdrawalAmount, withdrawalDate, withdrawalEndDate } = content.formData;
  const amount = numberIn(withdrawalAmount);
  if (amount && !isPayable(amount)) return NO_MONEY;
  // Its own amount is left out, so a change isn't counted twice: of a contract of 1000 with 400
  // drawn by others, 600 are left. Without a contract in force the rest is at most 0, and any
  // amount is refused.
  const rest = restOf(store, String(contractId ?? ''), id);
  if (amount && compareAmounts(amount, rest) > 0) {
    const most = formatAmount(Math.max(0, rest));
    return `提款金额不能大于合同可用余额${most} / The withdrawal exceeds the ${most} that are left of its contract`;
  }
  const { startDate, dueDate } = contractOf(store, document)?.content.formData ?? {};
  const before = store.find(releasedOf(WITHDRAWAL.collectionName), id)?.content.formData;
  // A day that stays as it is in force isn't held against the start of the contract again, so a
  // later change of that start doesn't block other changes to the withdrawal.
  const isNewDay = withdrawalDate && dayOf(withdrawalDate) !== dayOf(before?.withdrawalDate);
  if (isNewDay && startDate && dayOf(withdrawalDate) < dayOf(startDate)) {
    return `提款日期不能早于合同起始日${dayOf(startDate)} / Nothing can be drawn before the contract begins on ${dayOf(startDate)}`;
  }
  if (dueDate && dayOf(withdrawalEndDate) > dayOf(dueDate)) {
    return `提款到期日不能晚于合同到期日${dayOf(dueDate)} / The withdrawal can’t fall due after its contract, which ends on ${dayOf(dueDate)}`;
  }
  // withoutPlan goes first because withoutRepaid compares with the rows of the schedule: without a
  // fitting one, every agreed repayment would look unplanned.
  return withoutPlan(document, store) ?? (status === 'RELEASE' ? withoutRepaid(id, store) : undefined);
}

/** What was paid back, or is about to be, stays in the schedule. */
function withoutRepaid(id: string, store: Store): string | undefined {
  // If 500 were repaid for 30 June and the new schedule has 400 on that day, or no such day, this
  // is the repayment that gets named.
  const { planPayDate, realPayPrincipal, realPayInterest } = unplannedRepayment(store, id) ?? {};
  if (!planPayDate) return undefined;
  const [principal, interest] = [formatAmount(realPayPrincipal), formatAmount(realPayInterest)];
  return `${planPayDate}一期已还款或在审批中，还本付息表应保留其本金${principal}和利息${interest} / The period of ${planPayDate} is paid back, or is being approved: the schedule has to keep its principal of ${principal} and its interest of ${interest}`;
}

/** Money moves from one account to another; a draft may still lack either. */
export function transferObjection({ content }: Owned): string | undefined {
  const { transferAmount, payerAccount, payeeAccount } = content.formData;
  if (!isEmptyValue(transferAmount) && !isPayable(transferAmount)) return NO_MONEY;
  // Spaces don't make another account: "12 34" and "1234" are the same.
  const accounts = [payerAccount, payeeAccount].map((account) => String(account ?? '').replace(/\s/g, ''));
  // Two accounts that are both still empty are equal as well, but that is no fault in a draft.
  return accounts[0] && accounts[0] === accounts[1]
    ? '划出账户和划入账户不能相同 / The money has to go to another account'
    : undefined;
}

/** A period is paid back once, with what was planned for it. */
export function repaymentObjection({ id, status, content: { formData } }: Owned, store: Store): string | undefined {
  // Looks in the released schedule of a withdrawal in force, by withdrawal and planned day. All
  // later checks need this row; a draft that names no withdrawal yet passes without them.
  const period = periodOf(store, formData);
  if (!period) {
    return formData.withdrawalId
      ? `还本付息表中没有${formData.planPayDate}这一期，请取消后重新发起 / The schedule has no period on ${formData.planPayDate}: please cancel this, and begin anew`
      : undefined;
  }
  const { cell, repayment } = period;
  // The repayment found may be this very document in its version in force, which is no second
  // payment.
  if (repayment && repayment.id !== id) return '还款已完成，不可还款 / This period was paid back already';
  // With 500 planned, 499.99 is refused at any time, while an empty amount is refused only for a
  // release. A row without a planned amount counts as 0.
  const differs = (real: unknown, planned = 0) =>
    isEmptyValue(real) ? status === 'RELEASE' : compareAmounts(numberIn(real), planned) !== 0;
  if (differs(formData.realPayPrincipal, cell.principal)) {
    const planned = formatAmount(cell.principal);
    return `实际还本金额不等于计划还本金额${planned} / The principal has to be ${planned}, as planned`;
  }
  if (differs(formData.realPayInterest, cell.interest)) {
    const planned = formatAmount(cell.interest);
    return `实际付息金额不等于计划付息金额${planned} / The interest has to be ${planned}, as planned`;
  }
  const payments = listIn<Payment>(formData.realRepayment);
  const { withdrawalDate } = period.withdrawal.content.formData;
  if (payments.some(({ realPayDate }) => realPayDate && dayOf(realPayDate) < dayOf(withdrawalDate))) {
    return '实际还款日期不能早于提款日期 / Nothing can be paid back before it was drawn';
  }
  // A slip in the year would leave the period unpaid for good. Money that has left already may be as late as it was.
  const latest = [addDate(cell.payDate, 1, 'year'), dayOf(new Date())].toSorted().at(-1) ?? '';
  // Planned for 1 March 2024, a payment may be dated up to 1 March 2025, or up to today if that is
  // later.
  if (payments.some(({ realPayDate }) => realPayDate && dayOf(realPayDate) > latest)) {
    return '实际还款日期比计划日期晚一年以上，请核对 / This is more than a year after the planned day: please check the date';
  }
  // The sum is tested once any payment has an amount: for 1000 of principal and 50 of interest,
  // 600 and 450 pass, but 600 alone doesn't.
  const isTold = payments.some(({ realPayAmount }) => !isEmptyValue(realPayAmount));
  const whole = addAmounts(cell.principal, cell.interest);
  return isTold && compareAmounts(sumOf(payments, 'realPayAmount'), whole) !== 0
    ? `付款明细合计不等于还款金额${formatAmount(whole)} / The payments don’t add up to the ${formatAmount(whole)} that are paid back`
    : undefined;
}

interface Payment {
  realPayDate?: string;
  realPayAmount?: number | string;
}

/**
 * Undefined means no objection; the text is shown as the reason for the refusal.
 */
type Objection = (document: Owned, store: Store) => string | undefined;

/**
 * Where a process keeps the id of its document in its context, and the collection to look it up
 * in. Repayments and transfers share a key, so only the collection tells them apart.
 */
interface Decided {
  key: ContextKey;
  collection: string;
}
const CONTRACTS: Decided = { key: 'contractUniqueId', collection: CONTRACT.collectionName };
const WITHDRAWALS: Decided = { key: 'withdrawalId', collection: WITHDRAWAL.collectionName };
const REPAYMENTS: Decided = { key: 'applyUniqueId', collection: REPAYMENT.collectionName };
const TRANSFERS: Decided = { key: 'applyUniqueId', collection: 'financing_fund_transfer' };

/**
 * Reads the document as last saved, not its version in force, since that is what is being decided
 * on.
 */
function decidedIn({ store, context }: Pick<Sent, 'store' | 'context'>, { key, collection }: Decided): Stored {
  const document = store.find(collection, String(context[key] ?? ''));
  if (!document) throw new EngineFailure('请先保存申请信息 / Please save the request first');
  return document;
}

/** Refuses what couldn't come into force as it stands: others may have drawn, lent or paid back since it was handed in. */
const demanding =
  (decided: Decided, objection: Objection, Failure: typeof Unfit | typeof EngineFailure = Unfit) =>
  (facts: Demanded): void => {
    // The status is set on a copy, so the checks that apply only to a release run beforehand, and
    // nothing is stored.
    const fault = objection({ ...decidedIn(facts, decided), status: 'RELEASE' }, facts.store);
    if (fault) throw new Failure(fault);
  };

export const demandContract = demanding(CONTRACTS, contractObjection);
export const demandWithdrawal = demanding(WITHDRAWALS, withdrawalObjection);
export const demandRepayment = demanding(REPAYMENTS, repaymentObjection, EngineFailure);

/** What is decided on has the schedule that follows from its terms. */
function demandPlan({ store, user }: Sent, owner: Stored, isBrought: boolean): void {
  // A schedule that still fits is kept. After a change of terms planOf answers none, and a new one
  // is made below.
  if (hasRows(planOf(store, owner.id))) return;
  // Rows that a person has to bring can't be computed: the empty object has neither content nor
  // message, so the request to bring them is thrown. makePlan answers either the stored plan,
  // known by its content, or a message saying why there is none.
  const made = isBrought ? {} : makePlan(store, owner, user.id);
  if ('content' in made) return;
  throw new EngineFailure(
    ('message' in made && String(made.message)) || '请维护还本付息表! / Please bring the repayment schedule!',
  );
}

export function handInContract(sent: Sent): void {
  const contract = decidedIn(sent, CONTRACTS);
  demandPlan(sent, contract, contract.content.formData.algTemplate === METHOD.imported);
}

export function handInWithdrawal(sent: Sent): void {
  const withdrawal = decidedIn(sent, WITHDRAWALS);
  demandPlan(sent, withdrawal, withdrawal.content.formData.algTemplate === METHOD.manual);
}

/**
 * Only asks that the fields are filled in; whether they match the schedule is for
 * repaymentObjection.
 */
export function handInRepayment(sent: Sent): void {
  const { withdrawalId, realPayPrincipal, realPayInterest } = decidedIn(sent, REPAYMENTS).content.formData;
  if ([withdrawalId, realPayPrincipal, realPayInterest].some(isEmptyValue)) {
    throw new EngineFailure('请填写实际还款金额 / Please enter what was paid back');
  }
}

export function handInTransfer(sent: Sent): void {
  const transfer = decidedIn(sent, TRANSFERS);
  // Goes first but lets empty fields through, so these are asked for separately afterwards.
  const fault = transferObjection(transfer);
  if (fault) throw new EngineFailure(fault);
  const { transferAmount, payerAccount, payeeAccount } = transfer.content.formData;
  if ([transferAmount, payerAccount, payeeAccount].some(isEmptyValue)) {
    throw new EngineFailure('请填写划转金额和账户 / Please enter the amount and both accounts');
  }
}
