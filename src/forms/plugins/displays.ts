/** The text that stands for a stored value. */
import numeral from 'numeral';
import { knownGroup, knownUser } from '@/admin/access/Rbac';
import { type ParamItem, paramUtil } from '@/admin/params';
import { configOf } from '@/admin/templates/fields';
import dayjs, { type DateLike } from '@/core/dayjs';
import { type BusinessDocument, type FormValues, rowsOf } from '@/core/documents';
import { evaluate, evaluateRule, findData, orElse } from '@/core/expressions';
import { roundTo } from '@/core/money';
import { englishNameIn, nameSeparator, trStr } from '@/core/utilsI18n';
import { isEmptyValue, listIn } from '@/core/values';
import type { Aliases, DisplayCall, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import type { Settings } from '@/engine/settings';

/**
 * Each function gets the stored value together with its schema and surroundings, and answers what
 * is shown. Those that need names from elsewhere are asynchronous, so a caller has to await the
 * result.
 */
export const displayFun: Rules['displayFun'] = {
  trStr: ({ value }) => trStr(String(value)),

  numberFormat(call) {
    const { precision, rawContent } = configOf(call.schema);
    // Comes before any formatting, so a value such as a dash can stay as it is. The comparison is
    // strict: the number 0 does not match a setting of "0".
    if (call.value === rawContent) return call.value;
    // Only a real number counts; a precision stored as the text "2" is treated as 0.
    const decimals = typeof precision === 'number' ? precision : 0;
    // Negative or fractional decimals would break the repeat below or make no format.
    if (decimals < 0 || !Number.isInteger(decimals)) return 0;
    // The formatter reads no exponents, as in the 1e-7 that is left of a balance.
    const value = typeof call.value === 'number' ? roundTo(call.value, decimals) : call.value;
    // Two decimals build the format "0,0.00", which shows 1234.5 as 1,234.50. Without decimals the
    // point must go as well.
    return numeral(value).format(decimals ? `0,0.${'0'.repeat(decimals)}` : '0,0');
  },

  /** Old documents also hold words in the place of a date, such as "长期". */
  formatToYYYYMMDD({ value, schema }) {
    const date = dayjs(value as DateLike);
    return date.isValid() ? date.format(String(configOf(schema).formatStr ?? 'YYYY-MM-DD')) : value;
  },

  // An empty value skips the lookup, and an unknown user gives the empty text.
  getUserNameByUserId: async ({ value }) => (value ? ((await knownUser(String(value)))?.name ?? '') : ''),

  getGroupNameByGroupId: async ({ value }) =>
    value ? ((await knownGroup(String(value)))?.organizationName ?? '') : '',

  /** The texts of a list; what is empty, zero or "no" among them is left out. */
  getArrayConvertString: ({ value }) => listIn<unknown>(value).filter(says).join(nameSeparator()),

  // The names keep the order of the ids although they are fetched together. An unknown user leaves
  // a gap between two separators, so the places still match.
  getUserNamesByUsersId: async ({ value }, { userName }) =>
    (await Promise.all(listIn<unknown>(value).map((id) => userName(String(id))))).join(nameSeparator()),

  getRoleInfoIdByName({ value, refData }) {
    // The row of totals belongs to no customer and gets a fixed text.
    if (value === 'total') return 'Sum COF / Total';
    const roles = listIn((refData as FormValues | undefined)?.roleInfoList);
    return roles.find(({ custUniqueId }) => custUniqueId === value)?.obligorId ?? '';
  },

  /** The place of a customer among the obligors of the credit report that stands around the field. */
  getObligorName({ value, refData }) {
    const page = (refData as { _page?: ReportPage } | undefined)?._page;
    // One kind of report keeps its obligors in another list; the page's code decides which one is
    // read.
    const list = page?.state?.code === 'CreditReportLessFourM' ? page.obligorRatingHistory : page?.roleInfoList;
    // The place counts from 1 and is that of the last matching row. With rows c1, c2, c1, c2 the
    // customer c2 gives 4; without a match, -1 plus 1 gives 0.
    return (list?.state?.dataSource ?? []).findLastIndex(({ custUniqueId }) => custUniqueId === value) + 1;
  },

  getOpinionAgreeNameById({ value, schema }) {
    const entries = configOf(schema).linkCalc ?? [];
    // The texts are not kept with the display settings but in the params of the checkAgree
    // calculation, keyed by the stored value.
    const texts = entries.filter((entry) => entry.function === 'checkAgree').map(({ params }) => params as FormValues);
    return texts.map((text) => text?.[String(value)] ?? '').join('');
  },

  /** A code's name; where the schema says so, with those of the items above it. */
  async getParamName(call) {
    const { showAllName, linkMark } = configOf(call.schema);
    const items = await itemsFor(call);
    const path: ParamItem[] = [];
    // Climbs from the item to its parents, putting each in front, so 3 becomes 1, 2, 3. The test
    // against path stops the loop when items are each other's parents. An unknown code never
    // enters it and gives the empty text.
    for (let item = itemOf(items, call.value); item && !path.includes(item); item = parentOf(items, item)) {
      path.unshift(item);
      // Without showAllName the item itself is enough.
      if (!showAllName) break;
    }
    return path.map(({ title }) => title).join(String(linkMark ?? '/'));
  },

  async getParamNames(call) {
    const codes = listIn<unknown>(call.value);
    // An empty list asks for no items.
    const items = codes.length ? await itemsFor(call) : [];
    // An unknown code keeps its place as an empty text: 1, 7 and 2 show two names with a gap
    // between them.
    return codes.map((code) => itemOf(items, code)?.title ?? '').join(nameSeparator());
  },

  /** Of one code, of codes with commas between them, or of a list; in Chinese whatever the language. */
  async getParamsName(call) {
    const { value } = call;
    // Spaces are not trimmed, so in "1, 7" the second code would be " 7" and match nothing.
    const codes = typeof value === 'string' ? value.split(',') : listIn<unknown>(value);
    const items = codes.length ? await itemsFor(call) : [];
    // Uses shortName and a fixed separator, where getParamNames uses the title and a separator
    // that depend on the language.
    return codes.map((code) => itemOf(items, code)?.shortName ?? '').join('、');
  },

  /** For some codes, such as "other", a remark in the form says more than the code's name. */
  async getParamRemarkName({ value, schema, rootFormData }) {
    const { otherField } = configOf(schema);
    // The setting is evaluated as an expression. If that gives no list, all three parts are
    // undefined and the answer is the empty text.
    const [paramCode, codes, place] = listIn<unknown>(orElse<unknown>([], () => evaluate(String(otherField ?? '[]'))));
    // The comparison is strict, so the number 9 does not match a listed "9". Where the form has no
    // remark, the third part of the setting is shown itself.
    if (listIn<unknown>(codes).includes(value)) return findData(rootFormData, String(place)) || place;
    return paramCode ? (itemOf(await paramUtil.get(String(paramCode)), value)?.title ?? '') : '';
  },

  /** A field of the document that the value names; the value itself without one. */
  async getDocumentByUniqueId({ value, schema }, { strict }) {
    // The field to show is split off, so that the rest is just the address of the document.
    const { displayFiledName = '', ...place } = placeOf(schema);
    // A failed read counts as no document, and the id is then shown instead of an error.
    const document = await strict.getDocumentByUniqueId({ ...place, id: String(value) }).catch(() => undefined);
    const { formData } = document?.content ?? {};
    return formData ? nameIn(formData, displayFiledName) || value : value;
  },

  async getDocumentsByUniqueIds({ value, schema }, { documents }) {
    const { displayFiledName = '', ...place } = placeOf(schema);
    const ids = listIn<string>(value);
    const found = ids.length ? rowsOf<BusinessDocument>(await documents.getDocumentsByIds({ ...place, ids })) : [];
    // The texts follow the rows that come back, not the list of ids. A document without the field
    // gives an empty text here, not its id.
    return found.map(({ content }) => nameIn(content.formData, displayFiledName) ?? '').join(nameSeparator());
  },

  eval(call) {
    const { displayExpression } = configOf(call.schema);
    if (typeof displayExpression !== 'string') return undefined;
    // The expression sees the whole call as props, so it can read props.value or props.refData.
    // The stored value is the fallback.
    return orElse(call.value, () => evaluateRule(displayExpression, { props: call }));
  },
};

/**
 * An English name takes precedence when englishNameIn finds one; otherwise the configured field is
 * read.
 */
const nameIn = (record: FormValues, field: string): unknown => englishNameIn(record, field) ?? findData(record, field);

/**
 * An empty list is truthy in JavaScript, so it needs a test of its own.
 */
const says = (value: unknown) => Boolean(value) && !(Array.isArray(value) && !value.length);

/**
 * Only the parts that getObligorName reads. All are optional, since the field may stand on a page
 * without them.
 */
interface ReportPage {
  state?: { code?: string };
  obligorRatingHistory?: ObligorList;
  roleInfoList?: ObligorList;
}
interface ObligorList {
  state?: { dataSource?: readonly FormValues[] };
}

const itemsFor = ({ schema }: DisplayCall): Promise<ParamItem[]> => paramUtil.get(String(configOf(schema).paramCode));
/** A code and its text are the same. */
const itemOf = (items: readonly ParamItem[], code: unknown) => items.find(({ name }) => name === String(code));
/**
 * Parents are linked by id, while codes are matched by name; the two must not be mixed up.
 */
const parentOf = (items: readonly ParamItem[], { parentId }: ParamItem) => items.find(({ id }) => id === parentId);

/**
 * Reads the address of a document from the schema. The fallback "archive" is the same as the
 * default in the referenced settings below, and the two should change together.
 */
function placeOf(schema: DisplayCall['schema']) {
  const { serviceName = 'archive', collectionName = '', displayFiledName } = configOf(schema);
  return {
    serviceName,
    collectionName,
    displayFiledName: isEmptyValue(displayFiledName) ? '' : String(displayFiledName),
  };
}

const paramCode: Settings = { paramCode: { kind: 'paramType', label: ['参数类型', 'Parameter type'] } };
const referenced: Settings = {
  serviceName: { kind: 'service', label: ['模块名称', 'Service'], default: 'archive' },
  collectionName: { kind: 'collection', label: ['集合名称', 'Collection'] },
  displayFiledName: { kind: 'foreignField', label: ['显示字段', 'Field that is shown'] },
};

/**
 * A schema that names "common/eval" gets the function eval.
 */
export const aliases: Aliases = { displayFun: { 'common/eval': 'eval' } };

/**
 * The keys are those that the functions read through configOf. The defaults repeat the fallbacks
 * in the code, such as "/" for linkMark and 0 for precision, so the settings show what happens
 * when nothing is stored.
 */
export const settings: RuleSettings = {
  displayFun: {
    getParamName: {
      ...paramCode,
      showAllName: { kind: 'switch', label: ['显示所有上级', 'With all levels above'] },
      linkMark: { kind: 'text', label: ['层级分隔符', 'Between the levels'], default: '/' },
    },
    getParamNames: paramCode,
    getParamsName: paramCode,
    getParamRemarkName: {
      otherField: {
        kind: 'text',
        label: ['参数类型、代码、备注字段', 'Parameter type, codes and field of the remark'],
      },
    },
    getDocumentByUniqueId: referenced,
    getDocumentsByUniqueIds: referenced,
    numberFormat: {
      precision: { kind: 'number', label: ['小数位数', 'Decimals'], default: 0 },
      rawContent: { kind: 'text', label: ['原样显示的值', 'Value that stays as it is'] },
    },
    formatToYYYYMMDD: { formatStr: { kind: 'text', label: ['日期格式', 'Format'], default: 'YYYY-MM-DD' } },
    eval: { displayExpression: { kind: 'expression', label: ['显示表达式', 'Expression'] } },
  },
};

/**
 * Pairs of a Chinese and an English title, under the same names as the functions in displayFun.
 */
export const titles: RuleTitles = {
  displayFun: {
    trStr: ['按语言翻译', 'Translated'],
    numberFormat: ['千分位数字', 'Number with separators'],
    formatToYYYYMMDD: ['日期', 'Date'],
    getUserNameByUserId: ['用户名称', 'Name of a user'],
    getGroupNameByGroupId: ['机构名称', 'Name of an organisation'],
    getArrayConvertString: ['列表连接成一行', 'List as one text'],
    getUserNamesByUsersId: ['多个用户名称', 'Names of several users'],
    getRoleInfoIdByName: ['债务人编号', 'Number of an obligor'],
    getObligorName: ['债务人在报告中的位置', 'Place among the obligors'],
    getOpinionAgreeNameById: ['审批意见', 'Opinion in words'],
    getParamName: ['参数名称', 'Name of a parameter item'],
    getParamNames: ['多个参数名称', 'Names of parameter items'],
    getParamsName: ['参数中文名称', 'Chinese names of parameter items'],
    getParamRemarkName: ['参数名称或备注', 'Name of a parameter item or its remark'],
    getDocumentByUniqueId: ['另一单据的字段', 'Field of another document'],
    getDocumentsByUniqueIds: ['多个单据的字段', 'Field of several documents'],
    eval: ['表达式', 'Expression'],
  },
};
