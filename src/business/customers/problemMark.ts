import { strict } from '@/core/documents';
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
export async function updateCollection(id: CustomerId, rating?: string): Promise<void> {
  const result = rating ?? (await newestRating(id)) ?? '';
  const record = await collectionRecordOf(id);
  if (!record) {
    if (!result) return;
    await ensureCollectionRecord(id, result);
  } else {
    const { problemObligor, problemObligorDate } = markOf(result);
    if (record.content.formData.problemObligor === problemObligor) return;
    await strict.updateFields({
      ...COLLECTION_RECORD,
      searchFactors: [{ conditionKey: 'content.formData.customerUniqueId', operation: 'is', conditionValue: id }],
      fieldFactors: [
        { fieldName: 'content.formData.problemObligor', fieldValue: problemObligor, fieldType: 'String' },
        { fieldName: 'content.formData.problemObligorDate', fieldValue: problemObligorDate, fieldType: 'String' },
      ],
    });
  }
  await releaseChildren(id, ['collectionInformation']);
}
