/** Numbers of documents that are stored for the first time. Most end in a serial that the server counts. */
import { mapValues } from 'lodash-es';
import { fiscalYear } from '@/core/dateUtil';
import dayjs from '@/core/dayjs';
import type { DocumentContent, FormValues } from '@/core/documents';
import { evaluateRule, orElse } from '@/core/expressions';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { GeneratorCall, PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import { fillAddress, fillTemplate } from '@/engine/rules/ruleTexts';
import type { Settings } from '@/engine/settings';

type Generator = Rules['beforeCreate'][string];

/**
 * Parameters arrive unchecked from the configuration; paramsOf only casts them, so an optional one
 * may be missing wherever it is read.
 */
interface NumberParams {
  fieldName: string;
  /** "$" and a name take the value of that field; so does `beforeNum` in some numbers. */
  prefix?: string;
  beforeNum?: string;
  /**
   * Taken literally, even with a "$" in front.
   */
  suffix?: string;
  /** The address of the counter. */
  url?: string;
  template?: string;
  /**
   * Names the field whose value becomes code in the template and part of the counter's key.
   */
  codeFieldName?: string;
  serviceName?: string;
  collectionName?: string;
}

const FAILED = {
  customer: '客户号生成失败,请联系管理员！',
  number: '编号生成失败,请联系管理员！',
  label: '标签编号生成失败,请联系管理员！',
  archive: '档案编号生成失败,请联系管理员！',
};

const paramsOf = ({ params }: GeneratorCall) => params as NumberParams;
/** What the form shows. */
const shown = ({ state, data }: GeneratorCall): FormValues => state.currentFormData ?? data.formData;

/**
 * Copies both levels, so the document that was passed in stays unchanged.
 */
export const withField = (data: DocumentContent, name: string, value: unknown): DocumentContent => ({
  ...data,
  formData: { ...data.formData, [name]: value },
});

/**
 * The key is encoded because it may hold characters such as "&" or "$" that would otherwise change
 * the address; the pattern goes in as it is.
 */
const counter = (key: string, pattern: string) =>
  `/api/param/serialNumber?moduleCode=${encodeURIComponent(key)}&pattern=${pattern}`;

interface Drawing {
  url: string;
  failure: string;
  fieldName: string;
  /** Serials that were given back are used up first. */
  isReturnedFirst?: boolean;
}

/**
 * The address is part of the key, so another prefix or date in it leads to a serial of its own,
 * while the same field and address find the one drawn before.
 */
const placeOf = ({ fieldName, url }: Drawing) => `${fieldName} ${url}`;

/** A serial for the field. After a refused save it is still there, and no other one is drawn. */
async function draw({ drawn }: GeneratorCall, { serial }: PluginServices, drawing: Drawing): Promise<string> {
  const { url, failure, isReturnedFirst } = drawing;
  const key = placeOf(drawing);
  // A refusal by the server leaves this line with an error before anything is remembered, so the
  // next try asks again.
  const next = drawn?.get(key) ?? (await serial(url, failure, isReturnedFirst));
  drawn?.set(key, next);
  return next;
}

// ---------------------------------------------------------------- joined from a prefix and a serial

interface Parts {
  prefix: string;
  beforeNum: string;
  serial: string;
  suffix: string;
  /** Whether the prefix, and the text before the serial, come from fields. */
  isField: boolean;
  isBeforeField: boolean;
}

/**
 * How one kind of number differs from the usual one. What is left out gets its default in join:
 * the configured prefix and counter, the fields of a DirectContract, and the parts in their usual
 * order.
 */
interface Joined {
  failure: string;
  /** The prefix that the document itself tells; the configured one without an answer. */
  prefix?: (call: GeneratorCall, services: PluginServices) => string | undefined;
  /** Its own counter in place of the configured one; null for numbers without a serial. */
  counter?: (call: GeneratorCall, isField: boolean) => string | undefined | null;
  /** Where fields are looked for: in the first of these records that is there. */
  holders?: (call: GeneratorCall) => unknown[];
  layout?: (parts: Parts, services: PluginServices) => readonly string[];
}

/**
 * The form comes last and serves when there is neither a parent nor such a reference. Only the
 * record's presence counts: an empty one still wins, and its fields then read as nothing.
 */
const referenced = (name: string) => (call: GeneratorCall) => [
  call.context?.parentFormData,
  call.state.refData?.[name],
  shown(call),
];

const SEGMENTS: Record<string, string> = { 0: 'IN', 1: 'HE', 2: 'EN', 3: 'CO', 4: 'TR' };
const segmentOf = (segment: unknown) => SEGMENTS[String(segment)];

const JOINED: Record<string, Joined> = {
  generateCustomerNo: {
    failure: FAILED.customer,
    // With prefix A from a field, suffix S and serial 007 this gives AS007; with a plain P it
    // gives P007S.
    layout: ({ prefix, serial, suffix, isField }) => (isField ? [prefix, suffix, serial] : [prefix, serial, suffix]),
  },
  subContract: {
    failure: FAILED.customer,
    holders: referenced('contract'),
    // Undefined means the configured address. For contract c1 the key is c1, so each contract has
    // a count of its own.
    counter: (call, isField) => (isField ? counter(String(shown(call).contractId ?? ''), '00') : undefined),
  },
  generateLoanNum: {
    failure: FAILED.customer,
    layout({ prefix, beforeNum, serial, suffix, isField, isBeforeField }) {
      if (!isField) return [prefix, beforeNum, serial, suffix];
      // Hyphens appear just when both texts come from fields, as in A-K-007S. A plain beforeNum is
      // dropped beside a prefix from a field, which gives A007S.
      return isBeforeField ? [prefix, '-', beforeNum, '-', serial, suffix] : [prefix, serial, suffix];
    },
  },
  generateArchiveNum: {
    failure: FAILED.archive,
    layout({ prefix, serial, suffix, isField }, { now }) {
      const date = dayjs(now()).format('YYYYMMDD');
      return isField ? [prefix, suffix, date, serial] : [prefix, date, serial, suffix];
    },
  },
  autoConferNum: {
    failure: FAILED.number,
    // The configured prefix is only a switch here: when it is set, the year and month stand in its
    // place, as in 202403007S; when it is empty, the number has no prefix.
    prefix: (call, { now }) => paramsOf(call).prefix && dayjs(now()).format('YYYYMM'),
    layout: ({ prefix, serial, suffix }) => [prefix, serial, suffix],
  },
  contractCode: {
    failure: FAILED.label,
    prefix(call) {
      if (paramsOf(call).fieldName !== 'ContractCode') return undefined;
      return shown(call).businessType === '0' ? 'S' : 'F';
    },
    layout: ({ prefix, serial }) => [prefix, serial],
  },
  LabelNumber: {
    failure: FAILED.label,
    // Segment 3 gives CO; an unlisted one such as 9 gives the configured prefix.
    prefix: (call) => segmentOf(shown(call).segment) ?? paramsOf(call).prefix,
    // The business date decides here, not the device's clock. With 11 as the first month of the
    // year, 2024-10-31 gives 2024 and 2024-11-01 gives 2025.
    layout: ({ prefix, serial }, { businessDate }) => [prefix, fiscalYear(businessDate(), 11), serial],
  },
  repaymentNumber: {
    failure: FAILED.label,
    prefix(call) {
      const { segment, segments } = shown(call);
      // A filled segment decides alone, so segment 0 with segments 1 gives IN.
      if (!isEmptyValue(segment)) return segmentOf(segment) ?? paramsOf(call).prefix;
      return { 0: 'IN', 1: 'HE' }[String(segments)] ?? 'EN';
    },
    layout: ({ prefix, serial }) => [prefix, 'SCH', serial],
  },
  generateOnhireNum: {
    failure: FAILED.number,
    // Only the document itself is asked, not the parent or a reference.
    holders: ({ data }) => [data.formData],
    // Null, unlike undefined, tells join to draw no serial, which leaves a number such as AKS.
    counter: () => null,
  },
};

const isReference = (text: string) => text.startsWith('$');

/**
 * Settles the prefix first, since the address of the counter may contain it, then draws the serial
 * and hands the parts to the layout.
 */
async function join(call: GeneratorCall, services: PluginServices, how: Joined): Promise<string> {
  const { prefix: configured = '', beforeNum = '', suffix = '', url = '', fieldName } = paramsOf(call);
  const { failure, holders = referenced('DirectContract'), layout = inOrder } = how;
  // The lists built by referenced end in the form, so a record is found; read relies on one being
  // there.
  const holder = holders(call).find(Boolean) as FormValues;
  const read = (text: string) => (isReference(text) ? String(holder[text.slice(1)] ?? '') : text);
  const own = how.prefix?.(call, services);
  const prefix = own ?? read(configured);
  // A prefix that the rule itself supplied does not count as coming from a field, even if the
  // configured one has a "$".
  const isField = own === undefined && isReference(configured);
  const ownCounter = how.counter?.(call, isField);
  // The resolved prefix is put over the call, so an address that names prefix gets "A" and not
  // "$area".
  const address = ownCounter ?? fillAddress(url, { ...call, prefix });
  const serial = ownCounter === null ? '' : await draw(call, services, { url: address, failure, fieldName });
  const parts = { prefix, beforeNum: read(beforeNum), serial, suffix, isField, isBeforeField: isReference(beforeNum) };
  return layout(parts, services).join('');
}

const inOrder = ({ prefix, beforeNum, serial, suffix }: Parts) => [prefix, beforeNum, serial, suffix];

const joined =
  (how: Joined): Generator =>
  async (call, services) =>
    withField(call.data, paramsOf(call).fieldName, await join(call, services, how));

// ---------------------------------------------------------------- filled into a template

type Values = Record<string, unknown>;

interface Templated {
  /** What the template may name, beside the serial and the user's organisation. */
  values: (call: GeneratorCall, services: PluginServices) => Values | Promise<Values>;
  /** Draws a new number also where the form holds one. */
  isAlwaysNew?: boolean;
  isReturnedFirst?: boolean;
  counter?: (call: GeneratorCall) => string;
  /** Where a document may hold the number already; it is drawn anew then. */
  place?: (params: NumberParams) => { serviceName?: string; collectionName: string };
}

const deviceDate =
  (formats: Record<string, string>) =>
  (_: GeneratorCall, { now }: PluginServices): Values =>
    Object.fromEntries(Object.entries(formats).map(([name, format]) => [name, dayjs(now()).format(format)]));

const usual: Templated = { values: deviceDate({ year: 'YYYY', day: 'YYMMDD' }), isReturnedFirst: true };

const TEMPLATED: Record<string, Templated> = {
  generateWithTemplate: usual,
  generateWithTemplateAndCheckExist: {
    ...usual,
    place: ({ serviceName, collectionName = '' }) => ({ serviceName, collectionName }),
  },
  generateInvoiceNo: usual,
  generateDocumentNo: {
    values({ data }) {
      const date = dayjs(String(data.formData.postingDate ?? ''));
      // A missing posting date is refused here too, since an empty text is no valid date.
      if (!date.isValid()) throw new Error(trStr('请先填写记账日期！', 'Please enter the posting date first!'));
      const postingDate = date.format('YYYY-MM-DD');
      const year = fiscalYear(postingDate, 10);
      // For 2024-10-01 the month is the text 10 and the year is 2025, as the fiscal year begins in
      // October. In March month would be 03 but NewMonth 3, without the zero.
      return { postingDate, month: date.format('MM'), NewMonth: date.month() + 1, year, yearDate: year };
    },
    isReturnedFirst: true,
  },
  processNum: {
    // The date comes from a query to the contract service, not from the device.
    async values(_, { strict }) {
      const place = { serviceName: 'contract', collectionName: 'system_date', configCode: 'processNum' };
      const [row] = await strict.getDocumentsBySqlCodeAndNotPage<{ currentDate?: string }>(place);
      const currentDate = row?.currentDate;
      if (!currentDate) throw failed(FAILED.number);
      // The last two digits of the fiscal year: 2024-12-01 gives 25, 2024-09-30 gives 24.
      return { currentDate, year: fiscalYear(currentDate, 10).slice(-2), month: dayjs(currentDate).month() + 1 };
    },
  },
  generateFinancingCustNo: {
    values: deviceDate({ year: 'YYYY', month: 'MM', day: 'DD' }),
    place: () => ({ serviceName: 'contract', collectionName: 'financing_customer_info' }),
  },
  'manufacturer/manufacturerPlanCode': { values: deviceDate({ year: 'YYYY', month: 'MM' }), isAlwaysNew: true },
  financingContractCode: {
    values: (call, services) => ({ ...deviceDate({ year: 'YYYY' })(call, services), code: codeOf(call) }),
    isAlwaysNew: true,
    // The backslash keeps the yyyy placeholder as literal text in the key. With code K the key is
    // zlzjK followed by that placeholder, encoded.
    counter: (call) => counter(`zlzj${codeOf(call)}\${yyyy}`, '000'),
  },
};

const codeOf = (call: GeneratorCall) => call.data.formData[paramsOf(call).codeFieldName ?? ''] ?? '';

const failed = (failure: string) => new Error(trStr(failure, 'No number could be made, please ask the administrator!'));

const ATTEMPTS = 10;

/**
 * Keeps a typed number unless the rule wants a new one. Otherwise it gathers the values, draws a
 * serial and fills the template, and repeats this with another serial while the result is found in
 * use.
 */
const templated =
  (how: Templated): Generator =>
  async (call, services) => {
    const { data } = call;
    const params = paramsOf(call);
    const { fieldName, template = '', url = '' } = params;
    const typed = shown(call)[fieldName];
    if (!how.isAlwaysNew && !isEmptyValue(typed)) return withField(data, fieldName, typed);

    // Template and address are searched together, so the organisation is fetched once, and only if
    // either names it.
    const values = { ...(await how.values(call, services)), ...(await groupFor(template + url, services)) };
    const address = how.counter?.(call) ?? fillAddress(url, values);
    const isReturnedFirst = how.isReturnedFirst && url.includes('`');
    const drawing = { url: address, failure: FAILED.number, fieldName, isReturnedFirst };
    let number: string | undefined;
    for (let attempt = 1; attempt <= ATTEMPTS; attempt += 1) {
      const serial = address ? await draw(call, services, drawing) : '';
      number = apply(template, { ...values, serial });
      const place = how.place?.(params);
      // Without a place to search, or without a number to search for, one round is enough.
      if (!place || number === undefined) break;
      const holders = await services.strict.getDocuments({ ...place, condition: { [fieldName]: number } });
      if (!holders.length) break;
      // Draw would return the remembered serial again and the loop would make the same number, so
      // it is forgotten first. In the tenth round it stays, and that round's number is the result.
      if (attempt < ATTEMPTS) call.drawn?.delete(placeOf(drawing));
    }
    return number === undefined ? data : withField(data, fieldName, number);
  };

/** Between back quotes stands a text with places to fill, otherwise an expression. One that fails makes no number. */
function apply(template: string, values: Values): string | undefined {
  if (template.startsWith('`')) return fillTemplate(template, values);
  // An unknown name, as in nobody + serial, raises an error, which orElse turns into undefined. An
  // empty template also ends in no number.
  const number = template && orElse<unknown>(undefined, () => evaluateRule(template, values));
  return isEmptyValue(number) ? undefined : String(number);
}

/** The user's organisation, for templates that ask for it. Without its code the number would lack a part. */
async function groupFor(templates: string, { currentGroup }: PluginServices): Promise<Values> {
  if (!/\b(currentGroup|departmentId)\b/.test(templates)) return {};
  const data = await currentGroup();
  if (!data?.code) throw failed(FAILED.number);
  return { currentGroup: { data }, departmentId: data.code };
}

// ---------------------------------------------------------------- the rest

const INVOICES: Record<string, { fieldName: string; counter: string }> = {
  '00': { fieldName: 'invoiceNo', counter: counter('invoice', '0000000000') },
  '01': { fieldName: 'receiptNo', counter: counter('receipt', '00000') },
};

const generateCustomerNo = joined(JOINED.generateCustomerNo as Joined);

export const beforeCreate: Rules['beforeCreate'] = {
  ...mapValues(JOINED, joined),
  ...mapValues(TEMPLATED, templated),

  async autoGenerate(call, services) {
    const { fieldName, prefix = '', beforeNum } = paramsOf(call);
    const number = await join(call, services, { failure: FAILED.customer });
    // A number in the document stays only if the prefix is plain and beforeNum is empty: with
    // prefix P a typed number is kept, with B added it becomes PB007S.
    const isKept = !isReference(prefix) && !beforeNum && call.data.formData[fieldName];
    return isKept ? call.data : withField(call.data, fieldName, number);
  },

  /** The next number among the rows of the document above. */
  addTransactionNo({ data, context }) {
    const { fulfillmentRatio: rows } = (context.parentFormData ?? {}) as { fulfillmentRatio?: FormValues[] };
    // Rows without a usable number count as 0, yet any row at all makes the highest at least 1. So
    // no rows give 1, rows without numbers give 2, and rows 3 and 5 give 6.
    const highest = rows?.length ? Math.max(1, ...rows.map(({ no }) => Number(no) || 0)) : 0;
    return withField(data, 'no', String(highest + 1));
  },

  async autoGenerateManualInvoice(call, services) {
    const invoice = INVOICES[String(shown(call).makeInvoiceType)];
    if (!invoice || !isEmptyValue(shown(call)[invoice.fieldName])) return call.data;
    const { fieldName, counter: url } = invoice;
    // The "1" is not part of the serial: 007 becomes 1007.
    return withField(
      call.data,
      fieldName,
      `1${await draw(call, services, { url, failure: FAILED.number, fieldName })}`,
    );
  },
};

export const initFormData: Rules['initFormData'] = { generateCustomerNo };

const number: Settings = {
  'params.fieldName': { kind: 'field', label: ['编号字段', 'Field for the number'] },
  'params.url': { kind: 'text', label: ['流水号地址', 'Address of the counter'] },
};
/**
 * Prefix and beforeNum may take a field because join looks up just these two; the suffix is used
 * as written.
 */
const joinedNumber: Settings = {
  ...number,
  'params.prefix': { kind: 'text', label: ['前缀', 'Prefix'], takesField: true },
  'params.beforeNum': { kind: 'text', label: ['流水号前的文字', 'Text before the serial'], takesField: true },
  'params.suffix': { kind: 'text', label: ['后缀', 'Suffix'] },
};
const templatedNumber: Settings = {
  ...number,
  'params.template': { kind: 'text', label: ['编号模板', 'Template of the number'] },
};

/**
 * Entries below the two spreads replace the general ones of the same name. In this way
 * financingContractCode goes without an address, since it has a counter of its own. The generators
 * addTransactionNo and autoGenerateManualInvoice read no parameters and so have no entry.
 */
export const settings: RuleSettings = {
  beforeCreate: {
    ...mapValues(JOINED, () => joinedNumber),
    ...mapValues(TEMPLATED, () => templatedNumber),
    autoGenerate: joinedNumber,
    generateWithTemplateAndCheckExist: {
      ...templatedNumber,
      'params.serviceName': {
        kind: 'service',
        label: ['查重模块', 'Service in which it must be new'],
        default: 'archive',
      },
      'params.collectionName': { kind: 'collection', label: ['查重集合', 'Collection in which it must be new'] },
    },
    financingContractCode: {
      'params.fieldName': { kind: 'field', label: ['编号字段', 'Field for the number'] },
      'params.template': { kind: 'text', label: ['编号模板', 'Template of the number'] },
      'params.codeFieldName': { kind: 'field', label: ['合同代码字段', "Field with the contract's code"] },
    },
  },
  initFormData: { generateCustomerNo: joinedNumber },
};

export const titles: RuleTitles = {
  beforeCreate: {
    generateCustomerNo: ['客户编号', 'Customer number'],
    subContract: ['子合同编号', 'Number of a sub-contract'],
    generateLoanNum: ['借据编号', 'Loan number'],
    generateArchiveNum: ['档案编号', 'Archive number'],
    autoConferNum: ['会议编号', 'Conference number'],
    contractCode: ['合同编号', 'Contract number'],
    LabelNumber: ['标签编号', 'Label number'],
    repaymentNumber: ['还款编号', 'Repayment number'],
    generateOnhireNum: ['起租编号', 'Number of a lease start'],
    generateWithTemplate: ['按格式编号', 'Number by a pattern'],
    generateWithTemplateAndCheckExist: ['按格式编号且不重复', 'Free number by a pattern'],
    generateInvoiceNo: ['发票编号', 'Invoice number'],
    generateDocumentNo: ['单据编号', 'Document number'],
    processNum: ['流程编号', 'Process number'],
    generateFinancingCustNo: ['融资客户编号', 'Number of a financing customer'],
    'manufacturer/manufacturerPlanCode': ['厂商方案编号', "Number of a manufacturer's plan"],
    financingContractCode: ['融资合同编号', 'Financing contract number'],
    autoGenerate: ['前缀加流水号', 'Prefix and serial'],
    addTransactionNo: ['按上级单据的行编号', 'Next number among the rows above'],
    autoGenerateManualInvoice: ['手工发票编号', 'Number of a manual invoice'],
  },
  initFormData: {
    generateCustomerNo: ['客户编号', 'Customer number'],
  },
};
