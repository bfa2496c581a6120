/**
 * The documents that have to accompany a record. Which kinds there are, and which are required, stands in a parameter
 * tree: tabs, categories below them, kinds below those. Every kind has an entry per record, to which its files belong.
 */
import { rootsOf } from '@/admin/params/paramUtil';
import type { ParamItem } from '@/admin/params/types';
import { getTemplateByCode, isTemplate } from '@/admin/templates';
import { type BusinessDocument, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { getFileList } from '@/files/service';
import { loadItems } from './params';

interface EntryFields {
  relateUniqueId: string;
  /** The key of the category. */
  category?: string;
  /** The title of the kind. */
  name?: string;
  /** "1" for a required kind whose description has no rule. */
  required?: string;
}

export type ChecklistEntry = BusinessDocument<EntryFields & Record<string, unknown>>;

interface Place {
  tab: ParamItem;
  category: ParamItem;
  kind?: ParamItem;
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

function placeOf({ content }: ChecklistEntry, tree: readonly ParamItem[]): Place | undefined {
  const { category: key, name } = content.formData;
  for (const tab of tree) {
    const category = tab.children.find((one) => one.key === key);
    if (category) return { tab, category, kind: category.children.find(({ title }) => title === name) };
  }
  return undefined;
}

const isRequired = (entry: ChecklistEntry, place: Place | undefined): boolean => {
  const description = place?.kind?.description;
  return description === undefined || description === null
    ? entry.content.formData.required === '1'
    : isRequiredByRule(description);
};

export async function checklistOf(relateUniqueId: string): Promise<ChecklistEntry[]> {
  const template = await getTemplateByCode('documentListQuery');
  const collectionName = isTemplate(template) && template.content.collectionName;
  if (!collectionName) throw new Error('the template "documentListQuery" names no collection');
  const searchFactors = [
    { conditionKey: 'content.formData.relateUniqueId', conditionValue: relateUniqueId, operation: 'is' as const },
  ];
  return strict.getDocumentsByCondition<ChecklistEntry>({
    payLoad: { serviceName: 'contract', collectionName, searchFactors },
  });
}

/** What is said of the first required kind without a file; nothing when the checklist is complete. */
export async function missingFile(categoryParamCode: string, relateUniqueId: string): Promise<string | undefined> {
  const [items, entries] = await Promise.all([loadItems(categoryParamCode), checklistOf(relateUniqueId)]);
  const tree = rootsOf(items);
  for (const entry of entries) {
    const place = placeOf(entry, tree);
    if (!isRequired(entry, place)) continue;
    const files = await getFileList({ content: { formData: { flowID: entry.uniqueId } } });
    const { name } = entry.content.formData;
    if (files.length) continue;
    const at = `${place?.tab.title ?? ''}, ${place?.category.title ?? ''}`;
    return trStr(`请上传${at}下的${name}`, `Please upload ${name} of ${at}`);
  }
  return undefined;
}
