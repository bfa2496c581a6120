/** To which customers documents belong, and for which customers a business partner acts. */
import { oncePerList } from '@backend/store/finding';
import { uniq } from 'lodash-es';
import { idsIn } from '@/core/values';
import { inSpace, spaceOf } from './calls';
import { type Owned, ruleOf, rules } from './collectionRules';
import type { Store, Stored } from './contract';

/** Ties the user of a business partner to a customer. */
const ACCOUNTS = 'customer_systemAccount_info';

/** A frozen account acts for nobody. */
export const customersOfPartner = (store: Store, userId: string): string[] =>
  store
    .all(ACCOUNTS)
    .map(({ content }) => content.formData)
    .filter((account) => account.userId === userId && account.accountStatus !== '0')
    .map(({ custId }) => String(custId));

/** What English pages call a customer, a company or a person, for records that have its name only. */
export function englishNameOf(store: Pick<Store, 'find'>, custId: unknown): string | undefined {
  const id = String(custId ?? '');
  const company = store.find('customer_basic_info', id)?.content.formData.custEnglishName;
  return (company || store.find('customer_person_info', id)?.content.formData.custEngName || undefined) as
    | string
    | undefined;
}

export function nameOfCustomer(store: Pick<Store, 'find'>, custId: unknown): string | undefined {
  const id = String(custId ?? '');
  const customer = store.find('customer_basic_info', id) ?? store.find('customer_person_info', id);
  return (customer?.content.formData.custName || undefined) as string | undefined;
}

/** Who looks after a company now. Records of it may still name whoever did when they were made. */
export const managerOf = (
  store: Pick<Store, 'find'>,
  { custId, primaryMG }: { custId?: unknown; primaryMG?: unknown },
) => store.find('customer_basic_info', String(custId ?? ''))?.content.formData.primaryMG || primaryMG;

/** Everybody who looks after a company now, the main manager first. */
export function managersOf(store: Pick<Store, 'find'>, custId: unknown): string[] {
  const { primaryMG, assistMG, bdMG, shareMG } =
    store.find('customer_basic_info', String(custId ?? ''))?.content.formData ?? {};
  return uniq([primaryMG, assistMG, bdMG, shareMG].flatMap((one) => idsIn(one)));
}

/** The number by which people know a company. */
export const numberOfCustomer = (store: Pick<Store, 'find'>, custId: unknown) =>
  store.find('customer_basic_info', String(custId ?? ''))?.content.formData.custId;

/** The English names of customers by their Chinese ones. */
const englishNames = oncePerList(
  (customers) =>
    new Map(
      customers.flatMap(({ content: { formData } }) => {
        const english = formData.custEnglishName || formData.custEngName;
        return formData.custName && english ? [[String(formData.custName), String(english)] as const] : [];
      }),
    ),
);

/** Rows name the parties to a deal in Chinese; where these have an English name, English pages find it beside. */
export function withEnglishNames<R extends object>(store: Pick<Store, 'all'>, rows: readonly R[]): R[] {
  const companies = englishNames(store.all('customer_basic_info'));
  const persons = englishNames(store.all('customer_person_info'));
  /** Several parties may share a field. */
  const englishOf = (value: string) => {
    const parts = value.split(/[,、]/).map((name) => companies.get(name) ?? persons.get(name));
    return parts.every(Boolean) && parts.join(', ');
  };
  const added = (record: object) =>
    Object.fromEntries(
      Object.entries(record).flatMap(([field, value]) => {
        const english = typeof value === 'string' && englishOf(value);
        if (!english) return [];
        const [, stem] = /^(.+)Name$/.exec(field) ?? [];
        if (!stem) return [[`${field}InEnglish`, english]];
        const isNamed = ['English', 'En', 'Eng'].some((form) => `${stem}${form}Name` in record);
        return isNamed ? [] : [[`${stem}EnglishName`, english]];
      }),
    );
  return rows.map((row) => {
    const { content } = row as Partial<Stored>;
    if (!content?.formData) return { ...row, ...added(row) };
    return { ...row, content: { ...content, formData: { ...content.formData, ...added(content.formData) } } };
  });
}

/** Remembers what it found out, so it is good for as long as nothing is written. */
export function customersIn(store: Store): (collection: string, document: Owned) => readonly string[] {
  const found = new Map<string, readonly string[]>();

  const customersOf = (collection: string, { id, uniqueId = id, content }: Owned): readonly string[] => {
    const { customer = [], isCustomer } = ruleOf(collection) ?? {};
    if (isCustomer) return uniqueId ? [uniqueId] : [];
    return [customer].flat().flatMap((link) => {
      if (typeof link === 'string') return idsAt(content.formData, link);
      return Object.entries(link).flatMap(([field, target]) =>
        idsAt(content.formData, field).flatMap((other) => behind(spaceOf(collection), target, other)),
      );
    });
  };

  const behind = (space: string, target: string, id: string): readonly string[] => {
    const key = `${space}${target} ${id}`;
    if (!found.has(key)) {
      // Documents that lead to each other lead to no customer.
      found.set(key, []);
      const names = (target === '*' ? Object.keys(rules).filter(isLinked) : [target]).map((name) =>
        inSpace(space, name),
      );
      const documents = names.flatMap((name) => {
        const document = store.find(name, id) ?? store.find(`${name}_res`, id);
        return document ? customersOf(name, document) : [];
      });
      found.set(key, documents);
    }
    return found.get(key) ?? [];
  };

  return customersOf;
}

/**
 * Whether the values of a business partner name another customer as theirs, or something that belongs to others, such as
 * a limit. Other parties to a deal are customers, too, and may be named.
 */
export function namesOthers(store: Store, userId: string, values: Record<string, unknown>): boolean {
  const own = customersOfPartner(store, userId);
  if (values.custId && !own.includes(String(values.custId))) return true;
  const customersOf = customersIn(store);
  const collections = Object.keys(rules).filter((name) => rules[name]?.customer);
  return Object.values(values).some(
    (value) =>
      typeof value === 'string' &&
      collections.some((name) => {
        const document = store.find(name, value);
        const customers = document ? customersOf(name, document) : [];
        return customers.length > 0 && !customers.some((id) => own.includes(id));
      }),
  );
}

export function isLinked(collection: string): boolean {
  const { customer, isCustomer } = ruleOf(collection) ?? {};
  return Boolean(customer || isCustomer);
}

/** The ids at a path, which may lead through lists. */
function idsAt(values: unknown, path: string): string[] {
  const steps = path.split('.');
  const ends = steps.reduce<unknown[]>(
    (places, step) => places.flatMap((place) => (place as Record<string, unknown> | null | undefined)?.[step] ?? []),
    [values].flat(),
  );
  return ends.filter(Boolean).map(String);
}
