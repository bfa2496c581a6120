/** What a request to pay a planned payment of a factoring contract holds, and what it has to say. */
import type { FormValues } from '@/core/documents/types';
import { compareAmounts, isPayable, readAmount, sameAmount, subtractAmounts, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { Refusal } from '@/workflow/unitPage';
import { heldBack } from './paymentCharges';

export interface BankInstruction extends FormValues {
  uniqueId?: string;
  payeeId?: string;
  payee?: string;
  /** As messages call the payee. */
  payeeEn?: string;
  payeeAmount?: number;
  bankAccountNo?: string;
  openingBank?: string;
  bankAccountName?: string;
  /** What the bank said: "0" is success. */
  workFlowResult?: string;
  isFail?: string;
  /** The day of the payment, until another part of that succeeds on a later one. */
  paymentDate?: string;
}

/** How accounting books each payee: what is paid, and to whom. */
export const POSTING = { PK1: '40', accountNO1: '1221010000', PK2: '31' } as const;

/** What the server knows of a planned payment while it is requested. */
export interface Standing {
  /** Of the planned payment, without what other requests take. */
  left: number;
  /** Fields that follow from the contract and from earlier payments. */
  values: FormValues;
}

/** Of the planned payment, what can reach the payees after the deductions. */
export const unpaidOf = ({ chargeList, marginList }: FormValues, left: number): number =>
  subtractAmounts(left, heldBack(chargeList, marginList));

const NEEDED = [
  ['bankAccountNo', 'Bank Account No.'],
  ['openingBank', 'Opening Bank'],
  ['bankAccountName', 'Bank Account Name'],
] as const;

/** The first thing that is wrong with a request. */
export function requestFault(values: FormValues, left: number): Refusal {
  const payees = listIn<BankInstruction>(values.bankInstructionsList);
  const paid = readAmount(values.deductActualAmountPaid || 0);
  if (compareAmounts(readAmount(values.residuePaymentAmount || 0), 0) < 0) {
    return ['剩余可付款金额不能小于0，请重新维护！', 'No more can be paid than the contract has left!'];
  }
  const amounts = [values.NowAmount1, ...payees.map(({ payeeAmount }) => payeeAmount || undefined)];
  if (!amounts.every((amount) => isEmptyValue(amount) || isPayable(amount))) {
    return ['付款金额应大于0且精确到分！', 'Amounts have to be more than 0, in yuan and cents!'];
  }
  if (!sameAmount(paid, sumOf(payees, 'payeeAmount'))) {
    return [
      '实际付款金额（内扣后）不等于收款金额之和，请重新维护！',
      'The amount paid after deductions differs from what the payees get!',
    ];
  }
  if (compareAmounts(unpaidOf(values, left), paid) < 0) {
    return [
      '实际付款金额（内扣后）不能大于本次付款明细未付款金额，请重新维护！',
      'The amount paid after deductions is more than what is left of this planned payment!',
    ];
  }
  return payeeFault(payees);
}

/** The first account that isn't known in full. */
export function payeeFault(payees: readonly BankInstruction[]): Refusal {
  for (const payee of payees) {
    const [field, title] = NEEDED.find(([name]) => isEmptyValue(payee[name])) ?? [];
    if (!field) continue;
    const name = payee.payeeEn ?? payee.payee ?? '';
    const who = field === 'bankAccountNo' ? ` ${name} ` : name;
    return [
      `收款人${who}对应的${title}为空，请重新维护之后再保存！`,
      `${name} has no ${title}. Please enter it before you save!`,
    ];
  }
  return undefined;
}
