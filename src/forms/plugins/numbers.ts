/** Numbers of documents that are stored for the first time. */
import type { DocumentContent, FormValues } from '@/core/documents';
import type { GeneratorCall, PluginServices, RuleSettings, Rules } from '@/engine/rules/pluginContract';
import { fillTemplate } from '@/engine/rules/ruleTexts';
import type { Settings } from '@/engine/settings';

interface NumberParams {
  fieldName: string;
  /** "$" and a name take the value of that field. */
  prefix?: string;
  beforeNum?: string;
  suffix?: string;
  url: string;
}

const withField = (data: DocumentContent, name: string, value: unknown): DocumentContent => ({
  ...data,
  formData: { ...data.formData, [name]: value },
});

/** A field is looked for in the record above, then in the direct contract, then in the document itself. */
function resolve(text = '', { context, state, data }: GeneratorCall): { text: string; isField: boolean } {
  if (!text.startsWith('$')) return { text, isField: false };
  const refData = state.refData as { DirectContract?: FormValues };
  const holder = (context.parentFormData as FormValues | undefined) ?? refData.DirectContract ?? data.formData;
  return { text: String(holder[text.slice(1)] ?? ''), isField: true };
}

const FAILED = '客户号生成失败,请联系管理员！';

function serialOf(call: GeneratorCall, prefix: string, { serial }: PluginServices): Promise<string> {
  const { url } = call.params as NumberParams;
  return serial(url.includes('`') ? fillTemplate(url, { ...call, prefix }) : url, FAILED);
}

const generators = {
  async generateCustomerNo(call, services) {
    const { fieldName, prefix: given, suffix = '' } = call.params as NumberParams;
    const { text: prefix, isField } = resolve(given, call);
    const serial = await serialOf(call, prefix, services);
    return withField(call.data, fieldName, isField ? prefix + suffix + serial : prefix + serial + suffix);
  },

  async autoGenerate(call, services) {
    const { fieldName, prefix: given, beforeNum = '', suffix = '' } = call.params as NumberParams;
    const { text: prefix, isField } = resolve(given, call);
    const serial = await serialOf(call, prefix, services);
    const before = call.data.formData[fieldName];
    if (!isField && !beforeNum && before) return call.data;
    return withField(call.data, fieldName, prefix + beforeNum + serial + suffix);
  },

  /** The next number among the rows of the document above. */
  addTransactionNo({ data, context }) {
    const { fulfillmentRatio: rows } = (context.parentFormData ?? {}) as { fulfillmentRatio?: FormValues[] };
    const highest = rows?.length ? Math.max(1, ...rows.map(({ no }) => Number(no) || 0)) : 0;
    return withField(data, 'no', String(highest + 1));
  },
} satisfies Rules['beforeCreate'];

export const beforeCreate: Rules['beforeCreate'] = generators;
export const initFormData: Rules['initFormData'] = { generateCustomerNo: generators.generateCustomerNo };

const number: Settings = {
  'params.fieldName': { kind: 'field', label: ['编号字段', 'Field for the number'] },
  'params.url': { kind: 'text', label: ['流水号地址', 'Address of the counter'] },
  'params.prefix': { kind: 'text', label: ['前缀', 'Prefix'], isComputed: true },
  'params.suffix': { kind: 'text', label: ['后缀', 'Suffix'] },
};

export const settings: RuleSettings = {
  beforeCreate: {
    generateCustomerNo: number,
    autoGenerate: {
      ...number,
      'params.beforeNum': { kind: 'text', label: ['流水号前的文字', 'Text before the serial'] },
    },
  },
  initFormData: { generateCustomerNo: number },
};
