/** Applying for bills: for one amount due, for many, or for what stands in no schedule. */
import { pick } from 'lodash-es';
import { nextSerial } from '@/admin/params';
import type { FormValues } from '@/core/documents';
import { message } from '@/core/notices';
import { tellFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { ownWords, trStr } from '@/core/utilsI18n';
import type { FormPageHandle } from '@/engine/contract';
import { requestMap } from '@/files/office/request';
import { carryOut } from '@/forms/carryOut';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { type GuardedAction, objectionTo, say } from '@/lists/guardedActions';
import { type Applied, agreed, getBatchApply, importManualInvoice, sendMail } from './billService';
import { BILL_KIND, BILLED, type Bill, COVERED, type Due, INVOICE_FORM } from './records';
import { readRemark } from './remarks';

/**
 * A row of the list of amounts due. UnInvoiceMoneyBillApply is the amount a form proposes to apply
 * for; at zero the row counts as done.
 */
export type DueRow = ListRow &
  Due & { UnInvoiceMoneyBillApply: number; billStatus: string; billStatusFix: string; invoiceState: string };

/**
 * One application for a bill. The object is changed in place: numbered writes the number into it,
 * and the callers keep it for as long as their form is open.
 */
type Entry = FormValues & Pick<Bill, 'invoiceNo' | 'receiptNo'>;
type Kind = (typeof BILL_KIND)[keyof typeof BILL_KIND];

const service = 'contract';
/**
 * The fields of a row that go into the form and from there into the application; a field not
 * listed here doesn't reach the entry.
 */
const SHOWN = [
  ...(['debtId', 'paymentType', 'custName', 'taxIdentNum', 'vatType', 'singleFactorProtocolCode'] as const),
  ...(['activationNo', 'term', 'planCollectDate', 'planCollectAmount'] as const),
];

/** What there is to apply for, as a form begins. */
const entryFor = async (row: DueRow): Promise<Entry> => ({
  ...pick(row, SHOWN),
  UnInvoiceMoney: row.UnInvoiceMoneyBillApply,
  applyInvoiceMoney: row.UnInvoiceMoneyBillApply,
  remark: await readRemark(row),
});

/** Numbers stay with their entries: after a lost answer the same ones are sent again, and make no second bill. */
async function numbered<E extends Entry>(entries: readonly E[], kind: Kind): Promise<readonly E[]> {
  // One at a time, each number being awaited before the next is asked for.
  for (const entry of entries) {
    // A number that is there already is kept, and no new serial is drawn. The leading 1 is put
    // before the serial: 00042 for a receipt becomes 100042.
    if (kind === BILL_KIND.invoice) entry.invoiceNo ||= `1${await nextSerial('invoice', '0000000000')}`;
    else entry.receiptNo ||= `1${await nextSerial('receipt', '00000')}`;
  }
  return entries;
}

/**
 * Numbers the entries, sends them in one request and tells the outcome. An answer with failures
 * brings a warning but is still returned, so the callers go on with the bills in its infoList.
 */
async function apply(entries: readonly Entry[], kind: Kind): Promise<Applied> {
  const answer = agreed(await getBatchApply(kind, await numbered(entries, kind)));
  // The server's words come first; the general sentence stands in when there are none.
  const said = ownWords(answer.message) || trStr('申请成功', 'Applied for');
  if (answer.failed) message.warning(said);
  else message.success(said);
  return answer;
}

export async function applyForInvoice(row: DueRow): Promise<boolean> {
  // Made once, outside the callback, so that a further try from the open form works on the same
  // object and finds the number drawn before.
  const entry = await entryFor(row);
  const props = { refData: { record: row, invoiceNo: entry.invoiceNo, remark: entry.remark } };
  return carryOut({ code: 'InvoiceApply', service, title: ['发票申请', 'Invoice'], values: entry, props }, (typed) =>
    apply([Object.assign(entry, typed)], BILL_KIND.invoice),
  );
}

export async function applyForReceipt(row: DueRow): Promise<boolean> {
  const entry = await entryFor(row);
  const { props, mailIfWanted } = mailing();
  // Receipts for principal print their remark in the place of the agreement.
  const singleFactorProtocolCode = row.paymentType === BILLED.principal ? entry.remark : row.singleFactorProtocolCode;
  // The record goes along so that the form can show it, with the remark already in its place for
  // principal.
  const further = {
    appendData: { record: { ...row, singleFactorProtocolCode }, receiptNo: entry.receiptNo, billType: row.vatType },
    refData: { billType: row.vatType },
  };
  // The added record is taken out of the typed values again and isn't sent. Applying comes first,
  // because printing and mailing both work on the bills that it returns.
  return carryOut(
    { code: 'ReceiptApply', service, title: ['收据申请', 'Receipt'], values: entry, props: { ...props, ...further } },
    async ({ record: _, ...typed }) => {
      const { infoList = [] } = await apply([Object.assign(entry, typed)], BILL_KIND.receipt);
      await bringReceipts(infoList);
      await mailIfWanted(infoList);
    },
  );
}

/** For forms of which one button saves, and another one saves and mails what comes of it. */
function mailing() {
  // Filled in by onLoaded; until then the mailing button has no form to save and does nothing.
  let form: FormPageHandle | undefined;
  let isWanted = false;
  // The flag holds only while this save runs. It is taken back even when the save fails, or a
  // later plain save would mail as well. So mailIfWanted must be called before saveHandler has
  // settled.
  const mailOrDown = async () => {
    isWanted = true;
    try {
      await form?.saveHandler();
    } finally {
      isWanted = false;
    }
  };
  return {
    props: {
      onLoaded: (page: FormPageHandle) => {
        form = page;
      },
      offered: { mailOrDown },
    },
    mailIfWanted: async (bills: readonly ListRow[]) => (isWanted ? mail(bills) : undefined),
  };
}

/**
 * Looks at the first bill only; with an empty list there is none, and the check of its form ends
 * the matter.
 */
async function mail([bill]: readonly ListRow[]): Promise<void> {
  // Whoever wants paper gets none of it by mail.
  if (bill?.vatType !== INVOICE_FORM.electronic) return;
  try {
    agreed(await sendMail(bill));
    message.success(trStr('邮件发送成功！', 'Mailed!'));
  } catch (failure) {
    // The receipt is there all the same.
    tellFailure(failure);
  }
}

/** A single one as a file named by what it is for, several in an archive. */
async function bringReceipts(bills: readonly (ListRow & Bill)[]): Promise<void> {
  // Callers pass whatever bills they got, invoices among them; without a receipt nothing is
  // fetched.
  const receipts = bills.filter(({ makeInvoiceType }) => makeInvoiceType === BILL_KIND.receipt);
  const [first, ...others] = receipts;
  if (!first) return;
  const templateSign = 'receiptBatchIssue';
  const isSingle = !others.length;
  // The request differs in shape: one record for a single receipt, a list for several.
  const request = isSingle ? { templateSign, receiptRecord: first } : { templateSign, receiptList: receipts };
  const key = await dispatch({ type: 'loan/apiPath', docPath: requestMap(request) });
  // Without a key there is no document to work on, and it ends here without a message.
  if (!key) return;
  if (!isSingle) {
    // The download follows only if the preparation under the same key reports success.
    if (await dispatch({ type: 'loan/poiHandelWordReceipt', key })) {
      await dispatch({ type: 'loan/apiFileDownloadReceipt', key });
    }
    return;
  }
  // Receipt 100042 for principal is saved as Principal100042.pdf; a receipt for anything else
  // begins with Deposit.
  const fileName = `${first.paymentType === BILLED.principal ? 'Principal' : 'Deposit'}${first.receiptNo}.pdf`;
  if (await dispatch({ type: 'loan/poiHandelWordReceiptSingle', key })) {
    await dispatch({ type: 'loan/downloadReceiptSingle', key, fileName });
  }
}

/**
 * The form and its title for each kind of bill, looked up by the kind's own value.
 */
const BATCHES = {
  [BILL_KIND.invoice]: { code: 'batchInvoiceApply', title: ['批量发票申请', 'Invoices'] },
  [BILL_KIND.receipt]: { code: 'batchReceiptApply', title: ['批量收据申请', 'Receipts'] },
} as const;

/**
 * An amount of zero or none at all counts as covered, whatever the status says.
 */
const isOver = ({ billStatus, UnInvoiceMoneyBillApply }: DueRow) =>
  billStatus === COVERED.fully || !UnInvoiceMoneyBillApply;

/**
 * What stands in the way of a batch: no rows, rows of the other kind, rows already covered, and
 * customers without a tax number. The first wording turns with the kind, as it names the bills
 * that don't belong.
 */
const forBatch = (kind: Kind): Pick<GuardedAction<DueRow>, 'none' | 'refuses'> => ({
  none: ['没有申请信息，请确认', 'There is nothing to apply for: please tick some rows'],
  refuses: [
    [
      ({ makeInvoiceType }) => makeInvoiceType !== kind,
      kind === BILL_KIND.invoice
        ? ['选择的数据中包含开收据的款项，请重新选择', 'Some of these get a receipt: please choose again']
        : ['选择的数据中包含开发票的款项，请重新选择', 'Some of these get an invoice: please choose again'],
    ],
    [isOver, ['选择的数据中包含已全部申请的款项，请重新选择', 'Some of these are billed already: please choose again']],
    [
      ({ taxIdentNum }) => !taxIdentNum,
      ['选择的数据没有纳税人识别号，请在BP中完善信息', '{custName} has no tax number: please complete its record'],
    ],
  ],
});

/** Amounts and remarks of the ticked rows are mended in a table, and all are applied for at once. */
export const applyForAll =
  (kind: Kind) =>
  async (list: QueryListHandle): Promise<boolean> => {
    const rows = list.state.selectedRows as DueRow[];
    const objection = objectionTo(forBatch(kind), rows);
    if (objection) return say(objection);
    // The remarks are read side by side. The id is the row's uniqueId as text, by which the typed
    // entries are matched later.
    const infoList = await Promise.all(
      rows.map(async (row) => ({ ...(await entryFor(row)), id: String(row.uniqueId) })),
    );
    let form: FormPageHandle | undefined;
    // Both button names in the props lead here, so the same props serve the invoice form and the
    // receipt form.
    const save = () => form?.saveHandler();
    const props = {
      onLoaded: (page: FormPageHandle) => {
        form = page;
      },
      offered: { saveBatchInvoice: save, saveBatchReceipt: save },
      refData: { infoList },
    };
    // Holds the original entries by id, and with them the numbers drawn in an earlier try.
    const numbers = new Map<string, Entry>(infoList.map((entry) => [entry.id, entry]));
    const wanted = { ...BATCHES[kind], service, size: 'full' as const, values: { infoList }, props };
    const isApplied = await carryOut(wanted, async (typed) => {
      // The form hands back its table, and what was typed is copied onto the entry of the same id.
      // An id that isn't in the map starts from an empty object.
      const entries = (typed.infoList as FormValues[]).map((entry) =>
        Object.assign(numbers.get(String(entry.id)) ?? {}, entry),
      );
      const answer = await apply(entries, kind);
      // Only receipts are fetched as files; for invoices the message is all that follows.
      if (kind === BILL_KIND.receipt) await bringReceipts(answer.infoList ?? []);
    });
    // A form that came to nothing leaves the list and its ticked rows as they were.
    if (isApplied) await refreshed(list);
    return isApplied;
  };

async function refreshed(list: QueryListHandle): Promise<void> {
  // The selection goes first, so that rows whose amounts have just changed don't stay ticked.
  list.onResetSelectRow();
  await list.onQuery({ pageFlag: true });
}

/** A bill for what stands in no schedule, or not yet. */
export async function issueByHand(list: QueryListHandle): Promise<boolean> {
  // Begins empty, as there is no row to take values from. Kept outside the callback, so a number
  // drawn in a failed try is there for the next one.
  const entry: Entry = {};
  const { props, mailIfWanted } = mailing();
  const isIssued = await carryOut(
    {
      code: 'handIssueBill',
      service,
      title: ['手工开具', 'Bill by hand'],
      values: { makeInvoiceType: BILL_KIND.invoice },
      props,
    },
    async (typed) => {
      // Checked before apply, so an incomplete record uses up no number and sends no request.
      if (!typed.custName || !typed.taxIdentNum) {
        throw new Error(
          trStr('请在BP中完善开票信息！', 'Please complete the invoicing information in the customer’s record!'),
        );
      }
      // Anything but a receipt is treated as an invoice, which is also what the form begins with.
      const kind = typed.makeInvoiceType === BILL_KIND.receipt ? BILL_KIND.receipt : BILL_KIND.invoice;
      const { infoList = [] } = await apply([Object.assign(entry, typed)], kind);
      await bringReceipts(infoList);
      await mailIfWanted(infoList);
    },
  );
  if (isIssued) await refreshed(list);
  return isIssued;
}

/** Bills that were written elsewhere. */
export async function importBills(list: QueryListHandle, rows: readonly FormValues[]): Promise<void> {
  // No numbers are drawn here: the rows go to the service as they are. Receipts among the returned
  // bills are fetched as files before the list is refreshed.
  const answer = agreed(await importManualInvoice(rows));
  message.success(ownWords(answer.message));
  await bringReceipts(answer.infoList ?? []);
  await refreshed(list);
}
