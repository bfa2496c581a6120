/** The terms of stored quotations, contracts and loans, and the schedules that belong to them. */
import { spaceOf } from '@backend/server/calls';
import type { Store, Stored } from '@backend/server/contract';
import { allBy, firstBy } from '@backend/store/finding';
import { need, publish, releasedOf, remove, restore, save } from '@backend/store/versions';
import { isEqual, pick } from 'lodash-es';
import type { RentCell, RentSchedule, ScheduleDocument, ScheduleReply } from '@/business/schedules/records';
import { hasRows, isOwed, isRent, PAY_STATUS, RENT_TYPE, ROW } from '@/business/schedules/records';
import { STARTED } from '@/business/schedules/rentStart';
import { ALGORITHM, FREQUENCY, type ScheduleTerms, TERMS } from '@/business/schedules/terms';
import { dayOf } from '@/core/dateUtil';
import { formatAmount, readAmount, sumOf } from '@/core/money';
import { isEmptyValue, listIn } from '@/core/values';
import { DIRECT_LEASE, termsOfLessee } from './lesseeTerms';
import { type Payout, scheduleOfPayouts } from './payouts';
import { atPayout, ScheduleProblem, scheduleFrom, scheduleOf, type Tax } from './schedule';

export const SCHEDULES = 'rent_collection';
const CONTRACTS = 'contract_main_info';
export const LOANS = 'contract_loan_info';
const RATES = 'vat_rate';

type Fields = Record<string, unknown>;

const isFilled = (value: unknown) => !isEmptyValue(value) && !(Array.isArray(value) && !value.length);

/** The terms of a document. A loan has those of its contract, and what is special about it. */
export function termsOf(store: Store, collection: string, document: Stored): ScheduleTerms {
  const own = document.content.formData;
  if (spaceOf(collection)) return termsOfLessee(store, document);
  if (collection !== LOANS) {
    return { ...own, ...repaidBy(own), principal: own.principal || own.applicationAmount } as ScheduleTerms;
  }
  const contract = need(contractOf(store, own.contractId)).content.formData;
  const special = Object.fromEntries(Object.entries(own).filter(([, value]) => isFilled(value)));
  const startDate = own.actualLoanDate || own.estimateLoanDate;
  const terms = {
    ...contract,
    chargeList: [],
    marginList: [],
    ...repaidBy(contract),
    ...special,
    ...{ principal: own.loanAmount, startDate },
  } as ScheduleTerms;
  // No rent starts before the money has left, which may be later than planned.
  const isLate = dayOf(terms.onHireStartDate) < dayOf(startDate);
  return terms.onHireStartDate && isLate ? { ...terms, onHireStartDate: dayOf(startDate) } : terms;
}

/** As it was approved: what somebody proposes to change on it counts for no loan yet. */
const contractOf = (store: Store, id: unknown): Stored | undefined =>
  store.find(releasedOf(CONTRACTS), String(id ?? '')) ?? store.find(CONTRACTS, String(id ?? ''));

/** A factoring contract says how principal and interest come back; how its rents are reckoned follows from that. */
function repaidBy({ businessType, financeRepayMethod, repaymentMethod }: Fields): ScheduleTerms {
  if (!isFactoring(businessType) || isEmptyValue(financeRepayMethod)) return {};
  if (String(financeRepayMethod) === BY_PLAN) {
    return { algTemplate: ALGORITHM.agreed, rentalFrequency: FREQUENCY.agreedDays };
  }
  const isAtOnce = String(repaymentMethod) === WITH_PRINCIPAL;
  return { algTemplate: ALGORITHM.principalAtEnd, ...(isAtOnce && { rentalFrequency: FREQUENCY.once }) };
}
const BY_PLAN = '02';
const WITH_PRINCIPAL = '1';

/** The tax in its amounts. Leasebacks and factoring are loans: what the customer pays back of them bears none. */
export function taxOf(store: Store, terms: Fields): Tax {
  const { leaseType } = dealOf(store, terms);
  const isDirect = String(leaseType ?? '') === '0' && !isOfFactoring(store, terms);
  const service = isDirect ? '有形动产租赁' : '金融服务';
  const inForce = vatRates(store).find(({ description }) => description === service);
  if (!inForce) throw new ScheduleProblem(`没有生效的增值税税率（${service}） / No VAT rate is in force (${service})`);
  return { rate: Number(inForce.rate), isOnPrincipal: isDirect };
}

/** A loan is what its contract is. */
function dealOf(store: Store, { leaseType, contractId, businessType }: Fields): Fields {
  const contract = contractOf(store, contractId)?.content.formData;
  return { leaseType: contract?.leaseType ?? leaseType, businessType: contract?.businessType ?? businessType };
}

export const isOfFactoring = (store: Store, terms: Fields): boolean => isFactoring(dealOf(store, terms).businessType);

/** Those in force, or those that were on a day. */
export const vatRates = (store: Pick<Store, 'all'>, day?: string): Fields[] =>
  store
    .all(RATES)
    .map(({ content }) => content.formData)
    .filter(({ state, startDate, endDate }) => {
      const isInForce = String(state) === '1';
      if (!day) return isInForce;
      return String(startDate || '') <= day && (endDate ? day <= String(endDate) : isInForce);
    });

export const isFactoring = (businessType: unknown): boolean =>
  [businessType].flat().some((kind) => kind !== 'lease' && !isEmptyValue(kind));

const byOwner = firstBy(({ content }) => content.quotationId);

export const scheduleDocumentOf = (store: Store, ownerId: unknown): ScheduleDocument | undefined =>
  byOwner(store.all(SCHEDULES), ownerId) as ScheduleDocument | undefined;

/** The schedule in force, whatever is tried out on it just now. One that never was stands as it is. */
export function scheduleInForce(store: Store, ownerId: unknown): ScheduleDocument | undefined {
  const schedule = scheduleDocumentOf(store, ownerId);
  const released = schedule && (store.find(releasedOf(SCHEDULES), schedule.id) as ScheduleDocument | undefined);
  return released ?? schedule;
}

/** With what is tried out. */
export const cellsOf = (store: Store, ownerId: unknown): readonly RentCell[] =>
  scheduleDocumentOf(store, ownerId)?.content.rentSchedule.rentCells ?? [];

export const cellsInForce = (store: Store, ownerId: unknown): readonly RentCell[] =>
  scheduleInForce(store, ownerId)?.content.rentSchedule.rentCells ?? [];

/**
 * What a new schedule goes on from. What was paid fell due by the schedule in force, whatever is tried out beside that; of a
 * part it isn't known here whether a smaller term would still hold it.
 */
export function cellsSoFar(store: Store, ownerId: unknown): readonly RentCell[] {
  const inForce = new Map(cellsInForce(store, ownerId).map((cell) => [cell.id, cell]));
  return cellsOf(store, ownerId).map((cell) => {
    const before = cell.id ? inForce.get(cell.id) : undefined;
    const isSmaller = readAmount(cell.currentRent) < readAmount(before?.currentRent);
    const isKept = cell.payStatus === PAY_STATUS.paid || (cell.payStatus === PAY_STATUS.partlyPaid && isSmaller);
    return (isKept && before) || cell;
  });
}

/** What is due by the schedule that a process works on: it can be imported, and then no field tells of it. */
export const dueBy = (store: Store, ownerId: unknown): unknown =>
  cellsOf(store, ownerId)
    .filter(isRent)
    .map((cell) => pick(cell, 'payDate', 'currentRent', 'principal'));

const byCustomer = allBy(({ content }) => content.formData.custId);

/** The loans of a customer on which something is still due. */
export const loansOwed = (store: Store, custId: unknown): Stored[] =>
  byCustomer(store.all(releasedOf(LOANS)), custId).filter(({ id }) =>
    cellsInForce(store, id).some((cell) => isRent(cell) && isOwed(cell)),
  );

/** Each row keeps its id, whatever is computed anew or moves: receivables, receipts and bills name it. */
export function identified(cells: readonly RentCell[], owner: string, before: readonly RentCell[] = []): RentCell[] {
  const taken = new Map(before.flatMap((cell, at) => (cell.id ? [[placeOf(cell, before.slice(0, at)), cell.id]] : [])));
  return cells.map((cell, at) => {
    const place = placeOf(cell, cells.slice(0, at));
    return cell.term === ROW.loanDay || cell.term === ROW.total
      ? cell
      : { ...cell, id: cell.id ?? taken.get(place) ?? owner + place };
  });
}

/** "term3", "pre1", "charge2": what a row is, and which of its kind. */
function placeOf(cell: RentCell, earlier: readonly RentCell[]): string {
  if (isRent(cell)) return `${cell.rentType === RENT_TYPE.preRent ? 'pre' : 'term'}${cell.term}`;
  const kind = cell.term === ROW.deposit ? 'deposit' : 'charge';
  return `${kind}${earlier.filter(({ term }) => term === cell.term).length + 1}`;
}

const startOf = ({ content }: Stored): string => JSON.stringify(pick(content.formData, STARTED));

const termsIn = ({ content }: Stored): string => JSON.stringify(pick(content.formData, TERMS));

/** Whether the terms are still those from which the schedule was made. */
export const isMadeOf = (store: Store, owner: Stored): boolean => {
  const { madeOf } = scheduleDocumentOf(store, owner.id)?.content ?? {};
  return !madeOf || madeOf === termsIn(owner);
};

/** Whether the schedule was made, or imported, for the rent start that the document names now. */
export const isMadeFor = (store: Store, owner: Stored): boolean =>
  scheduleDocumentOf(store, owner.id)?.content.madeFor === startOf(owner);

/** Stores the schedule of a document, in place of the one that it had. */
export function storeSchedule(store: Store, owner: Stored, schedule: RentSchedule, by?: string): ScheduleDocument {
  const before = scheduleDocumentOf(store, owner.id);
  const rentCells = identified(schedule.rentCells, owner.id, before?.content.rentSchedule.rentCells);
  const content = {
    ...before?.content,
    formData: { custId: owner.content.formData.custId },
    quotationId: owner.id,
    quotationCommitId: owner.commitId,
    madeFor: startOf(owner),
    madeOf: termsIn(owner),
    rentSchedule: { ...schedule, rentCells },
  };
  return save(store, SCHEDULES, { id: before?.id, content }, by) as ScheduleDocument;
}

/** Makes and stores the schedule of a document. The answer has rows, or says why there are none. */
export function generate(store: Store, collection: string, owner: Stored, by?: string): ScheduleReply {
  return orMessage(() => {
    const schedule = planned(store, collection, owner, cellsSoFar(store, owner.id));
    return storeSchedule(store, owner, schedule, by).content.rentSchedule;
  });
}

/** Rents that were imported stay as the loan is paid out. */
export function keepImported(
  store: Store,
  collection: string,
  owner: Stored,
  { rentCells }: RentSchedule,
  by?: string,
) {
  const terms = termsOf(store, collection, owner);
  const schedule = scheduleFrom(atPayout(rentCells, terms), taxIn(store, collection, owner), terms);
  return storeSchedule(store, owner, schedule, by).content.rentSchedule;
}

function planned(store: Store, collection: string, owner: Stored, before?: readonly RentCell[]): RentSchedule {
  const terms = termsOf(store, collection, owner);
  const tax = taxIn(store, collection, owner);
  const payouts = collection === CONTRACTS ? payoutsOf(owner) : [];
  return payouts.length > 1 ? scheduleOfPayouts(terms, payouts, tax) : scheduleOf(terms, tax, { before });
}

/** The whole schedule of a loan that has these rows. */
export const loanScheduleOf = (store: Store, loan: Stored, cells: readonly RentCell[]): RentSchedule =>
  scheduleFrom(cells, taxOf(store, loan.content.formData), termsOf(store, LOANS, loan));

export const taxIn = (store: Store, collection: string, owner: Stored): Tax =>
  taxOf(store, spaceOf(collection) ? DIRECT_LEASE : owner.content.formData);

/** What a factoring contract pays out bit by bit. */
const payoutsOf = ({ content: { formData } }: Stored): readonly Payout[] =>
  isFactoring(formData.businessType) ? listIn<Payout>(formData.grantPlan) : [];

/** Why the terms of a document give no schedule. One that was imported has its days already. */
export function faultOfTerms(store: Store, collection: string, owner: Stored): string | undefined {
  const { algTemplate, startDate, principal } = termsOf(store, collection, owner);
  if (String(algTemplate) === ALGORITHM.imported) {
    const rents = cellsOf(store, owner.id).filter(isRent);
    const first = rents[0]?.payDate;
    if (!first) return '尚未导入 / none was imported';
    if (first < dayOf(startDate)) return `导入的首期于${first}到期 / the imported one begins on ${first}`;
    const [repaid, lent] = [sumOf(rents, 'principal'), principal].map(formatAmount);
    return repaid === lent
      ? undefined
      : `导入的本金合计${repaid}，放款金额为${lent} / the imported one repays ${repaid} of ${lent}`;
  }
  return orMessage<ScheduleReply>(() => planned(store, collection, owner)).message;
}

/**
 * Whether the schedule in force is the one that the document's terms give, as far as it isn't paid: none that was imported, or
 * changed by a process.
 */
export function isAsPlanned(store: Store, collection: string, owner: Stored): boolean {
  const before = cellsInForce(store, owner.id);
  const made = orMessage(() => planned(store, collection, owner, before));
  return hasRows(made) && isDueAlike(made.rentCells, before);
}

/** Whether two schedules ask for the same on the same days. */
export function isDueAlike(one: readonly RentCell[], other: readonly RentCell[]): boolean {
  const due = (cells: readonly RentCell[]) =>
    cells.filter(isRent).map(({ payDate, currentRent, principal }) => [payDate, currentRent, principal]);
  return isEqual(due(one), due(other));
}

export function orMessage<T extends ScheduleReply>(make: () => T): T | ScheduleReply {
  try {
    return make();
  } catch (problem) {
    if (problem instanceof ScheduleProblem) return { message: problem.message };
    throw problem;
  }
}

/** What was released has its schedule released, as that of its version. */
export function releaseSchedule(store: Store, owner: Stored, by?: string): void {
  const schedule = scheduleDocumentOf(store, owner.id);
  if (!schedule) return;
  if (schedule.status === 'RELEASE' && schedule.content.quotationCommitId === owner.commitId) return;
  const content = { ...schedule.content, quotationCommitId: owner.commitId };
  publish(store, SCHEDULES, save(store, SCHEDULES, { id: schedule.id, content }, by), by);
}

/** Gives a document back the schedule that was released last; one that never was goes. */
export function restoreSchedule(store: Store, ownerId: string): void {
  const schedule = scheduleDocumentOf(store, ownerId);
  if (!schedule || schedule.status === 'RELEASE') return;
  const released = store.find(releasedOf(SCHEDULES), schedule.id);
  if (released) restore(store, SCHEDULES, released);
  else remove(store, SCHEDULES, [schedule.id]);
}
