/** Customers are let off late charges on a contract. */
import { lateRents, loansOf, openCharges } from '@backend/business/receipts/contractDebts';
import { book } from '@backend/business/receipts/receivables';
import { LOANS } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { type Title, text } from '@backend/server/texts';
import { releasedOf } from '@backend/store/versions';
import type { Demanded, ProcessEnd, ProcessStart } from '@backend/workflow/definition';
import { EngineFailure, Unfit } from '@backend/workflow/failure';
import { runningRecords } from '@backend/workflow/records';
import { groupBy } from 'lodash-es';
import { type Charge, faultOfRelief, RELIEFS, type Relief } from '@/business/collection/relief/records';
import { AMOUNT_TYPE, type Collected } from '@/business/receipts/receivables';
import { addAmounts, compareAmounts, formatAmount, readAmount, roundTo, subtractAmounts, sumOf } from '@/core/money';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { dayOf } from './overdueCustomers';

const CONTRACTS = 'contract_main_info';
const NOTHING_LATE = text(['该合同没有未收的违约金', 'No late charges are open on this contract']);
const UNDER_WAY = text([
  '该合同的违约金减免处于流程中，发起失败！',
  'Late charges of this contract are being waived already!',
]);

const NOT_LATE = text(['该借据没有未收的违约金', 'No late charges are open on this loan']);
const LOAN_UNDER_WAY = text([
  '该借据的违约金减免处于流程中，发起失败！',
  'Late charges of this loan are being waived already!',
]);

/** With the number that people read. */
const customerIn = (store: Store, custId: unknown) => ({
  custId,
  custCode: store.find('customer_basic_info_res', String(custId))?.content.formData.custId,
});

/** Each charge is waived in one process at a time, be it by contract or by loan. */
export function beginRelief({ definitionId, processId, store, context, now }: ProcessStart): ContextFacts {
  // A missing contract and one without open charges are refused with the same text.
  const contract = store.find(releasedOf(CONTRACTS), String(context.contractId ?? ''));
  if (!contract || !openCharges(store, contract.id, dayOf(now))) {
    throw new EngineFailure(NOTHING_LATE);
  }
  const isOfContract = (loanId: unknown) =>
    store.find(LOANS, String(loanId ?? ''))?.content.formData.contractId === contract.id;
  // Two kinds of process would waive the same charges: another one on this contract, and one on a
  // single loan that belongs to it. Waivers on loans of other contracts don't stand in the way.
  const isSame = ({ content: { flowDefId, formData } }: Stored) =>
    flowDefId === definitionId
      ? formData.contractId === contract.id
      : flowDefId === 'LPCWaive:LPCWaive' && isOfContract(formData.loanId);
  if (runningRecords(store).some(isSame)) throw new EngineFailure(UNDER_WAY);
  const { custId, custName, ContractCode: contractCode } = contract.content.formData;
  return { procInstId: processId, contractId: contract.id, contractCode, ...customerIn(store, custId), custName };
}

/** The same for a single loan. */
export function beginLoanRelief({ definitionId, processId, store, context, now }: ProcessStart): ContextFacts {
  const loan = store.find(releasedOf(LOANS), String(context.loanId ?? ''));
  const { contractId, contractCode, loanNum, custId, custName } = loan?.content.formData ?? {};
  if (!loan || !openCharges(store, String(contractId), dayOf(now), loan.id)) {
    throw new EngineFailure(NOT_LATE);
  }
  // Only a waiver on this very loan or on its whole contract blocks it. Two loans of one contract
  // can have their waivers side by side, as they share no charges.
  const isSame = ({ content: { flowDefId, formData } }: Stored) =>
    flowDefId === definitionId
      ? formData.loanId === loan.id
      : flowDefId === 'liquDamaRelief:liquDamaRelief' && formData.contractId === contractId;
  if (runningRecords(store).some(isSame)) throw new EngineFailure(LOAN_UNDER_WAY);
  const numbers = { contractCode, loanNum };
  return { procInstId: processId, loanId: loan.id, contractId, ...numbers, ...customerIn(store, custId), custName };
}

/** What each late rent has cost and wasn't paid yet, the oldest first; of one loan, where that is named. */
export function chargesOn(store: Store, contractId: string, date: string, loanId?: string): Charge[] {
  // A rent can stand in several lines, one for a part that was paid and one for what is left.
  // Lines with 3 and 2 of open charges become one charge of 5. The order is that of lateRents as
  // long as ids aren't bare integers, which an object would list first.
  const lines = Object.values(groupBy(lateRents(store, contractId, date, loanId), 'id'));
  return lines.flatMap((ofRent) => {
    // groupBy makes no empty groups, so a first line is there, which the cast tells the compiler.
    const [{ id, term, planCollectDate }] = ofRent as [(typeof ofRent)[number]];
    const planReceInst = sumOf(ofRent, 'upaidOverdueInterest');
    // A part may have been paid on its day.
    const overdueDays = Math.max(...ofRent.map((line) => line.overdueDays));
    // Rents that are late but have no open charges fall out here, so an empty result means that
    // nothing can be waived.
    return planReceInst ? { id, term, planCollectDate, overdueDays, planReceInst } : [];
  });
}

/** Charges are waived on a contract, or on one of its loans. */
export const contractOf = (store: Store, { contractId, loanId }: Relief): string =>
  String(contractId || store.find(LOANS, loanId ?? '')?.content.formData.contractId || '');

/** What is waived of each late rent, in whole cents that come to the rounded sum. */
function sharesOf({ waiveDetailList }: Relief): Map<string, number> {
  const shares = new Map<string, number>();
  const rows = listIn<Charge>(waiveDetailList);
  rows.forEach(({ id }, at) => {
    // Rounds the running total and not the single row, so that the cents come to the rounded sum.
    // Three rows of 1/3 reach 0.33, 0.67 and 1, which makes shares of 0.33, 0.34 and 0.33.
    const upTo = (end: number) => roundTo(sumOf(rows.slice(0, end), 'applyWaiveAmountItem'));
    // Rows of the same rent add up to one share.
    shares.set(id, addAmounts(shares.get(id), subtractAmounts(upTo(at + 1), upTo(at))));
  });
  return shares;
}

/** No more is waived than is owed, and nobody decides on a sum that isn't. */
export function objectionToRelief({ content }: Pick<Stored, 'content'>, store: Store): string | undefined {
  const relief: Relief = content.formData;
  const contractId = contractOf(store, relief);
  // Without a contract, named or found through the loan, there are no charges to compare with, and
  // no objection is raised.
  if (!contractId) return undefined;
  const { applyWaiveAmount, loanId } = relief;
  const charges = new Map(chargesOn(store, contractId, dayOf(), loanId).map((charge) => [charge.id, charge]));
  const open = sumOf([...charges.values()], 'planReceInst');
  const amount = formatAmount(open);
  // The request carries the sum that was open when it was written. If that was 120 and 100 is open
  // now, the decision would rest on an outdated figure. A request without the sum counts as 0 and
  // passes.
  if (relief.contractId && compareAmounts(relief.overdueAmount ?? 0, open) > 0) {
    return `未收违约金现为${amount} / Late charges of ${amount} are open now`;
  }
  const applied = readAmount(applyWaiveAmount || 0);
  // Nothing and the full open sum are both within the limits.
  if (compareAmounts(applied, 0) < 0 || compareAmounts(applied, open) > 0) {
    return `最多可减免${amount} / Up to ${amount} can be waived`;
  }
  // The total can fit while a single rent gets too much: with charges of 10 and 20, shares of 15
  // and 5 stay below 30, yet the first is refused.
  for (const [id, share] of sharesOf(relief)) {
    // A rent that has no open charge any more is measured against 0, so any share above that is
    // refused.
    const { term = '', planReceInst = 0 } = charges.get(id) ?? {};
    if (share >= 0 && share <= planReceInst) continue;
    const most = formatAmount(planReceInst);
    return `第${term}期最多可减免${most} / Up to ${most} can be waived on term ${term}`;
  }
  // Comes last, once the limits hold: it finds faults within the request itself, such as shares
  // that don't add up to the sum applied for.
  return faultOfRelief(relief)?.join(' / ');
}

const requestIn = (store: Store, { waiveUniqueId }: ContextFacts) =>
  store.find(RELIEFS.collectionName, String(waiveUniqueId ?? ''));

/** What a process waives. */
const reliefOf = ({ content: { formData } }: Stored, { contractId, loanId }: Relief): Relief => {
  // Contract and loan come from the process and replace what the saved form says, even where the
  // process has none.
  return { ...formData, contractId, loanId };
};

/** Some of the charges may have been paid since the request, or waived with their rents. */
export function demandRelief({ store, context }: Pick<Demanded, 'store' | 'context'>): void {
  const document = requestIn(store, context);
  // As long as no request is saved there is nothing to object to.
  if (!document) return;
  const relief = reliefOf(document, context as Relief);
  const objection = objectionToRelief({ content: { formData: { ...relief } } }, store);
  if (!objection) return;
  // Cancelling is suggested only when no charge is open any more. While some are, the objection
  // stands alone, as a smaller sum may still do.
  const isPaid = !chargesOn(store, contractOf(store, relief), dayOf(), relief.loanId).length;
  throw new Unfit(objection, isPaid ? GIVE_UP : undefined);
}
const GIVE_UP: Title = ['取消该流程', 'cancel it'];

/** A good end takes the charges off what is owed: as the application shares them out, else the oldest first. */
export function settleRelief({ outcome, context, store, record, now }: ProcessEnd): void {
  // Any other outcome, or a process without a request, leaves the receivables as they are.
  const document = outcome === 'approved' && requestIn(store, context);
  if (!document) return;
  const relief = reliefOf(document, context as Relief);
  const { loanId } = relief;
  const date = dayOf(now);
  const contract = contractOf(store, relief);
  const shares = sharesOf(relief);
  // What is still to be taken off, carried from one loan to the next.
  let rest = roundTo(relief.applyWaiveAmount || 0);
  for (const loan of loansOf(store, contract).filter(({ id }) => !loanId || id === loanId)) {
    const waived: Record<string, Collected> = {};
    // Asked for one loan at a time, since book writes to a single loan.
    for (const { id, planReceInst } of chargesOn(store, contract, date, loan.id)) {
      // The smallest of what is left, what is open and the rent's share. With shares, a rent that
      // isn't among them gets 0. Without them, 25 on charges of 10 and 20 takes 10 and then 15.
      const thisCollectAmount = Math.min(rest, planReceInst, shares.size ? (shares.get(id) ?? 0) : rest);
      if (!thisCollectAmount) continue;
      rest = subtractAmounts(rest, thisCollectAmount);
      // Request and rent together make the id, so each rent has its own item within a request.
      const item = { itemId: `${document.id}${id}`, flowid: document.id, reverseState: '0' };
      waived[id] = { ...item, amountType: AMOUNT_TYPE.lateCharge, thisCollectDate: date, thisCollectAmount };
    }
    // A loan on which nothing was waived gets no booking.
    if (Object.keys(waived).length) book(store, loan.id, waived, record.createdUserId);
  }
}
