/**
 * The documents that have to accompany a record. Which kinds there are, and which are required, stands in a parameter
 * tree: tabs, categories below them, kinds below those. Every kind has an entry per record, to which its files belong.
 */
import { rootsOf } from '@/admin/params/paramUtil';
import type { ParamItem } from '@/admin/params/types';
import { getTemplateByCode, isTemplate } from '@/admin/templates';
import { type BusinessDocument, strictInPlace } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { getFileList } from '@/files/service';
import { loadItems } from './params';

/** One kind of document for one record. */
interface ChecklistEntry {
  /** Its files belong to this. */
  id: string;
  name: string;
  isRequired: boolean;
  /** The tab and the category that hold it. */
  place: string;
}

interface EntryFields extends Record<string, unknown> {
  relateUniqueId: string;
  /** The key of the category. */
  category?: string;
  /** The title of the kind. */
  name?: string;
  /** "1" for a required kind whose description has no rule. */
  required?: string;
}

/**
 * Whether a rule makes a kind required. Rules stand before the first "|" of the description, separated by ",": "必填"
 * alone, or behind a process and an activity, each followed by "&".
 */
export function isRequiredByRule(description: string, procDefId?: string, actiDefId?: string): boolean {
  const [rules = ''] = description.split('|');
  return rules.split(',').some((rule) => {
    const parts = rule.split('&');
    const places = [[], [procDefId], [procDefId, actiDefId]][parts.length - 1];
    return places !== undefined && parts.at(-1) === '必填' && places.every((place, at) => place === parts[at]);
  });
}

/** The record's entries in the order in which they were made. */
export async function checklistOf(categoryParamCode: string, relateUniqueId: string): Promise<ChecklistEntry[]> {
  const template = await getTemplateByCode('documentListQuery');
  const collectionName = isTemplate(template) && template.content.collectionName;
  if (!collectionName) throw new Error('the template "documentListQuery" names no collection');
  const searchFactors = [
    { conditionKey: 'content.formData.relateUniqueId', conditionValue: relateUniqueId, operation: 'is' as const },
  ];
  const [items, documents] = await Promise.all([
    loadItems(categoryParamCode),
    strictInPlace.getDocumentsByCondition<BusinessDocument<EntryFields>>({
      payLoad: { serviceName: 'contract', collectionName, searchFactors },
    }),
  ]);
  const tabs = rootsOf(items);
  return documents.map(({ uniqueId, content }) => entryOf(uniqueId, content.formData, tabs));
}

function entryOf(id: string, fields: EntryFields, tabs: readonly ParamItem[]): ChecklistEntry {
  const { name = '' } = fields;
  const isCategory = ({ key }: ParamItem) => key === fields.category;
  const tab = tabs.find(({ children }) => children.some(isCategory));
  const category = tab?.children.find(isCategory);
  const rule = category?.children.find(({ title }) => title === name)?.description;
  return {
    id,
    name,
    isRequired: typeof rule === 'string' ? isRequiredByRule(rule) : fields.required === '1',
    place: [tab, category].map((one) => one?.title ?? '').join(', '),
  };
}

/** What is said of the first required kind without a file; nothing when the checklist is complete. */
export async function missingFile(categoryParamCode: string, relateUniqueId: string): Promise<string | undefined> {
  for (const { id, name, isRequired, place } of await checklistOf(categoryParamCode, relateUniqueId)) {
    if (!isRequired) continue;
    const files = await getFileList({ content: { formData: { flowID: id } } });
    if (!files.length) return trStr(`请上传${place}下的${name}`, `Please upload ${name} of ${place}`);
  }
  return undefined;
}
