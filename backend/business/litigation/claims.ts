/** What the firm can sue a customer for, and who answers for it. */
import { contractsOf, dayOf, lastPaymentOn } from '@backend/business/collection/overdueCustomers';
import { lateRents, loansOf, openRentsOf } from '@backend/business/receipts/contractDebts';
import { receivableOf } from '@backend/business/receipts/receivables';
import type { Call, Store, Stored } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import { releasedOf } from '@backend/store/versions';
import { uniqBy } from 'lodash-es';
import { YES } from '@/business/litigation/records';
import { addAmounts, subtractAmounts, sumOf } from '@/core/money';

const CONTRACTS = 'contract_main_info_res';
/**
 * Picks the records of a list that share a limit; `guaranteesOf` uses it for accessory contracts
 * agreed for the limit rather than for one contract.
 */
const byLimit = allBy(({ content }) => content.formData.limitId);

/** By which people and cases name an agreement; a lease has a contract number only. */
export const codeOf = ({ content: { formData } }: Stored): string =>
  String(formData.singleFactorProtocolCode || formData.ContractCode || '');

/** Contracts with late rents, with what is owed on each. */
export function claimsOn(store: Store, custId: string, date: string) {
  // Contracts without late rents drop out, so an empty result means that there is nothing to sue
  // for. `beginLawsuit` relies on that.
  return contractsOf(store, custId).flatMap((contract) => {
    // Leaving early when nothing is late also keeps `Math.max` below from running on an empty
    // list, which would give -Infinity.
    const late = lateRents(store, contract.id, date);
    if (!late.length) return [];
    // Open rents of all loans on the contract, from which the late rent is then taken to get
    // `undue`. With 1,000 open, 300 of it late, and 20 of late charges, `undue` is 700 and
    // `claimed` is 320; the charges never reduce `undue`.
    const open = sumOf(
      loansOf(store, contract.id).flatMap(({ id }) => openRentsOf(receivableOf(store, id))),
      'openAmount',
    );
    const [overdueRent, overdueInterest] = [sumOf(late, 'overduePayment'), sumOf(late, 'upaidOverdueInterest')];
    return {
      _id: contract.id,
      ContractCodeSchedule: codeOf(contract),
      singleFactorProtocolCode: codeOf(contract),
      isSued: YES,
      ...{ overdueRent, overdueInterest, claimed: addAmounts(overdueRent, overdueInterest) },
      undue: subtractAmounts(open, overdueRent),
      overdueDays: Math.max(...late.map(({ overdueDays }) => overdueDays)),
    };
  });
}

/** Who has sold these claims, and who guarantees them. */
function othersIn(store: Store, codes: readonly string[]) {
  // Sellers stand on the contract itself, guarantors in the `traderList` of its guarantees. Both
  // are turned into pairs of id and name so that `joined` can treat them alike; a guarantee
  // without a list adds nobody.
  const contracts = contractsIn(store, codes);
  const sellers = contracts.map(({ content: { formData } }) => [formData.sellerId, formData.sellerName] as const);
  const guarantors = contracts
    .flatMap((contract) => guaranteesOf(store, contract))
    .flatMap(({ content }) => (content.formData.traderList ?? []) as { trader?: string; traderDisplay?: string }[])
    .map(({ trader, traderDisplay }) => [trader, traderDisplay] as const);
  const [sellerId, sellerName] = joined(sellers);
  const [guarantorId, guarantorName] = joined(guarantors);
  return { sellerId, sellerName, guarantorId, guarantorName };
}

/**
 * A guarantee is found either through the limit it shares with the contract or because it names
 * the contract as its main one. Only released records are looked at.
 */
function guaranteesOf(store: Store, { id, content: { formData } }: Stored): Stored[] {
  const all = store.all(releasedOf('contract_accessory_info'));
  const found = [
    ...byLimit(all, formData.limitId),
    ...all.filter((one) => one.content.formData.mainContractUniqueId === id),
  ];
  // A record found in both ways would otherwise count twice. The comparison is with text, and a
  // record without any `state` passes the second test.
  return uniqBy(found, 'id').filter(
    ({ content: { formData } }) => formData.contractType === '1' && formData.state !== '0',
  );
}

/**
 * Pairs without an id are left out, and of several with the same id the first one stays. From (a,
 * X), (b, Y), (a, Z) come "a,b" and "X,Y".
 */
function joined(parties: readonly (readonly [id: unknown, name: unknown])[]): [ids: string, names: string] {
  const known = uniqBy(
    parties.filter(([id]) => id),
    ([id]) => id,
  );
  // Both texts are built from the same list, so the first id belongs to the first name and so on.
  return [known.map(([id]) => id).join(','), known.map(([, name]) => name).join(',')];
}

/**
 * The contracts come in the order of the store, not in that of `codes`, and a code that matches
 * nothing is passed over silently.
 */
const contractsIn = (store: Store, codes: readonly string[]): Stored[] =>
  store.all(CONTRACTS).filter((contract) => codes.includes(codeOf(contract)));

/** What is owed on each loan of these agreements. */
export function receivablesIn(store: Store, codes: readonly string[], date: string) {
  // Gives one row for each loan, also for loans that aren't late, whereas `claimsOn` gives one row
  // for each late contract.
  return contractsIn(store, codes).flatMap((contract) =>
    loansOf(store, contract.id).map((loan) => {
      // The loan id as last argument narrows the late rents to this loan. If there are none,
      // `repaymentPeriod` is undefined and `maxArrear` is 0, thanks to the 0 given to `Math.max`.
      const late = lateRents(store, contract.id, date, loan.id);
      const receivable = receivableOf(store, loan.id);
      const open = openRentsOf(receivable);
      // Subtracted from the open rents below, so that what is late isn't counted as not yet due as
      // well.
      const OverduePayment = sumOf(late, 'overduePayment');
      return {
        contractCodeSchedule: codeOf(contract),
        activationNo: loan.content.formData.loanNum,
        repaymentPeriod: late[0]?.term,
        lastPaymentDate: lastPaymentOn(receivable ? [receivable] : []),
        maxArrear: Math.max(0, ...late.map(({ overdueDays }) => overdueDays)),
        undueAccountPayable: subtractAmounts(sumOf(open, 'openAmount'), OverduePayment),
        OverduePayment,
      };
    }),
  );
}

/** The customer stands in the query's place for it. */
export const claimsAgainst = ({ custId }: Record<string, unknown>, call: Pick<Call, 'store' | 'now'>) =>
  claimsOn(call.store, String(custId), dayOf(call.now())).map((claim) => ({
    ...claim,
    ...othersIn(call.store, [claim.singleFactorProtocolCode]),
  }));

/** Companies or persons as parties of a case, with whom one talks to there. */
export function partiesNamed(store: Store, collection: string, ids: readonly unknown[]) {
  // Ids that aren't found are skipped, so the result can be shorter than `ids`. The first contact
  // of the party is taken; without one, its own name and phone number stand in and
  // `contactUniqueId` is undefined.
  return ids.flatMap((id) => {
    const found = store.find(collection, String(id));
    if (!found) return [];
    const { custId, custName, cellNum } = found.content.formData as Record<string, unknown>;
    const contact = store.all('customer_contact_info').find(({ content }) => content.formData.customerId === found.id);
    return {
      ...{ id: found.id, uniqueId: found.id, customerBP: custId, customerName: custName },
      linkman: contact?.content.formData.contact ?? custName,
      contactDetails: contact?.content.formData.cellNum ?? cellNum,
      contactUniqueId: contact?.id,
    };
  });
}
