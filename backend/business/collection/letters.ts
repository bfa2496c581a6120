/** Letters to customers who are late, and to whoever secures what they owe. */
import type { CollectionRule } from '@backend/server/collectionRules';
import type { Store, StoredIn } from '@backend/server/contract';
import type { Title } from '@backend/server/texts';
import { releasedOf, withFields } from '@backend/store/versions';
import type { ProcessEnd, ProcessStart, UnitOfStation } from '@backend/workflow/definition';
import { runningRecords } from '@backend/workflow/records';
import { areFilledIn, type Several, severalOf } from '@backend/workflow/several';
import { isEqual, pick } from 'lodash-es';
import {
  LETTER_FILES,
  type LetterApplication,
  type Recipient,
  unaddressedIn,
} from '@/business/collection/letters/records';
import { addAmounts } from '@/core/money';
import { listIn } from '@/core/values';
import type { ContextFacts } from '@/workflow/context';
import { beginFor, lateAmong, lessLate } from './customerProcesses';
import { dayOf, type OverdueCustomer, overdueOf } from './overdueCustomers';
import { noteStep } from './steps';

/**
 * The form of a letter is filled in on the page `collection/Letters`. `remark` is listed as
 * immaterial, apart from the fields that matter.
 */
export const LETTERS: Several<'vorb_csgl_hjsq'> = {
  collection: 'vorb_csgl_hjsq',
  pages: { 'collection/Letters': 'vorbCsglHjsqApply' },
  immaterial: ['remark'],
};

const DEBTOR = '1';
const SECURES = '2';

/** The customer, and who has signed for the contracts on which rents are late. */
function recipientsOf(store: Store, { customer, terms }: OverdueCustomer): Recipient[] {
  // A contract with several late rents counts once.
  const contracts = new Set(terms.map(({ contractId }) => contractId));
  // Contracts without a limit put undefined into this set, which is why `limitId` is tested before
  // it is looked up below.
  const limits = new Set(
    [...contracts].map((id) => store.find(releasedOf('contract_main_info'), id)?.content.formData.limitId),
  );
  // Security can be given for a contract itself or for the credit limit under which it was signed.
  // `traderList` may be missing, a single entry or a list; all three end up as a flat list.
  const securing = store
    .all('contract_accessory_info_res')
    .filter(({ content: { formData } }) => {
      const { mainContractUniqueId, limitId } = formData;
      // Without the first test on `limitId`, security that names no limit would match each
      // contract that has none.
      return contracts.has(String(mainContractUniqueId)) || (limitId && limits.has(limitId));
    })
    .flatMap(({ content }) => [content.formData.traderList ?? []].flat() as { trader?: string }[]);
  // Somebody who secures several contracts gets one entry, and entries without a trader fall away.
  const others = new Set(securing.flatMap(({ trader }) => trader ?? []));
  // A customer who is also named as security stays the debtor and is not listed twice.
  others.delete(customer.id);
  // Gives a list of one or none, so that a party without a record or a name simply drops out. Only
  // the debtor is ticked from the start; whoever secures the debt has to be chosen.
  const party = (id: string, role: string): Recipient[] => {
    // A party may be a company or a person, and the id alone does not tell which.
    const found = ['customer_basic_info_res', 'customer_person_info_res'].map((name) => store.find(name, id));
    const { custName, officeAdd, registeredAddress, detailAdd, cellNum } = found.find(Boolean)?.content.formData ?? {};
    // Companies and persons keep their address in different fields; the office comes before the
    // registered address.
    const address = String(officeAdd ?? registeredAddress ?? detailAdd ?? '');
    return custName
      ? [{ custId2: id, custName2: String(custName), role, address, cellNum, Select: role === DEBTOR }]
      : [];
  };
  // The debtor comes first.
  return [...party(customer.id, DEBTOR), ...[...others].flatMap((id) => party(id, SECURES))];
}

/**
 * Used both when a letter is begun and when it is brought up to date, so the two cannot differ in
 * how they count. Late rents of F00080005, F00080005 and F00080015 give 'F00080005,F00080015', and
 * 1,971.55 of charges with 283,100 of rents give 285,071.55 in all.
 */
const figuresOf = (late: OverdueCustomer) => ({
  singleFactorProtocolCode: [...new Set(late.terms.map(({ contractCode }) => contractCode))].join(','),
  unpaidLPCSum: late.unpaidLPCSum,
  overdueAmount: late.overdueAmount,
  allCollection: addAmounts(late.unpaidLPCSum, late.overdueAmount),
  overduedays: late.maxArrear,
});

/** Other contracts may be late by now, which others have signed for. What was chosen and typed of a recipient stays. */
export function lettersOn(store: Store, { id, content }: StoredIn<'vorb_csgl_hjsq'>, now: Date): LetterApplication {
  const { custId = '', info = [] } = content.formData;
  const late = overdueOf(store, custId, dayOf(now));
  // Nothing is late any more: the sums become 0, and the recipients are left out of the result.
  if (!late) return { unpaidLPCSum: 0, overdueAmount: 0, allCollection: 0, overduedays: 0 };
  // Keyed by the party's id, which is how a recipient is recognised again.
  const known = new Map(info.map((one) => [one.custId2, one]));
  // The contracts decide who is in the list, so whoever no longer secures anything late drops out.
  // A known recipient keeps the whole stored row with its tick and address; a new one still needs
  // the id of the letter.
  const recipients = recipientsOf(store, late).map((one) => known.get(one.custId2) ?? { ...one, unquied1: id });
  return { ...figuresOf(late), info: recipients };
}

/** Nobody should be asked for what came in since the letter was applied for. */
export function remarksOnPaid(store: Store, { procInstId }: ContextFacts, now: Date): Title[] {
  // Once the process has ended, a later payment is no longer worth a remark.
  if (!runningRecords(store).some(({ id }) => id === procInstId)) return [];
  return severalOf(store, LETTERS, procInstId).flatMap((letter) => {
    const { custId, allCollection } = letter.content.formData;
    // The order matters: first what is owed now, then what the letter asks for.
    return lessLate(store, custId, [
      addAmounts(lettersOn(store, letter, now).allCollection),
      addAmounts(allCollection),
    ]);
  });
}

/**
 * Creates one letter for each late customer among those chosen, then goes over the new letters a
 * second time to put their ids into the recipients.
 */
export function beginLetters(start: ProcessStart): ContextFacts {
  const { store, now, context } = start;
  const late = lateAmong(start, context.custIdList);
  // `documents` holds the ids of the new letters; the rest is the context that the process goes on
  // with.
  const { documents, ...about } = beginFor(start, LETTERS, 'vorbCsglHjsqApply', late, (one) => {
    // `custId` of the customer's form is its number, such as ZL001005, and becomes `custCode`. The
    // letter's own `custId` is the id of the record, such as cust1005.
    const { custId, custName, location, collector, primaryMG } = one.customer.content.formData;
    return {
      ...figuresOf(one),
      custId: one.customer.id,
      custCode: custId,
      custName,
      location,
      CollectionManager: collector,
      salesManager: primaryMG,
      applyDate: dayOf(now),
      info: recipientsOf(store, one),
    };
  });
  // Each recipient says to which letter it belongs.
  for (const id of documents) {
    const letter = store.find(LETTERS.collection, id);
    if (!letter) continue;
    // The ids exist only after `beginFor` has stored the letters, so this cannot be done above.
    const info = (letter.content.formData.info ?? []).map((one) => ({ ...one, unquied1: id }));
    store.put(LETTERS.collection, withFields(letter, { info }));
  }
  return about;
}

/** What somebody owes is told to whoever owes or secures it, and to nobody else. */
export const objectionToRecipients: CollectionRule['objection'] = ({ id = '', content }, store) => {
  // Nothing is stored yet for a new letter, and then there is no objection.
  const before = store.find(LETTERS.collection, id)?.content.formData;
  // Address, phone number and tick are left out, as these may be changed. Order counts in the
  // comparison, so a rearranged list is refused too.
  const named = (info: unknown) => listIn<Recipient>(info).map((one) => pick(one, 'custId2', 'custName2', 'role'));
  return before && !isEqual(named(content.formData.info), named(before.info)) ? RECIPIENTS_STAY : undefined;
};
/**
 * Chinese and English in one text, parted by a slash.
 */
const RECIPIENTS_STAY = '收函人由合同确定，不能更改 / Who can get a letter follows from the contracts';

type Holds = NonNullable<UnitOfStation['holds']>;

/**
 * Keeps one list for each letter, so that a letter without any chosen recipient can still be told
 * from the others.
 */
const chosenIn = (store: Store, { procInstId }: ContextFacts) =>
  severalOf(store, LETTERS, procInstId).map(({ content }) =>
    (content.formData.info ?? []).filter(({ Select }) => Select),
  );

/** Each customer has somebody who gets a letter, and all of these have an address. */
export const areAddressed: Holds = (store, context, at) =>
  areFilledIn(LETTERS, 'collection/Letters')(store, context, at) &&
  chosenIn(store, context).every((info) => info.length > 0 && !unaddressedIn({ info }));

/** The letter of everybody who gets one was handed in. */
export const areWritten: Holds = (store, context) => {
  // Files count only if they belong to this process and are marked as letters.
  const files = store.all('webfs_file').filter(({ content: { formData } }) => {
    return formData.flowID === context.procInstId && formData.mock === LETTER_FILES;
  });
  // A file tells by `receCustId` for whom it was written.
  const written = new Set(files.map(({ content }) => content.formData.receCustId));
  const chosen = chosenIn(store, context).flat();
  // `every` is true for an empty list, so the length has to be tested as well; otherwise a process
  // without recipients would count as written.
  return chosen.length > 0 && chosen.every(({ custId2 }) => written.has(custId2));
};

/** The collectors' lists tell of letters that went out. */
export function noteLetters(end: ProcessEnd): void {
  // A process that ends in another way has sent nothing, so it leaves no trace.
  if (end.outcome !== 'approved') return;
  for (const { content } of severalOf(end.store, LETTERS, end.record.id)) {
    const { custId, info = [] } = content.formData;
    // Recipients who were listed but not ticked got no letter.
    const names = info.filter(({ Select }) => Select).map(({ custName2 }) => custName2);
    // One step is noted for each customer, with all names in it: two recipients A and B read A、B.
    if (names.length)
      noteStep(end, String(custId), {
        collectionMethod: '3',
        traceType: '5',
        traceDetails: `已向${names.join('、')}寄出催收函`,
      });
  }
}
