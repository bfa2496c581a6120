/**
 * Who may read and write which documents. Every area says it for its own collections in `rules.ts`; standing there
 * is all it takes. What it doesn't open stays closed: a row without `write` lets nobody write. What a process decides on is
 * written by whoever fills it in there (`workflow/subjects.ts`) and needs no `write`. Collections without a row are those of
 * templates that were made in the designer: the staff write them, and business partners see nothing of them.
 *
 *   export const rules: Rules = {
 *     contract_main_info: { customer: 'custId' },
 *     contract_loan_info: { customer: { contractId: 'contract_main_info' }, write: ['OP', 'loan:edit'] },
 *     limit_credit_info: { customer: 'custId', copies: { 'PUT documents/updateFields': ['CA'] } },
 *   };
 */
import { sameBut } from '@backend/store/sameValues';
import type { Pages } from '@backend/workflow/definition';
import { isDecidedOn } from '@backend/workflow/definitions';
import type { Call, SignedIn, Store, Stored, Who } from './contract';

/** A document, or what is about to become one. */
export type Owned = Pick<Stored, 'content'> & Partial<Stored>;

/**
 * The field that names the customer, or fields that name another document, each with that one's collection; "*" is any
 * collection that belongs to customers.
 */
export type Link = string | Readonly<Record<string, string>>;

export interface CollectionRule {
  /** The staff, unless it says otherwise. Business partners always read what belongs to their customer. */
  read?: Who;
  /**
   * Nobody, unless it says so; with `takes`, the staff. Business partners who are among them write only what belongs to their
   * customer. "nobody": it changes through a service of its own, which checks more than documents can say.
   */
  write?: Who;
  /** Who deletes, where that isn't whoever writes. */
  remove?: Who;
  /** Such a document stays, whoever wants to delete it. */
  isKept?: (document: Stored, user: SignedIn, store: Store) => boolean;
  /** Business partners change and delete only what they have stored themselves, not all that belongs to their customer. */
  keepsOthers?: true;
  /** Whether the user may store or change a document that says this: it can name what belongs to others. */
  takes?: (document: Owned, user: SignedIn, store: Store) => boolean;
  /** Where no process definition names the documents: the pages on which they are filled in, and in which processes. */
  filledIn?: { pages: Pages; at(document: Owned, store: Store): readonly Stored[] };
  /** What other screens than those of its processes write of a draft. */
  besides?: readonly Pages[string][];
  /** Services of their own make these documents: the document service removes them, and changes these fields alone. */
  byHand?: readonly string[];
  /** Whose it is where `takes` refuses, in both languages. */
  refusal?: string;
  /**
   * Schedules, receivables and what is taken up of limits name these documents by their ids alone: none of another
   * collection gets such an id.
   */
  isNamedById?: true;
  /** Why the document can't stand beside those that are there, whoever stores it. */
  objection?: (document: Owned, store: Store) => string | undefined;
  /**
   * How a document leads to its customer. What leads to none belongs to the partner who wrote it, and with an empty list
   * all of them do.
   */
  customer?: Link | readonly Link[];
  /** The documents are the customers themselves. */
  isCustomer?: true;
  /** Whether a document belongs to a business partner, where no customer tells. */
  isOf?: (document: Owned, partner: SignedIn, store: Store) => boolean;
  /** What the firm shows to all business partners. They read it, and nothing else of it. */
  isShownToAll?: (document: Stored) => boolean;
  /** The field with the id of the user to whom alone a document belongs; the session fills it. */
  owner?: string;
  /** Fields that a user's record shows to that user only. */
  personal?: readonly string[];
  /** Whom a document stays hidden from, although they read its collection: staff as well as partners. */
  isHidden?: (document: Stored, user: SignedIn, store: Store) => boolean;
  /** What business partners get of a document that they may read. */
  toPartners?: (document: Stored, partner: SignedIn) => Stored | undefined;
  /** Whom `takes` lets also bring such a document into force without the process that decides on others. */
  isReleasedByHand?: true;
  /** What changes with a document that somebody has stored or removed: together with that, or neither does. */
  onChange?: (change: Change) => void;
  /** What a release takes along, whoever may write that. */
  onRelease?: (store: Store, released: Stored, by: string) => void;
  /**
   * Releases alone write the released and historical copies. Here stand the calls that write released ones by hand, by the
   * end of their address, and who may. Business partners never do, and nobody rewrites history.
   */
  copies?: Record<`${Call['method']} ${string}`, Who>;
  /** All that these calls change in a released copy, where that isn't the whole of it. */
  copyFields?: readonly string[];
}

/** A new document was nothing before, a removed one is nothing now. */
export interface Change {
  store: Store;
  before?: Stored;
  now?: Stored;
  by?: string;
}

export type Rules = Record<string, CollectionRule>;

const COPY = /_(res|his|version)$/;
const HISTORY = /_(his|version)$/;

export const rules: Rules = collect(
  import.meta.glob<Rules>(['/backend/**/rules.ts', '/backend/**/rules/*.ts'], { eager: true, import: 'rules' }),
);

/** The copies of a document, and its earlier states, follow the rule of their collection. */
export const ruleOf = (collection: string): CollectionRule | undefined =>
  rules[collection] ??
  rules[originalOf(collection)] ??
  rules[nameOf(collection)] ??
  rules[originalOf(nameOf(collection))];

export function isAmong(user: SignedIn, who: Who): boolean {
  if (who === 'everybody') return true;
  if (who === 'staff') return !user.isPartner;
  if (who === 'nobody') return false;
  return who.some((one) => user.roleCodes.includes(one) || user.may(one));
}

/** Who writes into the collection at all, each as far as its documents let them. */
export function writersOf(collection: string): Who {
  const rule = ruleOf(collection);
  return (
    rule?.write ?? (!rule || rule.takes || [collection, nameOf(collection)].some(isDecidedOn) ? 'staff' : 'nobody')
  );
}

/** Whether the call may write into the collection at all; which documents, `visibility.ts` decides. */
export function mayWrite({ user, method, path }: Pick<Call, 'user' | 'method' | 'path'>, collection: string): boolean {
  const { copies = {} } = ruleOf(collection) ?? {};
  if (!isCopy(collection)) return isAmong(user, writersOf(collection));
  if (HISTORY.test(collection)) return false;
  return Object.entries(copies).some(([call, who]) => {
    const [openMethod, end] = call.split(' ');
    return openMethod === method && path.endsWith(`/${end}`) && !user.isPartner && isAmong(user, who);
  });
}

export const mayRemove = (call: Pick<Call, 'user' | 'method' | 'path'>, collection: string): boolean =>
  mayWrite(call, collection) && isAmong(call.user, ruleOf(collection)?.remove ?? 'everybody');

/** Whether a call by hand leaves the rest of a released copy as it was approved. */
export function mayChangeCopy(collection: string, document: Owned, before: Stored | undefined): boolean {
  const { copyFields } = ruleOf(collection) ?? {};
  if (!copyFields || !isCopy(collection)) return true;
  return Boolean(before && sameBut(copyFields, document.content.formData, before.content.formData));
}

/** Whether the document service may write this. */
export function mayWriteByHand(collection: string, document: Owned, before: Stored | undefined): boolean {
  const { byHand } = ruleOf(collection) ?? {};
  return !byHand || Boolean(before && sameBut(byHand, document.content.formData, before.content.formData));
}

/** The collection whose documents a release copies here. */
export const originalOf = (copies: string) => copies.replace(COPY, '');

/** Whether a document of another collection has this id for itself. */
export const isIdOfAnother = (store: Store, collection: string, id: string): boolean =>
  Object.entries(rules).some(
    ([name, { isNamedById }]) => isNamedById && name !== originalOf(collection) && store.find(name, id),
  );

export const isCopy = (collection: string) => COPY.test(collection) && !rules[nameOf(collection)];

/** Without what stands before the names of some collections. */
const nameOf = (collection: string) => collection.slice(collection.lastIndexOf(':') + 1);

function collect(files: Record<string, Rules>): Rules {
  const all: Rules = {};
  for (const [file, own] of Object.entries(files)) {
    for (const name of Object.keys(own)) if (all[name]) throw new Error(`${file} states a second rule for "${name}"`);
    Object.assign(all, own);
  }
  return all;
}
