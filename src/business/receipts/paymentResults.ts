/** What the bank said of payments is recorded here, one by one; each record is a single call that does all that follows. */
import { bookkeepingMarginRefund, bookkeepingRefund, bookkeepingVoucher } from '@/business/financing';
import { businessDate, now } from '@/core/clock';
import { numFormat } from '@/core/money';
import { ask, message } from '@/core/notices';
import { strictRequest, tellFailure } from '@/core/request';
import { ownWords, trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import type { ListRow } from '@/lists/contract';
import { clockAt, isChangeable, isLate, PAYMENT_TYPE, PAYMENTS, type PaymentType, RESULT } from './payments';

/** An instruction to the bank, as the register lists it. */
export interface RegisterRow extends ListRow {
  bankUniqueId?: string;
  paymentType?: PaymentType;
  workFlowNO?: string;
  payeeName?: string;
  payeeAmount?: number;
  workFlowResult?: string;
  isFail?: string;
  paymentDate?: string;
  flowId?: string;
  /** "1": it stands in the books. */
  isBooked?: string;
}

interface Kind {
  form: string;
  title: readonly [chinese: string, english: string];
  book?: (place: { id: string; collectionName: string }) => Promise<unknown>;
}

const KINDS: Readonly<Record<PaymentType, Kind>> = {
  [PAYMENT_TYPE.request]: {
    form: 'paymentApply',
    title: ['付款申请', 'Payment request'],
    book: bookkeepingVoucher,
  },
  [PAYMENT_TYPE.deposit]: {
    form: 'marginRefundRequest',
    title: ['保证金退还', 'Deposit refund'],
    book: bookkeepingMarginRefund,
  },
  [PAYMENT_TYPE.lawFee]: { form: 'LawFeePaymentRequest', title: ['法律付款', 'Law fee payment'] },
  [PAYMENT_TYPE.refund]: { form: 'otherRefundRequest', title: ['其他退款', 'Other refund'], book: bookkeepingRefund },
  [PAYMENT_TYPE.other]: { form: 'OtherPaymentRequest', title: ['其他付款', 'Other payment'] },
};

const kindOf = ({ paymentType }: RegisterRow): Kind | undefined => paymentType && KINDS[paymentType];
const clock = () => clockAt(businessDate(), now().toDate());

export async function openPayment(row: RegisterRow): Promise<void> {
  const kind = kindOf(row);
  if (!kind || !row.uniqueId) return;
  const { form: code, title } = kind;
  await openForm({ code, title, service: PAYMENTS.serviceName, id: row.uniqueId, readonly: true, size: 'full' });
}

export const isOpenToChange = (row: RegisterRow): boolean => Boolean(row.uniqueId) && isChangeable(row, clock());

/** A late success that should be in the books and isn't: its booking has failed. */
export const isUnbooked = (row: RegisterRow): boolean =>
  row.workFlowResult === RESULT.succeeded && row.isFail === '1' && row.isBooked === '0' && Boolean(kindOf(row)?.book);

/** Answers whether something was recorded. */
export async function changeResult(row: RegisterRow): Promise<boolean> {
  const result = await chooseResult(row);
  if (!result || (result === RESULT.cancelled && !(await agreesToCancel()))) return false;
  const { uniqueId = '', bankUniqueId = '', workFlowResult: before } = row;
  const address = `/api/contract/paymentResult/${[uniqueId, bankUniqueId].map(encodeURIComponent).join('/')}`;
  try {
    const reply = await strictRequest<{ data?: { notice?: string } }>(address, {
      method: 'POST',
      body: { result, before },
    });
    if (reply?.data?.notice) message.info(ownWords(reply.data.notice));
  } catch (failure) {
    tellFailure(failure);
    return true;
  }
  message.success(trStr('付款结果已更新', 'The result was recorded'));
  if (result === RESULT.succeeded && row.isFail === '1' && isLate(clock())) await bookPayment(row);
  return true;
}

/**
 * Nothing was chosen, or what stands there already: the dialog stays until it is closed. It names the payee, since several
 * can be paid under one number.
 */
async function chooseResult(row: RegisterRow): Promise<string | undefined> {
  const { workFlowResult, workFlowNO = '', payeeName = '', payeeAmount } = row;
  const payment = `${payeeName} ${numFormat(payeeAmount)}`;
  let chosen: string | undefined;
  await openForm({
    code: 'workFlowResult',
    service: PAYMENTS.serviceName,
    title: [`${workFlowNO} 付款结果：${payment}`, `${workFlowNO} Result: ${payment}`],
    isLoose: true,
    props: (close) => ({
      onCreate: ({ formData }) => {
        const result = formData.workFlowResult as string | undefined;
        if (result && !(result === RESULT.succeeded && workFlowResult === RESULT.succeeded)) {
          chosen = result;
          close();
        } else {
          message.warning(trStr('请选择新的付款结果', 'Please choose another result'));
        }
        return '';
      },
    }),
  });
  return chosen;
}

const agreesToCancel = () =>
  ask({
    title: trStr('提示', 'Please note'),
    content: trStr('确认修改为Cancelled状态？', 'Please confirm to change to Cancelled status?'),
    okButtonProps: { danger: true },
    autoFocusButton: 'cancel',
  });

/** What succeeds late isn't left to the daily run. It can be pressed again after a failure, and is booked once. */
export async function bookPayment(row: RegisterRow): Promise<void> {
  const book = kindOf(row)?.book;
  if (!book || !row.bankUniqueId) return;
  try {
    await book({ id: row.bankUniqueId, collectionName: PAYMENTS.collectionName });
    message.success(trStr('入账成功', 'Entered in the books'));
  } catch (failure) {
    tellFailure(failure);
    message.warning(
      trStr(
        '付款结果已更新，但入账失败，请点击“入账”重试',
        'The result stands, but isn’t in the books: press “Book” to try again',
      ),
    );
  }
}
