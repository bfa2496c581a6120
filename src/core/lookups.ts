import { createCacher } from './cacher';
import { type FormValues, type SearchFactor, strict, whereForm } from './documents';
import { customerInEnglish, englishNameIn, isEnglish, keepCustomerNames } from './utilsI18n';

const cacher = createCacher();

interface BusinessRule {
  ruleName: string;
  config: unknown;
}

/** The configurations of the business rules by rule name. */
export const getAllBusinessRuleConfig = cacher(async (): Promise<Record<string, unknown>> => {
  const rules = await allForms<BusinessRule>('business_rule_config');
  return Object.fromEntries(rules.map(({ ruleName, config }) => [ruleName, config]));
});

interface ImageIcon {
  code: string;
  url: string;
}

/** The addresses of icons by code. The template code only tells one list of icons from another. */
export const getAllImageIcon = cacher(
  async (collectionName: string, _templateCode?: string): Promise<Record<string, string>> => {
    // A screen without its pictures serves better than an exception page in its place.
    const icons = await allForms<ImageIcon>(collectionName);
    return Object.fromEntries(icons.map(({ code, url }) => [code, url]));
  },
);

async function allForms<F extends object>(collectionName: string): Promise<F[]> {
  const asked = { condition: {}, collectionName, serviceName: 'archive' };
  const documents = await strict.getDocuments<{ content?: { formData?: F } }>(asked);
  return documents.flatMap((document) => document.content?.formData ?? []);
}

const NAME = /(Name|Display)\d*(Cn)?$/;
const CUSTOMERS = { customer_basic_info: 'custEnglishName', customer_person_info: 'custEngName' } as const;
const asked = new Set<string>();

/** On English pages: what those customers are called of whom a record, or its rows, holds the Chinese name only. */
export async function readCustomerNames(record: FormValues): Promise<void> {
  if (!isEnglish()) return;
  const rows = Object.values(record).flatMap((value) => (Array.isArray(value) ? value : []));
  const names = [record, ...rows].flatMap((row: unknown) =>
    Object.entries(row ?? {}).flatMap(([field, value]) =>
      NAME.test(field) && /\p{Script=Han}/u.test(String(value)) && !englishNameIn(row as object, field)
        ? String(value).split(/[,，、]/)
        : [],
    ),
  );
  const wanted = [...new Set(names)].filter((name) => !asked.has(name));
  if (!wanted.length) return;
  try {
    keepCustomerNames(await customerNames(() => whereForm({ custName: wanted }, 'in')));
    for (const name of wanted) asked.add(name);
  } catch (error) {
    // The Chinese names do meanwhile, and the next page asks again.
    console.error(error);
  }
}

/** What the page calls a customer, for sentences and titles that name it. */
export async function customerNameHere(name: string): Promise<string> {
  await readCustomerNames({ custName: name });
  return customerInEnglish(name) ?? name;
}

/** What records call the customers whose English names hold a text: English pages show these, so they are searched for. */
export async function chineseNamesFor(field: string, text: string): Promise<string[]> {
  if (!isEnglish() || !NAME.test(field) || /\p{Script=Han}/u.test(text)) return [];
  return (await customerNames((english) => whereForm({ [english]: text }, 'like'))).map(([chinese]) => chinese);
}

/** The Chinese and the English names of some customers; the field with the English one is handed over. */
async function customerNames(where: (english: string) => SearchFactor[]): Promise<[string, string][]> {
  const found = await Promise.all(
    Object.entries(CUSTOMERS).map(async ([collectionName, english]) => {
      const payLoad = { serviceName: 'customer', collectionName, searchFactors: where(english) };
      const customers = await strict.getDocumentsByCondition<{ content: { formData: FormValues } }>({ payLoad });
      return customers.flatMap(({ content: { formData } }): [string, string][] =>
        formData[english] ? [[String(formData.custName), String(formData[english])]] : [],
      );
    }),
  );
  return found.flat();
}
