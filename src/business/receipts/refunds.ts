/** What a refund, or another payment, has to say before it can be decided on. */
import { type BankInstruction, payeeFault } from '@/business/factoring';
import type { FormValues } from '@/core/documents/types';
import { compareAmounts, formatAmount, isPayable, readAmount, sameAmount, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { Refusal } from '@/workflow/unitPage';

/** Where refunded money came from. */
export interface Refundable {
  /** What is left of it. */
  left: number;
  /** The holders of the accounts from which it came. */
  payers: readonly string[];
  /** Those of their accounts that are on record. */
  accounts: readonly Pick<BankInstruction, 'bankAccountName' | 'bankAccountNo'>[];
}

/** The first thing that is wrong with what the bank is to do. */
export function instructionsFault(values: FormValues): Refusal {
  const instructions = listIn<BankInstruction>(values.bankInstructionsList);
  if (!instructions.length) return ['请维护收款人信息！', 'Please enter who is paid!'];
  if (!instructions.every(({ payeeAmount }) => isPayable(payeeAmount))) {
    return ['付款金额应大于0且精确到分！', 'Amounts have to be more than 0, in yuan and cents!'];
  }
  if (!sameAmount(readAmount(values.deductActualAmountPaid || 0), sumOf(instructions, 'payeeAmount'))) {
    return ['付款金额不等于收款金额之和，请重新维护！', 'The amount differs from what the payees get!'];
  }
  return payeeFault(instructions);
}

/** Money goes back to where it came from, and no more than is left of it. */
export function refundFault(values: FormValues, { left, payers, accounts }: Refundable): Refusal {
  if (compareAmounts(readAmount(values.deductActualAmountPaid || 0), left) > 0) {
    const most = formatAmount(left);
    return [`可退金额为${most}，请重新维护！`, `No more than ${most} can be refunded!`];
  }
  const instructions = listIn<BankInstruction>(values.bankInstructionsList);
  const stranger = instructions.find((one) => !payers.includes(holderOf(one)));
  if (stranger) {
    return [
      `款项只能退回原付款人${payers.join('、')}！`,
      `The money can only go back to who has paid it: ${payers.join(', ')}!`,
    ];
  }
  const fault = instructionsFault(values);
  if (fault) return fault;
  const unknown = instructions.find((one) => {
    const own = accounts.filter(({ bankAccountName }) => bankAccountName === holderOf(one));
    return own.length > 0 && !own.some((account) => isSameAccount(account, one));
  });
  if (!unknown) return undefined;
  const [account, holder] = [unknown.bankAccountNo, holderOf(unknown)];
  return [
    `账号${account}不是${holder}登记的账号，请先在客户资料中维护！`,
    `${holder} has no account ${account} on record: please enter it there first!`,
  ];
}

type Account = Pick<BankInstruction, 'bankAccountName' | 'bankAccountNo' | 'payee'>;

const holderOf = ({ bankAccountName, payee }: Account) => String(bankAccountName || payee);

/** People write them in groups. */
const digitsOf = ({ bankAccountNo }: Account): string => String(bankAccountNo ?? '').replace(/\s/g, '');

export const isSameAccount = (one: Account, other: Account): boolean =>
  holderOf(one) === holderOf(other) && digitsOf(one) === digitsOf(other);
