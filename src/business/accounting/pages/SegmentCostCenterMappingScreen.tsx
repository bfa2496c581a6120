/*
 * Looks up the stored mapping of segments to cost centres and opens it in a document form. The
 * form waits for the answer, because the `id` decides which document it shows.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { storedQuery } from '@/engine/rules/otherDocuments';
import SysDocument from '@/forms/SysDocument';

const MAPPING = { serviceName: 'archive', collectionName: 'segment_costCenter_mapping' };

/** Which cost centre each segment belongs to: one document, which its first save creates. */
export default function SegmentCostCenterMappingScreen() {
  const found = useLookUp(MAPPING.collectionName, async () => {
    const mapping = await strict.getDocumentBySqlCode(storedQuery(MAPPING, 'PostingInstructions', {}));
    // A mapping without content counts as not found. An object is returned in either case, so the
    // check below can tell "none yet" from "no answer yet".
    return { id: Object.keys(mapping?.content ?? {}).length ? mapping?.uniqueId : '' };
  });
  if (!found.value) return <Unanswered {...found} />;
  const { id } = found.value;
  return <SysDocument code="SegmentCostCenterMapping" serviceName="archive" id={id} hasHead />;
}
