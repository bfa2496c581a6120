import { omit } from 'lodash-es';
import type { SignedIn, Store, Stored } from '../contract';
import { paramTable } from '../paramTable';
import type { CollectionRule, Owned, Rules } from '../rules';
import { EngineFailure } from '../workflow/failure';

type Fields = Record<string, unknown>;

const THEIRS = '该客户由其他同事负责 / Another colleague looks after this customer';

const COMPANIES = 'customer_basic_info';
const PERSONS = 'customer_person_info';

/** The parameter type that lists the roles which change every customer. */
const ALL_CUSTOMERS = 'roleParameter04';

/**
 * Whoever looks after a customer changes it, and whoever has just handed it over still releases that. Before it has a
 * number, everybody may complete it.
 */
function isTheirs(collection: string) {
  return ({ id = '' }: Owned, user: SignedIn, store: Store): boolean => {
    const customer = store.find(collection, id);
    if (!customer?.content.formData.custId || looksAfter(user, customer) || changesAllCustomers(user, store))
      return true;
    const { status, alteredUserId, version = 0 } = customer;
    const isTheirChange = status === 'MODIFIED' && alteredUserId === user.id;
    return isTheirChange && looksAfter(user, store.find(`${collection}_his`, `${customer.id}_${version - 1}`));
  };
}

function looksAfter({ id }: SignedIn, customer: Stored | undefined): boolean {
  const { primaryMG, assistMG, bdMG } = customer?.content.formData ?? {};
  return [primaryMG, assistMG, bdMG].includes(id);
}

/** For services that act on behalf of a company or a person. */
export const mayChangeCustomer = (customerId: string, user: SignedIn, store: Store): boolean =>
  mayChangeCustomerOf({ customerId }, user, store);

/** Processes on a customer are begun by whoever looks after it. The client knows this sentence, to say it in English. */
export function demandTheirs(
  { store, user }: { store: Store; user: SignedIn },
  customerId: unknown,
  custName: unknown,
): void {
  if (!mayChangeCustomer(String(customerId), user, store)) throw new EngineFailure(`${custName}由其他同事负责`);
}

/** The customer, a company or a person, whom a record names by the id or the number. */
function customerNamed({ customerId, custId, companyNum }: Fields, store: Store): [string, Stored] | undefined {
  const named = String(customerId || custId || companyNum || '');
  for (const collection of named ? [COMPANIES, PERSONS] : []) {
    const customer =
      store.find(collection, named) ?? store.all(collection).find(({ content }) => content.formData.custId === named);
    if (customer) return [collection, customer];
  }
  return undefined;
}

/** For what belongs to a customer; nobody changes the customer of what names none. */
export function mayChangeCustomerOf(fields: Fields, user: SignedIn, store: Store): boolean {
  const [collection, customer] = customerNamed(fields, store) ?? [];
  return Boolean(collection && customer && isTheirs(collection)(customer, user, store));
}

/** Written by whoever may change the customer to whom it belongs, and by holders of these roles. */
export function ofCustomer(...roles: readonly string[]): Pick<CollectionRule, 'takes' | 'refusal'> {
  return {
    refusal: THEIRS,
    takes: ({ content: { formData } }, user, store) =>
      !customerNamed(formData, store) ||
      mayChangeCustomerOf(formData, user, store) ||
      roles.some((role) => user.roleCodes.includes(role)),
  };
}

function changesAllCustomers(user: SignedIn, store: Store): boolean {
  const listed = paramTable(store, ALL_CUSTOMERS);
  const items = (listed?.content.formData.items ?? []) as { name: string }[];
  return items.some(({ name }) => user.roleCodes.includes(name));
}

/** Where the grade of a company stands in its record, and where in a rating. */
const GRADE = ['interiorRating', 'ratingMethod', 'ratingDate'];
const RATED = ['ratingResult', 'ratingMethod', 'ratingDate'];

const said = (names: readonly string[], { content }: Owned): string =>
  names.map((name) => content.formData[name] || '').join();

/**
 * The grade that is shown with a company comes from a rating of it that was approved. Forms save the whole record, with
 * the grade that it has.
 */
function isRatedSo(company: Owned, store: Store): boolean {
  const { id = '' } = company;
  const grade = said(GRADE, company);
  const before = [COMPANIES, `${COMPANIES}_res`].flatMap((copies) => store.find(copies, id) ?? []);
  if (before.length ? before.some((one) => said(GRADE, one) === grade) : grade === said(GRADE, NEW)) return true;
  return store
    .all('customer_rating_info_res')
    .some((rating) => rating.content.formData.customerId === id && said(RATED, rating) === grade);
}
const NEW: Owned = { content: { formData: {} } };

/** Who looks after a company changes by a hand-over, which has noted itself in the history before it does so. */
const OWNERS = { primaryMG: 'Sales', bdMG: 'BD' };

const isHandedOver = ({ id = '', content: { formData } }: Owned, store: Store): boolean =>
  Object.entries(OWNERS).every(([field, changeType]) => {
    const before = store.find(COMPANIES, id)?.content.formData[field];
    if (!before || before === formData[field]) return true;
    const lines = store.all('customer_manager_change').map(({ content }) => content.formData);
    const last = lines.findLast((line) => line.custId === id && line.changeType === changeType);
    return [last?.ownerOld].flat().includes(before) && [last?.ownerNew].flat().includes(formData[field]);
  });

const takesCompany: CollectionRule['takes'] = (company, user, store) =>
  isTheirs(COMPANIES)(company, user, store) && isRatedSo(company, store) && isHandedOver(company, store);

/** Single fields of released customers, and what comes from outside registers, are written beside the releases. */
const copies: CollectionRule['copies'] = {
  'PUT documents/updateFields': 'staff',
  'POST documents/upsert': 'staff',
  'POST documents': 'staff',
  'DELETE documents': 'staff',
};

/** What the firm thinks of a customer stands in the record, too. The customer doesn't read it. */
const OPINIONS = ['interiorRating', 'ratingMethod', 'ratingDate', 'relationshipProhibitedReason', 'BPState'];

const toPartners: CollectionRule['toPartners'] = (document) => {
  const { content } = document;
  return { ...document, content: { ...content, formData: omit(content.formData, OPINIONS) } };
};

/** Who brings in business. */
export const SALES = { write: ['admin', 'Sales', 'BD', 'SalesHead', 'BDHead'] } as const;
/** Who assigns customers to colleagues. */
const ASSIGNS = ['admin', 'SalesHead', 'BDHead', 'OPTL'];

export const rules: Rules = {
  customer_business_info: SALES,
  customer_enquiry_info: { write: ['admin', 'BD', 'BDHead'] },
  list_references: { customer: 'custId', ...ofCustomer() },
  customer_sealPerson_info: { customer: 'customerId', write: ['admin', 'OP', 'OPTL', 'Legal'] },
  customers_contact_information: { write: 'staff' },
  customer_basic_info: { isCustomer: true, toPartners, takes: takesCompany, refusal: THEIRS, copies },
  customer_person_info: { isCustomer: true, toPartners, takes: isTheirs(PERSONS), refusal: THEIRS, copies },
  customer_account_info: { customer: 'customerId', ...ofCustomer() },
  customer_assets_info: { customer: 'customerId', ...ofCustomer() },
  customer_contact_info: { customer: 'customerId', ...ofCustomer() },
  // Decides what a business partner sees: it changes together with the user who signs in.
  customer_systemAccount_info: { customer: 'custId', write: 'nobody' },
  // Collectors write it, and so does the list of ratings for whoever opens it.
  customer_collection_info: { write: 'staff', copies },
  // What the staff think of a customer.
  customer_majorInfo_info: { ...ofCustomer(), copies },
  customer_manage_info: { ...ofCustomer(), copies },
  customer_sellvolume_info: ofCustomer(),
  customer_shareholder_info: { ...ofCustomer(), copies },
  // Who looked after a customer before.
  customer_manager_change: ofCustomer(...ASSIGNS),
  customer_op_change: { copies: { 'POST documents/upsert': ASSIGNS } },
  operation_working_mapping: { write: ASSIGNS },
  operation_working_mapping1: { write: ASSIGNS },
  customer_schedule_info: { customer: 'custId', write: 'staff' },
  customer_visitRecord_info: SALES,
  customer_businessVisit_info: SALES,
};
