/** Lawyers and courts are paid for their fees, each once. */
import { demandPayable, feesNamed, freeFees, payFees, takeFees } from '@backend/business/litigation/feePayments';
import type { Store, Stored } from '@backend/server/contract';
import { paramItems } from '@backend/store/paramTable';
import type { Demanded, ProcessEnd, ProcessStart, Sent } from '@backend/workflow/definition';
import { EngineFailure } from '@backend/workflow/failure';
import type { LawFee } from '@/business/litigation/records';
import { postingFault } from '@/business/receipts/lawFees';
import { PAYMENT_TYPE } from '@/business/receipts/payments';
import { instructionsFault } from '@/business/receipts/refunds';
import { sameAmount, sumOf } from '@/core/money';
import type { ContextFacts } from '@/workflow/context';
import { dayOfPayment, instructionsOf, PAYMENTS, payOut } from './payments';
import { beginPayment, planOf, requestIn } from './refunds';

/** One payee gets what is open of these fees. */
export function beginLawFees(start: ProcessStart): ContextFacts {
  const { store, user, context } = start;
  const fees = demandPayable(store, context.lawFeeUniqueId);
  // Payee and account are read from the first fee and stand for all of them, while the amount is
  // the sum over all.
  const {
    debtorUniqueId = '',
    payeeID,
    payeeName,
    taxBank,
    taxBankName,
    taxBankAcc,
  }: LawFee = fees[0]?.content.formData ?? {};
  // Built from the fees that were found and kept on the payment as one text, such as `a,b`. The
  // later steps find their fees by it.
  const lawFeeUniqueId = fees.map(({ id }) => id).join(',');
  const begun = beginPayment(start, {
    paymentType: PAYMENT_TYPE.lawFee,
    amount: sumOf(fees, ({ content }) => content.formData.unCollectAmount),
    account: {
      ...{ payeeId: payeeID, payee: payeeName, payeeEn: payeeName, bankAccountName: taxBank },
      ...{ openingBank: taxBankName, bankAccountNo: taxBankAcc },
    },
    postings: postingsFor(store, fees),
    more: {
      ...{ lawFirmName: payeeName, debtorId: debtorUniqueId, lawFeeUniqueId, custId: debtorUniqueId },
      custName: store.find('customer_basic_info_res', debtorUniqueId)?.content.formData.custName,
    },
  });
  // Has to follow `beginPayment`, because the fees are marked with the payment date that it
  // returns.
  takeFees(store, lawFeeUniqueId, String(begun.paymentDate), user.id);
  return { ...begun, lawFeeUniqueId };
}

/** A fee stands in the books in two parts, such as without its tax and the tax, and its total as owed to the payee. */
function postingsFor(store: Store, fees: readonly Stored[]): object[] {
  // What `planOf` gives is matched by position: the first entry of each list belongs to line '1',
  // the second to '2', the third to the total.
  const { pk, accountNo, isShow } = planOf(store, PAYMENT_TYPE.lawFee);
  const types = new Map(paramItems(store, 'lawFeeType').map(({ name, shortName }) => [name, shortName]));
  // Ids run on over all fees: the first gets 1 to 3, the second 4 to 6. A fee with 8000 open
  // starts with 8000, 0 and 8000, so the tax line has to be filled in by hand where there is tax.
  return fees.flatMap(({ id, content: { formData } }, at) =>
    ['1', '2', ''].map((number, line) => ({
      ...{ id: at * 3 + line + 1, feeUniqueId: id, feeName: types.get(String(formData.feeType)), number },
      // The last line names the payee.
      ...{ PK: pk[line], accountNO: accountNo[line] || formData.payeeID, isShow: isShow[line] },
      rmbValue: number === '2' ? 0 : formData.unCollectAmount,
    })),
  );
}

/** Nothing but these fees is paid, and into the account that was agreed on. */
function faultOf(store: Store, { content: { formData } }: Stored): string | undefined {
  const fault = instructionsFault(formData);
  if (fault) return fault.join(' / ');
  // The fees are read from the store again, so a change to their open amount or account since the
  // start shows up as a difference.
  const fees = feesNamed(store, formData.lawFeeUniqueId);
  const accounts = new Set(fees.map(({ content }) => content.formData.taxBankAcc));
  const isSame =
    sameAmount(
      formData.deductActualAmountPaid as number,
      sumOf(fees, ({ content }) => content.formData.unCollectAmount),
    ) && instructionsOf({ content: { formData } }).every(({ bankAccountNo }) => accounts.has(bankAccountNo));
  return isSame ? undefined : '付款信息与法律费用不一致，请重新发起 / This isn’t what the fees say: please begin anew';
}

/**
 * Throwing keeps the step from being passed: an instruction with another account number stops the
 * approval until it is put right.
 */
export function demandFees({ store, context }: Demanded): void {
  const fault = faultOf(store, requestIn(store, context));
  if (fault) throw new EngineFailure(fault);
}

/**
 * The payment date can be edited after the start, so the fees are taken once more with the day
 * that the request has now.
 */
export function handInLawFees({ store, context, user }: Sent): void {
  const request = requestIn(store, context);
  takeFees(store, request.content.formData.lawFeeUniqueId, String(request.content.formData.paymentDate), user.id);
}

/**
 * Refuses postings that are incomplete, for example a first line without its amount, and names the
 * line in the message.
 */
export function handInPostings({ store, context }: Sent): void {
  const fault = postingFault(requestIn(store, context).content.formData);
  if (fault) throw new EngineFailure(fault.join(' / '));
}

/**
 * Ends what `beginLawFees` started, on the fees and on the payment alike. Without a payment
 * request there is nothing to settle.
 */
export function settleLawFees({ outcome, context, store, record, now }: ProcessEnd): void {
  const request = store.find(PAYMENTS, String(context.payoutId ?? ''));
  if (!request) return;
  const { lawFeeUniqueId, paymentDate: planned } = request.content.formData;
  // Every outcome but an approval, such as an abort, releases the fees, so that they can be
  // requested in a new process.
  if (outcome !== 'approved') {
    freeFees(store, lawFeeUniqueId, record.createdUserId);
    return;
  }
  // Worked out once and handed to both calls below, so that the fees and the payment carry the
  // same day.
  const paymentDate = dayOfPayment(planned, now);
  payFees(store, lawFeeUniqueId, paymentDate, record.createdUserId);
  payOut(store, request, { flowId: record.id, paymentDate }, record.createdUserId);
}
