import { type FormValues, strict } from '@/core/documents';
import { conditionWithoutValue } from '@/core/documents/conditions';
import { taskGuide } from '@/core/taskGuide';
import type { ListProps, ListRow } from '../contract';

/** Whether documents are shown as they were at a work item's last save. */
export const looksBack = (list: Wanted['list']): boolean =>
  taskGuide().inTaskGuideWorkSpace(list) && taskGuide().isShowHistoryData(list);

interface Wanted {
  list: { readonly props: Readonly<ListProps> };
  collectionName: string;
  serviceName: string;
  condition?: FormValues;
  onlyRelease?: boolean;
}

/**
 * The documents whose values equal those of the condition: as they were at the last save of the work item when the
 * workspace looks back, released ones when only those count, else as they are. A condition that lacks its value, as the
 * id of a parent that isn't stored yet, finds nothing.
 */
export async function documentsOf({ list, condition = {}, onlyRelease, ...place }: Wanted): Promise<ListRow[]> {
  if (conditionWithoutValue({ condition })) return [];
  if (looksBack(list)) {
    const guide = taskGuide();
    const [workItem, process] = await Promise.all([guide.getWorkItemAttrs(list), guide._getProcInstAttrs(list)]);
    const documents = await strict.getDocumentsByFlowHistory<ListRow>({
      flowId: await guide.getProcInstId(list),
      workItemId: workItem.latestWid ?? process.latestWid,
      commitTime: workItem.latestTime ?? process.latestTime,
      ...condition,
      collection: place.collectionName,
      serviceName: place.serviceName,
    });
    return documents.reverse();
  }
  const read = onlyRelease ? strict.getReleasedDocuments : strict.getDocuments;
  return read<ListRow>({ condition, ...place });
}
