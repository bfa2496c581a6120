/** Asks finance for invoices, before there are any. */
import { guarded, type Words } from '@/lists/guardedActions';
import type { DueRow } from './applications';
import { agreed, batchStructInvoice } from './billService';
import { INVOICING } from './records';

/**
 * The state and the `billDate` flag are fixed when an action is built; the rows come when it runs.
 * `invoiceState` follows the spread, so the state asked for replaces one that `result` may carry.
 */
const send = (invoiceState: string, billDate: '0' | '1') => async (rows: readonly DueRow[]) => {
  const requests = rows.map(({ result, invoiceId }) => ({ ...(result as object), invoiceId, invoiceState, billDate }));
  return agreed(await batchStructInvoice(requests));
};

/**
 * Builds a test for one row: `isAt(submitted, invoiced)` is true for "05" and "06".
 */
const isAt =
  (...states: string[]) =>
  ({ invoiceState }: DueRow) =>
    states.includes(invoiceState);
const { open, partly, rejected, voided, submitted, invoiced } = INVOICING;

/**
 * Only rows at "00" get through. `isNextState` is wider and also lets "03" and "04" be applied
 * for, which the page of a single amount uses.
 */
export const askForInvoices = guarded<DueRow>({
  none: ['请先选择申请开票的数据！', 'Please tick what is to be invoiced first!'],
  refuses: [
    [
      (row) => !isAt(open)(row),
      ['请选择开票状态为‘未开票/收据’的数据申请开票', 'Only what is “not invoiced” can be asked for'],
    ],
  ],
  call: send(INVOICING.applied, '0'),
  done: ['申请成功', 'Asked for'],
});

const again = (chinese: string, english: string): Words => [
  `${chinese}，请重新选择`,
  `${english}: please choose again`,
];

/**
 * The three refusals cover five states, each group with its own words. That leaves "00" and "01",
 * the same two from which `isNextState` lets a record be handed in.
 */
export const handIn = guarded<DueRow>({
  none: ['请先选择开票的数据！', 'Please tick what is to be invoiced first!'],
  refuses: [
    [isAt(submitted, invoiced), again('存在已提交开票或者已经开票的数据', 'Some of these are handed in or invoiced')],
    [isAt(rejected, voided), again('存在已驳回或者已作废的数据', 'Some of these are rejected or void')],
    [isAt(partly), again('存在部分开票的数据', 'Some of these are partly invoiced')],
  ],
  call: send(INVOICING.submitted, '1'),
  done: ['提交开票成功', 'Handed in'],
});
