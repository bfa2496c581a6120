import { strict } from '@/core/documents';

/** What documents are called by one of their fields. One that isn't there stands for itself. */
export async function documentNames(
  ids: string[],
  field: string,
  place: { collectionName: string; serviceName?: string },
): Promise<string[]> {
  const documents = await strict.getDocumentsByIds({ ids, ...place });
  const nameOf = (id: string) =>
    documents.find((one) => one.uniqueId === id || one.id === id)?.content.formData[field] ?? id;
  return ids.map((id) => String(nameOf(id)));
}
