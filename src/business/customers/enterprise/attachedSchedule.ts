/**
 * The schedule attached to a customer's list of documents, outside of any application: tables that say more of its
 * business than the customer's own record.
 */
import { isEqual, maxBy } from 'lodash-es';
import { type FormValues, strict } from '@/core/documents';
import { ensureList } from '../documents/documentLists';
import { DOCUMENT_LISTS, OUTSIDE, SCHEDULES } from '../documents/records';
import { COMPANY, type CustomerId } from '../records';

interface ScheduleList {
  list: string;
  /** Says whether the customer has any: the schedule shows no other lists. */
  flag: string;
}

/** Changes one of the schedule's lists, and makes the schedule if there is none. Nothing is written where nothing changes. */
export async function changeSchedule(
  custId: CustomerId,
  { list, flag }: ScheduleList,
  change: (rows: FormValues[]) => Promise<unknown>,
): Promise<void> {
  const documentId = await newestListOf(custId);
  const [schedule] = await strict.getReleasedDocuments({ ...SCHEDULES, condition: { documentId } });
  const before = schedule?.content.formData ?? { custId, applyId: OUTSIDE, documentId };
  const rows = structuredClone((before[list] ?? []) as FormValues[]);
  await change(rows);
  const formData = { ...before, [list]: rows, ...(rows.length && { [flag]: '1' }) };
  if (schedule && isEqual(formData, before)) return;
  // Two who begin the schedule at the same moment make the same one.
  const id = schedule?.id ?? `schedule${documentId}`;
  if (!schedule) await strict.upsertDocuments({ ...SCHEDULES, documents: [{ id, content: { formData } }] });
  await strict.release({ ...SCHEDULES, id, commitData: { formData } });
}

async function newestListOf(custId: CustomerId): Promise<string> {
  const lists = await strict.getReleasedDocuments({ ...DOCUMENT_LISTS, condition: { custId } });
  const newest = maxBy(lists, ({ alteredTime }) => alteredTime);
  if (newest) return newest.uniqueId;

  const customer = await strict.getReleasedDocumentByUniqueId({ ...COMPANY, id: custId });
  const { custName, custEnglishName } = customer?.content.formData ?? {};
  const values = { flowDocumentFlag: '', custName, custEnglishName };
  const { id, content } = await ensureList({ custId, applyId: OUTSIDE, values });
  await strict.release({ ...DOCUMENT_LISTS, id, commitData: content });
  return id;
}
