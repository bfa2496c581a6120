/** What the lists of introducers and of assessed customers offer. */

import { sortBy } from 'lodash-es';
import { keptBy } from '@/admin/templates';
import { type CustomerId, selectedIn } from '@/business/customers';
import { businessDate } from '@/core/clock';
import { type BusinessDocument, type FormValues, strict } from '@/core/documents';
import { message } from '@/core/notices';
import { openTab } from '@/core/routing/navigation';
import { type Step, writeInSteps } from '@/core/steps';
import { signedInUser } from '@/core/user';
import { trStr } from '@/core/utilsI18n';
import { openForm } from '@/forms/openForm';
import type { ListHandle, ListRow, QueryListHandle } from '@/lists/contract';
import { openAssessment } from './opening';
import { ASSESSMENT, type Kind, STATE } from './records';
import { stepsToMark } from './states';

/**
 * Rows without content count as having no fields, so callers can destructure the result directly.
 */
const fieldsOf = (row: ListRow): FormValues => row.content?.formData ?? {};

/**
 * Returns a new row and leaves the given one unchanged. Given values win over fields of the same
 * name.
 */
const withField = (row: ListRow, values: FormValues): ListRow => ({
  ...row,
  content: { ...row.content, formData: { ...fieldsOf(row), ...values } },
});

/** An admission that holds can be ended; of one that has ended one may read why. */
export const offerToEnd = (rows: ListRow[]): ListRow[] =>
  rows.map((row) => {
    // The text goes into `end`, the field behind the list's extra column. Rows in any other state
    // are passed on as they are, without an offer.
    const { introducerState } = fieldsOf(row);
    if (introducerState === STATE.admitted) return withField(row, { end: trStr('失效', 'End') });
    return introducerState === STATE.ended ? withField(row, { end: trStr('查看', 'View') }) : row;
  });

/**
 * Names the form, its place of storage and the schema of the new record alike.
 */
const LOSS = 'introducerAccessLose';

/** Asks for the reason, keeps it, and takes the admission from the customer; shows the reason where that has happened. */
export async function endAccess(row: ListRow, list: ListHandle): Promise<void> {
  const { uniqueId: id = '' } = row;
  // Two ids are in play: the form's `custId` is kept as `custCode`, while `custId` in the values
  // below is the document's `uniqueId`.
  const { custId: custCode, custName, introducerState } = fieldsOf(row);
  // An admission that has ended already leads to the page with its reason, and nothing is written.
  if (introducerState === STATE.ended) return openTab('/Customer/IntroducerAccessLoss', { custId: id });
  const item = { custCode, custName, introducerState, uniqueId: id, modifier: signedInUser().currentUser?.id };
  // The service is split off because createDocument takes it on its own, while the rest becomes
  // the content of the schema.
  const { serviceName, ...place } = await keptBy(LOSS, {
    serviceName: 'archive',
    collectionName: 'introducer_access_lose',
  });
  const ended = await openForm({
    code: LOSS,
    title: ['介绍人准入失效', 'End of an admission'],
    values: { ...item, custId: id, loseDate: businessDate() },
    props: {
      async onCreate(content) {
        const keep: Step = {
          name: trStr('失效记录', 'record'),
          write: (how) =>
            strict.createDocument({ serviceName, schema: { uniqueCode: LOSS, content: place }, content }, how),
        };
        // The record with the reason comes first in the list, before the steps that change the
        // customer's state.
        await writeInSteps([keep, ...stepsToMark(id, STATE.ended)]);
        // The customer's id, not that of the new record.
        return id;
      },
    },
  });
  // If the form gives nothing back, no success is reported and the list isn't queried again.
  if (!ended) return;
  message.success(trStr('介绍人准入已失效', 'The admission has ended'));
  // A fresh query lets the row show its new state and what is offered for it.
  await list.onQuery();
}

/**
 * One assessment may cover several customers. Its kind lies beside the content and says which form
 * it was made with.
 */
interface Assessment extends BusinessDocument<FormValues & { custIds?: readonly CustomerId[] }> {
  schemaUniqueCode?: Kind;
}

/** The newest released assessment of each customer. */
async function latestAssessments(): Promise<Map<CustomerId, Assessment>> {
  // Without conditions, so every released assessment is read and then sorted out here.
  const payLoad = { ...ASSESSMENT, searchFactors: [] };
  const all = await strict.getReleasedDocumentsByCondition<Assessment>({ payLoad });
  const inOrder = sortBy(all, ({ alteredTime }) => alteredTime);
  // Later entries of a Map replace earlier ones with the same key, so the ascending order above is
  // what makes the newest win. If an assessment of January covers A and B and one of March covers
  // B, A gets January's and B March's.
  return new Map(inOrder.flatMap((one) => (one.content.formData.custIds ?? []).map((id) => [id, one] as const)));
}

export async function tellLatest(rows: ListRow[]): Promise<ListRow[]> {
  // Read once for all rows instead of once for each.
  const latest = await latestAssessments();
  return rows.map((row) => {
    // A customer that was never assessed gets an undefined time.
    const { FirstSubmitTime: assessed } = latest.get(row.uniqueId ?? '')?.content.formData ?? {};
    return withField(row, { assessed });
  });
}

/** Shows the newest released assessment of the selected customer. */
export async function readAssessment(list: QueryListHandle): Promise<void> {
  const [row] = selectedIn(list);
  if (!row) return;
  const found = (await latestAssessments()).get(row.uniqueId ?? '');
  const code = found?.schemaUniqueCode;
  // Without its kind the form can't be chosen, so this also covers an assessment that has none.
  if (!code) return void message.warning(trStr('该客户还没有评估', 'This customer was not assessed yet'));
  const { custIds = [] } = found.content.formData;
  // Opened with all customers of the assessment, not just the selected one, because its fields are
  // numbered by customer. With the selected one alone, an answer stored as "rating2" would have no
  // field.
  const { wrapSchema, refData } = await openAssessment(code, custIds, { isFirstStep: false, isCA: false });
  await openForm({
    code,
    id: found.uniqueId,
    title: ['客户评估', 'Assessment'],
    size: 'full',
    readonly: true,
    props: { wrapSchema, refData, hideButtons: true },
  });
}
