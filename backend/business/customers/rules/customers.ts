import type { CollectionRule, Owned, Rules } from '@backend/server/collectionRules';
import type { Store } from '@backend/server/contract';
import { ASSIGNS, COMPANIES, isTheirs, ofCustomer, PERSONS, SALES, THEIRS } from '@backend/server/customerRights';
import { isNamedInProcess } from '@backend/workflow/uses';
import { isEqual, omit } from 'lodash-es';
import { STATE } from '@/business/introducers/records';
import { isEmptyValue, listIn } from '@/core/values';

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

/** Who looks after a company changes by a hand-over, and so does who collects from it. */
const OWNERS = ['primaryMG', 'bdMG', 'shareMG'] as const;
const isCollectedSo = ({ id = '', content }: Owned, store: Store): boolean =>
  (store.find(COMPANIES, id)?.content.formData.collector || '') === (content.formData.collector || '');

/** Contracts and papers name a company by its number. */
const KEPT = ['custId', ...OWNERS] as const;

const keepsNumberAndOwners = ({ id = '', content }: Owned, store: Store): boolean => {
  const before = store.find(COMPANIES, id)?.content.formData;
  return KEPT.every((field) => isEmptyValue(before?.[field]) || isEqual(before?.[field], content.formData[field]));
};

/** Who brings business to the firm was admitted by a process. */
const isAdmittedSo = ({ id = '', content }: Owned, store: Store): boolean =>
  content.formData.introducerState !== STATE.admitted ||
  store.find(COMPANIES, id)?.content.formData.introducerState === STATE.admitted;

const takesCompany: CollectionRule['takes'] = (company, user, store) =>
  isTheirs(COMPANIES)(company, user, store) &&
  isRatedSo(company, store) &&
  isAdmittedSo(company, store) &&
  keepsNumberAndOwners(company, store) &&
  isCollectedSo(company, store);

/** What the firm has agreed on needs everybody who is bound by it. */
const DEALS = ['limit_credit_info', 'contract_main_info', 'contract_loan_info', 'contract_accessory_info'];

const hasDeals: NonNullable<CollectionRule['isKept']> = ({ id }, _, store) =>
  DEALS.some((deals) =>
    store.all(deals).some(({ content: { formData } }) => {
      const { custId, sellerId, shareCustomers, guarantees, traderList } = formData;
      const others = [
        ...listIn(shareCustomers).map((one) => one.custId),
        ...listIn(guarantees).map((one) => one.guarantorId),
        ...listIn(traderList).map((one) => one.trader),
      ];
      return [custId, sellerId, ...others].includes(id);
    }),
  );

/** Whoever is assessed, rated or granted something just now is needed until that is decided. */
const isNeeded: CollectionRule['isKept'] = (customer, user, store) =>
  hasDeals(customer, user, store) || isNamedInProcess(store, new Set([customer.id]));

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
  customer_business_info: SALES,
  customer_enquiry_info: { write: ['admin', 'BD', 'BDHead'] },
  list_references: { customer: 'custId', ...ofCustomer() },
  customer_sealPerson_info: { customer: 'customerId', write: ['admin', 'OP', 'OPTL', 'Legal'] },
  customers_contact_information: { write: 'staff' },
  customer_basic_info: {
    isCustomer: true,
    toPartners,
    takes: takesCompany,
    isKept: isNeeded,
    refusal: THEIRS,
    copies,
  },
  customer_person_info: {
    isCustomer: true,
    toPartners,
    takes: isTheirs(PERSONS),
    isKept: isNeeded,
    refusal: THEIRS,
    copies,
  },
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
  customer_manager_change: { write: 'nobody' },
  customer_op_change: { write: 'nobody' },
  operation_working_mapping: { write: ASSIGNS },
  operation_working_mapping1: { write: ASSIGNS },
  customer_schedule_info: { customer: 'custId', write: 'staff' },
  customer_visitRecord_info: SALES,
  customer_businessVisit_info: SALES,
};
