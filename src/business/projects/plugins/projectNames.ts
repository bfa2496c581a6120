/** A project is called after its customers. */
import type { FormValues } from '@/core/documents';
import { isEmptyValue } from '@/core/values';
import type { PluginServices, RuleSettings, Rules, RuleTitles } from '@/engine/rules/pluginContract';
import type { Settings } from '@/engine/settings';

/** The customer and, where there are some, the other lessees in the order in which they were chosen. */
async function namesOf(custName: unknown, project: FormValues, { strict }: PluginServices): Promise<string> {
  const names = [custName];
  // Other lessees count only while isCommonLessee is "1"; a list that stands beside another value
  // is passed over.
  const lessees = project.isCommonLessee === '1' && Array.isArray(project.CommonLessee) ? project.CommonLessee : [];
  // Read one after the other, so the names come in the order of the ids.
  for (const id of lessees as string[]) {
    const place = { serviceName: 'customer', collectionName: 'customer_basic_info' };
    names.push((await strict.getDocumentById({ ...place, id }))?.content.formData.custName);
  }
  // Whoever has no name leaves no gap: 甲, undefined and 乙 give "甲、乙".
  return names.filter((name) => !isEmptyValue(name)).join('、');
}

const fieldOf = (params: unknown) => (params as { fieldName: string }).fieldName;
/**
 * The rules find refData in different places: on creation in the context, on saving in the props.
 * Without it the customer's name is undefined, and namesOf leaves it out.
 */
const customerIn = ({ refData }: Readonly<Record<string, unknown>>) => (refData as FormValues | undefined)?.custName;

export const beforeCreate: Rules['beforeCreate'] = {
  async generateProjectName({ data, params, context }, services) {
    const field = fieldOf(params);
    // A name that is already there stays, and no customer is read.
    if (!isEmptyValue(data.formData[field])) return data;
    const name = await namesOf(customerIn(context), data.formData, services);
    // Builds new objects, so the data handed in stays as it was.
    return { ...data, formData: { ...data.formData, [field]: name } };
  },
};

export const beforeSave: Rules['beforeSave'] = {
  /** The same for a project that was stored without a name. */
  async projectNoCreate({ params, props, state, fill }, services) {
    const { auditFormData, currentFormData } = state;
    const field = fieldOf(params);
    // Both must hold: the document has an id, and its name is empty. A name that somebody entered
    // is not replaced, and a new document is left to generateProjectName.
    if (auditFormData?.uniqueId && isEmptyValue(currentFormData[field])) {
      fill({ [field]: await namesOf(customerIn(props), currentFormData, services) });
    }
    return true;
  },
};

/**
 * Both rules read their field through fieldOf, so they share this one setting.
 */
const named: Settings = { 'params.fieldName': { kind: 'field', label: ['名称字段', 'Field for the name'] } };

export const settings: RuleSettings = {
  beforeCreate: { generateProjectName: named },
  beforeSave: { projectNoCreate: named },
};

export const titles: RuleTitles = {
  beforeSave: {
    projectNoCreate: ['补全项目名称', 'Names a project without a name'],
  },
  beforeCreate: {
    generateProjectName: ['按客户生成项目名称', 'Project named after its customers'],
  },
};
