/**
 * The schedule attached to a customer's list of documents, outside of any application: tables that say more of its
 * business than the customer's own record.
 */
import { isEqual, maxBy } from 'lodash-es';
import { type BusinessDocument, type FormValues, type Manner, strict } from '@/core/documents';
import { trStr } from '@/core/utilsI18n';
import { COMPANY, type Company, type CustomerId } from '../records';

const LISTS = { collectionName: 'documentList_list_info', serviceName: 'customer' } as const;
const SCHEDULES = { collectionName: 'document_attached', serviceName: 'customer' } as const;
const OUTSIDE = { applyId: 'noFlow' } as const;

/** Changes one of the schedule's lists, and makes the schedule if there is none. Nothing is written where nothing changes. */
export async function changeSchedule(
  custId: CustomerId,
  list: string,
  change: (rows: FormValues[]) => Promise<unknown>,
  how?: Manner,
): Promise<void> {
  const documentId = await newestListOf(custId, how);
  const [schedule] = await strict.getReleasedDocuments({ ...SCHEDULES, condition: { documentId } }, how);
  const before = schedule?.content.formData ?? { custId, ...OUTSIDE, documentId };
  const rows = structuredClone((before[list] ?? []) as FormValues[]);
  await change(rows);
  if (schedule && isEqual(rows, before[list] ?? [])) return;
  const commitData = { formData: { ...before, [list]: rows } };
  await strict.release({ ...SCHEDULES, id: schedule?.id, commitData }, how);
}

async function newestListOf(custId: CustomerId, how?: Manner): Promise<string> {
  const lists = await strict.getReleasedDocuments({ ...LISTS, condition: { custId } }, how);
  const newest = maxBy(lists, ({ alteredTime }) => alteredTime);
  if (newest) return newest.uniqueId;

  const [configured] = await strict.getReleasedDocuments(
    { collectionName: 'documentList_list', serviceName: 'credit', condition: { DocumentList: 'DocumentList' } },
    how,
  );
  if (!configured) {
    throw new Error(
      trStr('没有查询到资料管理配置的最新数据！！！', 'Nobody has configured yet which documents customers hand in'),
    );
  }
  const customer = await strict.getReleasedDocumentByUniqueId<BusinessDocument<Company>>(
    { ...COMPANY, id: custId },
    how,
  );
  const { custName, custEnglishName } = customer?.content.formData ?? {};
  const formData = {
    ...configured.content.formData,
    custId,
    ...OUTSIDE,
    flowDocumentFlag: '',
    custName,
    custEnglishName,
  };
  const created = await strict.release(
    { ...LISTS, schemaUniqueCode: 'DocumentListShow', commitData: { formData } },
    how,
  );
  return created.uniqueId;
}
