/** What is checked before the repayment plans of the firm's own financing are saved. */
import type { FormValues } from '@/core/documents';
import { addAmounts, readAmount, roundTo, sumOf } from '@/core/money';
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue, listIn } from '@/core/values';
import type { FormPageHandle } from '@/engine/contract';
import { faultsIn, OF_CONTRACT, OF_WITHDRAWAL, type PlanRow, type Said } from './planFaults';
import { isByMonths, METHOD } from './records';

/** True when the rows break a rule, which the user is told. Mode 1 is a withdrawal, others a financing contract. */
export function validateFactroAgreedMent(record: FormValues, rows: readonly PlanRow[], mode?: number): boolean {
  // The result is true for faulty rows, while withdrawalValidate returns true for a good plan;
  // callers must not mix them up.
  const faults = faultsIn(record, rows, mode === 1 ? OF_WITHDRAWAL : OF_CONTRACT);
  for (const fault of faults) message.warning(trStr(...fault));
  return faults.length > 0;
}

/** True when the plan of a withdrawal may be saved. */
export function withdrawalValidate({ state, props }: Pick<FormPageHandle, 'state' | 'props'>): boolean {
  const faults = withdrawalFaults(state.currentFormData, (props.appendData ?? {}) as Appended);
  for (const fault of faults) message.warning(trStr(...fault));
  return !faults.length;
}

/** Of the financing contract. */
interface Appended {
  algTemplate?: string;
  /**
   * Without it both comparisons with the end of the contract are left out.
   */
  dueDate?: string;
}

/**
 * The checks run in a fixed order and the first one that fails ends them, so the user hears of one
 * kind of fault at a time.
 */
function withdrawalFaults(
  { principalPayPlan, withdrawalAmount, finanContractRemainAmount }: FormValues,
  { algTemplate, dueDate }: Appended,
): Said[] {
  const plan = listIn<{ planDate: string; planAmount: number }>(principalPayPlan);
  // Manual plans and those by months may be empty, and skip the checks of order and sum. Rows that
  // they do have must still not be later than the due date.
  const needsPlan = algTemplate !== METHOD.manual && !isByMonths(algTemplate);
  if (needsPlan && !plan.length) return [['请维护还本计划!', 'Please enter the repayment of principal!']];
  // The first row has no predecessor and passes. Days are compared as text and equal ones are
  // refused: after 2026-03-01 and 2026-06-01, a third row of 2026-05-01 is the only one found.
  const unordered = needsPlan
    ? plan.filter(({ planDate }, at) => at && planDate <= String(plan[at - 1]?.planDate))
    : [];
  if (unordered.length) {
    // One message for each row that is out of order.
    return unordered.map(() => [
      '还本日期不能小于等于上次还本日期!',
      'Each repayment must be later than the one before!',
    ]);
  }
  // An amount that was not entered is not zero, and is let through here.
  const isZero = (amount: unknown) => !isEmptyValue(amount) && readAmount(amount) === 0;
  if (isZero(finanContractRemainAmount)) {
    return [['合同可用余额不足,请选择其他合同', 'Nothing is left of this contract, please choose another one']];
  }
  if (isZero(withdrawalAmount)) return [['提款金额不能为零', 'The withdrawal can’t be zero']];
  // Without an amount or without rows there is nothing left to compare.
  if (isEmptyValue(withdrawalAmount) || !plan.length) return [];
  if (algTemplate === METHOD.once && plan.length !== 1) {
    return [['一次性还本只能存在一条还本计划', 'A withdrawal that is repaid at once has a single repayment']];
  }
  // The check above has made sure of a single row, so looking at the first is enough.
  if (algTemplate === METHOD.once && dueDate && plan[0]?.planDate !== dueDate) {
    return [['还本日期不等于合同到期日', 'The repayment has to be on the day on which the contract ends']];
  }
  // The due date itself is still allowed.
  if (dueDate && plan.some(({ planDate }) => planDate > dueDate)) {
    return [['还本日期不能大于合同到期日', 'A repayment is after the due date of the contract']];
  }
  // Both sides are rounded alike before they are compared: two rows of 100 match a withdrawal of
  // 200, a single one does not.
  const isWhole = roundTo(sumOf(plan, 'planAmount')) === roundTo(addAmounts(withdrawalAmount));
  return !needsPlan || isWhole ? [] : [['还本金额之和不等于提款金额', 'The repayments don’t add up to the withdrawal']];
}
