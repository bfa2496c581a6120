/**
 * The documents that have to accompany a record. Which kinds there are stands in a parameter tree: tabs, categories below
 * them, kinds below those. Every kind has an entry for each record, to which its files belong; whether a kind is required
 * may depend on the process and its step.
 */
import { sortBy } from 'lodash-es';
import { demandItems, rootsOf } from '@/admin/params/paramUtil';
import type { ParamItem } from '@/admin/params/types';
import { getTemplateByCode, isTemplate } from '@/admin/templates';
import { type BusinessDocument, type FormValues, strict, whereForm } from '@/core/documents';
import { RequestFailure, strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { FileType } from '../models/filemanagement';
import { isUpload } from '../service';
import { isHiddenKind, isRequiredByRule, PROJECT_APPROVAL, settingsOf } from './rules';

export interface ChecklistOf {
  /** Parameter type of the tree. */
  code: string;
  /** The record, and the field of the entries that names it. */
  owner: string;
  link?: 'relateUniqueId' | 'projectUniqueId';
  /** Where the record stands in a process. */
  procDefId?: string;
  actiDefId?: string;
  /** What the expressions that hide kinds see besides; without it, none is hidden. */
  context?: object;
}

/** One kind of document for one record. */
export interface ChecklistEntry {
  /** Its files belong to this. */
  id: string;
  name: string;
  isRequired: boolean;
  tab: string;
  category: ChecklistCategory;
  /** Not on show, and so not asked for. */
  isHidden: boolean;
  /** Somebody added it for this record alone. */
  isOwn: boolean;
  /** The formats of files that it takes; all when empty. */
  formats: readonly string[];
}

export interface ChecklistCategory {
  key: string;
  title: string;
}

interface EntryFields extends FormValues {
  /** The key of the category. */
  category?: string;
  /** The Chinese name of the kind, whoever reads it. */
  name?: string;
  /** "1" for a required kind whose description has no rule. */
  required?: string;
  manualAdd?: boolean;
}

/**
 * The record's entries in the order of the tree, those that somebody added behind the others. Whoever works on the record
 * first makes them; a reader never does.
 */
export async function checklistOf(list: ChecklistOf, isReadonly = true): Promise<ChecklistEntry[]> {
  const tree = await readTree(list.code);
  const before = await readEntries(list, tree);
  // A reader sees what is asked for, too, though nobody has begun to hand it in.
  const documents = before.length ? before : await (isReadonly ? newEntries : makeEntries)(list, tree);
  const { procDefId, actiDefId, context } = list;
  const isAsked = ({ name }: ParamItem) => procDefId !== PROJECT_APPROVAL.procDefId || name === PROJECT_APPROVAL.tab;
  const formats = await formatsOfTypes(documents);
  const places = tree.filter(isAsked).flatMap((tab) => tab.children.map((category) => ({ tab, category })));
  return places.flatMap(({ tab, category }) => {
    const own = documents.filter(({ content }) => content.formData.category === category.key);
    return sortBy(own, ({ content }) => Number(content.formData.order ?? Number.POSITIVE_INFINITY)).map((document) => {
      const { name = '', required, manualAdd } = document.content.formData;
      const kind = manualAdd ? undefined : category.children.find((one) => isCalled(one, name));
      const rule = kind?.description;
      const facts = { data: document, tab: category, procDefId, actiDefId, documentCategory: tree, ...context };
      return {
        id: document.uniqueId,
        name: kind?.title ?? name,
        isRequired: typeof rule === 'string' ? isRequiredByRule(rule, procDefId, actiDefId) : required === '1',
        tab: tab.title,
        category: { key: category.key, title: category.title },
        isHidden: Boolean(context && kind && isHiddenKind(kind, facts)),
        isOwn: Boolean(manualAdd),
        formats: formats.get(String(document.content.formData.fileType ?? '')) ?? [],
      };
    });
  });
}

/** What the administrator allows for each type of file, by its code. Asked only where a document has a type. */
async function formatsOfTypes(documents: readonly Pick<Entry, 'content'>[]) {
  if (!documents.some(({ content }) => content.formData.fileType)) return new Map<string, string[]>();
  const types = await strictRequest<FileType[]>('/api/webfs/getFileTypeManagerList', { method: 'POST', body: {} });
  return new Map(types.map(({ code, allowType }) => [code, allowType?.split(',').filter(Boolean) ?? []]));
}

/** By its Chinese name; earlier entries hold that of the language of whoever came first. */
const isCalled = ({ shortName, title, enName }: ParamItem, name: string) => [shortName, title, enName].includes(name);

type Entry = BusinessDocument<EntryFields>;

const readTree = async (code: string): Promise<ParamItem[]> => rootsOf(await demandItems(code));

/** A record can have several checklists: the categories tell to which tree an entry belongs. */
async function readEntries({ owner, link = 'relateUniqueId' }: ChecklistOf, tree: readonly ParamItem[]) {
  const place = { serviceName: 'contract', collectionName: await collectionOf('documentListQuery') };
  const searchFactors = whereForm({ [link]: owner });
  const entries = await strict.getDocumentsByCondition<Entry>({ payLoad: { ...place, searchFactors } });
  const categories = new Set<unknown>(tree.flatMap(({ children }) => children.map(({ key }) => key)));
  return entries.filter(({ content }) => categories.has(content.formData.category));
}

async function collectionOf(code: string): Promise<string> {
  const template = await getTemplateByCode(code);
  const collectionName = isTemplate(template) && template.content.collectionName;
  if (!collectionName) throw new Error(`the template "${code}" names no collection`);
  return collectionName;
}

function newEntries(
  { code, owner, link = 'relateUniqueId', procDefId, actiDefId }: ChecklistOf,
  tree: readonly ParamItem[],
) {
  const kinds = tree
    .flatMap(({ children }) => children)
    .flatMap((category) => category.children.map((kind, order) => ({ category, kind, order })));
  return kinds.map(({ category, kind, order }, at) => ({
    id: `${owner}${code}${at}`,
    uniqueId: `${owner}${code}${at}`,
    schemaUniqueCode: 'documentInfo',
    content: {
      formData: {
        [link]: owner,
        category: category.key,
        name: kind.shortName,
        required: isRequiredByRule(kind.description ?? '', procDefId, actiDefId) ? '1' : '0',
        order: String(order),
        fileType: settingsOf(kind).fileType,
      },
    },
  }));
}

/** Two who open the record at the same moment make the same entries: the second call is refused, and reads the first's. */
async function makeEntries(list: ChecklistOf, tree: readonly ParamItem[]): Promise<Entry[]> {
  const documents = newEntries(list, tree);
  if (!documents.length) return [];
  const place = { serviceName: 'contract', collectionName: await collectionOf('documentInfo') };
  await strict.createDocuments({ ...place, documents }).catch((error) => {
    if (!(error instanceof RequestFailure) || error.kind !== 'refused') throw error;
  });
  return readEntries(list, tree);
}

/** Adds a document that no tree names, for this record alone. */
export async function addEntry({ owner, link = 'relateUniqueId' }: ChecklistOf, category: string, name: string) {
  const place = { serviceName: 'contract', collectionName: await collectionOf('documentInfo') };
  const formData = { [link]: owner, category, name, required: '0', manualAdd: true };
  await strict.createDocuments({
    ...place,
    documents: [{ schemaUniqueCode: 'documentInfo', content: { formData } }],
  });
}

export async function removeEntry(id: string): Promise<void> {
  const place = { serviceName: 'contract', collectionName: await collectionOf('documentInfo') };
  await strict.deleteDocument({ ...place, id });
}

/** What is said of the first required kind without a file; nothing when the checklist is complete. */
export async function missingFile(list: ChecklistOf): Promise<string | undefined> {
  if (list.procDefId === PROJECT_APPROVAL.procDefId) return undefined;
  for (const { id, name, isRequired, isHidden, tab, category } of await checklistOf(list)) {
    if (!isRequired || isHidden || (await isUpload({ flowID: id }))) continue;
    const place = `${tab}, ${category.title}`;
    return trStr(`请上传${place}下的${name}`, `Please upload ${name} of ${place}`);
  }
  return undefined;
}
