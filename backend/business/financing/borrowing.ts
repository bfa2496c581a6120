/**
 * The schedules of what the firm itself borrows: the agreed principal on its pay days, with interest by days. Without a plan
 * all goes back on the due date. What is left of a contract, and which periods were paid back, follows from the documents.
 */
import { scheduleFrom, scheduleOf } from '@backend/business/schedules/schedule';
import { orMessage, taxOf } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { allBy, firstBy } from '@backend/store/finding';
import { changeInPlace, findCommit, publish, releasedOf, save } from '@backend/store/versions';
import { namedIn } from '@backend/workflow/definitions';
import { isOpen, itemsOf, runningRecords } from '@backend/workflow/records';
import { groupBy } from 'lodash-es';
import {
  CONTRACT,
  isByMonths,
  LENDER,
  METHOD,
  type PlannedRepayment,
  REPAYMENT,
  type Repayment,
  WITHDRAWAL,
  WITHDRAWAL_STATUS,
  type Withdrawal,
} from '@/business/financing/records';
import { type FinancingSchedule, isRent, PAY_STATUS, type RentCell } from '@/business/schedules/records';
import { type AgreedRow, ALGORITHM, FREQUENCY, type ScheduleTerms } from '@/business/schedules/terms';
import { addMonths, dayOf } from '@/core/dateUtil';
import { addAmounts, readAmount, roundTo, sameAmount, subtractAmounts, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import type { ContextFacts, ContextKey } from '@/workflow/context';

export const PLANS = 'financing_repayment_plan';
const CONTRACTS = CONTRACT.collectionName;
const WITHDRAWALS = WITHDRAWAL.collectionName;

type Fields = Record<string, unknown>;

/** Nobody enters so many periods, and a slip in the months would keep the server busy. */
const MOST = 1200;

/** Equal parts of the principal, or all of it at the end, every so many months. */
function everyMonths(method: string, principal: number, from: string, until: string, months: number): AgreedRow[] {
  const days: string[] = [];
  const step = Math.max(1, Math.round(months || 0));
  for (let at = 1; days.length < MOST && addMonths(from, at * step) < until; at++)
    days.push(addMonths(from, at * step));
  days.push(until);
  const part = method === METHOD.equalPrincipal ? roundTo(principal / days.length) : 0;
  // The last period takes what is left.
  return days.map((payDate, at) => ({ payDate, agreedPrincipal: at < days.length - 1 ? part : undefined }));
}

/** Of a contract, or of a withdrawal, which has the rate of its contract. */
export function termsOf(own: Fields, contract: Fields = {}): ScheduleTerms {
  const either = (name: string) => readAmount((own[name] || contract[name] || 0) as number);
  const principal = readAmount((own.withdrawalAmount || own.financingAmount || 0) as number);
  const startDate = dayOf(own.withdrawalDate || own.startDate);
  const dueDate = dayOf(own.withdrawalEndDate || own.dueDate);
  const method = String(own.algTemplate || contract.principalPayWay || '');
  const agreed = listIn<AgreedRow>(own.agreedRepayMent).filter(({ payDate }) => payDate);
  const planned = listIn<PlannedRepayment>(own.principalPayPlan).map(({ planDate, planAmount }) => {
    return { payDate: planDate, agreedPrincipal: planAmount };
  });
  const typed = agreed.length ? agreed : planned;
  const rows = isByMonths(method)
    ? everyMonths(method, principal, startDate, dueDate, either('interestPeriod'))
    : typed;
  return {
    principal,
    annualInterestRate: either('annualInterestRate'),
    algTemplate: ALGORITHM.agreed,
    rentalFrequency: FREQUENCY.agreedDays,
    yearCountDays: either('yearCountDays'),
    startDate,
    agreedRepayMent: rows.length ? rows : [{ payDate: dueDate, agreedPrincipal: principal }],
  };
}

/** What a schedule was made from, to tell whether it still fits. */
export const madeOf = (own: Fields, contract?: Fields): string =>
  JSON.stringify([
    own.algTemplate,
    dayOf(own.withdrawalEndDate || own.dueDate),
    termsOf(own, contract),
  ] satisfies MadeOf);
type MadeOf = [method: unknown, end: string, terms: ScheduleTerms];

const rateOf = (plan: Plan | undefined): number | undefined =>
  plan?.content.madeOf ? (JSON.parse(plan.content.madeOf) as MadeOf)[2].annualInterestRate : undefined;

/** The contract in force under which a withdrawal was made. */
export const contractOf = (store: Store, { content }: Pick<Stored, 'content'>): Stored | undefined =>
  store.find(releasedOf(CONTRACTS), String(content.formData.contractId ?? ''));

const factsOf = (store: Store, owner: Stored) =>
  [owner.content.formData, contractOf(store, owner)?.content.formData] as const;

type Plan = Stored & { content: { rentSchedule: FinancingSchedule; madeOf?: string } };

const byOwner = firstBy(({ content }) => content.quotationId);

/** The schedule of a contract or a withdrawal. One that was made from other terms is none any more. */
export function planOf(store: Store, ownerId: unknown): Plan | undefined {
  const plan = byOwner(store.all(PLANS), ownerId) as Plan | undefined;
  const owner = store.find(CONTRACTS, String(ownerId)) ?? store.find(WITHDRAWALS, String(ownerId));
  if (!plan || !owner) return undefined;
  return owner.status === 'RELEASE' || plan.content.madeOf === madeOf(...factsOf(store, owner)) ? plan : undefined;
}

export const hasRows = (plan: Plan | undefined): plan is Plan => Boolean(plan?.content.rentSchedule.rentCell.length);

function storePlan(store: Store, owner: Stored, rentSchedule: FinancingSchedule, by?: string): Plan {
  const before = byOwner(store.all(PLANS), owner.id);
  const content = {
    formData: { ownerId: owner.id },
    quotationId: owner.id,
    quotationCommitId: owner.commitId,
    madeOf: madeOf(...factsOf(store, owner)),
    rentSchedule,
  };
  return save(store, PLANS, { id: before?.id, content }, by) as Plan;
}

/** Its views add the sums themselves. */
export const withoutTotal = ({ rentCells, ...more }: ReturnType<typeof scheduleOf>): FinancingSchedule => ({
  ...more,
  rentCell: rentCells.filter((cell) => isRent(cell) || cell.term === -1),
});

/** Answers the schedule, or why there is none. */
export const makePlan = (store: Store, owner: Stored, by?: string) =>
  orMessage(() => {
    const schedule = scheduleOf(termsOf(...factsOf(store, owner)), taxOf(store, {}));
    return storePlan(store, owner, withoutTotal(schedule), by) as object;
  });

/** Rows that came from elsewhere take the place of the schedule. */
export const takeCells = (store: Store, owner: Stored, cells: readonly RentCell[], by?: string): Plan =>
  storePlan(store, owner, withoutTotal(scheduleFrom(cells, taxOf(store, {}))), by);

/** What was released has its schedule released, as that of its version. */
export function releasePlan(store: Store, owner: Stored, by?: string): void {
  const plan = byOwner(store.all(PLANS), owner.id);
  if (!plan || (plan.status === 'RELEASE' && plan.content.quotationCommitId === owner.commitId)) return;
  const content = { ...plan.content, quotationCommitId: owner.commitId };
  publish(store, PLANS, save(store, PLANS, { id: plan.id, content }, by), by);
}

/** A contract stands on its lender as it was in force when the contract was approved. */
export function releaseContract(store: Store, contract: Stored, by?: string): void {
  const lender = store.find(releasedOf(LENDER.collectionName), String(contract.content.formData.financingCustId));
  changeInPlace(store, CONTRACTS, contract.id, { financingCustCommitId: lender?.commitId }, by);
  releasePlan(store, contract, by);
}

/** Whoever changes the kind of a lender afterwards spares no repayment its approval. */
export const kindOfLender = (store: Store, contract: Stored | undefined): unknown =>
  findCommit(store, LENDER.collectionName, String(contract?.content.formData.financingCustCommitId))?.content.formData
    .custBusiType;

// ---------------------------------------------------------------- what is left, and what was paid back

const today = () => dayOf(new Date());

interface Share {
  collection: string;
  /** Names the document in the context of its process. */
  key: ContextKey;
  amount: string;
  /** The field that says from whom, or under what, it takes. */
  from: string;
}

const OF_LENDER: Share = {
  collection: CONTRACTS,
  key: 'contractUniqueId',
  amount: 'financingAmount',
  from: 'financingCustId',
};
const OF_CONTRACT: Share = {
  collection: WITHDRAWALS,
  key: 'withdrawalId',
  amount: 'withdrawalAmount',
  from: 'contractId',
};
const OF_WITHDRAWAL = { collection: REPAYMENT.collectionName, key: 'applyUniqueId', from: 'withdrawalId' } as const;

/** Whether the CFO has it. What its applicant is still writing, or has back, holds up nobody else. */
const isDecidedOn =
  (store: Store) =>
  ({ id }: Stored): boolean =>
    itemsOf(store, id).some((item) => isOpen(item) && item.after && !item.isReturned);

/** What is in force, or about to be: each as it is asked for, and as it is in force. */
function takersFrom(store: Store, { collection, key, from }: Omit<Share, 'amount'>, id: string): Taker[] {
  const asked = new Set(
    runningRecords(store)
      .filter(isDecidedOn(store))
      .map((process) => namedIn(process, key)),
  );
  const isNamed = ({ content }: Stored) => content.formData[from] === id;
  return store.all(collection).flatMap((one) => {
    const found = [asked.has(one.id) ? one : undefined, store.find(releasedOf(collection), one.id)];
    const states = found.flatMap((state): Fields[] => (state && isNamed(state) ? [state.content.formData] : []));
    return states.length ? { id: one.id, states } : [];
  });
}

interface Taker {
  id: string;
  states: readonly Fields[];
}

/** One that is to be changed counts with its larger amount. */
const takenFrom = (store: Store, share: Share, id: string, exceptId?: string): number =>
  sumOf(
    takersFrom(store, share, id).filter((one) => one.id !== exceptId),
    ({ states }) => Math.max(...states.map((fields) => readAmount((fields[share.amount] || 0) as number))),
  );

/** What was drawn under a contract, or is about to be, and isn't all back yet. */
export const openUnder = (store: Store, contractId: string): readonly Withdrawal[] =>
  takersFrom(store, OF_CONTRACT, contractId)
    .flatMap(({ states }) => states as readonly Withdrawal[])
    .filter(({ withdrawalStatus }) => withdrawalStatus !== WITHDRAWAL_STATUS.repaid);

export const drawnOf = (store: Store, contractId: string, exceptId?: string): number =>
  takenFrom(store, OF_CONTRACT, contractId, exceptId);

/** What can still be drawn under a contract, besides the withdrawal that asks. */
export const restOf = (store: Store, contractId: string, exceptId?: string): number =>
  subtractAmounts(
    store.find(releasedOf(CONTRACTS), contractId)?.content.formData.financingAmount || 0,
    drawnOf(store, contractId, exceptId),
  );

/**
 * What a lender still lends, besides the contract that asks; what was paid back can be lent again. A lender who lends less
 * from now on takes nothing away from a contract in force.
 */
export function availableOf(store: Store, lenderId: string, exceptId = ''): number | undefined {
  const credit = store.find(releasedOf(LENDER.collectionName), lenderId)?.content.formData.creditAmount;
  if (isEmptyValue(credit)) return undefined;
  const isOthers = ({ contract }: Period) =>
    contract?.id !== exceptId && contract?.content.formData.financingCustId === lenderId;
  const repaid = sumOf(periodsOf(store).filter(isOthers).filter(isPaidBy(today())), ({ cell }) => cell.principal);
  const left = addAmounts(subtractAmounts(credit, takenFrom(store, OF_LENDER, lenderId, exceptId)), repaid);
  const own = store.find(releasedOf(CONTRACTS), exceptId)?.content.formData;
  return own?.financingCustId === lenderId ? Math.max(left, readAmount(own.financingAmount as number)) : left;
}

/** An amount that the firm pays back on a day, and the document by which that was agreed. */
export interface Period {
  withdrawal: Stored;
  contract?: Stored;
  cell: RentCell;
  /** By which its interest was computed: the contract may ask for another one since. */
  rate: number;
  repayment?: Stored;
}

export const periodsOf = (store: Store): Period[] =>
  store.all(releasedOf(WITHDRAWALS)).flatMap((withdrawal) => {
    const contract = contractOf(store, withdrawal);
    const plan = byOwner(store.all(releasedOf(PLANS)), withdrawal.id) as Plan | undefined;
    const rate = rateOf(plan) ?? readAmount((contract?.content.formData.annualInterestRate || 0) as number);
    return (plan?.content.rentSchedule.rentCell ?? []).filter(isRent).map((cell) => {
      return { withdrawal, contract, cell, rate, repayment: repaymentOf(store, withdrawal.id, cell.payDate) };
    });
  });

/** The day on which all of the money has left: it may be before that of the schedule, or still to come. */
export function paidOn({ cell, repayment }: Pick<Period, 'cell' | 'repayment'>): string {
  const payments = listIn<{ realPayDate?: string }>(repayment?.content.formData.realRepayment);
  const days = payments.flatMap(({ realPayDate }) => realPayDate || []);
  return days.toSorted().at(-1) ?? cell.payDate ?? '';
}

export const isPaidBy = (day: string) => (period: Pick<Period, 'cell' | 'repayment'>) =>
  Boolean(period.repayment) && paidOn(period) <= day;

const byWithdrawal = allBy(({ content }) => content.formData.withdrawalId);

const repaymentOf = (store: Store, withdrawalId: unknown, payDate: unknown): Stored | undefined =>
  byWithdrawal(store.all(releasedOf(REPAYMENT.collectionName)), withdrawalId).find(
    ({ content }) => content.formData.planPayDate === payDate,
  );

export const periodOf = (store: Store, { withdrawalId, planPayDate }: ContextFacts): Period | undefined =>
  periodsOf(store).find(({ withdrawal, cell }) => withdrawal.id === withdrawalId && cell.payDate === planPayDate);

/** What is paid back, or about to be, and the schedule doesn't ask for any more. */
export function unplannedRepayment(store: Store, withdrawalId: string): Repayment | undefined {
  const cells = planOf(store, withdrawalId)?.content.rentSchedule.rentCell ?? [];
  const agreed = takersFrom(store, OF_WITHDRAWAL, withdrawalId).map(({ states }) => states.at(-1) as Repayment);
  return agreed.find(
    ({ planPayDate, realPayPrincipal: principal, realPayInterest: interest }) =>
      !cells.some(
        (cell) =>
          cell.payDate === planPayDate &&
          sameAmount(principal ?? cell.principal, cell.principal) &&
          sameAmount(interest ?? cell.interest, cell.interest),
      ),
  );
}

/** The rows of a schedule say which of them were paid. */
export const withPaid = (store: Store, plan: Plan): Plan => {
  const { rentSchedule } = plan.content;
  const isPaid = isPaidBy(today());
  const rentCell = rentSchedule.rentCell.map((cell) =>
    isRent(cell) && isPaid({ cell, repayment: repaymentOf(store, plan.content.quotationId, cell.payDate) })
      ? { ...cell, payStatus: PAY_STATUS.paid }
      : cell,
  );
  return { ...plan, content: { ...plan.content, rentSchedule: { ...rentSchedule, rentCell } } };
};

/** A withdrawal says how far it was paid back: its schedule stays from the first repayment on that was agreed. */
export function settleRepayment(store: Store, { content }: Stored, by?: string): void {
  const id = String(content.formData.withdrawalId);
  if (!store.find(releasedOf(WITHDRAWALS), id)) return;
  const own = periodsOf(store).filter(({ withdrawal }) => withdrawal.id === id);
  const withdrawalStatus = own.every(isPaidBy(today())) ? WITHDRAWAL_STATUS.repaid : WITHDRAWAL_STATUS.repaying;
  changeInPlace(store, WITHDRAWALS, id, { withdrawalStatus }, by);
}

/** Those of which the last money has left since. Answers how many. */
export function closeRepaid(store: Store, day: string, by?: string): number {
  const periods = groupBy(periodsOf(store), ({ withdrawal }) => withdrawal.id);
  const repaid = Object.entries(periods).filter(
    ([, own]) =>
      own[0]?.withdrawal.content.formData.withdrawalStatus === WITHDRAWAL_STATUS.repaying && own.every(isPaidBy(day)),
  );
  for (const [id] of repaid) changeInPlace(store, WITHDRAWALS, id, { withdrawalStatus: WITHDRAWAL_STATUS.repaid }, by);
  return repaid.length;
}
