/** What staff do with receipts: claim them, verify them, dispose of the rest. `flows.ts` checks and writes all of it. */
import { bodyOf, isRecord, rowsIn, unprocessable, value } from '@backend/server/calls';
import type { Call, Routes } from '@backend/server/contract';
import { mayChangeCustomer } from '@backend/server/customerRights';
import { withEnglishNames } from '@backend/server/customers';
import type { Flow, ItemDocument } from '@/business/receipts/records';
import { type DetailRow, type Disposal, faultOfDisposal, MODE, openIn, VERIFIED } from '@/business/receipts/verifying';
import type { CarriedTerm } from '@/business/schedules/carryOver';
import { addAmounts, compareAmounts, formatAmount, readAmount } from '@/core/money';
import { answering, at } from '../answers';
import { detailRows, laterTerms, type Search } from '../detailRows';
import { type Claim, carryRest, claim, refundRest, relieve, verify } from '../flows';
import { flowOf, flowsIn, isClaim, itemOf, itemsOf } from '../items';
import { nameOfDue } from '../receivables';

const CLAIMS = ['verification:manualVerification'];
const CONFIRMS = ['verification:verifConfirm'];

const BASE = '/api/rent/verificationManage';

/**
 * Looking at a balance disposal falls under others, while posting one needs the right to confirm:
 * the method is part of the key. New routes that write have to be listed here, or staff in general
 * may call them.
 */
export const callers = {
  [`POST ${BASE}/manualVerificationQvb`]: CLAIMS,
  [`POST ${BASE}/financeVerificationQvb`]: CONFIRMS,
  [`POST ${BASE}/mutilfinanceVerificationQvb1`]: CONFIRMS,
  [`POST ${BASE}/verificationDisMatchQvb`]: CONFIRMS,
  [`POST ${BASE}/BatchRelieveQvb`]: CONFIRMS,
  [`POST ${BASE}/balanceDisposal/:flowid`]: CONFIRMS,
  others: 'staff',
} as const;

/** Claims are changed by whoever made them, by who looks after the customer whose money it is, and by finance. */
const mayChange =
  ({ internals: { store }, user }: Call) =>
  ({ createdUserId, content: { formData } }: ItemDocument): boolean =>
    createdUserId === user.id ||
    CONFIRMS.some((key) => user.may(key)) ||
    (Boolean(formData.debtId) && mayChangeCustomer(String(formData.custId), user, store));

/**
 * Several ticked rows may name one receipt. The Set keeps each id once, in the order of first
 * appearance, so no receipt is worked on twice. With no rows it throws, as an empty loop would
 * otherwise look like success.
 */
const flowidsIn = ({ body }: Call): string[] => {
  const ids = rowsIn<Pick<Flow, 'flowid'>>(body).map(({ flowid }) => flowid);
  if (ids.length) return [...new Set(ids)];
  throw unprocessable('请先勾选核销流水 / Please tick the receipts first');
};

/**
 * Handlers that change receipts are wrapped in answering and work on internals.store. Lookups read
 * from the call's own store, and use the internal one only to add English names.
 */
export const routes: Routes = {
  /** Who doesn't verify says what receipts are for. */
  [`GET ${BASE}/roleType`]: ({ user }: Call) => (CONFIRMS.some((key) => user.may(key)) ? MODE.all : MODE.user),
  [`GET ${BASE}/flows`]: ({ store, query, internals }: Call) =>
    withEnglishNames(internals.store, searched(flowsIn(store), Object.fromEntries(query))),
  // A body that isn't an object counts as a search without conditions.
  [`POST ${BASE}/terms/:flowid`]: ({ store, params, body, internals }: Call) =>
    withEnglishNames(internals.store, detailRows(store, params.flowid ?? '', (isRecord(body) ? body : {}) as Search)),

  [`POST ${BASE}/manualVerificationQvb`]: answering((call) => {
    const rows = rowsIn<DetailRow>(call.body);
    // mayChange(call) is not yet an answer but a test for a stored item, bound to this user. It is
    // handed on because whether a claim may be changed depends on who made it and on its customer.
    return claim(call.internals.store, value(call, 'flowid'), rows.map(claimIn), at(call), mayChange(call));
  }),
  /** A sentence when the terms can't take these amounts any more. */
  [`POST ${BASE}/checkRentPayStatus`]: ({ store, body }: Call) => {
    // Adds the claim's own proCollect to what openIn leaves. With 300 open and 200 proposed, the
    // limit is 500: an amount of 500 passes and 501 is reported.
    const leftFor = ({ itemId }: DetailRow): number => {
      // The receipt is found through the stored item, so the rows needn't say which receipt they
      // belong to.
      const { flowid = '' } = itemOf(store, itemId).content.formData;
      const row = detailRows(store, flowid, { type: MODE.all }).find((one) => one.itemId === itemId);
      // A row that is gone or already verified leaves nothing, so a positive amount for it ends in
      // the sentence that it was paid.
      return !row || row.detailVerificationStatus === VERIFIED ? 0 : addAmounts(openIn(row), row.proCollect);
    };
    // Stops at the first row above its limit, so the client hears of one at a time.
    const over = rowsIn<DetailRow>(body).find((row) => compareAmounts(row.thisCollectAmount, leftFor(row)) > 0);
    if (!over) return null;
    // nameOfDue gives the Chinese and the English name, in this order. Without a term both are
    // empty, and the filter below leaves just the contract's code with no stray space.
    const names = over.term ? nameOfDue({ term: over.term, rentType: over.rentType }) : ['', ''];
    const [what, english] = names.map((name) => [over.contractCode, name].filter(Boolean).join(' '));
    const left = leftFor(over);
    // A waiver, or another receipt, may have left less than was claimed.
    return left > 0
      ? `${what} 未收金额为${formatAmount(left)}，请修改收取金额 / ${formatAmount(left)} is open of ${english}: please lower the amount`
      : `${what} 已收款，请重新查询 / ${english} was paid: please search again`;
  },
  [`POST ${BASE}/financeVerificationQvb`]: answering((call) => {
    const entryDate = call.query.get('entryDate') || undefined;
    // A row's own verificationDate goes before the entryDate of the address, and an empty one
    // falls back to it. An empty tradeDate is left out altogether.
    const items = rowsIn<DetailRow>(call.body).map(({ tradeDate, verificationDate, ...row }) => ({
      itemId: row.itemId,
      thisCollectAmount: readAmount(row.thisCollectAmount),
      seenAmount: seenIn(row),
      ...(tradeDate && { tradeDate }),
      verificationDate: verificationDate || entryDate,
    }));
    return verify(call.internals.store, value(call, 'flowid'), items, at(call));
  }),
  /** All that the receipts are claimed for, or nothing of it. */
  [`POST ${BASE}/mutilfinanceVerificationQvb1`]: answering((call) => {
    const { store } = call.internals;
    const verificationDate = value(call, 'entryDate');
    for (const flowid of flowidsIn(call)) {
      // The request only names receipts. What is verified comes from the stored claims, and no
      // amounts are passed along.
      const claims = itemsOf(store, flowid).filter(isClaim);
      if (!claims.length) throw nothingClaimed(flowOf(store, flowid));
      verify(
        store,
        flowid,
        claims.map(({ itemId }) => ({ itemId, verificationDate })),
        at(call),
      );
    }
  }),
  [`POST ${BASE}/verificationDisMatchQvb`]: answering((call) => {
    const ids = rowsIn<DetailRow>(call.body).map(({ itemId }) => itemId);
    // With ids, only the ticked items are meant. The batch below passes none and so addresses each
    // receipt as a whole.
    return relieve(call.internals.store, value(call, 'flowid'), at(call), ids);
  }),
  [`POST ${BASE}/BatchRelieveQvb`]: answering((call) => {
    for (const flowid of flowidsIn(call)) relieve(call.internals.store, flowid, at(call));
  }),

  [`GET ${BASE}/balanceDisposal/:flowid`]: ({ store, params }: Call) => disposalOf(store, params.flowid ?? ''),
  [`POST ${BASE}/balanceDisposal/:flowid`]: answering((call) => {
    const { store } = call.internals;
    const { flowid = '' } = call.params;
    const given = bodyOf(call);
    const formData = (isRecord(given.formData) ? given.formData : {}) as unknown as Disposal;
    const onAccountList = rowsIn<CarriedTerm>(given.onAccountList);
    const { unVerifiedAmount } = flowOf(store, flowid);
    // The stored rest is spread in last and replaces whatever tradeLeaveAmount the client sent, so
    // the disposal is judged by what is really left of the receipt.
    const fault = faultOfDisposal({ ...formData, tradeLeaveAmount: unVerifiedAmount }, onAccountList);
    if (fault) throw unprocessable(fault.join(' / '));
    // backAmount only chooses the way: refundRest isn't given the number. When it is zero or
    // empty, the rest is carried over as the list says.
    if (readAmount(formData.backAmount || 0)) refundRest(store, flowid, at(call));
    else carryRest(store, flowid, carriedBy(store, flowid, onAccountList), at(call));
    // Read again after writing, so that the answer shows the terms with their new amounts.
    return disposalOf(store, flowid);
  }),
};

/**
 * Returns the error and leaves throwing to the caller. Like the constants below, it may stand
 * after routes because handlers reach it only once the module has loaded.
 */
const nothingClaimed = ({ transCode }: Flow) =>
  unprocessable(
    `选中的流水号为：【${transCode}】的流水没有待核销的明细 / Receipt ${transCode} has nothing that waits to be verified`,
  );

/**
 * The debtId decides what kind of claim it is: with one, loan and amount type go along and the
 * remark is dropped; without one, only the remark is kept.
 */
const claimIn = ({ loanId, debtId, amountType, remark, thisCollectAmount, tradeDate, ...row }: DetailRow): Claim => ({
  ...(debtId ? { loanId, debtId, amountType } : { remark }),
  thisCollectAmount: readAmount(thisCollectAmount || 0),
  seenAmount: seenIn(row),
  ...(tradeDate && { tradeDate }),
});

/**
 * Keeps undefined apart from 0: a client that didn't say what it saw is not one that saw nothing.
 */
const seenIn = ({ seenAmount }: Pick<DetailRow, 'seenAmount'>) =>
  seenAmount === undefined ? undefined : readAmount(seenAmount);

/** What later terms get of the rest. */
function carriedBy(store: Call['store'], flowid: string, rows: readonly CarriedTerm[]): Claim[] {
  // The rows name a term only by its id, so its loan is looked up among the later terms of this
  // receipt.
  const loans = new Map(laterTerms(store, flowid).map(({ itemId, loanId }) => [itemId, loanId]));
  return rows
    .map(({ itemId, amountType, onAccountAmount }) => {
      // An empty field reads as 0, and the filter below drops it. A row t4 with 500 on loan1
      // becomes a claim of 500 for debt t4 of loan1.
      const thisCollectAmount = readAmount(onAccountAmount || 0);
      return { loanId: loans.get(itemId), debtId: itemId, amountType, thisCollectAmount };
    })
    .filter(({ thisCollectAmount }) => thisCollectAmount);
}

/** The later terms, with what was carried over to them. */
const disposalOf = (store: Call['store'], flowid: string) => ({ balanceOnAccountList: laterTerms(store, flowid) });

/** What the search form has: texts are parts of the receipt's, dates a period. */
function searched(flows: readonly Flow[], { startTransDate, endTransDate, ...texts }: Record<string, string>): Flow[] {
  // Empty fields of the form set no condition. A filled one does, and a receipt that lacks the
  // field doesn't match it.
  const wanted = Object.entries(texts).filter(([, text]) => text);
  // Days written as YYYY-MM-DD sort as text, and both ends of the period are included. filter
  // makes a new array, so the sort leaves the caller's list in its order.
  return flows
    .filter(({ transDate }) => !startTransDate || transDate >= startTransDate)
    .filter(({ transDate }) => !endTransDate || transDate <= endTransDate)
    .filter((flow) => wanted.every(([field, text]) => String(flow[field as keyof Flow] ?? '').includes(text)))
    .sort((one, other) => other.transDate.localeCompare(one.transDate));
}
