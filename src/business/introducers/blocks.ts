/**
 * The form of an assessment holds each field about a customer once; here every customer of the application gets a copy of
 * its own, named with the customer's position ("rating2"), with what is known of the customer as its default.
 */
import { cloneDeep } from 'lodash-es';
import type { ParamItem } from '@/admin/params/types';
import type { FieldSchema, TemplateRecord, UiConfig } from '@/admin/templates/types';
import { type CompanyDocument, displayName } from '@/business/customers';
import dayjs from '@/core/dayjs';
import type { FormValues } from '@/core/documents';
import { NOTHING } from './facts';
import type { Kind } from './records';

/**
 * What wrapSchema needs besides the template. Shareholders, ratings and contacts are looked up by
 * position, so each list must follow the order of `customers`; where an entry is missing, the copy
 * gets no default from it.
 */
export interface Blocks {
  kind: Kind | undefined;
  customers: readonly CompanyDocument[];
  /** In the order of the customers. */
  shareholders: readonly { share: string }[];
  ratings: readonly { ratingResult: string; ratingMethod: string }[];
  contacts: readonly string[];
  /**
   * Industry codes: `name` is matched with the customer's code, and `shortName` is the text shown
   * after it.
   */
  codes: readonly ParamItem[];
  /** One of them was assessed before. */
  isKnown: boolean;
  /** The page is the first step of its task, where nothing is said of ratings yet. */
  isFirstStep: boolean;
  isCA: boolean;
}

/**
 * What the settings of one copy are worked out from. `at` counts from 1, like the number in the
 * field's name, so lists are read at `at - 1`.
 */
interface Copy extends Blocks {
  company: FormValues;
  id: string;
  at: number;
  isLast: boolean;
}

/**
 * The copy stays in the schema under its name and is merely not shown.
 */
const HIDDEN: UiConfig = { showExpression: 'false' };

/**
 * The keys also decide which fields can be copied at all: a field without an entry here stays
 * single. An entry that returns an empty object still has its field copied, with the template's
 * own settings. What an entry returns overrides the template's `uiConfig` key by key.
 */
const SETTINGS: Readonly<Record<string, (copy: Copy) => UiConfig>> = {
  bpId: ({ id }) => literal(id),
  bpName: ({ company }) => literal(company.custName),
  englishName: ({ company }) => literal(company.custEnglishName),
  custCode: ({ company }) => literal(company.custId),
  unifySocialCreditCode: ({ company }) => literal(company.licenseNum || NOTHING),
  // A registration date of 2020-05-31 becomes 31-05-2020; without a date there is no default.
  foundation: ({ company }) =>
    literal(company.registraDate && dayjs(String(company.registraDate)).format('DD-MM-YYYY')),
  isicCode: ({ company, codes }) => literal(industry(company, codes)),
  companyWebSite: ({ company }) => literal(company.companyWeb),
  // Spreading `false` adds nothing, so the last copy keeps the template's own rule for being
  // shown.
  dateOfNextReview: ({ isLast }) => ({
    ...(!isLast && HIDDEN),
    datePickerProps: { format: 'DD-MM-YYYY' },
    defaultDate: '2050-05-31',
  }),
  // Asked once for the whole application, on the last copy. '1' is preset if one of the customers
  // was assessed before.
  purposeOfRequest: ({ isLast, isKnown }) => (isLast ? { ...(isKnown && { defaultValue: '1' }) } : HIDDEN),
  // The condition names the numbered copy, so with three customers it reads `purposeOfRequest3`.
  // Sellers have no numbered copies of that field, hence no condition for them.
  yearOfFirstCooperation({ kind, isLast, at }) {
    if (kind === 'sellerDD') return {};
    return isLast ? { showExpression: `rootFormData.purposeOfRequest${at} == '1'` } : HIDDEN;
  },
  introducerTypeOrSubtype: () => ({}),
  isRating: ({ isFirstStep, isCA }) => ({ showExpression: String(!isFirstStep), isMust: isCA }),
  rating: ({ ratings, at }) => literal(ratings[at - 1]?.ratingResult),
  ratingMethod: ({ ratings, at }) => literal(ratings[at - 1]?.ratingMethod),
  shareholder: ({ shareholders, at }) => literal(shareholders[at - 1]?.share),
  contactInformation: ({ contacts, at }) => literal(contacts[at - 1]),
};

const NOT_OF_SELLERS = ['companyWebSite', 'purposeOfRequest', 'shareholder'];

/**
 * For sellers the listed fields stay single under their plain names. For the other kinds, and for
 * an undefined one, only the credit code does.
 */
const isCopied = (name: string, { kind }: Blocks): boolean =>
  kind === 'sellerDD' ? !NOT_OF_SELLERS.includes(name) : name !== 'unifySocialCreditCode';

/** The names of customers are data: one that begins like an expression isn't computed. */
const literal = (value: unknown): UiConfig =>
  value ? { defaultValue: String(value).startsWith('$') ? `$${JSON.stringify(value)}` : value } : {};

/**
 * Code "C27" with the short name "Drugs" gives "C27: Drugs"; a code that isn't in the list is
 * repeated, "C27: C27".
 */
function industry({ ISICDesc, ISICCode }: FormValues, codes: readonly ParamItem[]): string {
  const code = String(ISICDesc || ISICCode || '');
  return code ? `${code}: ${codes.find(({ name }) => name === code)?.shortName ?? code}` : NOTHING;
}

/** Changes the template, which is a copy already. */
export function wrapSchema(template: TemplateRecord, blocks: Blocks): TemplateRecord {
  const { schema } = template.content;
  const { properties, required = [] } = schema;
  if (!properties) return template;
  const { customers } = blocks;
  const copied = Object.keys(SETTINGS).filter((name) => properties[name] && isCopied(name, blocks));
  const copies = copied.flatMap((name) =>
    customers.map(({ uniqueId: id, content: { formData } }, index): [string, FieldSchema] => {
      const at = index + 1;
      // Cloned for each customer, so that copies share no nested objects with each other or with
      // the template.
      const field = cloneDeep(properties[name] as FieldSchema);
      const copy = { ...blocks, company: formData as FormValues, id, at, isLast: at === customers.length };
      const settings = SETTINGS[name]?.(copy);
      const widget = field.uiSchema?.uiWidget;
      return [
        `${name}${at}`,
        {
          ...field,
          group: displayName(formData),
          orderNum: (field.orderNum ?? 0) + customers.length - at,
          uiSchema: { ...field.uiSchema, uiWidget: { ...widget, uiConfig: { ...widget?.uiConfig, ...settings } } },
        },
      ];
    }),
  );
  // Fields that aren't copied keep their names and settings and come after the copies.
  const others = Object.entries(properties).filter(([name]) => !copied.includes(name));
  schema.properties = Object.fromEntries([...copies, ...others]);
  // A required field that was copied has to be replaced by its numbered names, as the plain name
  // is no longer in the schema.
  schema.required = required.flatMap((name) =>
    copied.includes(name) ? customers.map((_, index) => `${name}${index + 1}`) : name,
  );
  return template;
}
