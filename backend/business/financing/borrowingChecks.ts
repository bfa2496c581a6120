/** What must hold for the firm's own contracts, withdrawals and repayments: at each save, and again when they are handed in. */
import type { Owned } from '@backend/server/collectionRules';
import type { Store, Stored } from '@backend/server/contract';
import type { ProcessEnd, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import { CONTRACT, METHOD, REPAYMENT, WITHDRAWAL } from '@/business/financing/records';
import { addDate, dayOf } from '@/core/dateUtil';
import { addAmounts, compareAmounts, isPayable, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import { availableOf, contractOf, drawnOf, hasRows, makePlan, periodOf, planOf, restOf } from './borrowing';

const numberIn = (value: unknown) => value as number | string | undefined;

const NO_MONEY = '金额应大于0且精确到分 / The amount has to be more than 0, in yuan and cents';

/** A schedule that is missing, or was made from other terms, lets nothing into force. */
const withoutPlan = ({ id = '', status }: Owned, store: Store): string | undefined =>
  status === 'RELEASE' && !hasRows(planOf(store, id))
    ? '请生成还本付息表！ / Please have the repayment schedule made first!'
    : undefined;

export function contractObjection(document: Owned, store: Store): string | undefined {
  const { id = '', content } = document;
  const { financingCustId, financingAmount } = content.formData;
  const amount = numberIn(financingAmount);
  if (amount && !isPayable(amount)) return NO_MONEY;
  const available = availableOf(store, String(financingCustId ?? ''), id);
  if (available !== undefined && compareAmounts(amount, available) > 0) {
    return '融资金额不能大于剩余可用额 / The financing amount exceeds what is still available';
  }
  if (amount && compareAmounts(amount, drawnOf(store, id)) < 0) {
    return '融资金额不能小于已提款金额 / More than this amount was drawn already';
  }
  return withoutPlan(document, store);
}

export function withdrawalObjection(document: Owned, store: Store): string | undefined {
  const { id = '', content } = document;
  const { contractId, withdrawalAmount, withdrawalDate, withdrawalEndDate } = content.formData;
  const amount = numberIn(withdrawalAmount);
  if (amount && !isPayable(amount)) return NO_MONEY;
  if (amount && compareAmounts(amount, restOf(store, String(contractId ?? ''), id)) > 0) {
    return '提款金额不能大于合同可用余额 / The withdrawal exceeds what is left of its contract';
  }
  const { startDate, dueDate } = contractOf(store, document)?.content.formData ?? {};
  if (withdrawalDate && startDate && dayOf(withdrawalDate) < dayOf(startDate)) {
    return '提款日期不能早于合同起始日 / Nothing can be drawn before the contract begins';
  }
  if (dueDate && dayOf(withdrawalEndDate) > dayOf(dueDate)) {
    return '提款到期日不能晚于合同到期日 / The withdrawal can’t fall due after its contract';
  }
  return withoutPlan(document, store);
}

/** Money moves from one account to another; a draft may still lack either. */
export function transferObjection({ content }: Owned): string | undefined {
  const { transferAmount, payerAccount, payeeAccount } = content.formData;
  if (!isEmptyValue(transferAmount) && !isPayable(transferAmount)) return NO_MONEY;
  const accounts = [payerAccount, payeeAccount].map((account) => String(account ?? '').replace(/\s/g, ''));
  return accounts[0] && accounts[0] === accounts[1]
    ? '划出账户和划入账户不能相同 / The money has to go to another account'
    : undefined;
}

/** A period is paid back once, with what was planned for it. */
export function repaymentObjection({ id, status, content: { formData } }: Owned, store: Store): string | undefined {
  const period = periodOf(store, formData);
  if (!period) return formData.withdrawalId ? '没有该期还款计划 / There is no such period' : undefined;
  const { cell, repayment } = period;
  if (repayment && repayment.id !== id) return '还款已完成，不可还款 / This period was paid back already';
  const differs = (real: unknown, planned = 0) =>
    isEmptyValue(real) ? status === 'RELEASE' : compareAmounts(numberIn(real), planned) !== 0;
  if (differs(formData.realPayPrincipal, cell.principal)) {
    return '实际还本金额不等于计划还本金额 / The principal isn’t what was planned';
  }
  if (differs(formData.realPayInterest, cell.interest)) {
    return '实际付息金额不等于计划付息金额 / The interest isn’t what was planned';
  }
  const payments = listIn<Payment>(formData.realRepayment);
  const { withdrawalDate } = period.withdrawal.content.formData;
  if (payments.some(({ realPayDate }) => realPayDate && dayOf(realPayDate) < dayOf(withdrawalDate))) {
    return '实际还款日期不能早于提款日期 / Nothing can be paid back before it was drawn';
  }
  // A slip in the year would leave the period unpaid for good.
  if (payments.some(({ realPayDate }) => realPayDate && dayOf(realPayDate) > addDate(cell.payDate, 1, 'year'))) {
    return '实际还款日期比计划日期晚一年以上，请核对 / This is more than a year after the planned day: please check the date';
  }
  const isTold = payments.some(({ realPayAmount }) => !isEmptyValue(realPayAmount));
  return isTold && compareAmounts(sumOf(payments, 'realPayAmount'), addAmounts(cell.principal, cell.interest)) !== 0
    ? '付款明细合计不等于还款金额 / The payments don’t add up to what is paid back'
    : undefined;
}

interface Payment {
  realPayDate?: string;
  realPayAmount?: number | string;
}

type Objection = (document: Owned, store: Store) => string | undefined;

/** Others may have drawn, or lent, since the last save. */
function demand({ store }: Pick<Sent, 'store'>, collection: string, id: unknown, objection: Objection): Stored {
  const document = store.find(collection, String(id ?? ''));
  const fault = document ? objection(document, store) : '请先保存申请信息 / Please save the request first';
  if (!document || fault) throw new EngineFailure(String(fault));
  return document;
}

/** What is decided on has the schedule that follows from its terms. */
function demandPlan({ store, user }: Sent, owner: Stored, isBrought: boolean): void {
  if (hasRows(planOf(store, owner.id))) return;
  const made = isBrought ? {} : makePlan(store, owner, user.id);
  if ('content' in made) return;
  throw new EngineFailure(
    ('message' in made && String(made.message)) || '请维护还本付息表! / Please bring the repayment schedule!',
  );
}

export function handInContract(sent: Sent): void {
  const contract = demand(sent, CONTRACT.collectionName, sent.context.contractUniqueId, contractObjection);
  demandPlan(sent, contract, contract.content.formData.algTemplate === METHOD.imported);
}

export function handInWithdrawal(sent: Sent): void {
  const withdrawal = demand(sent, WITHDRAWAL.collectionName, sent.context.withdrawalId, withdrawalObjection);
  demandPlan(sent, withdrawal, withdrawal.content.formData.algTemplate === METHOD.manual);
}

/** The same period may have been paid back since. */
export function settleRepaid({ outcome, store, context }: ProcessEnd): void {
  if (outcome === 'approved') demand({ store }, REPAYMENT.collectionName, context.applyUniqueId, repaymentObjection);
}

export function handInRepayment(sent: Sent): void {
  const { content } = demand(sent, REPAYMENT.collectionName, sent.context.applyUniqueId, repaymentObjection);
  const { withdrawalId, realPayPrincipal, realPayInterest } = content.formData;
  if ([withdrawalId, realPayPrincipal, realPayInterest].some(isEmptyValue)) {
    throw new EngineFailure('请填写实际还款金额 / Please enter what was paid back');
  }
}

export function handInTransfer(sent: Sent): void {
  const { content } = demand(sent, 'financing_fund_transfer', sent.context.applyUniqueId, transferObjection);
  const { transferAmount, payerAccount, payeeAccount } = content.formData;
  if ([transferAmount, payerAccount, payeeAccount].some(isEmptyValue)) {
    throw new EngineFailure('请填写划转金额和账户 / Please enter the amount and both accounts');
  }
}
