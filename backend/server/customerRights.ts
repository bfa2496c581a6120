/** Who may change customers, and what belongs to them: asked by the engine and by all areas. */

import { paramTable } from '@backend/store/paramTable';
import { releasedOf } from '@backend/store/versions';
import { EngineFailure } from '@backend/workflow/failure';
import type { CollectionRule, Owned } from './collectionRules';
import type { SignedIn, Store, Stored } from './contract';
import { englishNameOf } from './customers';

type Fields = Record<string, unknown>;

export const THEIRS = '该客户由其他同事负责 / Another colleague looks after this customer';

export const COMPANIES = 'customer_basic_info';
export const PERSONS = 'customer_person_info';

/** The parameter type that lists the roles which change every customer. */
const ALL_CUSTOMERS = 'roleParameter04';

/**
 * Whoever looks after a customer changes it, and whoever has just handed it over still releases that. Before it has a
 * number, everybody may complete it.
 */
export function isTheirs(collection: string) {
  return ({ id = '' }: Owned, user: SignedIn, store: Store): boolean => {
    const customer = store.find(collection, id);
    if (!customer?.content.formData.custId || looksAfter(user, customer) || changesAllCustomers(user, store))
      return true;
    const { status, alteredUserId, version = 0 } = customer;
    const isTheirChange = status === 'MODIFIED' && alteredUserId === user.id;
    return isTheirChange && looksAfter(user, store.find(`${collection}_his`, `${customer.id}_${version - 1}`));
  };
}

export function looksAfter({ id }: Pick<SignedIn, 'id'>, customer: Stored | undefined): boolean {
  const { primaryMG, assistMG, bdMG } = customer?.content.formData ?? {};
  return [primaryMG, assistMG, bdMG].includes(id);
}

/** For services that act on behalf of a company or a person. */
export const mayChangeCustomer = (customerId: string, user: SignedIn, store: Store): boolean =>
  mayChangeCustomerOf({ customerId }, user, store);

export const ofOthers = (store: Pick<Store, 'find'>, customerId: unknown, custName: unknown): EngineFailure => {
  const english = englishNameOf(store, customerId) || custName;
  return new EngineFailure([`${custName}由其他同事负责`, `${english} is looked after by somebody else`]);
};

/** Processes on a customer are begun by whoever looks after it. */
export function demandTheirs(
  { store, user }: { store: Store; user: SignedIn },
  customerId: unknown,
  custName: unknown,
): void {
  if (!mayChangeCustomer(String(customerId), user, store)) throw ofOthers(store, customerId, custName);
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

/** What was approved for a customer has contracts by now, or will: nothing hands it to another one. */
export const staysWithCustomer =
  (collection: string): CollectionRule['objection'] =>
  ({ id = '', content }, store) => {
    const approved = store.find(releasedOf(collection), id);
    return approved && approved.content.formData.custId !== content.formData.custId
      ? '已批准的单据不能更换客户 / What was approved stays with its customer'
      : undefined;
  };

function changesAllCustomers(user: SignedIn, store: Store): boolean {
  const listed = paramTable(store, ALL_CUSTOMERS);
  const items = (listed?.content.formData.items ?? []) as { name: string }[];
  return items.some(({ name }) => user.roleCodes.includes(name));
}

/** Who brings in business. */
export const SALES = { write: ['admin', 'Sales', 'BD', 'SalesHead', 'BDHead'] } as const;

/** Who assigns customers to colleagues, whoever looks after them. */
export const ASSIGNS = ['admin', 'SalesHead', 'BDHead', 'OPTL'];
