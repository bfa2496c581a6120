/**
 * The one hand for money that came in. Receipts and what they pay are written here alone: whoever claims, books, refunds or
 * reverses calls this module, which keeps what a receipt has left in line with its items. All of it is checked against what
 * is stored: two people may work on the same receipt, or on the same term.
 */
import { type At, openDay } from '@backend/business/accounting/entries';
import { reopenContract } from '@backend/business/loans/finishing';
import { findRecord } from '@backend/server/access';
import { isDay, unprocessable } from '@backend/server/calls';
import type { Store } from '@backend/server/contract';
import { newId } from '@backend/store/store';
import { remove, save } from '@backend/store/versions';
import { sortBy, uniq, uniqBy } from 'lodash-es';
import { AMOUNT_TYPE } from '@/business/receipts/receivables';
import {
  FLOW_STATE,
  type Flow,
  type FlowState,
  type ItemDocument,
  type VerificationItem,
} from '@/business/receipts/records';
import { dayOf } from '@/core/dateUtil';
import { compareAmounts, formatAmount, isPayable, subtractAmounts, sumOf } from '@/core/money';
import { enterCollected, enterRest, enterUnclaimed, unclaimedOf, withdrawRest } from './bookings';
import { FLOWS, flowOf, ITEMS, isClaim, itemOf, itemsOf } from './items';
import { amountsOn, overpaidCharge } from './openAmounts';
import { book, nameOfDue, receivableOf, returnToDeposit } from './receivables';

type AmountField = 'verifiedAmount' | 'mountedAmount' | 'backAmount' | 'otherAmount' | 'unVerifiedAmount';

/** A line of the bank's statement. */
type FlowLine = Omit<Flow, 'flowid' | 'verificationStatus' | AmountField>;

export function addFlow(store: Store, line: FlowLine, at: At): Flow {
  const flow = withAmounts({ ...line, flowid: newId(), verificationStatus: FLOW_STATE.unclaimed }, []);
  putFlow(store, flow, at);
  return flow;
}

/** What somebody says a receipt pays: an amount due, or with `remark` something besides loans. */
export type Claim = Pick<VerificationItem, 'loanId' | 'debtId' | 'amountType' | 'thisCollectAmount' | 'remark'> &
  Partial<Pick<VerificationItem, 'tradeDate' | 'verificationDate'>> &
  Seen;

/** What somebody saw before they said it. */
interface Seen {
  seenAmount?: number;
}

/** A colleague may have said something else since. */
function demandSeen({ seenAmount }: Seen, now: Pick<VerificationItem, 'thisCollectAmount'> | undefined): void {
  if (seenAmount === undefined || !compareAmounts(now?.thisCollectAmount ?? 0, seenAmount)) return;
  throw unprocessable(GONE);
}

/**
 * Notes what a receipt is for. A claim on the same amount replaces the one before; one of nothing takes it back. Those
 * of colleagues that are sent along unchanged stay theirs, and only those who `mayChange` them say something else.
 */
export function claim(
  store: Store,
  flowid: string,
  claims: readonly Claim[],
  at: At,
  mayChange: (claimed: ItemDocument) => boolean = ({ createdUserId }) => createdUserId === at.by,
): Flow {
  return store.together(() => {
    const flow = flowOf(store, flowid);
    // Of two on the same amount, the later one counts.
    const newest = claims.filter((each, place) => !claims.slice(place + 1).some((later) => isSame(later, each)));
    for (const { seenAmount, ...one } of newest) {
      const before = itemsOf(store, flowid).find((item) => isClaim(item) && isSame(item, one));
      if (before && isUnchanged(before, one)) continue;
      // One besides loans may have got another name.
      if (before || one.debtId) demandSeen({ seenAmount }, before);
      if (before) {
        const claimed = itemOf(store, before.itemId);
        if (!mayChange(claimed)) throw unprocessable(claimedBy(store, claimed));
        remove(store, ITEMS, [before.itemId]);
      }
      if (!one.thisCollectAmount) continue;
      if (!isPayable(one.thisCollectAmount)) throw unprocessable(NO_AMOUNT);
      demandReceived(flow, at.now, one.tradeDate);
      const due = one.debtId ? demandOpen(store, one, flow.transDate, 'proCollect') : flow;
      putItem(
        store,
        {
          ...{ tradeDate: flow.transDate, ...one, custId: due.custId, custName: due.custName },
          ...{ itemId: before?.itemId ?? newId(), flowid, kind: one.debtId ? 'due' : 'other' },
          ...{ detailVerificationStatus: '0', reverseState: '0' },
        },
        at,
      );
    }
    const claimed = itemsOf(store, flowid).filter(isClaim);
    if (!claimed.length) throw unprocessable('请录入收取金额! / Please enter the amounts!');
    const others = claimed.filter((item) => !claims.some((one) => isSame(one, item)));
    demandLeft(flow, sumOf(claimed, 'thisCollectAmount'), sumOf(others, 'thisCollectAmount'));
    putFlow(store, { ...flow, ...customersOf(store, claimed) }, at);
    return settle(store, flowid, FLOW_STATE.claimed, at);
  });
}

const isUnchanged = (before: VerificationItem, { thisCollectAmount, tradeDate = before.tradeDate }: Claim): boolean =>
  before.thisCollectAmount === thisCollectAmount && before.tradeDate === tradeDate;

function claimedBy(store: Store, { createdUserId, content }: ItemDocument): string {
  const who = findRecord(store, 'sys_user', createdUserId ?? '')?.name ?? '';
  const amount = formatAmount(content.formData.thisCollectAmount);
  return `${who}已认款${amount}，不能由您修改，请与其联系 / ${who} has claimed ${amount} of this receipt, which you can’t change: please ask there`;
}

/** Whoever says what a receipt pays says whose it is. */
function customersOf(store: Store, items: readonly VerificationItem[]): Partial<Flow> {
  const ids = uniq(items.flatMap(({ debtId, custId }) => (debtId && custId) || []));
  if (!ids.length) return {};
  const fields = ids.map((id) => store.find('customer_basic_info', id)?.content.formData ?? {});
  return {
    custId: ids.join(','),
    custCode: fields.map(({ custId }) => custId).join(','),
    custName: fields.map(({ custName }) => custName).join(','),
  };
}

const isSame = (one: Claim, other: Claim) =>
  one.debtId === other.debtId && one.amountType === other.amountType && (one.debtId || one.remark === other.remark);

/** What finance may change of a claim as it books it. */
export type Booked = Pick<VerificationItem, 'itemId'> &
  Partial<Pick<VerificationItem, 'thisCollectAmount' | 'tradeDate' | 'verificationDate'>> &
  Seen;

/** Books claims of a receipt. What was booked already isn't booked again. */
export function verify(store: Store, flowid: string, items: readonly Booked[], at: At): Flow {
  return store.together(() => {
    const flow = flowOf(store, flowid);
    if (uniqBy(items, 'itemId').length < items.length) throw unprocessable(TWICE);
    const claims = items.map(({ itemId, seenAmount, ...change }) => {
      const item = itemOf(store, itemId).content.formData;
      if (item.flowid !== flowid || item.reverseState === '1') throw unprocessable(GONE);
      if (!isClaim(item)) throw unprocessable(TWICE);
      demandSeen({ seenAmount }, item);
      return { ...item, ...change };
    });
    demandLeft(flow, sumOf(claims, 'thisCollectAmount'));
    // What the lateness of a rent costs depends on when that was paid.
    for (const item of sortBy(claims, isOfCharge)) bookItem(store, item, at);
    return settle(store, flowid, FLOW_STATE.claimed, at);
  });
}
const isOfCharge = ({ amountType }: VerificationItem): boolean => amountType === AMOUNT_TYPE.lateCharge;
const TWICE = '已核销的数据不能重复核销! / Amounts are verified once!';
const GONE = '核销明细已变更，请重新查询 / These items have changed, please search again';

/** Gives up what a receipt was claimed for, all of it or some items, and a refund that nobody has asked for yet. */
export function relieve(store: Store, flowid: string, at: At, only?: readonly string[]): Flow {
  return store.together(() => {
    const isFree = (item: VerificationItem) => item.kind === 'rest' && !isTaken(store, item.itemId);
    const open = itemsOf(store, flowid)
      .filter((item) => isClaim(item) || isFree(item))
      .filter(({ itemId }) => !only || only.includes(itemId));
    const { transCode, verificationStatus } = flowOf(store, flowid);
    // One that is partly verified can be claimed for something else.
    if (!open.length && (only || verificationStatus !== FLOW_STATE.claimed)) {
      throw unprocessable(
        `流水【${transCode}】没有可解除的明细 / Receipt ${transCode} has no items that could be given up`,
      );
    }
    for (const { kind, itemId } of open) if (kind === 'rest') withdrawRest(store, itemId, at);
    remove(
      store,
      ITEMS,
      open.map(({ itemId }) => itemId),
    );
    const isClaimed = itemsOf(store, flowid).some(isClaim);
    return settle(store, flowid, isClaimed ? FLOW_STATE.claimed : FLOW_STATE.unclaimed, at);
  });
}

/** Refunds all that is left of a receipt: the rest waits as an item until a refund takes it. */
export function refundRest(store: Store, flowid: string, at: At): VerificationItem {
  return store.together(() => {
    const { custId, custName, transDate, unVerifiedAmount } = demandRest(store, flowid);
    const item: VerificationItem = {
      ...{ itemId: newId(), flowid, kind: 'rest', thisCollectAmount: unVerifiedAmount, custId, custName },
      ...{ tradeDate: transDate, detailVerificationStatus: '1', reverseState: '0' },
    };
    const owed = withSource(store, item);
    putItem(store, owed, at);
    enterRest(store, owed, at);
    settle(store, flowid, FLOW_STATE.refunded, at);
    return owed;
  });
}

/** Carries all that is left of a receipt to later terms, where it is booked at once. */
export function carryRest(store: Store, flowid: string, claims: readonly Claim[], at: At): Flow {
  return store.together(() => {
    const { unVerifiedAmount, transDate } = demandRest(store, flowid);
    if (compareAmounts(sumOf(claims, 'thisCollectAmount'), unVerifiedAmount) !== 0) throw unprocessable(NOT_ALL);
    for (const one of claims) {
      const { custId, custName } = demandOpen(store, one, transDate, 'proCollect');
      const item: VerificationItem = {
        ...{ tradeDate: transDate, ...one, custId, custName, itemId: newId(), flowid, kind: 'carried' },
        ...{ detailVerificationStatus: '0', reverseState: '0' },
      };
      bookItem(store, item, at);
    }
    return settle(store, flowid, FLOW_STATE.carried, at);
  });
}
const NOT_ALL =
  '退还金额+转下期金额不等于交易余额,请重新维护！ / Refund and carried amounts have to use up what is left of the receipt!';

function demandRest(store: Store, flowid: string): Flow {
  const flow = flowOf(store, flowid);
  if (itemsOf(store, flowid).some(isClaim)) {
    throw unprocessable(
      '该流水还有未核销的认款明细，请先核销或解除匹配 / This receipt is claimed for amounts that aren’t verified: please verify them, or give them up, first',
    );
  }
  if (flow.unVerifiedAmount > 0) return flow;
  throw unprocessable('该流水没有交易余额 / Nothing is left of this receipt');
}

/** A refund takes the rest of a receipt: no other one can have it until it is free again. */
export function takeRest(store: Store, itemId: string, at: At): VerificationItem {
  const { content, isOverFlow } = itemOf(store, itemId);
  const item = content.formData;
  if (item.kind !== 'rest' || item.reverseState === '1' || isOverFlow === '1') {
    throw unprocessable(REFUNDED);
  }
  putItem(store, item, at, '1');
  return item;
}

const REFUNDED = '该款项已处于退款流程中或已退还 / This rest is being refunded, or has been refunded, already';

const isTaken = (store: Store, itemId: string): boolean => itemOf(store, itemId).isOverFlow === '1';

/** After a refund that came to nothing. */
export function freeRest(store: Store, itemId: string, at: At): void {
  putItem(store, itemOf(store, itemId).content.formData, at, '0');
}

/** What a deposit pays is an item, too, and can be reversed like others. */
export function bookDeduction(store: Store, items: readonly Deducted[], at: At): void {
  store.together(() => {
    for (const one of items) {
      bookItem(store, { ...one, kind: 'due', detailVerificationStatus: '0', reverseState: '0' }, at);
    }
  });
}
type Deducted = Omit<VerificationItem, 'kind' | 'detailVerificationStatus' | 'reverseState' | 'flowid'>;

/** Books money back from what it paid. The receipt, or the deposit, has it again. */
export function reverse(store: Store, itemId: string, date: string, at: At): void {
  store.together(() => {
    const item = itemOf(store, itemId).content.formData;
    const { loanId, debtId, flowid, deductionId, payer, thisCollectAmount: amount } = item;
    if (isClaim(item) || item.reverseState === '1') throw unprocessable(GONE);
    if (isTaken(store, itemId)) throw unprocessable(REFUNDED);
    if (loanId && debtId) {
      book(store, loanId, { [debtId]: { ...collectedBy(item), reverseState: '1', bookedBackOn: date } }, at.by);
      reopenContract(store, loanId, at.by);
    }
    putItem(store, { ...item, reverseState: '1' }, at);
    if (loanId && deductionId) returnToDeposit(store, loanId, payer, { id: itemId, kind: 'fill', date, amount }, at.by);
    if (flowid) {
      const isClaimed = itemsOf(store, flowid).some(isClaim);
      settle(store, flowid, isClaimed ? FLOW_STATE.claimed : FLOW_STATE.unclaimed, at);
    }
  });
}

/** Enters a receipt that nobody has claimed in the books, once. Answers whether it wasn't there yet. */
export function bookUnclaimed(store: Store, flow: Flow, at: At): boolean {
  const unclaimedAmount = enterUnclaimed(store, flow, at);
  if (unclaimedAmount === (flow.unclaimedAmount ?? 0)) return false;
  putFlow(store, { ...flow, unclaimedAmount }, at);
  return true;
}

/** The books take such an entry back: nothing may have been paid from it. */
export function reverseUnclaimed(store: Store, flowid: string, at: At): void {
  const { unclaimedAmount, ...flow } = flowOf(store, flowid);
  if (compareAmounts(unclaimedOf(store, { ...flow, unclaimedAmount }), unclaimedAmount) !== 0) {
    throw unprocessable('该流水已被认领，不能反冲 / This receipt has been claimed: its entry can’t be reversed');
  }
  putFlow(store, flow, at);
}

/** Such a receipt was imported by mistake, and can go. */
export const isRemovable = ({
  verificationStatus,
  verifiedAmount,
  unVerifiedAmount,
  transAmount,
  unclaimedAmount,
}: Flow) =>
  verificationStatus === FLOW_STATE.unclaimed &&
  !verifiedAmount &&
  compareAmounts(unVerifiedAmount, transAmount) === 0 &&
  !unclaimedAmount;

function bookItem(store: Store, item: VerificationItem, at: At): void {
  const { loanId, debtId } = item;
  if (!isPayable(item.thisCollectAmount)) throw unprocessable(NO_AMOUNT);
  if (!isDay(item.tradeDate) || (item.verificationDate && !isDay(item.verificationDate))) throw unprocessable(NO_DAY);
  if (item.flowid) demandReceived(flowOf(store, item.flowid), at.now, item.tradeDate);
  // A day that somebody chose has to be open in the books; others are entered when they can be.
  const verificationDate = item.verificationDate || openDay(store, item.tradeDate, at.now);
  const booked = withSource(store, { ...item, verificationDate, detailVerificationStatus: '1' });
  if (loanId && debtId) bookOnDue(store, booked, loanId, debtId, at);
  putItem(store, booked, at);
  enterCollected(store, booked, at);
}

/** The payment of a rent can turn out to have come earlier, so that its late charge is less than what was paid of that. */
function bookOnDue(store: Store, item: VerificationItem, loanId: string, debtId: string, at: At): void {
  const { tradeDate } = item;
  demandOpen(store, item, tradeDate);
  const before = overpaidCharge(store, loanId, debtId, dayOf(at.now));
  book(store, loanId, { [debtId]: collectedBy(item) }, at.by);
  const after = overpaidCharge(store, loanId, debtId, dayOf(at.now));
  if (after <= before) return;
  // That payment has to be free again, so that the customer gets back what was too much.
  const debt = receivableOf(store, loanId)?.content.debt.find(({ id }) => id === debtId);
  const [name, english] = debt ? nameOfDue(debt) : ['', 'it'];
  const much = formatAmount(after);
  throw unprocessable(
    `本款${tradeDate}到账，${name}违约金因此多收${much}，请先反冲其收款 / As this came on ${tradeDate}, the late charge for ${english} is overpaid by ${much}: please reverse its payment first`,
  );
}

const NO_DAY = '日期不正确 / This is no date';

/** Late charges end with the day on which the money came: an earlier one would waive them, a later one add to them. */
function demandReceived({ transCode, transDate }: Flow, now: Date, tradeDate = transDate): void {
  if (!isDay(tradeDate)) throw unprocessable(NO_DAY);
  if (tradeDate > dayOf(now)) {
    throw unprocessable(`交易日期${tradeDate}不能晚于今天 / No money can have come in on ${tradeDate}, after today`);
  }
  if (tradeDate >= transDate) return;
  throw unprocessable(
    `流水【${transCode}】于${transDate}到账，交易日期不能早于该日 / Receipt ${transCode} came on ${transDate}, not before`,
  );
}

/** Money that the books have as unclaimed is used first. */
function withSource(store: Store, item: VerificationItem): VerificationItem {
  const unclaimed = item.flowid ? unclaimedOf(store, flowOf(store, item.flowid)) : 0;
  return unclaimed > 0 ? { ...item, fromUnclaimed: Math.min(unclaimed, item.thisCollectAmount) } : item;
}

const collectedBy = ({
  itemId,
  flowid,
  amountType = AMOUNT_TYPE.rent,
  tradeDate,
  thisCollectAmount,
  verificationDate,
}: VerificationItem) => ({
  ...{ itemId, flowid, amountType, thisCollectDate: tradeDate, thisCollectAmount, reverseState: '0' },
  ...(verificationDate && verificationDate !== tradeDate && { bookedOn: verificationDate }),
});

/** The amount that is to be paid: it exists, and has as much open, less what others claim where that counts. */
function demandOpen(store: Store, one: Claim, date: string, less?: 'proCollect') {
  if (!isPayable(one.thisCollectAmount)) throw unprocessable(NO_AMOUNT);
  const receivable = receivableOf(store, one.loanId);
  const debt = receivable?.content.debt.find(({ id }) => id === one.debtId);
  const due = receivable && debt && amountsOn(store, receivable, debt, date);
  const found = due?.find(({ amountType }) => amountType === (one.amountType ?? AMOUNT_TYPE.rent));
  if (!receivable || !found) throw unprocessable(NOT_DUE);
  const open = less ? subtractAmounts(found.open, found[less]) : found.open;
  if (compareAmounts(one.thisCollectAmount, open) > 0) {
    const left = formatAmount(Math.max(0, open));
    throw unprocessable(`收取金额不能大于未收金额${left} / Only ${left} of this amount is still open`);
  }
  const { custId, custName } = receivable.content.formData as { custId?: string; custName?: string };
  return { custId, custName };
}
/** An early end, or another schedule, can come into force after something was claimed. */
const NOT_DUE =
  '应收款不存在或已取消，请解除匹配后重新认款 / This isn’t due, or not any more: please give the claim up, and claim the receipt anew';
const NO_AMOUNT = '收取金额应大于0，且最多两位小数 / Amounts are more than 0, with two decimals at most';

function demandLeft({ transCode, unVerifiedAmount }: Flow, amount: number, claimed = 0): void {
  if (compareAmounts(amount, unVerifiedAmount) <= 0) return;
  const left = formatAmount(unVerifiedAmount);
  const [chinese, english] = claimed
    ? [`，其中${formatAmount(claimed)}已被认款`, `, of which ${formatAmount(claimed)} is claimed already`]
    : ['', ''];
  throw unprocessable(
    `流水【${transCode}】的交易余额为${left}${chinese} / ${left} is left of receipt ${transCode}${english}`,
  );
}

/** Brings a receipt in line with its items. One of which nothing is left says where the last of it went. */
function settle(store: Store, flowid: string, state: FlowState, at: At): Flow {
  const flow = withAmounts(flowOf(store, flowid), itemsOf(store, flowid));
  demandLeft(flow, 0);
  const used = flow.backAmount ? FLOW_STATE.refunded : flow.mountedAmount ? FLOW_STATE.carried : FLOW_STATE.verified;
  const settled = { ...flow, verificationStatus: flow.unVerifiedAmount ? state : used };
  putFlow(store, settled, at);
  return settled;
}

function withAmounts(flow: Omit<Flow, AmountField>, items: readonly VerificationItem[]): Flow {
  const booked = items.filter((item) => !isClaim(item));
  const amountOf = (kind: VerificationItem['kind']) =>
    sumOf(
      booked.filter((item) => item.kind === kind),
      'thisCollectAmount',
    );
  return {
    ...flow,
    verifiedAmount: amountOf('due'),
    mountedAmount: amountOf('carried'),
    backAmount: amountOf('rest'),
    otherAmount: amountOf('other'),
    unVerifiedAmount: subtractAmounts(flow.transAmount, sumOf(booked, 'thisCollectAmount')),
  };
}

function putFlow(store: Store, flow: Flow, { by }: At): void {
  const document = { id: flow.flowid, flowid: flow.flowid, content: { formData: { ...flow } } };
  save(store, FLOWS, document, by);
}

function putItem(store: Store, item: VerificationItem, { by }: At, isOverFlow: ItemDocument['isOverFlow'] = '0'): void {
  const document = { id: item.itemId, itemId: item.itemId, isOverFlow, content: { formData: { ...item } } };
  save(store, ITEMS, document, by);
}
