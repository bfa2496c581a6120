/**
 * What there is to bill: a row for each amount due, two where a loan's principal and interest are billed apart, and one for
 * each late charge that was paid.
 */
import { chargeOf, loanOf } from '@backend/business/receipts/dues';
import { waivedChargesIn } from '@backend/business/receipts/items';
import { DIRECT_LEASE } from '@backend/business/schedules/lesseeTerms';
import { scheduleInForce, taxOf } from '@backend/business/schedules/storedSchedules';
import type { Store, Stored } from '@backend/server/contract';
import { COMPANIES, PERSONS } from '@backend/server/customerRights';
import { oncePerDocument } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import { uniq } from 'lodash-es';
import { BILL_KIND, BILLED, type Billed, type Due, INVOICE_FORM } from '@/business/invoices/records';
import { AMOUNT_TYPE, type Debt, isMoney, type Receivable } from '@/business/receipts/receivables';
import { ROW, type ScheduleDocument, withCompensation } from '@/business/schedules/records';
import { addAmounts, multiply, roundTo, subtractAmounts } from '@/core/money';

/** A customer's record in force. */
const recordOf = (store: Store, customerId: string): Stored | undefined =>
  [COMPANIES, PERSONS].map((name) => store.find(releasedOf(name), customerId)).find(Boolean);

/** Who gets a bill, as the customer's record in force says it. */
export const receiverOf = (store: Store, customerId: string) => receiverIn(recordOf(store, customerId), customerId);

/**
 * Takes the record instead of the store, so that makeDues can use it without a lookup. A missing
 * record gives empty texts, and applying for a bill is refused as long as the name or the tax
 * number is empty. An empty billType also falls back to the electronic form.
 */
function receiverIn(record: Stored | undefined, customerId: string) {
  const { custName, custId, taxIdentNum, billType } = record?.content.formData ?? {};
  return {
    customerId,
    custName: String(custName ?? ''),
    custCode: String(custId ?? ''),
    taxIdentNum: String(taxIdentNum ?? ''),
    vatType: String(billType || INVOICE_FORM.electronic),
  };
}

/** Bills have their tax within. */
export const taxIn = (amount: unknown, rate: unknown): number =>
  subtractAmounts(amount, roundTo(multiply(amount, 100) / addAmounts(100, rate)));

/** Deposits and repaid loans are no sales: they get a receipt. */
const BY_RECEIPT: readonly Billed[] = [BILLED.principal, BILLED.deposit];

/**
 * The outer array is new, but the dues in it may be shared with other callers: copy one before
 * changing it.
 */
export const billableOn = (store: Store): Due[] => billableByLoan(store).flat();

/** A loan has the same list until something changes in it. */
export const billableByLoan = (store: Store): (readonly Due[])[] =>
  receivablesIn(store).map((one) => billableOf(store, one));

/** What one customer is billed for. Workbooks ask for each of their rows. */
export const billableTo = (store: Store, customerId: string): Due[] =>
  receivablesIn(store)
    .filter((one) => payersOf(one).includes(customerId))
    .flatMap((one) => billableOf(store, one))
    .filter((due) => due.customerId === customerId);

const receivablesIn = (store: Store) => store.all('account_receivable') as readonly unknown[] as readonly Receivable[];

/**
 * Looks up all that the rows depend on and hands it to duesOf, which keeps its result for the same
 * arguments. A lookup inside makeDues would go unnoticed when its document changes, and old rows
 * would be given out.
 */
export function billableOf(store: Store, receivable: Receivable): readonly Due[] {
  const { awaitsPayout, formData, loanId } = receivable.content;
  // Nothing is billed before the loan is paid out.
  if (awaitsPayout) return [];
  const { contractId } = formData;
  const contract = store.find(releasedOf('contract_main_info'), String(contractId ?? ''));
  // Manufacturers' lessees have none.
  const { rate, isOnPrincipal } = taxOf(store, contract?.content.formData ?? DIRECT_LEASE);
  const waived = waivedChargesIn(store, receivable);
  // In the order of payersOf, since makeDues matches records and payers by position.
  const records = payersOf(receivable).map((id) => recordOf(store, id));
  const schedule = scheduleInForce(store, loanId);
  return duesOf(receivable, contract, loanOf(store, loanId), schedule, rate, isOnPrincipal, waived, ...records);
}

/**
 * Debts without a payer are the customer's own. With customer A and the payers none, B and none,
 * this gives A and B, in the order in which they first occur.
 */
const payersOf = oncePerDocument(({ content: { formData, debt } }: Receivable) =>
  uniq(debt.map(({ payer }) => payer || String(formData.custId))),
);

const duesOf = oncePerDocument(makeDues);

/**
 * Waived charges come as one text with commas: equal texts compare as equal, which two sets with
 * the same content would not.
 */
function makeDues(
  receivable: Receivable,
  contractInForce: Stored | undefined,
  loan: Stored | undefined,
  schedule: ScheduleDocument | undefined,
  rate: number,
  isOnPrincipal: boolean,
  waivedCharges: string,
  ...records: readonly (Stored | undefined)[]
): Due[] {
  const { content } = receivable;
  const { contractId, contractCode } = content.formData;
  const custId = String(content.formData.custId);
  const contract = contractInForce?.content.formData ?? {};
  const cells = new Map(schedule?.content.rentSchedule.rentCells.map((cell) => [cell.id, cell]));
  const waived = new Set(waivedCharges.split(','));

  // The contract's protocol code goes first, then its own code, then the code on the receivable.
  // Only null and undefined are passed over; an empty text counts as a code.
  const common = {
    custId,
    contractId: String(contractId ?? ''),
    projectId: content.projectId,
    activationNo: String(loan?.content.formData.activationNo ?? ''),
    singleFactorProtocolCode: String(contract.singleFactorProtocolCode ?? contract.ContractCode ?? contractCode ?? ''),
  };
  // Copying is quick where all that the rows share comes first, and in one piece.
  const shared = new Map(
    payersOf(receivable).map((id, at) => [id, { ...common, ...receiverIn(records[at], id) }] as const),
  );
  // What is in more comes last and replaces the values set here. Receipts carry a tax rate of 0
  // whatever the contract says, and term is left out unless it is positive.
  const row = (debt: Debt, paymentType: Billed, planCollectAmount: number, VAT: number, more?: Partial<Due>): Due => ({
    // First, see `oncePerDocument`.
    debtId: debt.id,
    ...(shared.get(debt.payer || custId) ?? { ...common, ...receiverIn(undefined, custId) }),
    paymentType,
    planCollectAmount,
    VAT,
    planCollectDate: debt.planCollectDate,
    makeInvoiceType: BY_RECEIPT.includes(paymentType) ? BILL_KIND.receipt : BILL_KIND.invoice,
    taxRate: BY_RECEIPT.includes(paymentType) ? 0 : rate,
    ...(debt.term > 0 && { term: debt.term }),
    ...more,
  });

  // The order of the cases matters: deposits and charges are told by their term and return first,
  // then rents with a waived amount, and what is left is an ordinary rent.
  const rowsOf = (debt: Debt): Due[] => {
    const { planCollectAmount, collectedAmount, principal = 0, interest = 0 } = debt;
    // Reversed items and those that are not money do not count as received. The date is that of
    // the last item in the list, which is not compared with the others.
    const received = debt.collectItemInfo.filter((item) => isMoney(item) && item.reverseState !== '1');
    const collectedDate = received.at(-1)?.thisCollectDate;
    const paid = { collectedAmount, ...(collectedDate && { collectedDate }) };
    if (debt.term === ROW.deposit) return [row(debt, BILLED.deposit, planCollectAmount, 0, paid)];
    if (debt.term === ROW.charge) {
      const charge = chargeOf(debt, contract.businessType);
      // The tax is taken out of the amount: 106 at a rate of 6 is 100 and a tax of 6.
      return [row(debt, charge, planCollectAmount, taxIn(planCollectAmount, rate), paid)];
    }
    // Money pays the interest first.
    const forInterest = Math.min(collectedAmount, interest);
    // Of a rent with 800 principal and 200 interest, 500 paid makes 200 for interest and 300 for
    // principal; 150 paid makes 150 and 0.
    const forPrincipal = subtractAmounts(collectedAmount, forInterest);
    // Of a rent from which the customer was let off, only what was paid is billed.
    if (debt.waivedAmount) {
      const parts = { ...paid, principal: forPrincipal, interest: forInterest };
      // The tax is worked out from what was paid, since the schedule's tax is for the full rent.
      const whole = row(debt, BILLED.rent, collectedAmount, taxIn(collectedAmount, rate), parts);
      const apart = [
        row(debt, BILLED.principal, forPrincipal, 0, { ...parts, collectedAmount: forPrincipal }),
        row(debt, BILLED.rent, forInterest, taxIn(forInterest, rate), { ...parts, collectedAmount: forInterest }),
      ];
      // With those 500 paid this gives one row of 500, or a receipt of 300 and an invoice of 200.
      // If nothing was paid there is no row at all.
      return (isOnPrincipal ? [whole] : apart).filter((one) => one.planCollectAmount > 0);
    }
    // Without a schedule, or without a cell that has the debt's id, the tax is 0.
    const { principalVAT = 0, interestVAT = 0 } = cells.get(debt.id) ?? {};
    if (isOnPrincipal) {
      const parts = { ...paid, principal, interest };
      return [row(debt, BILLED.rent, planCollectAmount, addAmounts(principalVAT, interestVAT), parts)];
    }
    // Both rows have the same debtId and differ in paymentType, so a due is found only by the two
    // together. A part of 0 gets no row, such as the principal of a term in which only interest is
    // paid.
    return [
      row(debt, BILLED.principal, principal, 0, { ...paid, principal, collectedAmount: forPrincipal }),
      row(debt, BILLED.rent, interest, interestVAT, { ...paid, interest, collectedAmount: forInterest }),
    ].filter((one) => one.planCollectAmount > 0);
  };

  // A late charge is billed for what was paid, so its planned and collected amounts are equal. Its
  // debtId is the id of the payment item, not of the debt, which keeps several charges on one debt
  // apart; these values must follow the spread of row to replace its own.
  const lateCharges = (debt: Debt): Due[] =>
    debt.collectItemInfo
      .filter(({ amountType, reverseState }) => amountType === AMOUNT_TYPE.lateCharge && reverseState !== '1')
      .filter(({ itemId }) => !waived.has(itemId))
      .map(({ itemId, thisCollectAmount, thisCollectDate = '' }) => ({
        ...row(debt, BILLED.lateCharge, thisCollectAmount, taxIn(thisCollectAmount, rate)),
        ...{ debtId: itemId, collectedAmount: thisCollectAmount },
        ...{ planCollectDate: thisCollectDate, collectedDate: thisCollectDate },
      }));

  // The late charges of a debt come right after its own rows.
  return withCompensation(content.debt).flatMap((debt) => [...rowsOf(debt), ...lateCharges(debt)]);
}
