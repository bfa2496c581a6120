/** Invoices are red-lettered or made void, which the server decides; receipts are made void, and somebody says why. */
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { openForm } from '@/forms/openForm';
import type { ListHandle, ListRow } from '@/lists/contract';
import { type GuardedAction, objectionTo, say } from '@/lists/guardedActions';
import { agreed, redFlushInvoice } from './billService';
import { BILL_KIND, type Bill, canBe, type Due } from './records';
import { readBills } from './view/BillsDialog';

type BillRow = ListRow & Bill;

/**
 * Each bill that meets the first condition meets the second as well. The narrower one therefore
 * stands first, so that a bill whose order can still be dropped gets the hint where to do that.
 */
const INVOICES: Pick<GuardedAction<BillRow>, 'none' | 'refuses'> = {
  none: ['请先勾选需要红冲/作废的数据！', 'Please tick what is to be taken back first!'],
  refuses: [
    [
      (bill) => !canBe(bill, 'takeBack') && canBe(bill, 'dropOrder'),
      [
        '发票尚未开具，请在票据明细中删除其订单！',
        'The invoice isn’t issued yet: please delete its order in the list of bills!',
      ],
    ],
    [
      (bill) => !canBe(bill, 'takeBack'),
      [
        '发票【{ticketNum}】未开具或已作废，请重新选择！',
        'Invoice {ticketNum} isn’t issued, or void already: please choose again!',
      ],
    ],
  ],
};
/**
 * One condition is enough here: a receipt with a `redFlashType` has been taken back already.
 */
const RECEIPTS: Pick<GuardedAction<BillRow>, 'none' | 'refuses'> = {
  none: ['请先勾选需要作废的收据信息', 'Please tick a receipt first'],
  refuses: [
    [
      ({ redFlashType }) => redFlashType,
      [
        '收据编号为：【{ticketNum}】的已作废，请重新选择！',
        'Receipt {ticketNum} is void already: please choose again!',
      ],
    ],
  ],
};

const NO_REASON = ['作废原因不能为空，请输入', 'Please say why'] as const;

/** The form holds the list of bills; what is ticked there goes back. Answers whether something was taken back. */
export async function takeBackBills(due: Due & { billStatus?: string }): Promise<boolean> {
  // Whatever isn't a receipt is handled as an invoice from here on.
  const isReceipt = due.makeInvoiceType === BILL_KIND.receipt;
  const receiptList = await readBills(due);
  // Handed to the form as `_page` and read at each click. It must stay the same object, as
  // `takeBack` looks into this one for the lists and their ticks.
  const lists: Record<string, ListHandle> = {};
  let form: FormPageHandle | undefined;
  let isDone = false;

  const takeBack = async () => {
    const ticked = Object.values(lists).flatMap(({ state }) => state.selectedRows.map(({ id }) => id));
    // Picks from the bills that were read before the form opened, so a bill that is ticked in two
    // lists still goes out once.
    const bills = receiptList.filter(({ id }) => ticked.includes(id));
    const objection = objectionTo(isReceipt ? RECEIPTS : INVOICES, bills);
    if (objection) return say(objection);
    const reason = isReceipt ? String(form?.getFormData().reason ?? '').trim() : '';
    // A reason of nothing but blanks was trimmed away above and counts as none. Invoices skip
    // this, and send an empty reason.
    if (isReceipt && !reason) return say(NO_REASON);
    // If the request rejects, nothing below runs: `isDone` stays false and the form isn't closed.
    agreed(await redFlushInvoice(bills, isReceipt ? BILL_KIND.receipt : BILL_KIND.invoice, reason));
    message.success(isReceipt ? trStr('作废成功', 'Void') : trStr('作废/红冲成功', 'Taken back'));
    isDone = true;
    return true;
  };
  const { custName, singleFactorProtocolCode, activationNo, paymentType, planCollectDate, billStatus } = due;
  const handed = {
    ...{ custName, singleFactorProtocolCode, activationNo, paymentType, planCollectDate, billStatus },
    ...{ receiptList, _page: lists },
  };
  await openForm({
    code: isReceipt ? 'receiptRedFlush' : 'invoiceRedFlush',
    service: 'contract',
    title: isReceipt ? ['收据作废', 'Void receipts'] : ['发票红冲/作废', 'Take invoices back'],
    size: 'full',
    values: { receiptList },
    isLoose: true,
    // Closing is left to `run`, which does it after `takeBack` has resolved with something truthy,
    // so an objection needn't cost the user the ticks.
    props: (close) => {
      const run = async () => {
        if (await takeBack()) close();
      };
      // Both names lead to the same function, because `isReceipt` has settled already which of the
      // two forms is open.
      const buttons = { saveInvoiceRedFlush: run, saveReceiptRedFlush: run };
      return {
        refData: { ...handed, ...buttons },
        buttonOnClick: buttons,
        // Until this has run `form` is undefined, and a receipt is refused for want of a reason.
        onLoaded: (page) => {
          form = page;
        },
      };
    },
  });
  // Still false when the form was closed without a successful request, so the caller can skip
  // reading its list again.
  return isDone;
}
