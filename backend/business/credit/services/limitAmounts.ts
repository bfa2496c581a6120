/**
 * Splits a credit limit into its parts, and lets it borrow from limits that its customer shares. The user has filled in
 * a document for that; here all of its amounts move, or none, and once for each document. Nothing else changes the
 * amounts of a limit in force.
 */
import { changeable } from '@backend/business/schedules/asking';
import { bodyOf, forbidden, unprocessable } from '@backend/server/calls';
import { type Call, ok, Refusal, type Routes, type Store, type Stored } from '@backend/server/contract';
import { mayChangeCustomer } from '@backend/server/customerRights';
import { changeInPlace, need, release, releasedOf, save, withFields } from '@backend/store/versions';
import { decidedIn } from '@backend/workflow/subjects';
import { type Limit, lendableOf } from '@/business/credit/records';
import { addAmounts, isPayable, numFormat, percentOf, subtractAmounts, sumOf } from '@/core/money';
import { isAmount, runningFlowsOf } from '../limitLife';
import { amountsOf, freeToDraw, OCCUPIED, partFor, servesLeases, usedForLeases } from '../limitParts';
import { limitsToBorrowFrom } from '../queries/limit_credit_info_res.Borrow';
import { faultOfLimit, namesOfLimit } from '../validity';

export const callers = 'staff';

export const routes: Routes = {
  'POST /api/credit/limitSplit/:id': (call) => move(call, 'limit_split_info', split),
  'POST /api/credit/limitBorrowing/:id': (call) => move(call, 'limit_borrow_info', borrow),
  'POST /api/credit/limit/drawdown': (call) => {
    const drawdown = drawdownOf(call);
    demandTheirs(call, drawdown.content.formData.limitId);
    // What nobody decides on would hold up the limit for good.
    if (!DRAWDOWNS.some((name) => decidedIn(call.internals.store, name, drawdown.id))) {
      throw unprocessable(
        '该用款不在审批流程中，不能占用额度 / No process decides on this drawdown: it takes up no limit',
      );
    }
    occupy(call.internals.store, drawdown, call.user.id);
    return ok();
  },
  'POST /api/credit/limit/drawdown/cancel': (call) => {
    const { store } = call.internals;
    const { id } = drawdownOf(call);
    const isDecided = decidedIn(store, 'contract_main_info', id);
    if (isDecided || DRAWDOWNS.some((name) => store.find(releasedOf(name), id))) {
      throw unprocessable(
        '审批中或已批准的用款继续占用额度 / A drawdown keeps what it has taken of its limit while it is decided on, and once it was approved',
      );
    }
    vacate(store, id, call.user.id);
    return ok();
  },
};

const DRAWDOWNS = ['contract_main_info', 'flow_request'];

/** How much it is stands in the drawdown as it was stored, not in what was sent. */
function drawdownOf(call: Call): Stored {
  const id = String(bodyOf(call).id);
  const name = DRAWDOWNS.find((one) => call.store.find(one, id));
  return need(name ? changeable(call, name, id) : undefined);
}

/** A drawdown takes up its limit, as a whole and, in factoring, that part of it. */
export function occupy(store: Store, { id, content: { formData } }: Stored, by?: string): void {
  const amount = addAmounts(formData.applicationAmount);
  store.together(() => {
    vacate(store, id, by);
    const limit = inForce(store, formData.limitId);
    const free = Math.max(0, freeToDraw(store, limit, formData.businessType));
    if (!isPayable(amount)) {
      throw unprocessable('申请金额应大于0且精确到分 / What is applied for has to be more than 0, in yuan and cents');
    }
    if (amount > free) {
      const [name, english] = namesOf(limit);
      const { limitCode } = limit.content.formData;
      const [part, enPart] = partFor(limit.content.formData, formData.businessType);
      throw unprocessable(
        `申请金额超过${name}的${part}${limitCode}现可用的${numFormat(free)} / Only ${numFormat(free)} is left of ${enPart} ${limitCode} of ${english}, which is less than what is applied for`,
      );
    }
    take(store, { id, limit, amount }, by);
  });
}

interface Taken {
  id: string;
  limit: Stored;
  amount: number;
}

function take(store: Store, { id, limit, amount }: Taken, by?: string): void {
  store.put(OCCUPIED, { id, content: { formData: { limitId: limit.id, amount } } }, by);
  use(store, limit, amount, by);
}

/** Leases say it as their principal. */
export const amountOf = ({ content: { formData } }: Stored): number =>
  addAmounts(formData.principal || formData.applicationAmount);

/** What is owed on a contract is used, whatever is left of its limit. Older contracts may have none. */
export function retake(store: Store, contract: Stored, by?: string): void {
  store.together(() => {
    vacate(store, contract.id, by);
    const limit = store.find(releasedOf(LIMITS), String(contract.content.formData.limitId));
    if (limit) take(store, { id: contract.id, limit, amount: amountOf(contract) }, by);
  });
}

/** Gives back what a drawdown has taken up; nothing, where that was done before. */
export function vacate(store: Store, drawdownId: string, by?: string): void {
  const occupied = store.find(OCCUPIED, drawdownId)?.content.formData;
  if (!occupied) return;
  store.together(() => {
    store.remove(OCCUPIED, [drawdownId]);
    use(store, inForce(store, occupied.limitId), -addAmounts(occupied.amount), by);
  });
}

function use(store: Store, { id, content: { formData } }: Stored, amount: number, by?: string): void {
  const used = {
    usedAmount: addAmounts(formData.usedAmount, amount),
    ...(!servesLeases(formData) && { forfaitingUsedAmount: addAmounts(formData.forfaitingUsedAmount, amount) }),
  };
  const { forfaitingAmount, ...left } = amountsOf(store, id, { ...formData, ...used });
  // An application that has the limit in its hands goes on asking for the parts that it wants.
  const change = ({ status }: Stored) => ({ ...used, ...left, ...(status === 'RELEASE' && { forfaitingAmount }) });
  changeInPlace(store, LIMITS, id, change, by);
}

type Fields = Record<string, unknown>;
interface Order {
  store: Store;
  /** The limit that the document is about. */
  limit: Stored;
  form: Fields;
  by: string;
  now: Date;
}

const LIMITS = 'limit_credit_info';
const DONE = '1';
/** It can't be done any more, so nobody is asked to finish it. */
const VOID = '0';

function move(call: Call, collection: string, write: (order: Order) => void) {
  const { store } = call.internals;
  const by = call.user.id;
  const document = need(call.store.find(collection, call.params.id ?? ''));
  const form = document.content.formData;
  if (form.isMoved === DONE) return ok();
  demandTheirs(call, form.limitId);
  const mark = (isMoved: string, one = document) => save(store, collection, withFields(one, { isMoved }), by);
  try {
    store.together(() => {
      write({ store, limit: inForce(store, form.limitId), form, by, now: call.now() });
      mark(DONE);
      // Another one that was left unfinished began with the former amounts.
      for (const one of store.all(collection)) {
        const { limitId, isMoved } = one.content.formData;
        if (limitId === form.limitId && !isMoved) mark(VOID, one);
      }
    });
  } catch (error) {
    if (error instanceof Refusal) mark(VOID);
    throw error;
  }
  return ok();
}

function split({ store, limit, form, by }: Order): void {
  demandFree(store, [limit], ['不允许拆分', 'it can’t be split']);
  const SHOWN = ['totalLimitAmount', 'forfaitingAmount', 'leasingAmount', 'forfaitingUsedAmount'];
  demandUnchanged(limit, form, Object.fromEntries(SHOWN.map((name) => [name, name])));
  const { formData } = limit.content;
  const [forfaitingAmount, leasingAmount] = [addAmounts(form.forfaitingAmountNew), addAmounts(form.leasingAmountNew)];
  const after: Limit = { ...formData, forfaitingAmount, leasingAmount };
  const parts = amountsOf(store, limit.id, after);
  const usedByLeases = usedForLeases({ ...after, ...parts });
  const isWhole = addAmounts(forfaitingAmount, leasingAmount) === addAmounts(formData.totalLimitAmount);
  const isCovered =
    percentOf(forfaitingAmount, addAmounts(100, formData.overdraft)) >= addAmounts(parts.forfaitingUsedAmount) &&
    leasingAmount >= usedByLeases;
  if (!(isWhole && isCovered && isAmount(forfaitingAmount) && isAmount(leasingAmount))) {
    const [total, factored, leased] = [formData.totalLimitAmount, parts.forfaitingUsedAmount, usedByLeases].map(
      (amount) => numFormat(amount),
    );
    throw unprocessable(
      `拆分后的额度合计应为${total}，且不低于已用额：保理额度${factored}，短融额度${leased} / The parts have to add up to ${total}, with at least what is used: ${factored} of the factoring part, ${leased} of the short-term part`,
    );
  }
  changeInPlace(store, LIMITS, limit.id, { leasingAmount, ...parts }, by);
}

interface Lending extends Fields {
  limitUniqueId?: string;
  borrowAmount?: unknown;
}

function borrow({ store, limit, form, by, now }: Order): void {
  const { uniqueId, content } = limit;
  const limits = limitsToBorrowFrom(store, { uniqueId, custId: content.formData.custId });
  demandFree(store, [limit, ...limits], ['不允许借调', 'nothing can be borrowed']);
  demandUnchanged(limit, form, {
    borrowAmount: 'borrowAmount',
    totalLimitAmount: 'totalLimitAmount',
    forfaitingAmount: 'forfaitingAmount',
  });
  const lendings = ((form.shareCustomers ?? []) as Lending[]).filter(
    ({ borrowAmount }) => addAmounts(borrowAmount) !== 0,
  );
  if (!lendings.length) throw unprocessable('请填写借调金额 / Please enter what is borrowed');
  // What nobody may draw any more isn't drawn by way of another limit, nor lost in one.
  const demandValid = ({ id }: Stored) => {
    const fault = faultOfLimit(store, id, now);
    if (fault) throw unprocessable(fault.join(' / '));
  };
  demandValid(limit);
  const change = (one: Stored, amount: number, forfaitingAmount: number) => {
    const before: Limit = one.content.formData;
    const after: Limit = {
      ...before,
      borrowAmount: addAmounts(before.borrowAmount, amount),
      totalLimitAmount: addAmounts(before.totalLimitAmount, amount),
      forfaitingAmount,
    };
    const { content } = withFields(one, { ...after, ...amountsOf(store, one.id, after) });
    release(store, { collection: LIMITS, id: one.id, content, schemaUniqueCode: 'creditInfo', by });
  };
  const borrowed = sumOf(lendings, 'borrowAmount');
  change(limit, borrowed, addAmounts(limit.content.formData.forfaitingAmount, borrowed));
  for (const lending of lendings) {
    // Read anew: a limit that stands in the list twice has changed by now.
    const lender = inForce(store, lending.limitUniqueId);
    if (!limits.some(({ id }) => id === lender.id)) {
      const [name, enName] = namesOfLimit(lender);
      throw unprocessable(
        `${name}未与该客户共用，不可借调 / ${enName} isn’t shared with this customer, and lends it nothing`,
      );
    }
    demandValid(lender);
    demandUnchanged(lender, lending, {
      borrowAmount: 'limitBorrowAmount',
      totalLimitAmount: 'limitTotalLimitAmount',
      leasingAmount: 'limitLeasingAmount',
      forfaitingUsedAmount: 'limitForfaitingUsedAmount',
    });
    const { totalLimitAmount, leasingAmount } = lender.content.formData;
    const amount = addAmounts(lending.borrowAmount);
    const free = lendableOf(lender.content.formData);
    if (!(isPayable(amount) && amount <= free)) {
      const [name, english] = namesOf(lender);
      throw unprocessable(`${name}可借调金额为${numFormat(free)} / ${english} can lend up to ${numFormat(free)}`);
    }
    change(lender, -amount, subtractAmounts(totalLimitAmount, amount, leasingAmount));
  }
}

function inForce(store: Store, id: unknown): Stored {
  const limit = store.find(releasedOf(LIMITS), String(id));
  if (limit) return limit;
  throw unprocessable('额度不存在 / There is no such limit');
}

const namesOf = ({ content: { formData } }: Stored) => [
  formData.custName,
  formData.custEnglishName || formData.custName,
];

/** Only whoever looks after the customer moves amounts of its limit, or holds them up. */
function demandTheirs({ user, internals: { store } }: Call, limitId: unknown): void {
  const limit = store.find(releasedOf(LIMITS), String(limitId));
  if (!limit || mayChangeCustomer(String(limit.content.formData.custId), user, store)) return;
  const [name, english] = namesOf(limit);
  throw forbidden(`${name}由其他同事负责 / ${english} is looked after by somebody else`);
}

/** While somebody decides on a limit, its amounts stay. */
function demandFree(store: Store, limits: readonly Stored[], [refusal, inEnglish]: readonly [string, string]): void {
  for (const limit of limits) {
    if (!runningFlowsOf(store, store.find(LIMITS, limit.id)?.content.formData.applyId).length) continue;
    const [name, english] = namesOf(limit);
    throw unprocessable(
      `${name}正在额度相关审批流程中，${refusal} / ${english} has its limit in an approval: ${inEnglish}`,
    );
  }
}

/** The user has decided by the amounts that the form showed. `names` has the field of the form for each of the limit. */
function demandUnchanged(limit: Stored, form: Fields, names: Readonly<Record<string, string>>): void {
  const { formData } = limit.content;
  if (Object.entries(names).every(([name, shown]) => addAmounts(formData[name]) === addAmounts(form[shown]))) return;
  const [name, english] = namesOf(limit);
  throw unprocessable(
    `${name}的额度已被他人修改，请重新操作 / ${english}: somebody else has changed its limit, please begin again`,
  );
}
