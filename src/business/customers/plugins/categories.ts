/** Processors that derive the categories and group codes under which a customer is reported. */
import { paramUtil, pathTo, UNREAD } from '@/admin/params';
import type { ParamItem } from '@/admin/params/types';
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import { orTold } from '@/engine/rules/answers';
import type { PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { field } from '@/engine/settings';

/** First part, last part, category, detail. */
type Category = readonly [first: string, last: string, category?: string, detail?: string];

/**
 * An entry is given back whole as the answer of a processor, so the order of its parts matters. B
 * and plainB share the category and differ in the first two parts, which plainB leaves empty.
 */
const CATEGORY = {
  A1: ['CAT', 'A1.3', 'CatA1', 'CatA1.3'],
  customerOfTheFirm: ['CAT', 'A2.1', 'CatA2', 'CatA2.1'],
  supplierOfTheFirm: ['CAT', 'A2.2', 'CatA2', 'CatA2.2'],
  B: ['CAT', 'B', 'CatB', undefined],
  plainB: ['', '', 'CatB', undefined],
  none: ['', '', undefined, undefined],
} as const satisfies Record<string, Category>;

/** Leases have the product codes below this one. */
const FIRST_OTHER_PRODUCT = 1300;
/**
 * The test for an empty value is needed because Number('') is 0 and would count as a lease. 1299
 * is a lease, 1300 is not, and text that is no number becomes NaN and is not one either.
 */
const isLease = (product: unknown) => !isEmptyValue(product) && Number(product) < FIRST_OTHER_PRODUCT;

/** For whose category the creditors of the receivables count. */
const BY_CREDITORS = '19';

export const linkCalc: Rules['linkCalc'] = {
  /** The digits as composed, and the group that has them as its code, if there is one. */
  async composeGlobalGroupCode({ params, formData }, { message }) {
    const names = params as Record<string, string>;
    // The settings hold names of form fields, not digits: each leads to a field, and the field to
    // its value. A missing setting or value becomes an empty text.
    const [first, next, status] = ['Descriptionof1stDigit', 'Descriptionof2nd3rdDigit', 'LegalStatusDigit'].map(
      (setting) => String(formData[names[setting] ?? ''] ?? ''),
    );
    // Both leading parts are needed to compose anything, while the status may be empty.
    if (!first || !next) return ['', ''];
    const groups = await itemsOf('GlobalGroupCode', message);
    if (!groups) return undefined;
    const group = first + next;
    // The status belongs to the composed code but not to the group sought: 1, 23 and 4 give the
    // code 1234, and the group is looked for as 123.
    return [group + status, groups.some(({ name }) => name === group) ? group : ''];
  },

  /** The two upper levels of the chosen product, and the category that follows from it. */
  async productMixCategory({ formData: { productMix } }, { message }) {
    const products = await itemsOf('productList', message);
    const path = products && pathTo(products, String(productMix)).map(({ shortName }) => shortName);
    // Reached for two reasons: the codes could not be read, which itemsOf has already told the
    // user, or the product is not among them, which only goes to the console.
    if (!path?.length) {
      if (products) console.warn(`there is no product "${productMix}"`);
      return [];
    }
    // Six values in a fixed order, the two levels first and then the four parts of the category.
    return [path[0], path[1], ...(isLease(productMix) ? CATEGORY.A1 : CATEGORY.none)];
  },

  // The product decides before the kind of customer. Product 1200 gives plainB whatever the kind;
  // with product 1400, kind "19" goes on to the creditors and any other kind gives A1.
  async customerCategory({ changedValue, formData: { productMix }, refData }, services) {
    if (isLease(productMix)) return CATEGORY.plainB;
    if (changedValue !== BY_CREDITORS) return CATEGORY.A1;
    const ids = (refData?.creditorIdList ?? []) as string[];
    if (!ids.length) return CATEGORY.B;
    const place = { serviceName: 'credit', collectionName: 'customer_basic_info_res' };
    const creditors = await orTold(services.strict.getDocumentsByIds({ ...place, ids }), services);
    // Creditors that could not be read end the processor without a category. An empty answer is
    // different: it goes on and ends at B.
    if (!creditors) return undefined;
    const isAny = (flag: 'QuorlenCustomer' | 'QuorlenSupplier') =>
      creditors.some(({ content }) => (content.formData as FormValues)[flag] === '1');
    // One creditor with the flag is enough, and a customer among them outweighs a supplier.
    if (isAny('QuorlenCustomer')) return CATEGORY.customerOfTheFirm;
    return isAny('QuorlenSupplier') ? CATEGORY.supplierOfTheFirm : CATEGORY.B;
  },

  splitCategoryCode({ changedValue, params }) {
    const { filedName } = (params ?? {}) as { filedName?: string };
    const category = String(changedValue ?? '');
    // On the level "Cat" only CatC yields a letter. On any other level the leading "Cat" is cut
    // off, so CatA1.3 becomes A1.3.
    if (filedName === 'Cat') return ['Cat', category === 'CatC' ? 'C' : ''];
    return ['Cat', category.replace('Cat', '')];
  },
};

/** Without the codes nothing can be said of the fields, so they stay as they are. */
async function itemsOf(type: string, message: PluginServices['message']): Promise<ParamItem[] | undefined> {
  const items = await paramUtil.get(type);
  // Only the mark UNREAD counts as a failure; an empty list of codes is handed on as read.
  if (items !== UNREAD) return items;
  message.error(trStr('参数读取失败，请重新选择', 'The codes could not be read, please choose again'));
  return undefined;
}

/**
 * The keys repeat the names that the processors read from params, "filedName" included. Changing a
 * name on one side only would cut the setting off from its processor.
 */
export const settings: RuleSettings = {
  linkCalc: {
    composeGlobalGroupCode: {
      'params.Descriptionof1stDigit': field('第1位字段', 'Field of the first digit'),
      'params.Descriptionof2nd3rdDigit': field('第2、3位字段', 'Field of the second and third digit'),
      'params.LegalStatusDigit': field('法律地位字段', 'Field of the legal status'),
    },
    splitCategoryCode: { 'params.filedName': { kind: 'text', label: ['分类层级', 'Level of the category'] } },
  },
};

export const titles: RuleTitles = {
  linkCalc: {
    composeGlobalGroupCode: ['组成集团代码', 'Composes the group code'],
    productMixCategory: ['按产品带出分类', 'Category by the product'],
    customerCategory: ['按客户类型带出分类', 'Category by the kind of customer'],
    splitCategoryCode: ['拆分分类代码', 'Splits the category code'],
  },
};
