import { strict, where } from '@/core/documents';
import { COMPANY, type CompanyDocument, type CustomerId } from './records';

/** The companies among these customers, in the same order, as far as the signed-in user may see them. */
export async function companiesOf(ids: readonly CustomerId[]): Promise<CompanyDocument[]> {
  if (!ids.length) return [];
  const found = await strict.getDocumentsByCondition<CompanyDocument>({
    payLoad: { ...COMPANY, searchFactors: where({ uniqueId: ids }, 'in') },
  });
  return ids.flatMap((id) => found.find(({ uniqueId }) => uniqueId === id) ?? []);
}
