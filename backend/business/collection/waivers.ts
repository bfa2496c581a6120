/**
 * Customers are let off a part of their debt, or it is written off. What is waived is owed no more; what is written off leaves
 * the books, and stays owed until it is paid or waived.
 */
import { type At, postEntry } from '@backend/business/accounting/entries';
import { billOutFor, coveredBy } from '@backend/business/invoices/bills';
import { unfundedOf } from '@backend/business/loans/positions';
import { limitsBehind, relieveSecurity } from '@backend/business/loans/security';
import { kindOf } from '@backend/business/receipts/bookings';
import { loansOf } from '@backend/business/receipts/contractDebts';
import { flowOf, isClaim, itemsOn } from '@backend/business/receipts/items';
import { demandForGood, PAYMENTS } from '@backend/business/receipts/payments';
import { book, depositLeft, nameOfDue, receivableOf } from '@backend/business/receipts/receivables';
import { forbidden, unprocessable } from '@backend/server/calls';
import type { Store, StoredIn } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import { need, releasedOf, save, withFields } from '@backend/store/versions';
import dayjs from 'dayjs';
import { uniq } from 'lodash-es';
import { BOOKED } from '@/business/accounting/records';
import {
  type Activation,
  APPLY_TYPE,
  ENTRY,
  faultOfChoice,
  faultOfEstimate,
  faultOfRest,
  isChosen,
  WAIVERS,
  type Waiver,
} from '@/business/collection/waivers/records';
import type { Guarantee } from '@/business/credit/records';
import type { Bill } from '@/business/invoices/records';
import { PAYMENT_TYPE } from '@/business/receipts/payments';
import {
  AMOUNT_TYPE,
  type Collected,
  type Debt,
  isWrittenOff,
  openOf,
  type Receivable,
} from '@/business/receipts/receivables';
import { isRent, ROW } from '@/business/schedules/records';
import { addAmounts, compareAmounts, formatAmount, sumOf } from '@/core/money';
import { listIn } from '@/core/values';

const APPLICATIONS = WAIVERS.collectionName;

const byCustomer = allBy(({ content }) => content.formData.custId);

export const receivablesOf = (store: Pick<Store, 'all'>, custId: unknown): Receivable[] =>
  byCustomer(store.all('account_receivable'), custId) as unknown as Receivable[];

/** What an application of this kind is about on a loan: only what was written off before is waived after that. */
export const debtsFor = ({ content }: Receivable, applyType: string | undefined): Debt[] =>
  content.debt.filter(
    (debt) =>
      debt.term !== ROW.deposit && openOf(debt) > 0 && isWrittenOff(debt) === (applyType === APPLY_TYPE.afterWriteOff),
  );

/** Deposits are settled, and all that was promised is paid out, before anything is waived. */
export function leftWith(store: Store, custId: unknown) {
  const receivables = receivablesOf(store, custId);
  const contracts = new Set(receivables.map(({ content }) => String(content.formData.contractId ?? '')));
  return {
    totalMarginRemain: sumOf(receivables, (one) => depositLeft(one, undefined)),
    totalUnfunding: sumOf([...contracts], (id) => unfundedOf(store, id, loansOf(store, id))),
  };
}

type Application = StoredIn<typeof APPLICATIONS>;

/** What was handed in for posting, to somebody who has no part in it. */
function decidedBy(store: Store, id: string, by: string | undefined): Application {
  const application = need(store.find(APPLICATIONS, id));
  const { entryStatus, appliedBy } = application.content.formData as Waiver;
  if (entryStatus !== ENTRY.applied) {
    throw unprocessable(
      '该申请未处于待入账状态，请刷新 / This application doesn’t wait for its posting, please refresh',
    );
  }
  if (!by || [application.createdUserId, appliedBy].includes(by)) {
    throw forbidden('不能处理自己的申请 / Nobody decides on an application of his own');
  }
  return application;
}

export function returnWaiver(store: Store, id: string, backReason: string, at: At): void {
  const application = decidedBy(store, id, at.by);
  if (!backReason.trim()) throw unprocessable('请输入退回原因！ / Please say why!');
  save(store, APPLICATIONS, withFields(application, { backReason, entryStatus: ENTRY.returned }), at.by);
}

/** Lowers what is owed, books it and closes the application: all of it, or nothing. */
export function postWaiver(store: Store, id: string, at: At): void {
  store.together(() => {
    const application = decidedBy(store, id, at.by);
    const waiver = application.content.formData as Waiver;
    const date = dayjs(at.now).format('YYYY-MM-DD');
    const isWriteOff = waiver.applyType === APPLY_TYPE.writeOff;
    const amountName = isWriteOff ? 'actualWriteOffAmt' : 'actualWaiveAmt';
    const rows = listIn<Activation>(waiver.activationInfo);
    // Each loan once, however often its row stands there.
    const chosen = uniq(rows.filter(isChosen).map(({ activationUniqueId }) => activationUniqueId));
    const receivables = chosen.flatMap((loanId) => receivableOf(store, loanId) ?? []);
    if (receivables.some(({ content }) => content.formData.custId !== waiver.custId)) throw unprocessable(OF_OTHERS);
    const found = new Map<unknown, Partial<Activation>>(
      receivables.map((receivable) => {
        demandLentForGood(store, receivable, at.now);
        const isVerficaAmt = demandReady(store, receivable, date);
        const amount = sumOf(debtsFor(receivable, waiver.applyType), openOf);
        return [receivable.content.loanId, { isVerficaAmt, [amountName]: amount }];
      }),
    );
    const actual = {
      activationInfo: rows.map((row) => (isChosen(row) ? { ...row, ...found.get(row.activationUniqueId) } : row)),
      ...{ actualWriteOffAmt: 0, actualWaiveAmt: 0 },
      [amountName]: sumOf([...found.values()], amountName),
    };
    demandAllowed(store, waiver, actual);
    if (waiver.applyType === APPLY_TYPE.settlement) relieveGuarantors(store, waiver, receivables, at);
    for (const receivable of receivables) relieve(store, receivable, application.id, waiver.applyType, date, at);
    const posted = { ...actual, entryStatus: ENTRY.posted, postedDate: date };
    save(store, APPLICATIONS, withFields(application, posted), at.by);
  });
}
const OF_OTHERS = '所选借据不属于该客户 / A chosen loan belongs to another customer';

/** Whoever was chosen stands in no more for the limits of the loans that are settled. */
function relieveGuarantors(
  store: Store,
  { custId, guaranteeInfo }: Waiver,
  receivables: readonly Receivable[],
  { by = '', now }: At,
): void {
  const contracts = receivables.map(({ content }) => String(content.formData.contractId ?? ''));
  const settled = new Set(
    contracts.map((id) => store.find(releasedOf('contract_main_info'), id)?.content.formData.limitId),
  );
  const limits = limitsBehind(store, custId).filter(({ id }) => settled.has(id));
  relieveSecurity(store, limits, listIn<Guarantee & { select?: boolean }>(guaranteeInfo).filter(isChosen), {
    by,
    at: now,
  });
}

/** What was checked when the posting was asked for still has to be true. */
function demandAllowed(store: Store, waiver: Waiver, actual: Partial<Waiver>): void {
  const [now = 0, approved] = [actual, waiver].map((one) => addAmounts(one.actualWaiveAmt, one.actualWriteOffAmt));
  if (compareAmounts(now, approved) > 0) {
    const [before, left] = [approved, now].map(formatAmount);
    throw unprocessable(
      `所选借据的未收款已由${before}变为${left}，请退回后重新申请入账 / ${left} is owed on the chosen loans now, not ${before} as when this was handed in: please return it`,
    );
  }
  const fault =
    faultOfChoice(waiver) ?? faultOfEstimate({ ...waiver, ...actual }) ?? faultOfRest(leftWith(store, waiver.custId));
  if (fault) throw unprocessable(fault.join(' / '));
  if (!now) throw unprocessable('所选借据没有可减免或核销的金额 / Nothing is open on the chosen loans');
}

/** What the bank can still take back was never lent, and isn't in the books yet. */
function demandLentForGood(store: Store, { content: { loanId } }: Receivable, now: Date): void {
  for (const payment of store.all(PAYMENTS)) {
    const { paymentType, loanId: own, loanIds } = payment.content.formData;
    const isPayout = paymentType === PAYMENT_TYPE.request && payment.status === 'RELEASE';
    const isOwn = own === loanId || listIn<unknown>(loanIds).includes(loanId);
    if (isPayout && isOwn) demandForGood(payment, now);
  }
}

/** Money that is there is booked first, and what the customer pays, or is billed, from this month on isn't waived. */
function demandReady(store: Store, { content }: Receivable, date: string): '0' | '1' {
  const month = date.slice(0, 7);
  const rents = content.debt.filter(isRent);
  const before = rents.filter(({ planCollectDate }) => planCollectDate.slice(0, 7) < month);
  const from = rents.filter((debt) => !before.includes(debt));
  const [first] = rents.flatMap(({ id }) => itemsOn(store, id).filter(isClaim));
  if (first && sumOf(before, openOf) > 0) {
    const { transCode } = flowOf(store, first.flowid);
    throw unprocessable(
      `减免冲销前还剩余本金>0，当前日期之前有逾期应收款，请确认。流水【${transCode}】须先核销或解除匹配 / Rents are late: please verify receipt ${transCode}, or give up its claim, first`,
    );
  }
  const paid = from.findLast(({ collectedAmount }) => collectedAmount > 0);
  if (paid) {
    const amount = formatAmount(paid.collectedAmount);
    const [name, enName] = nameOfDue(paid);
    throw unprocessable(
      `减免/冲销之后存在还款记录，无法入账！${name}的${amount}须先反冲，或待该月过后入账 / ${amount} came in for ${enName}: please reverse that, or post this after its month`,
    );
  }
  const bill = billOutFor(store, new Set(from.map(({ id }) => id)));
  if (bill) throw unprocessable(billed(from, bill));
  return first ? '1' : '0';
}

/** The tax authority makes an invoice of each order: until that is here, it can only be deleted there. */
function billed(rents: readonly Debt[], bill: Bill): string {
  const { ticketNum, billNo, orderNo } = bill;
  const billedRent = rents.find(({ id }) => coveredBy(bill).some(({ debtId }) => debtId === id));
  const [name, enName] = billedRent ? nameOfDue(billedRent) : ['', 'a rent'];
  // One that is only kept in a list was never ordered, and has a number of its own.
  const number = ticketNum ?? (orderNo ? undefined : billNo);
  const [chinese, english] = number
    ? [`票据${number}须先红冲或作废`, `please take back bill ${number} first`]
    : [`订单${orderNo}须先删除，或获取发票后红冲`, `please delete order ${orderNo}, or take its invoice back, first`];
  return `减免/冲销之后存在已开票据，无法入账！${name}的${chinese} / A bill is out for ${enName}: ${english}`;
}

function relieve(
  store: Store,
  receivable: Receivable,
  applicationId: string,
  applyType: string | undefined,
  date: string,
  at: At,
): void {
  const { loanId, formData } = receivable.content;
  const debts = debtsFor(receivable, applyType);
  const isWriteOff = applyType === APPLY_TYPE.writeOff;
  const items = debts.map((debt): [string, Collected] => [
    debt.id,
    {
      ...{ itemId: `${applicationId}${debt.id}`, flowid: applicationId, reverseState: '0' },
      amountType: isWriteOff ? AMOUNT_TYPE.writtenOff : AMOUNT_TYPE.waived,
      ...{ thisCollectDate: date, thisCollectAmount: openOf(debt) },
    },
  ]);
  if (!items.length) return;
  book(store, loanId, Object.fromEntries(items), at.by);
  const booked = receivableOf(store, loanId)?.content.debt.flatMap(({ collectItemInfo }) => collectItemInfo) ?? [];
  const principal = sumOf(
    booked.filter(({ flowid }) => flowid === applicationId),
    (item) => item.booked?.principal,
  );
  // Most of what was written off has left the books already.
  if (!principal) return;
  const contract = store.find(releasedOf('contract_main_info'), String(formData.contractId ?? ''))?.content.formData;
  const { custId, custName, contractCode } = formData as Record<string, string | undefined>;
  postEntry(
    store,
    {
      event: BOOKED.relieved,
      kind: kindOf(contract),
      postingDate: date,
      bookedFor: `${applicationId}${loanId}`,
      amounts: { principal, [isWriteOff ? 'writtenOff' : 'waived']: principal },
      more: { custId, custName, contractCode, loanId },
    },
    at,
  );
}
