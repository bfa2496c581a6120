/**
 * A drawdown that came back keeps what its parties have signed, as long as that still says the same. The other contracts are
 * signed anew, and their former copies stay where they were filed.
 */
import { isFiled } from '@backend/files/filed';
import type { Store, Stored } from '@backend/server/contract';
import { omit, pick } from 'lodash-es';
import { filesIn } from '@/business/contracts/rows/filing';
import { type ContractRow, isChosen } from '@/business/contracts/rows/records';
import { receivablesIn } from '@/business/factoring/receivables';

const DRAWDOWN = 'drawdown:drawdown';
const MASTER = '4';
/** Single agreement, and the letters that go with it. */
const OF_DRAWDOWN = ['5', '6', '7'];

/** What the texts of a drawdown print, and by which of them it is written. */
const PRINTED = [
  ...['custName', 'sellerName', 'applicationAmount', 'startDate', 'ContractTemplate', 'BizType'],
  'factorProtocolCode',
];
const SOLD = ['invoiceNo', 'invoiceDate', 'amount', 'dueDate'];
/** What becomes of a contract once it is drawn up changes nothing in its text. */
const LATER = [
  ...['accessoryCode', 'ContractCode', 'signDate', 'beforehandSignData', 'mortgageEndDate', 'state', '_isValidate'],
  ...['files', 'listId', 'contractListUniqueId'],
];

function textOf(store: Store, drawdown: Stored, { contractType = '', contractId = '' }: ContractRow): string {
  const { formData } = drawdown.content;
  if (OF_DRAWDOWN.includes(contractType)) {
    const sold = receivablesIn(formData).map((row) => SOLD.map((name) => row[name] ?? ''));
    return JSON.stringify([PRINTED.map((name) => formData[name] ?? ''), sold]);
  }
  const collection = contractType === MASTER ? 'contract_factor_main_info' : 'contract_accessory_info';
  const own = store.find(collection, contractId)?.content.formData ?? {};
  return JSON.stringify(contractType === MASTER ? pick(own, ['sellerName', 'ContractTemplate']) : omit(own, LATER));
}

export function withSignings(store: Store, drawdown: Stored, rows: readonly ContractRow[]): ContractRow[] {
  const isSealed = (row: ContractRow) => isFiled(store, filesIn(DRAWDOWN).sealed(row, ''));
  return rows.map((row) => {
    if (!isChosen(row)) return row;
    const says = textOf(store, drawdown, row);
    const isAnother = row.says !== undefined && row.says !== says && isSealed(row);
    return { ...row, says, ...(isAnother && { signings: (row.signings ?? 0) + 1 }) };
  });
}
