/**
 * What customers owe on their loans. Receivables are written here alone: what is due comes from a loan's schedule, what was
 * collected from the money that is booked on it.
 */
import { cellsOf, SCHEDULES, scheduleDocumentOf } from '@backend/business/schedules/storedSchedules';
import { unprocessable } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import type { Title } from '@backend/server/texts';
import { firstBy } from '@backend/store/finding';
import { erase, publish, releasedOf, save } from '@backend/store/versions';
import { REOPEN, Unfit } from '@backend/workflow/failure';
import { omit, partition } from 'lodash-es';
import {
  AMOUNT_TYPE,
  type Collected,
  type Debt,
  type Deposit,
  type DepositMove,
  isHeldBack,
  isMoney,
  openOf,
  type Receivable,
} from '@/business/receipts/receivables';
import { isRent, PAY_STATUS, RENT_TYPE, type RentCell, ROW, type ScheduleDocument } from '@/business/schedules/records';
import { addAmounts, compareAmounts, formatAmount, subtractAmounts, sumOf } from '@/core/money';
import { keepBookedBack, keepWrittenOff, withParts } from './bookedParts';

const RECEIVABLES = 'account_receivable';
const DRAWN =
  '该保证金已被使用，其收款不能反冲 / This deposit was drawn on: what was paid into it can’t be booked back';

/** An amount due is collected by what was booked on it and not back again; late charges count for themselves. */
export const collectedOf = (items: readonly Collected[]): number =>
  sumOf(
    items.filter((item) => isMoney(item) && item.amountType !== AMOUNT_TYPE.lateCharge && item.reverseState !== '1'),
    'thisCollectAmount',
  );

/** What customers were let off counts for itself, too. */
export const waivedOf = (items: readonly Collected[]): number =>
  sumOf(
    items.filter(({ amountType, reverseState }) => amountType === AMOUNT_TYPE.waived && reverseState !== '1'),
    'thisCollectAmount',
  );

function amountsOf(collectItemInfo: Collected[]): Pick<Debt, 'collectedAmount' | 'waivedAmount' | 'collectItemInfo'> {
  const waivedAmount = waivedOf(collectItemInfo);
  return { collectedAmount: collectedOf(collectItemInfo), ...(waivedAmount && { waivedAmount }), collectItemInfo };
}

/** What falls due by a schedule, with the money that was booked on it before. */
export function debtsOf(cells: readonly RentCell[], before: readonly Debt[] = []): Debt[] {
  const known = new Map(before.map((debt) => [debt.id, debt]));
  const due = cells.filter(({ id, term }) => id && term !== ROW.loanDay && term !== ROW.total);
  return due.map((cell) => {
    const { id = '', term, rentType, chargeType, payer, payDate = '', principal, interest } = cell;
    const planCollectAmount = (isRent(cell) ? cell.currentRent : cell.chargeAmount) ?? 0;
    const { collectItemInfo = [], ...more } = known.get(id) ?? {};
    const what = isRent(cell) ? { rentType, principal, interest } : { chargeType, payer };
    const planned = { id, term, ...what, planCollectDate: payDate, planCollectAmount };
    return { ...more, ...planned, ...amountsOf(collectItemInfo) };
  });
}

const byLoan = firstBy(({ content }) => content.loanId);

export const receivableOf = (store: Store, loanId: unknown): Receivable | undefined =>
  byLoan(store.all(RECEIVABLES), loanId) as Receivable | undefined;

const isOverpaid = (debt: Debt): boolean => isRent(debt) && openOf(debt) < 0;

/**
 * Refuses a schedule that asks for less than what came in for one of its terms, or leaves such a term out. Customers may have
 * paid since it was made.
 */
export function demandRoomForPaid(store: Store, loanId: string, cells = cellsOf(store, loanId)): void {
  const before = receivableOf(store, loanId)?.content.debt ?? [];
  const planned = new Set(cells.map(({ id }) => id));
  const left = before.find((debt) => !planned.has(debt.id) && debt.collectItemInfo.some(isInForce));
  if (left) {
    const [name, english] = nameOfDue(left);
    const paid = formatAmount(sumOf(left.collectItemInfo.filter(isInForce), 'thisCollectAmount'));
    const fault: Title = [
      `${name}已收${paid}，新还款计划中却没有这一项`,
      `${paid} came in for ${english}, which the new schedule leaves out`,
    ];
    throw new Unfit(fault, REOPEN);
  }
  const known = new Set(before.filter(isOverpaid).map(({ id }) => id));
  const overpaid = debtsOf(cells, before).find((debt) => isOverpaid(debt) && !known.has(debt.id));
  if (overpaid) {
    const [name, english] = nameOfDue(overpaid);
    const { planCollectAmount } = overpaid;
    const [paid, due] = [subtractAmounts(planCollectAmount, openOf(overpaid)), planCollectAmount].map(formatAmount);
    const fault: Title = [
      `${name}已收${paid}，新还款计划只应收${due}`,
      `${paid} came in for ${english}, but the new schedule asks for ${due}`,
    ];
    throw new Unfit(fault, REOPEN);
  }
}

/** What was written off is owed as before, on whichever term. */
const isInForce = ({ amountType, reverseState }: Collected): boolean =>
  reverseState !== '1' && amountType !== AMOUNT_TYPE.writtenOff;

/** What falls due, as it is called in messages. */
export function nameOfDue({ term, rentType }: Pick<Debt, 'term' | 'rentType'>): Title {
  if (!isRent({ term })) return term === ROW.deposit ? ['押金', 'a deposit'] : ['费用', 'a charge'];
  return rentType === RENT_TYPE.preRent
    ? [`租前期第${term}期`, `pre-rent term ${term}`]
    : [`第${term}期`, `term ${term}`];
}

/** Brings what is due on a loan in line with its schedule. */
export function renewReceivable(store: Store, loan: Stored, by?: string): void {
  demandRoomForPaid(store, loan.id);
  const before = receivableOf(store, loan.id);
  const cells = cellsOf(store, loan.id);
  const booked = before?.content.debt.map(withParts) ?? [];
  const debt = keepBookedBack(keepWrittenOff(debtsOf(cells, booked), booked), booked);
  const { custId, custName, contractId, contractCode, projectUniqueId, primaryMG } = loan.content.formData;
  const content = {
    formData: { custId, custName, contractId, contractCode, primaryMG },
    projectId: projectUniqueId,
    margin: depositsIn(cells),
    ...before?.content,
    loanId: loan.id,
    debt,
  };
  publish(store, RECEIVABLES, save(store, RECEIVABLES, { id: before?.id, content }, by), by);
  // A schedule that was made anew doesn't know what was paid apart from its rents.
  const status = new Map(content.debt.map((one) => [one.id, statusOf(one)]));
  const isKnown = ({ id, payStatus = PAY_STATUS.open }: RentCell) => !id || (status.get(id) ?? payStatus) === payStatus;
  if (!cells.every(isKnown)) tellSchedule(store, loan.id, status, by);
}

/** While the bank hasn't paid a loan out, nothing on it is late or billed. */
export function waitForPayout(store: Store, loanId: string, awaitsPayout: boolean, by?: string): void {
  const receivable = receivableOf(store, loanId);
  if (!receivable || Boolean(receivable.content.awaitsPayout) === awaitsPayout) return;
  const content = { ...receivable.content, awaitsPayout };
  publish(store, RECEIVABLES, save(store, RECEIVABLES, { id: receivable.id, content }, by), by);
}

/** Nothing was ever lent. */
export function eraseReceivable(store: Store, loanId: string): void {
  const receivable = receivableOf(store, loanId);
  if (receivable) erase(store, RECEIVABLES, receivable.id);
}

export const depositsIn = (cells: readonly RentCell[]) =>
  cells
    .filter(({ term }) => term === ROW.deposit)
    .map(({ payer, chargeAmount = 0 }) => ({
      payer,
      marginCollectAmount: chargeAmount,
      marginRemain: chargeAmount,
    }));

type Payer = string | undefined;

const isOf =
  (payer: Payer) =>
  (one: { payer?: string }): boolean =>
    !payer || one.payer === payer;

/** What is left of the deposits of a loan, or of those of one payer: only what was really paid in. */
export const depositLeft = (receivable: Receivable, payer: Payer): number =>
  Math.max(0, depositBalance(receivable, payer));

/** Below zero where more was taken than was paid in. */
function depositBalance({ content: { margin = [], debt, awaitsPayout } }: Receivable, payer: Payer): number {
  const planned = debt.filter((one) => one.term === ROW.deposit && isOf(payer)(one));
  // Nothing is held back from money that never left.
  const isThere = (one: Debt) => (item: Collected) => !awaitsPayout || !isHeldBack(one, item);
  const paid = sumOf(planned, (one) => collectedOf(one.collectItemInfo.filter(isThere(one))));
  const unpaid = subtractAmounts(sumOf(planned, 'planCollectAmount'), paid);
  return subtractAmounts(sumOf(margin.filter(isOf(payer)), 'marginRemain'), unpaid);
}

/** Lowers a deposit, by no more than is left of it. */
export function drawOnDeposit(store: Store, loanId: string, payer: Payer, move: DepositMove, by?: string): void {
  const receivable = receivableOf(store, loanId);
  const left = receivable ? depositLeft(receivable, payer) : 0;
  if (!receivable || compareAmounts(move.amount, left) > 0) {
    const amount = formatAmount(left);
    throw unprocessable(`保证金余额为${amount} / ${amount} is left of the deposit`);
  }
  moveDeposit(store, receivable, payer, move, by);
}

/** Gives a deposit back what it had paid. */
export function returnToDeposit(store: Store, loanId: string, payer: Payer, move: DepositMove, by?: string): void {
  const receivable = receivableOf(store, loanId);
  if (receivable) moveDeposit(store, receivable, payer, move, by);
}

function moveDeposit(store: Store, receivable: Receivable, payer: Payer, move: DepositMove, by?: string): void {
  const isReturn = move.kind === 'fill';
  let rest = move.amount;
  const margin = (receivable.content.margin ?? []).map((deposit): Deposit => {
    const { marginCollectAmount, marginRemain, moves = [] } = deposit;
    const room = isReturn ? subtractAmounts(marginCollectAmount, marginRemain) : marginRemain;
    const amount = isOf(payer)(deposit) ? Math.min(rest, room) : 0;
    if (!amount) return deposit;
    rest = subtractAmounts(rest, amount);
    const moved = isReturn ? addAmounts(marginRemain, amount) : subtractAmounts(marginRemain, amount);
    return { ...deposit, marginRemain: moved, moves: [...moves, { ...move, amount }] };
  });
  const content = { ...receivable.content, margin };
  publish(store, RECEIVABLES, save(store, RECEIVABLES, { id: receivable.id, content }, by), by);
}

/** Books money on amounts due, or back, and tells the schedule what is paid now. An item with a known id is replaced. */
export function book(store: Store, loanId: string, items: Readonly<Record<string, Collected>>, by?: string): void {
  const receivable = receivableOf(store, loanId);
  const debts = receivable?.content.debt ?? [];
  if (!receivable || Object.keys(items).some((id) => !debts.some((debt) => debt.id === id))) {
    throw unprocessable('应收款不存在 / There is no such amount due');
  }
  const debt = debts.map((one) => {
    const item = items[one.id];
    if (!item) return one;
    const [[before], others] = partition(withParts(one).collectItemInfo, ({ itemId }) => itemId === item.itemId);
    const collectItemInfo = [...others, { ...before, ...item }];
    const booked = withParts({ ...one, collectItemInfo });
    return { ...omit(booked, 'waivedAmount'), ...amountsOf(booked.collectItemInfo) };
  });
  const isBack = ({ id, term }: Debt) => term === ROW.deposit && items[id]?.reverseState === '1';
  const changed = { ...receivable, content: { ...receivable.content, debt } };
  if (debt.some((one) => isBack(one) && depositBalance(changed, one.payer) < 0)) throw unprocessable(DRAWN);
  store.together(() => {
    const { content } = changed;
    publish(store, RECEIVABLES, save(store, RECEIVABLES, { id: receivable.id, content }, by), by);
    tellSchedule(store, loanId, new Map(debt.map((one) => [one.id, statusOf(one)])), by);
  });
}

/** A schedule that waits for its approval hears of it, too, and goes on waiting. */
function tellSchedule(store: Store, loanId: string, status: ReadonlyMap<string, string>, by?: string): void {
  const schedule = scheduleDocumentOf(store, loanId);
  if (!schedule) return;
  const paid = <T extends ScheduleDocument>({ content }: T): T['content'] => {
    const { rentSchedule } = content;
    const rentCells = rentSchedule.rentCells.map((cell) =>
      cell.id && status.has(cell.id) ? { ...cell, payStatus: status.get(cell.id) } : cell,
    );
    return { ...content, rentSchedule: { ...rentSchedule, rentCells } };
  };
  const saved = save(store, SCHEDULES, { id: schedule.id, content: paid(schedule) }, by);
  if (schedule.status === 'RELEASE') {
    publish(store, SCHEDULES, saved, by);
    return;
  }
  const released = store.find(releasedOf(SCHEDULES), schedule.id) as ScheduleDocument | undefined;
  if (released) store.releases.put(releasedOf(SCHEDULES), { ...released, content: paid(released) }, by);
}

export function statusOf(debt: Pick<Debt, 'collectedAmount' | 'planCollectAmount' | 'waivedAmount'>) {
  if (!debt.collectedAmount && !debt.waivedAmount) return PAY_STATUS.open;
  return openOf(debt) > 0 ? PAY_STATUS.partlyPaid : PAY_STATUS.paid;
}
