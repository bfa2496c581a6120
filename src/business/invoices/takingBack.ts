/** Invoices are red-lettered or made void, which the server decides; receipts are made void, and somebody says why. */
import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { carryOut } from '@/forms/carryOut';
import type { ListRow } from '@/lists/contract';
import { type GuardedAction, objectionTo, say } from '@/lists/guardedActions';
import { pickDocuments } from '@/lists/pickDocuments';
import { agreed, redFlushInvoice } from './billService';
import { BILL_KIND, type Bill, canBe, type Due } from './records';
import { billsOf } from './view/BillsDialog';

type BillRow = ListRow & Bill;
const service = 'contract';

const INVOICES: Pick<GuardedAction<BillRow>, 'none' | 'refuses'> = {
  none: ['请先勾选需要红冲/作废的数据！', 'Please tick what is to be taken back first!'],
  refuses: [
    [
      (bill) => !canBe(bill, 'takeBack'),
      [
        '发票【{ticketNum}】未开具或已作废，请重新选择！',
        'Invoice {ticketNum} isn’t issued, or void already: please choose again!',
      ],
    ],
  ],
};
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

/** Answers whether something was taken back. */
export async function takeBackBills(due: Due): Promise<boolean> {
  const isReceipt = due.makeInvoiceType === BILL_KIND.receipt;
  const title = isReceipt
    ? (['收据作废', 'Void receipts'] as const)
    : (['发票红冲/作废', 'Take invoices back'] as const);
  const picked = (await pickDocuments({ list: 'invoiceRedFlush', service, title, props: billsOf(due) })) as
    | BillRow[]
    | undefined;
  if (!picked) return false;
  const objection = objectionTo(isReceipt ? RECEIPTS : INVOICES, picked);
  if (objection) return say(objection);
  if (!isReceipt) return takeBack(picked, BILL_KIND.invoice);
  return carryOut({ code: 'receiptRedFlush', service, title }, ({ reason }) =>
    takeBack(picked, BILL_KIND.receipt, String(reason ?? '')),
  );
}

async function takeBack(bills: readonly BillRow[], kind: string, reason?: string): Promise<true> {
  agreed(await redFlushInvoice(bills, kind, reason));
  message.success(kind === BILL_KIND.receipt ? trStr('作废成功', 'Void') : trStr('作废/红冲成功', 'Taken back'));
  return true;
}
