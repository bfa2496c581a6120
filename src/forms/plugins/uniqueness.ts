/** Codes and combinations of values that only one document may hold. */
import type { FormValues } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { isOwnDocument } from '@/engine/rules/ownDocument';
import type { PluginServices, RuleSettings, Rules } from '@/engine/rules/pluginContract';

interface Place {
  serviceName: string;
  collectionName: string;
}

/** The documents whose form data hold these values. Rejects when it could not ask, so that nothing passes by luck. */
const holding = ({ strict }: PluginServices, { serviceName, collectionName }: Place, condition: FormValues) =>
  strict.getDocuments({ serviceName, collectionName, condition });

const CUSTOMERS = { serviceName: 'customer', collectionName: 'customer_basic_info' };
const OPPORTUNITIES = { serviceName: 'customer', collectionName: 'Opportunity_Info' };

const TAKEN: Record<string, readonly [chinese: string, english: string]> = {
  licenseNum: ['统一社会信用代码重复，请重新输入！', 'This credit code is taken, please enter another!'],
  publicInstitutionCode: [
    '事业单位唯一标识码重复，请重新输入！',
    'This institution code is taken, please enter another!',
  ],
  taxIdentNum: ['纳税人识别号重复，请重新输入！', 'This taxpayer number is taken, please enter another!'],
};

/** The firm's own companies share their codes. */
const isOwnCompany = ({ custName, custEnglishName }: FormValues) =>
  String(custName ?? '').includes('Quorlen') || !custEnglishName || String(custEnglishName).includes('Quorlen');

export const validators: Rules['validators'] = {
  async creditCode({ value, rule, rootFormData }, services) {
    if (!value) return undefined;
    const place = { serviceName: 'financing', collectionName: 'financing_customer_info' };
    const found = await holding(services, place, { [rule.field]: value });
    const isTaken = found.some(({ content }) => content.formData.custCode !== rootFormData.custCode);
    return isTaken && trStr('统一信用代码重复，请重新输入！', 'This credit code is taken, please enter another!');
  },

  async checkCreditCode({ value, rule: { field }, rootFormData }, services) {
    if (!value || isOwnCompany(rootFormData)) return undefined;
    const { custId } = rootFormData;
    const [chinese, english] = TAKEN[field] ?? [];
    const customers = await holding(services, CUSTOMERS, { [field]: value });
    if (customers.some(({ content }) => content.formData.custId !== custId) && chinese) return trStr(chinese, english);
    if (field !== 'licenseNum') return undefined;
    const opportunities = await holding(services, OPPORTUNITIES, { [field]: value });
    return (
      opportunities.some(({ content }) => content.formData.BPCode !== custId) && chinese && trStr(chinese, english)
    );
  },

  async accessoryCode(call, { strict }) {
    const { value, rule } = call;
    if (rule.field !== 'accessoryCode' || !value) return undefined;
    const found = await strict.getDocumentsByCondition({
      payLoad: {
        serviceName: 'contract',
        collectionName: 'contract_accessory_info',
        searchFactors: [{ conditionKey: 'content.formData.accessoryCode', conditionValue: value, operation: 'is' }],
      },
    });
    const isTaken = found.some((document) => !isOwnDocument(document, call));
    return isTaken && trStr('合同编号重复，请重新输入', 'This contract number is taken, please enter another');
  },
};

interface ExistsParams extends Place {
  fieldNames: string[];
}

const ALREADY_THERE = ['已存在，请重新输入！', ' already exists, please enter another!'] as const;

export const beforeSave: Rules['beforeSave'] = {
  async checkExists(call, services) {
    const { data, schema, params } = call;
    const { fieldNames, ...place } = params as ExistsParams;
    const taken: string[] = [];
    for (const name of fieldNames.filter((field) => data[field])) {
      const found = await holding(services, place, { [name]: data[name] });
      const field = schema.properties?.[name];
      if (found.some((document) => !isOwnDocument(document, call)))
        taken.push(trStr(field?.description ?? name, field?.enName));
    }
    if (taken.length) services.message.error(taken.join(',') + trStr(...ALREADY_THERE));
    return !taken.length;
  },

  async checkRepeat({ data, schema, params }, { message, userName }) {
    const { listName, fieldName } = params as { listName: string; fieldName: string };
    const rows = Array.isArray(data[listName]) ? (data[listName] as FormValues[]) : [];
    const values = rows.map((row) => row[fieldName]);
    const repeated = values.findIndex((value, at) => values.indexOf(value) < at);
    if (repeated < 0) return true;
    const column = schema.properties?.[listName]?.items?.properties?.[fieldName];
    const name = values[repeated] ? await userName(String(values[repeated])) : '';
    message.error(
      `${trStr(column?.description ?? fieldName, column?.enName)} ${name} ${trStr(...ALREADY_THERE).trim()}`,
    );
    return false;
  },

  async subjectNumber(call, { strict, message }) {
    const { data } = call;
    const kvMap = { '$$:subjectNumber': data.subjectNumber, '$$:thirdAndICC': data.thirdAndICC };
    const [first] = await strict.getDocumentsBySqlCodeAndNotPage<{ uniqueId?: string }>({
      serviceName: 'archive',
      collectionName: 'subject_number',
      configCode: 'subjectNumber',
      bodyObject: { kvMap },
    });
    if (!first || isOwnDocument(first, call)) return true;
    message.warning(trStr('总帐账号已存在', 'This general-ledger account already exists'));
    return false;
  },
};

export const settings: RuleSettings = {
  beforeSave: {
    checkExists: {
      'params.serviceName': { kind: 'service', label: ['模块名称', 'Service'] },
      'params.collectionName': { kind: 'collection', label: ['集合名称', 'Collection'] },
      'params.fieldNames': { kind: 'fields', label: ['不能重复的字段', 'Fields that must be unique'] },
    },
    checkRepeat: {
      'params.listName': { kind: 'field', label: ['列表字段', 'List'] },
      'params.fieldName': { kind: 'text', label: ['不能重复的列', 'Column that must be unique'] },
    },
  },
};
