/** The log of what was said about an opportunity; its state follows the latest talk. */
import { maxBy } from 'lodash-es';
import dayjs from '@/core/dayjs';
import { strict } from '@/core/documents';
import { writeInSteps } from '@/core/steps';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { fieldsOf, storedQuery } from '@/engine/rules/otherDocuments';
import { openForm } from '@/forms/openForm';
import { LOG, type LogDocument, OPPORTUNITY, type SalesLog } from './records';

const BY_TELEPHONE = '0';
const ON_SITE = '1';

/** The form in which a talk was written down. Codes are stored as texts and as numbers. */
export function formOf({ classification, visitMethod }: Pick<SalesLog, 'classification' | 'visitMethod'>): string {
  const way = String(visitMethod);
  const isOfProspect = ['2', '3'].includes(String(classification));
  if (way === BY_TELEPHONE) return isOfProspect ? 'OpportunityTd' : 'OpportunityTdSales';
  return way === ON_SITE && isOfProspect ? 'siteVisitsRecord' : 'siteVisitsRecordSales';
}

export const isOwn = (author: unknown): boolean => author === signedInUser().currentUser?.id;

/** Its author may change it. Resolves with whether that happened. */
export const openLog = async ({ id, createdUserId, content }: LogDocument): Promise<boolean> =>
  Boolean(
    await openForm({
      code: formOf(content.formData),
      service: LOG.serviceName,
      id,
      title: ['销售日志', 'Sales log'],
      readonly: !isOwn(createdUserId),
    }),
  );

/** Which talk is the latest: of one day that which was written down last. */
export const latestOf = (logs: readonly LogDocument[]): LogDocument | undefined =>
  maxBy(
    logs.filter(({ content }) => dayjs(content.formData.visitDate ?? '').isValid()),
    ({ content, createdTime }) => `${dayjs(content.formData.visitDate).format('YYYY-MM-DD')} ${createdTime}`,
  );

/** What is left is read first: a state that nobody could find out stays as it is, and so do the logs. */
export async function removeLogs(ids: readonly string[], opportunityId: string): Promise<void> {
  const logs = await strict.getDocumentsBySqlCodeAndNotPage<LogDocument>(
    storedQuery(LOG, 'information', { customerId: opportunityId }),
  );
  const latest = latestOf(logs.filter(({ uniqueId }) => !ids.includes(uniqueId)));
  const state = { BPState: latest?.content.formData.advanceOpinions ?? '' };
  await writeInSteps([
    { name: trStr('销售日志', 'sales log'), write: (how) => strict.deleteDocuments({ ...LOG, ids }, how) },
    {
      name: trStr('商机状态', 'state of the opportunity'),
      write: (how) => strict.updateFields(fieldsOf(OPPORTUNITY, opportunityId, state), how),
    },
  ]);
}
