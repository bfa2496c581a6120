/** What the bank said of payments, and their entry in the books. */
import { bodyOf, unprocessable, value } from '@backend/server/calls';
import { type Call, ok, type Routes } from '@backend/server/contract';
import { isListedRole } from '@backend/store/paramTable';
import { PAYMENT_TYPE, type PaymentType, RESULT, type Result } from '@/business/receipts/payments';
import { depositsOf } from '../depositMoves';
import { bookInstruction, findInstruction, PAYMENTS, recordResult } from '../payments';

/**
 * Lets in all staff, so the handlers that write have to narrow this themselves with demandEditor.
 */
export const callers = 'staff';

const EDITORS = 'roleParameter11';
const NOT_YOURS = '您的角色不能登记付款结果 / Your roles don’t record what the bank says';

/**
 * Throws unless one of the caller's role codes is listed under EDITORS. It returns nothing, so it
 * has to run as a statement before the work it guards.
 */
function demandEditor({ internals, user }: Call): void {
  if (!isListedRole(internals.store, EDITORS, user.roleCodes)) throw unprocessable(NOT_YOURS);
}

/**
 * Compares by === without converting, so the body's unknown value narrows to Result only when it
 * is exactly one of RESULT's values. An absent result fails too.
 */
const isResult = (result: unknown): result is Result => Object.values(RESULT).some((one) => one === result);

/** The address says of which kind the payment is: others aren't booked by it. */
const booked =
  (kind: PaymentType) =>
  (call: Call): unknown => {
    // Comes before the payment is looked up, so a caller without the role gets the same refusal
    // whether or not the id exists.
    demandEditor(call);
    if (value(call, 'collectionName') !== PAYMENTS) throw unprocessable('没有可入账的单据 / There is nothing to book');
    const { store } = call.internals;
    const { payment, instruction } = findInstruction(store, call.params.id ?? '', kind);
    bookInstruction(store, payment, instruction, { now: call.now(), by: call.user.id });
    return ok();
  };

/**
 * In the list of deposits, receivable and margin are taken out of each row and only the loan's id
 * is put back.
 */
export const routes: Routes = {
  'POST /api/rent/receiptAndPayment/marginList': ({ store }) =>
    depositsOf(store).map(({ receivable, margin: _, ...deposit }) => ({
      ...deposit,
      loanId: receivable.content.loanId,
    })),
  'POST /api/contract/paymentResult/:paymentId/:instructionId': (call) => {
    demandEditor(call);
    const { paymentId = '', instructionId = '' } = call.params;
    const { result, before } = bodyOf(call);
    // Has to stand before recordResult: past this line the result counts as a Result for the types
    // as well.
    if (!isResult(result)) throw unprocessable('付款结果不正确 / There is no such result');
    const at = { now: call.now(), by: call.user.id };
    return ok({ notice: recordResult(call.internals.store, { paymentId, instructionId, result, before }, at) });
  },
  'POST /api/financing/bookkeepingVoucher/:id': booked(PAYMENT_TYPE.request),
  'POST /api/financing/bookkeepingMarginRefund/:id': booked(PAYMENT_TYPE.deposit),
  'POST /api/financing/bookkeepingRefund/:id': booked(PAYMENT_TYPE.refund),
};
