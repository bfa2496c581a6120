/**
 * Money that leaves the firm. A payment application holds an instruction to the bank for each account; what the bank said of
 * them is recorded one by one. One service writes a payment once its process has ended.
 */
import type { BankInstruction } from '@/business/factoring';
import { getDateDiff } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import type { BusinessDocument, FormValues } from '@/core/documents';

export const PAYMENTS = { collectionName: 'paymentApply_Info', serviceName: 'contract' } as const;

/** What the bank said of an instruction. */
export const RESULT = { succeeded: '0', failed: '1', cancelled: '2' } as const;
export type Result = (typeof RESULT)[keyof typeof RESULT];
/** In its place the register says that the day of the payment is still to come. */
export const TO_COME = '3';

export const PAYMENT_TYPE = { request: '0', deposit: '1', lawFee: '2', refund: '3', other: '4' } as const;
export type PaymentType = (typeof PAYMENT_TYPE)[keyof typeof PAYMENT_TYPE];

export interface Payment extends FormValues {
  workFlowNO?: string;
  /** The process that has decided on it. */
  flowId?: string;
  paymentType?: PaymentType;
  paymentDate?: string;
  deductActualAmountPaid?: number;
  bankInstructionsList?: BankInstruction[];
  /** "1" once one of its instructions was cancelled. */
  isCancell?: string;
  /** What a refund pays back: the rest of a receipt, or the deposit of a loan. */
  itemId?: string;
  activationId?: string;
  loanId?: string;
  lawFeeUniqueId?: string;
}

export type PaymentDocument = BusinessDocument<Payment>;

declare module '@/core/documents' {
  interface Records {
    paymentApply_Info: Payment;
  }
}

/** After this time of the day a bank's answer is booked at once; until then on the next day it can still change. */
const CUT = 15.5;

interface Clock {
  /** The business date. */
  today: string;
  /** The time of the day in hours: 15.5 is half past three. */
  hours: number;
}

export const clockAt = (today: string, time: Date): Clock => ({
  today,
  hours: time.getHours() + time.getMinutes() / 60,
});

type Answered = Pick<BankInstruction, 'workFlowResult' | 'isFail' | 'paymentDate'>;

/** What was approved counts as paid, from the day of the payment on. */
export const isToCome = ({ workFlowResult, paymentDate = '' }: Answered, today: string): boolean =>
  workFlowResult === RESULT.succeeded && paymentDate > today;

/** As the register tells it. */
export const shownResult = (one: Answered, today: string): string | undefined =>
  isToCome(one, today) ? TO_COME : one.workFlowResult;

/** A success can be changed on its day and on the next one until half past three, a failure at any time. */
export function isChangeable({ workFlowResult, isFail, paymentDate }: Answered, { today, hours }: Clock): boolean {
  if (workFlowResult === RESULT.failed) return isFail === '1';
  if (workFlowResult === TO_COME) return true;
  if (workFlowResult !== RESULT.succeeded || isFail !== '0' || !paymentDate) return false;
  return 24 * Number(getDateDiff('days', paymentDate, today)) + hours <= 24 + CUT;
}

/** When a success of that day can't be changed any more. */
export const finalAfter = (paymentDate: string): string =>
  dayjs(paymentDate).add(1, 'day').startOf('day').add(CUT, 'hour').format('YYYY-MM-DD HH:mm');

/** What succeeds so late, after a failure, is booked at once. */
export const isLate = ({ hours }: Clock): boolean => hours > CUT;
