/** What a receipt pays, term by term, as staff fill it in. Screens ask these questions before they send it, and the server anew. */
import { addAmounts, compareAmounts, formatAmount, readAmount, subtractAmounts, sumOf } from '@/core/money';
import type { Words } from '@/lists/guardedActions';
import type { ItemKind } from './records';

/** Who works on a receipt: somebody who knows what it is for, or finance, which books that. */
export const MODE = { user: 'USER', all: 'ALL' } as const;
export type Mode = (typeof MODE)[keyof typeof MODE];

/** A term that a receipt may pay, or its late charge. */
export interface DetailRow {
  itemId: string;
  /** What the receipt does with it, once it says so. */
  kind?: ItemKind;
  loanId?: string;
  debtId?: string;
  amountType?: string;
  /** What it is, as people call it. */
  term?: number;
  rentType?: string;
  chargeType?: string;
  /** Of the contract: factoring has charges of its own. */
  businessType?: unknown;
  marginType?: string;
  /** The receipt, where rows of several stand together. */
  transCode?: string;
  remark?: string;
  planCollectDate?: string;
  planCollectAmount: number;
  actualCollectAmount: number;
  /** Waived late charges. */
  reductionAmount: number;
  /** Claimed by other receipts, and not verified yet. */
  proCollect: number;
  /** Carried over from earlier terms. */
  onAccountAmount: number;
  thisCollectAmount?: number;
  /** The same as the server answered it, which goes back with the row: what is another amount by now isn't overwritten. */
  seenAmount?: number;
  tradeDate?: string;
  verificationDate?: string;
  detailVerificationStatus?: string;
  billStatus?: string;
  custName?: string;
  contractCode?: string;
  loanNum?: string;
  projectName?: string;
}

export const VERIFIED = '1';

const BEYOND_BALANCE: Words = [
  '计划收取金额之和不能超过交易余额！',
  'The amounts add up to more than is left of the receipt!',
];

const typed = ({ thisCollectAmount }: DetailRow) => readAmount(thisCollectAmount || 0);

/** What is still to be paid of a term, beside this receipt. */
export const openIn = (row: DetailRow): number =>
  subtractAmounts(
    row.planCollectAmount,
    row.actualCollectAmount,
    row.reductionAmount,
    row.proCollect,
    row.onAccountAmount,
  );

/** Why a receipt can't be claimed for these amounts: a term that would get too much, and the sum. */
export function faultsOfClaim(rows: readonly DetailRow[], balance: number): Words[] {
  const isTooMuch = (row: DetailRow) => Boolean(row.debtId) && compareAmounts(typed(row), openIn(row)) > 0;
  const wrong = rows.findIndex((row) => typed(row) < 0 || isTooMuch(row));
  const judged = wrong < 0 ? rows : rows.slice(0, wrong + 1);
  const faults: Words[] = [];
  const row = rows[wrong];
  if (row) faults.push(typed(row) < 0 ? ['收取金额不能小于0!', 'Amounts can’t be below 0!'] : BEYOND_TERM);
  const total = sumOf(judged, typed);
  if (!total) faults.push(['请录入收取金额!', 'Please enter the amounts!']);
  else if (compareAmounts(total, balance) > 0) faults.push(BEYOND_BALANCE);
  return faults;
}
const BEYOND_TERM: Words = [
  '已收金额与收取金额、其他流水未核销、违约金减免、上期转入金额之和不能大于应收金额!',
  'What was collected, claimed, waived and carried over can’t exceed the amount due!',
];

/** Why the ticked amounts can't be booked. */
export function faultsOfVerification(rows: readonly DetailRow[], balance: number): Words[] {
  if (!rows.length) return [['请选择需要核销的数据！', 'Please choose what is to be verified!']];
  const wrong = rows.findIndex((row) => row.detailVerificationStatus === VERIFIED || !(typed(row) > 0));
  const row = rows[wrong];
  const faults: Words[] = [];
  if (row?.detailVerificationStatus === VERIFIED) {
    faults.push(['已核销的数据不能重复核销!', 'Amounts are verified once!']);
  } else if (row) {
    faults.push(['所选核销数据的收取金额应大于0!', 'The chosen amounts have to be more than 0!']);
  }
  const judged = wrong < 0 ? rows : rows.slice(0, wrong + 1);
  if (compareAmounts(sumOf(judged, typed), balance) > 0) faults.push(BEYOND_BALANCE);
  return faults;
}

/** What becomes of the rest of a receipt. */
export interface Disposal {
  /** Goes back to the customer. */
  backAmount?: number;
  /** Goes to later terms. */
  onAccountAmount?: number;
  tradeLeaveAmount: number;
}

interface Carried {
  onAccountAmount?: number;
}

/** Why the rest of a receipt can't be used like that. Without carried terms, they aren't asked for. */
export function faultOfDisposal(form: Disposal, carried?: readonly Carried[]): Words | undefined {
  const [refund, carry] = [form.backAmount, form.onAccountAmount].map((amount) => readAmount(amount || 0)) as [
    number,
    number,
  ];
  if (!refund && !carry) {
    return ['退还金额和转下期金额不可同时为0,请重新维护！', 'Please enter what is refunded, or what is carried over!'];
  }
  if (refund < 0 || carry < 0 || carried?.some(({ onAccountAmount }) => readAmount(onAccountAmount || 0) < 0)) {
    return ['金额不能小于0,请重新维护！', 'Amounts can’t be below 0!'];
  }
  if (refund && carry) {
    return ['不可部分退还部分转下期,请重新维护！', 'It is either refunded or carried over, as a whole!'];
  }
  if (carried && subtractAmounts(sumOf(carried, 'onAccountAmount'), carry)) {
    return [
      '转下期列表转下期金额之和不等于维护的转下期金额,请重新维护！',
      'The terms add up to another amount than is carried over!',
    ];
  }
  if (subtractAmounts(form.tradeLeaveAmount, refund, carry)) {
    return [
      '退还金额+转下期金额不等于交易余额,请重新维护！',
      `All that is left has to be used up: ${formatAmount(form.tradeLeaveAmount)}`,
    ];
  }
  return undefined;
}

/** What the typed amounts leave of a receipt. */
export const restOf = (balance: number, rows: readonly DetailRow[]): number =>
  subtractAmounts(balance, addAmounts(...rows.filter((row) => row.detailVerificationStatus !== VERIFIED).map(typed)));
