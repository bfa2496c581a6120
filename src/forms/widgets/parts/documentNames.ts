import { strict } from '@/core/documents';
import { englishNameIn } from '@/core/utilsI18n';

/** What documents are called by one of their fields. One that isn't there stands for itself. */
export async function documentNames(
  ids: string[],
  field: string,
  place: { collectionName: string; serviceName?: string },
): Promise<string[]> {
  const documents = await strict.getDocumentsByIds({ ids, ...place });
  const nameOf = (id: string) => {
    const { formData } = documents.find((one) => one.uniqueId === id || one.id === id)?.content ?? {};
    return formData ? (englishNameIn(formData, field) ?? formData[field] ?? id) : id;
  };
  return ids.map((id) => String(nameOf(id)));
}
