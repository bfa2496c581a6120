import { type Manner, strictInPlace as strict } from '@/core/documents';
import {
  COLLECTION_RECORD,
  collectionRecordOf,
  ensureCollectionRecord,
  markOf,
  newestRating,
} from './collectionRecord';
import type { CustomerId } from './records';
import { releaseChildren } from './releasing';

/**
 * Keeps the mark of problem obligors in step with the newest rating. Only a changed mark is written, so that looking at a
 * customer makes no new version of it.
 */
export async function updateCollection(id: CustomerId, rating?: string, how?: Manner): Promise<void> {
  const result = rating ?? (await newestRating(id)) ?? '';
  const record = await collectionRecordOf(id);
  if (!record) {
    if (!result) return;
    await ensureCollectionRecord(id, result);
  } else {
    const { problemObligor, problemObligorDate } = markOf(result);
    if (record.content.formData.problemObligor === problemObligor) return;
    const change = { problemObligor, problemObligorDate };
    await strict.updateFields(
      {
        ...COLLECTION_RECORD,
        searchFactors: [{ conditionKey: 'content.formData.customerUniqueId', operation: 'is', conditionValue: id }],
        fieldFactors: Object.entries(change).map(([name, fieldValue]) => ({
          fieldName: `content.formData.${name}`,
          fieldValue,
          fieldType: 'String',
        })),
      },
      how,
    );
  }
  await releaseChildren(id, ['collectionInformation']);
}
