import { omit } from 'lodash-es';
import type { SignedIn, Store, Stored } from '../contract';
import { paramTable } from '../paramTable';
import type { CollectionRule, Owned, Rules } from '../rules';

const COMPANIES = 'customer_basic_info';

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
export const mayChangeCustomer = (id: string, user: SignedIn, store: Store): boolean =>
  [COMPANIES, 'customer_person_info'].some((collection) => {
    const customer = store.find(collection, id);
    return Boolean(customer && isTheirs(collection)(customer, user, store));
  });

/** For services that act on behalf of a company. */
export const mayChangeCompany = (id: string, user: SignedIn, store: Store): boolean => {
  const company = store.find(COMPANIES, id);
  return Boolean(company && isTheirs(COMPANIES)(company, user, store));
};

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

const takesCompany: CollectionRule['takes'] = (company, user, store) =>
  isTheirs(COMPANIES)(company, user, store) && isRatedSo(company, store);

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

export const rules: Rules = {
  customer_business_info: {},
  customer_enquiry_info: {},
  list_references: { customer: 'custId' },
  customer_sealPerson_info: { customer: 'customerId' },
  customers_contact_information: {},
  customer_basic_info: { isCustomer: true, toPartners, takes: takesCompany, copies },
  customer_person_info: { isCustomer: true, toPartners, copies },
  customer_account_info: { customer: 'customerId' },
  customer_assets_info: { customer: 'customerId' },
  customer_contact_info: { customer: 'customerId' },
  // Decides what a business partner sees: it changes together with the user who signs in.
  customer_systemAccount_info: { customer: 'custId', write: 'nobody' },
  // What the staff think of a customer.
  customer_collection_info: { copies },
  customer_majorInfo_info: { copies },
  customer_manage_info: { copies },
  customer_sellvolume_info: {},
  customer_shareholder_info: { copies },
  // Who looked after a customer before.
  customer_manager_change: {},
  customer_op_change: { copies },
  operation_working_mapping: {},
  operation_working_mapping1: {},
  customer_schedule_info: { customer: 'custId' },
  customer_visitRecord_info: {},
  customer_businessVisit_info: {},
  site_visits_record: {},
  Opportunity_Info: {},
};
