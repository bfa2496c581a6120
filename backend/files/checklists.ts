/** Whether a record has the documents that its checklist asks for, as the step with it tells (`files/checklists` of the client). */
import type { Store } from '@backend/server/contract';
import { paramItems } from '@backend/store/paramTable';
import type { UnitOfStation } from '@backend/workflow/definition';
import { isHiddenKind, isRequiredByRule, PROJECT_APPROVAL } from '@/files/checklists/rules';
import type { ContextKey } from '@/workflow/context';

interface Kind {
  id?: string;
  parentId?: string;
  shortName?: string;
  enName?: string;
  description?: string;
}

/** `code` is the parameter type of the tree, `link` the field of its entries that names the record. */
export const hasFiles =
  (code: string, link: ContextKey | 'relateUniqueId' = 'relateUniqueId'): NonNullable<UnitOfStation['holds']> =>
  (store, { projectUniqueId }, { processDefinitionId: procDefId, actDefId }) => {
    if (procDefId === PROJECT_APPROVAL.procDefId) return true;
    const kinds = paramItems(store, code) as readonly Kind[];
    const entries = store.all('document_list').filter(({ content }) => content.formData[link] === projectUniqueId);
    return entries.every(({ id, content: { formData } }) => {
      const { name, category, required, manualAdd } = formData;
      if (!kinds.some((one) => one.id === category)) return true;
      const kind = manualAdd
        ? undefined
        : kinds.find((one) => one.parentId === category && [one.shortName, one.enName].includes(String(name)));
      const rule = kind?.description;
      const isRequired = rule === undefined ? required === '1' : isRequiredByRule(rule, procDefId, actDefId);
      const isHidden = kind && isHiddenKind(kind, { procDefId, actiDefId: actDefId });
      return !isRequired || isHidden || hasFile(store, id);
    });
  };

/** The formats that a document takes, by the type of its files; all when empty. */
export function formatsOf(store: Store, documentId: string | undefined): readonly string[] {
  const type = documentId && store.find('document_list', documentId)?.content.formData.fileType;
  if (!type) return [];
  const stored = store.all('file_type').find(({ content }) => content.formData.code === type);
  return String(stored?.content.formData.allowType ?? '')
    .split(',')
    .filter(Boolean);
}

const hasFile = (store: Store, id: string): boolean =>
  store.all('webfs_file').some(({ content }) => content.formData.flowID === id);
