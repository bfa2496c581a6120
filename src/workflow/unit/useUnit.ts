import { useLookUp } from '@/components/lookUp';
import type { FormValues } from '@/core/documents';
import { taskGuide } from '../guide';
import type { UnitPlace } from '../records';

/**
 * What every page of a business unit begins with: the process context, whether the page is read-only, and the doors to
 * complete or reopen the unit. The forms, lists and parts that it holds get `guide`, and with it the right version of
 * their documents.
 */
export function useUnit(place: UnitPlace) {
  const page = { props: place };
  const context = useLookUp<FormValues>(place.taskGuideData.processInstId, () => taskGuide.getProcInstContext(page));
  return {
    context,
    isReadonly: taskGuide.isTaskGuideReadOnlyPage(page),
    guide: taskGuide.getTaskGuideProps(page),
    complete: () => taskGuide.completeBusinessUnit(page),
    reopen: () => taskGuide.startBusinessUnit(page),
    /** For ids of documents that were created or chosen here, so that later steps find them. */
    setContext: (values: FormValues) => taskGuide.setProcInstContext(page, values),
  };
}
