/** Money that left the firm. Until banks answer, what was approved counts as paid. */
import type { Store, Stored } from '@backend/server/contract';
import { nextCode } from '@backend/store/codes';
import { newId } from '@backend/store/store';
import { publish, save } from '@backend/store/versions';
import { sumOf } from '@/core/money';

const PAYMENTS = 'paymentApply_Info';
const SUCCEEDED = '0';

/** "0" pays out loans, "4" is another payment. */
const FORMS = { 0: 'paymentApply', 4: 'OtherPaymentRequest' } as const;

export interface Payee {
  accountName?: unknown;
  openingBank?: unknown;
  bankAccountNo?: unknown;
  amount: number;
}

interface Paid {
  kind: keyof typeof FORMS;
  /** The process that has decided on it. */
  flowId: string;
  date: string;
  payees: readonly Payee[];
  /** Whose it is, and what it pays. */
  more: Record<string, unknown>;
}

/** Keeps a payment with an instruction for each account. */
export function recordPayment(store: Store, { kind, flowId, date, payees, more }: Paid, by?: string): Stored {
  const amount = sumOf(payees, 'amount');
  const formData = {
    ...more,
    ...{ workFlowNO: nextPaymentNumber(store), flowId, paymentType: String(kind), paymentDate: date },
    ...{ payee: payees[0]?.accountName, amount, deductActualAmountPaid: amount },
    bankInstructionsList: payees.map(({ accountName, openingBank, bankAccountNo, amount: payeeAmount }) => ({
      ...{
        uniqueId: newId(),
        payee: accountName,
        payeeEn: accountName,
        bankAccountName: accountName,
        openingBank,
        bankAccountNo,
      },
      ...{ payeeAmount, workFlowResult: SUCCEEDED, isFail: '0' },
    })),
    _isValidate: true,
  };
  return publish(
    store,
    PAYMENTS,
    save(store, PAYMENTS, { schemaUniqueCode: FORMS[kind], content: { formData } }, by),
    by,
  );
}

/** As people call a payment. */
export const nextPaymentNumber = (store: Store): string =>
  nextCode(store, 'paymentApply', 'PY', { [PAYMENTS]: 'workFlowNO' });
