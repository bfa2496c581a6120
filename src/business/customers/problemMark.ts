import { formFields, type Manner, strict, whereForm } from '@/core/documents';
import {
  COLLECTION_RECORD,
  collectionRecordOf,
  ensureCollectionRecord,
  isReleased,
  markOf,
  newestRating,
  type ProblemMark,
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
    const mark = markOf(result);
    const isMarked = record.content.formData.problemObligor === mark.problemObligor;
    if (isMarked && isReleased(record)) return;
    if (!isMarked) await writeMark(id, mark, how);
  }
  await releaseChildren(id, ['collectionInformation']);
}

const writeMark = (id: CustomerId, { problemObligor, problemObligorDate }: ProblemMark, how?: Manner) =>
  strict.updateFields(
    {
      ...COLLECTION_RECORD,
      searchFactors: whereForm({ customerUniqueId: id }),
      fieldFactors: formFields({ problemObligor, problemObligorDate }, 'String'),
    },
    how,
  );
