/** What is done with bills and their orders at the tax authority's system. */
import { pick } from 'lodash-es';
import { ask, message } from '@/core/notices';
import { reasonOf, tellFailure } from '@/core/request';
import { dispatch } from '@/core/store';
import { nameSeparator, ownWords, trStr } from '@/core/utilsI18n';
import { downloadDocument } from '@/files/office/road';
import { carryOut } from '@/forms/carryOut';
import type { ListRow, QueryListHandle } from '@/lists/contract';
import { objectionTo, type Said, say, type Words } from '@/lists/guardedActions';
import * as service from './billService';
import { BILL_KIND, type Bill, INVOICE_FORM, ISSUE, ORDER, stageOf } from './records';

/**
 * The calls send the id as uniqueId or billId, so it is required here.
 */
export type BillRow = ListRow & Bill & { id: string };

const isReceipt = ({ makeInvoiceType }: BillRow) => makeInvoiceType === BILL_KIND.receipt;
/**
 * Takes the states first and the row later, so that the result can stand as a test in a list of
 * refusals.
 */
const isOrder =
  (...states: readonly string[]) =>
  ({ updateOrderStatus = '' }: BillRow) =>
    states.includes(updateOrderStatus);
const chooseAgain = (chinese: string, english: string): Words => [
  `${chinese}，请重新选择！`,
  `${english}: please choose again!`,
];

/**
 * A test that comes out truthy speaks against the row, and the words beside it tell the user why.
 */
type Refusals = readonly (readonly [is: (row: BillRow) => unknown, say: Said])[];

const SWITCHED_OFF: Said = ['金税接口未开通！', 'The tax authority’s system is switched off!'];

/**
 * The ticked rows, which must all be fit; or all that the search finds and that are, after a question that says how many. Nothing
 * means that the user has heard why not.
 */
async function rowsFor(list: QueryListHandle, refuses: Refusals, none: Said): Promise<readonly BillRow[] | undefined> {
  const ticked = list.state.selectedRows as BillRow[];
  if (ticked.length) {
    // One unfit row among the ticked ones stops the whole batch: with five ticked and one refused,
    // nothing is sent.
    const objection = objectionTo({ none, refuses }, ticked);
    return objection ? void say(objection) : ticked;
  }
  // The rows read from dataSourceExport below come from this query, so it has to be finished
  // first.
  await list.onQuery({ exportFlag: true });
  // Here each row is judged alone, and unfit ones drop out without a word, as do rows marked _sum.
  // If 40 rows are found and 3 of them don't fit, the question below says 37.
  const found = (list.state.dataSourceExport as BillRow[]).filter(
    (row) => !row._sum && !objectionTo({ none, refuses }, [row]),
  );
  if (!found.length) return void say(none);
  const isMeant = await ask({
    title: trStr(
      `未勾选数据，将处理查询结果中的全部${found.length}条，是否继续？`,
      `Nothing is ticked: go on with all ${found.length} that were found?`,
    ),
  });
  return isMeant ? found : undefined;
}

/**
 * What one batch action brings along; each turns it into a handler that takes the list.
 */
interface Batch {
  refuses: Refusals;
  none: Said;
  call: (row: BillRow) => Promise<service.Answer>;
  done: Words;
  failed: Words;
  /** What is asked about the ticked ones, where nothing brings them back. */
  asks?: (count: number) => string;
  needsInterface?: true;
}

/** Every row is tried, one after the other; what failed is named, and the list shows what became of all. */
const each =
  ({ refuses, none, call, done, failed, asks, needsInterface }: Batch) =>
  async (list: QueryListHandle): Promise<void> => {
    // Asked before the rows are gathered, so that a system that is off costs the user neither a
    // search nor a question.
    if (needsInterface && (await service.getInterfaceSwitchS()) === 'false') return void say(SWITCHED_OFF);
    // rowsFor puts its own question when nothing is ticked. The extra one from asks is therefore
    // kept for ticked rows, and nobody is asked twice.
    const isTicked = list.state.selectedRows.length > 0;
    const rows = await rowsFor(list, refuses, none);
    if (!rows) return;
    if (asks && isTicked && !(await ask({ title: asks(rows.length), okButtonProps: { danger: true } }))) return;
    const problems: string[] = [];
    const notices: string[] = [];
    for (const row of rows) {
      const name = row.orderNo ?? row.invoiceNo ?? row.ticketNum ?? '';
      // Both outcomes become a plain value: undefined for done, a text for a refusal, and reasonOf
      // does the same for a call that rejects. So if the second of three rows fails, the third is
      // still tried.
      const why = await call(row).then((answer) => {
        if (!service.isDone(answer)) return wordsOf(answer);
        // A missing notice becomes an empty array, which flat removes, so nothing is pushed for
        // it.
        notices.push(...[answer.notice ?? []].flat());
        return undefined;
      }, reasonOf);
      // Compared with undefined and not tested for truth, because a refusal without a message
      // gives an empty text and is still a failure. The row's name then stands alone, and trim
      // takes off the space.
      if (why !== undefined) problems.push(`${name} ${why}`.trim());
    }
    // Success is announced only if no row failed. With one failure among ten, the warning names
    // that one, and the other nine stay done.
    if (problems.length) message.warning(`${trStr(...failed)}${problems.join(nameSeparator())}`);
    else message.success(trStr(...done));
    if (notices.length) message.warning(notices.map(ownWords).join(nameSeparator()));
    list.onResetSelectRow();
    await list.onQuery({ pageFlag: true });
  };

/**
 * The switch is tested first, since an answer without a code counts as switched off whatever its
 * message says.
 */
const wordsOf = (answer: service.Answer): string =>
  service.isSwitchedOff(answer) ? trStr('金税接口未开通', 'switched off') : (ownWords(answer.message) ?? '');

/**
 * What passes is an invoice whose order has a state other than refused or invoiced.
 */
export const fetchInvoices = each({
  needsInterface: true,
  refuses: [
    [isReceipt, chooseAgain('收据不需要调用发票下载接口', 'Receipts have no invoice to fetch')],
    [
      isOrder(ORDER.refused, ORDER.invoiced),
      chooseAgain('存在订单提交失败的或订单已开票数据', 'Some orders were refused, or are invoiced'),
    ],
    [({ updateOrderStatus }) => !updateOrderStatus, chooseAgain('存在没有订单的数据', 'Some have no order')],
  ],
  none: ['没有需要获取发票信息的数据！', 'There is nothing to fetch!'],
  call: ({ orderNo, id }) => service.downloadInvoiceInfo({ orderNo, uniqueId: id }),
  done: ['订单获取成功！', 'Fetched!'],
  failed: ['订单获取失败：', 'Not fetched: '],
});

/**
 * ORDER.refused isn't among the states named here, so whether a refused order may go again is
 * decided by stageOf in the last test.
 */
export const placeOrders = each({
  needsInterface: true,
  refuses: [
    [isReceipt, chooseAgain('收据不需要调用订单提交接口', 'Receipts have no order')],
    [
      isOrder(ORDER.placed, ORDER.partlyInvoiced, ORDER.invoiced, ORDER.failed),
      chooseAgain(
        '存在订单提交成功、订单部分开票、订单已开票、订单开具失败数据',
        'Some are ordered, invoiced, or their invoice failed',
      ),
    ],
    [(row) => stageOf(row) !== 'unordered', chooseAgain('存在不能提交订单的数据', 'Some can’t be ordered')],
  ],
  none: ['没有需要提交订单的数据！', 'There is nothing to order!'],
  call: ({ id }) => service.uploadOrderInfo(id),
  done: ['订单提交成功！', 'Ordered!'],
  failed: ['提交订单失败：', 'Not ordered: '],
});

/**
 * The batch and dropOrder both delete through this, so the choice between the two calls is made in
 * one place.
 */
const drop = ({ updateOrderStatus, orderNo, id }: BillRow): Promise<service.Answer> =>
  // What never got there isn't deleted there.
  updateOrderStatus && updateOrderStatus !== ORDER.refused
    ? service.deleteOrderInfo({ orderNo, uniqueId: id })
    : service.deleteOrderInfoNoInter({ orderNo, uniqueId: id });
/**
 * A row without an order state isn't among these, so the batch turns it down.
 */
const mayDrop = isOrder(ORDER.placed, ORDER.refused, ORDER.failed);

export const dropOrders = each({
  refuses: [[(row) => !mayDrop(row), chooseAgain('存在不能删除订单的数据', 'Some orders can’t be deleted')]],
  none: ['请先勾选需要删除订单的数据！', 'Please tick the orders to delete first!'],
  asks: (count) =>
    trStr(`确定删除选中的${count}个订单吗？票据将失效。`, `Delete what is chosen (${count})? The bills are void then.`),
  call: drop,
  done: ['订单删除成功！', 'Deleted!'],
  failed: ['订单删除失败：', 'Not deleted: '],
});

const isIssue =
  (state: string) =>
  ({ billIssueStatus }: BillRow) =>
    billIssueStatus === state;
/**
 * The particular states come first with their own words; the last test catches whatever else
 * hasn't reached the stage "issued".
 */
const MAILED: Refusals = [
  [
    ({ vatType }) => vatType !== INVOICE_FORM.electronic,
    chooseAgain('只有电子发票需要发送邮件', 'Only electronic bills are mailed'),
  ],
  [({ mailSend }) => mailSend === '1', chooseAgain('存在已发送邮件的数据', 'Some were mailed already')],
  [isIssue(ISSUE.awaited), chooseAgain('存在票据状态为待开具的数据', 'Some aren’t issued yet')],
  [isIssue(ISSUE.voided), chooseAgain('存在票据状态为已作废的数据', 'Some are void')],
  [isIssue(ISSUE.redLettered), chooseAgain('存在票据状态为已红冲的数据', 'Some are red-lettered')],
  [(row) => stageOf(row) !== 'issued', chooseAgain('存在票据状态为待开具的数据', 'Some aren’t issued yet')],
];

/** The six characters of a customer's number behind the first two. */
const numberOf = ({ custCode = '' }: BillRow) => Number(custCode.slice(2, 8));

/**
 * Unlike the batches made by each, this sends all the bills in one call, so one answer decides for
 * all of them. The ticks are cleared only on success, which leaves the choice in place for another
 * try; the list is reloaded either way.
 */
export async function mailBills(list: QueryListHandle): Promise<void> {
  const rows = await rowsFor(list, MAILED, ['没有需要发送邮件的数据！', 'There is nothing to mail!']);
  if (!rows) return;
  try {
    // Puts the bills in the order of their customers' numbers: a custCode of "AB000123" counts as
    // 123 and comes before "AB000200". toSorted makes a new array, which matters because ticked
    // rows are the list's own state.
    const sorted = rows.toSorted((one, other) => numberOf(one) - numberOf(other));
    const answer = await service.batchSendMail(sorted);
    if (service.isDone(answer)) {
      message.success(trStr('邮件发送成功！', 'Mailed!'));
      list.onResetSelectRow();
    } else message.warning(wordsOf(answer));
  } catch (failure) {
    tellFailure(failure);
  }
  await list.onQuery({ pageFlag: true });
}

const NOT_ONE_KIND = chooseAgain('选择的数据中【票据类型】不一致', 'These are invoices and receipts');

/** Invoices come in an archive, receipts as one document. */
export async function downloadBills(list: QueryListHandle): Promise<void> {
  // The first ticked row sets the kind that the others must share. With nothing ticked there is no
  // first, the test never holds, and the rows found may be of both kinds, hence the split further
  // down.
  const [first] = list.state.selectedRows as BillRow[];
  const refuses: Refusals = [
    [(row) => first && row.makeInvoiceType !== first.makeInvoiceType, NOT_ONE_KIND],
    [
      (row) => !isReceipt(row) && row.vatType === INVOICE_FORM.paper,
      chooseAgain('纸质发票接口未返回附件', 'Paper invoices have no file'),
    ],
    [(row) => !row.ticketNum, chooseAgain('发票号码为空', 'Some have no number yet')],
  ];
  const rows = await rowsFor(list, refuses, ['没有可下载的票据！', 'There is nothing to download!']);
  if (!rows) return;
  const [receipts, invoices] = [rows.filter(isReceipt), rows.filter((row) => !isReceipt(row))];
  // The invoices go first and are awaited; if that throws, the receipts aren't asked for.
  if (invoices.length) await dispatch({ type: 'loan/apiFileDownloadBill', key: invoices });
  if (receipts.length) {
    const request = { templateSign: 'receiptDownAll', isPDF: true, receiptList: receipts };
    await downloadDocument({
      ...request,
      complete: 'true',
      save: 'false',
      emptyTemplate: 'true',
      readonlySave: 'true',
    });
  }
}

/** Answers whether it got through. */
export async function placeOrder({ id }: BillRow): Promise<boolean> {
  // Whether the row may be ordered is for the caller to decide. A refusal warns and gives false,
  // while a call that rejects is passed on to the caller.
  const answer = await service.uploadOrderInfo(id);
  if (service.isDone(answer)) message.success(trStr('订单提交成功！', 'Ordered!'));
  else message.warning(wordsOf(answer));
  return service.isDone(answer);
}

/**
 * Asks about a single order, then deletes it. The states in mayDrop aren't tested here, so the
 * caller offers this only where it fits.
 */
export async function dropOrder(row: BillRow): Promise<void> {
  const isMeant = await ask({
    title: trStr(
      `确定删除订单${row.orderNo ?? ''}吗？票据将失效。`,
      `Delete the order ${row.orderNo ?? ''}? The bill is void then.`,
    ),
    okButtonProps: { danger: true },
  });
  if (!isMeant) return;
  const answer = await drop(row);
  if (service.isDone(answer)) message.success(trStr('订单删除成功！', 'Deleted!'));
  else message.warning(wordsOf(answer));
}

/**
 * The fields that the form starts with. They must be spelled as in the row, since pick leaves out
 * names that it doesn't find.
 */
const SHOWN = [
  ...['custName', 'taxIdentNum', 'singleFactorProtocolCode', 'planCollectDate', 'planCollectAmount'],
  ...['UnInvoiceMoney', 'vatType', 'applyInvoiceMoney', 'remark'],
];

/** What the tax authority's system has refused is mended and ordered again in one go. */
export const mendBill = (row: BillRow): Promise<boolean> =>
  carryOut(
    {
      code: 'InvoiceApply',
      service: 'contract',
      title: ['修改发票申请', 'Mend the invoice'],
      values: pick(row, SHOWN),
      props: { refData: { record: row, invoiceNo: row.invoiceNo, remark: row.remark } },
    },
    async (typed) => {
      // Only the amount and the remark are taken from the form; the bill itself is named by the
      // row's id.
      const { applyInvoiceMoney, remark } = typed;
      const entry = { billId: row.id, applyInvoiceMoney, remark };
      // A batch of one entry, checked twice. agreed throws on code 0 or from 400 up; an answer
      // with code 200 and failed at 1 gets past it and is thrown on the next line. Either way the
      // success message isn't reached.
      const answer = service.agreed(await service.getBatchApply(BILL_KIND.invoice, [entry]));
      if (answer.failed) throw new Error(ownWords(answer.message));
      message.success(trStr('订单提交成功！', 'Ordered!'));
    },
  );
