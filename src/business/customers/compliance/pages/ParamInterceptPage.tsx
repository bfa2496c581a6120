/*
 * Finds the id of the newest stored version and opens that one in its form; until there is an
 * answer, Unanswered stands in for it.
 */
import { Unanswered, useLookUp } from '@/components/lookUp';
import { strict } from '@/core/documents';
import { SysDocument } from '@/forms/SysDocument';

/** From when on business is held up: the newest version of the thresholds. */
export default function ParamInterceptPage() {
  const { value, ...lookUp } = useLookUp('newest', readNewest);
  if (!value) return <Unanswered {...lookUp} />;
  return <SysDocument code="paramInterceptPage" serviceName="contract" id={value.id} hasHead />;
}

/**
 * Sorted by descending time, the first record is the newest. With none stored the answer is still
 * an object, only without an id, so the page goes on to the form.
 */
async function readNewest(): Promise<{ id?: string }> {
  const [newest] = await strict.getDocumentsByCondition({
    payLoad: {
      collectionName: 'param_intercept_info',
      serviceName: 'contract',
      searchFactors: [],
      sortFactors: [{ field: ['createdTime'], direction: 'descend' }],
    },
  });
  return { id: newest?.uniqueId };
}
