/** A period of a withdrawal is paid back: by a process, or at once within the group. The amounts are those that were planned. */
import { sortBy } from 'lodash-es';
import { dayOf } from '@/core/dateUtil';
import { type DocumentContent, type FormValues, strict } from '@/core/documents';
import { offer } from '@/core/expressions';
import { addAmounts, readAmount } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { FormUnit, Refusal } from '@/workflow/unitPage';
import { type Repayment, WITHDRAWAL } from './records';
import { FINANCING } from './scheduleKinds';

/** What a period says wherever it is chosen; start pages make texts of its amounts. */
export interface Period {
  /** Which one it is, and its day: the application names it by these. */
  uniqueId?: string;
  payDate?: string;
  withdrawalId?: string;
  planPayDate?: string;
  planPayPrincipal?: number | string;
  planPayInterest?: number | string;
}

const amountIn = (value: unknown): number => (isEmptyValue(value) ? 0 : readAmount(value));

/** "1" pays principal only, "2" interest only, "3" both. */
export function repaymentTypeOf({ planPayPrincipal, planPayInterest }: Period): string {
  const [principal, interest] = [amountIn(planPayPrincipal), amountIn(planPayInterest)];
  if (principal && !interest) return '1';
  return interest && !principal ? '2' : '3';
}

/** What the application for a period begins with. */
export async function beginWith(period: Period): Promise<FormValues> {
  const { withdrawalId: id = '', planPayDate, uniqueId, payDate } = period;
  const [withdrawal, schedule] = await Promise.all([
    strict.getReleasedDocumentByUniqueId({ ...WITHDRAWAL, id }),
    FINANCING.read({ id, collectionName: WITHDRAWAL.collectionName }),
  ]);
  const { financingCustName, financingCustEnName, withdrawalCode } = withdrawal?.content.formData ?? {};
  const [planPayPrincipal, planPayInterest] = [amountIn(period.planPayPrincipal), amountIn(period.planPayInterest)];
  const planPayAmount = addAmounts(planPayPrincipal, planPayInterest);
  const rows = schedule?.rentCells.filter(({ term, payDate }) => term > 0 && payDate === planPayDate) ?? [];
  return {
    ...{ uniqueId, payDate },
    ...{ withdrawalId: id, financingCustName, financingCustEnName, withdrawalCode },
    ...{ planPayDate, planPayPrincipal, planPayInterest, planPayAmount, repaymentType: repaymentTypeOf(period) },
    ...{ realPayPrincipal: planPayPrincipal, realPayInterest: planPayInterest },
    realRepayment: [{ id: '0', realPayDate: planPayDate, realPayAmount: planPayAmount }],
    rentList: rows.map(({ term, payDate, currentRent }, at) => ({ id: String(at), term, payDate, currentRent })),
  };
}

export const beginsRepayment: FormUnit['begins'] = ({ context }) => beginWith(context as Period);

/** What the template of the application reads by name. */
export function handedOfPeriod(period: FormValues, isReadonly: boolean) {
  const { withdrawalId, planPayDate, planPayPrincipal, planPayInterest, planPayAmount, payDate } = period;
  const { repaymentType = repaymentTypeOf(period), advPayDate, cellId, rentType } = period;
  const { aheadrepaymentWay, algTemplate } = period;
  const known = {
    ...{ withdrawalId, planPayDate, planPayPrincipal, planPayInterest, planPayAmount, payDate },
    ...{ repaymentType, advPayDate, cellId, rentType, aheadrepaymentWay, algTemplate },
    readonlyPage: isReadonly,
  };
  const isOpen = !isReadonly;
  return { ...known, editableInList: isOpen, rowEditable: offer(() => isOpen), _page: { state: known } };
}

/** By which algorithm the withdrawal is paid back. */
export async function algorithmOf({ withdrawalId: id }: Period): Promise<string | undefined> {
  const withdrawal = id ? await strict.getReleasedDocumentByUniqueId({ ...WITHDRAWAL, id }) : undefined;
  return withdrawal?.content.formData.algTemplate;
}

interface RentRow {
  payDate?: string;
  advPayDate?: string;
}

/** Why the application can't be saved. */
export function faultOfRepayment(values: FormValues): Refusal {
  const { planPayPrincipal, planPayInterest, realPayPrincipal, realPayInterest } = values as Repayment;
  if (amountIn(realPayPrincipal) !== amountIn(planPayPrincipal)) {
    return ['实际还本金额不等于计划还本金额', 'The principal isn’t what was planned'];
  }
  if (amountIn(realPayInterest) !== amountIn(planPayInterest)) {
    return ['实际付息金额不等于计划付息金额', 'The interest isn’t what was planned'];
  }
  const isLate = ({ payDate = '', advPayDate = '' }: RentRow) => dayOf(advPayDate) > dayOf(payDate);
  return listIn<RentRow>(values.rentList).some(isLate)
    ? ['提前还款日不能晚于计划还款日', 'What is paid early can’t be paid after its day']
    : undefined;
}

/** As it is released: days without a time, the rows in their order and numbered. What has no day stays without one. */
export function asReleased({ formData, ...content }: DocumentContent): DocumentContent {
  const dated = <R extends object>(row: R, ...names: string[]): R => {
    const days = names.map((name) => [name, dayOf((row as FormValues)[name]) || undefined] as const);
    return { ...row, ...Object.fromEntries(days.filter(([name]) => name in row)) };
  };
  const rows = listIn<RentRow>(formData.rentList).map((row) => dated(row, 'advPayDate', 'payDate'));
  const isTemporary = formData._isValidate === false || formData._isValidate === 0;
  const ordered = isTemporary ? rows : sortBy(rows, ({ payDate = '' }) => payDate);
  return {
    ...content,
    formData: {
      ...dated(formData, 'adjustDate'),
      ...(Array.isArray(formData.realRepayment) && {
        realRepayment: formData.realRepayment.map((row: object) => dated(row, 'realPayDate')),
      }),
      ...(Array.isArray(formData.rentList) && { rentList: ordered.map((row, id) => ({ ...row, id })) }),
    },
  };
}
