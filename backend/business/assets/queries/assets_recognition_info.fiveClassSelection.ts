/*
 * Groups records by class and gives each class its number and its sum of principal.
 */
import type { StoredQuery } from '@backend/server/contract';
import { severalOf } from '@backend/workflow/several';
import { groupBy, sortBy } from 'lodash-es';
import { quarterOf } from '@/business/assets/quarter';
import { sumOf } from '@/core/money';
import { approvedIn, CLASSIFIED } from '../recognitions';

/** How much stands in each class: of a process, or of what was approved for a quarter, the newest without one. */
export const query: StoredQuery = (values, { store }) => {
  const process = values['props.refData.procInstId'];
  const day = values['props.refData.quarter'];
  const approved = approvedIn(store);
  // The quarters are dates written year first, so sorting them as text puts the newest last.
  const newest = approved.map(({ content }) => String(content.formData.quarter)).sort();
  const quarter = day ? quarterOf(String(day)) : newest.at(-1);
  // A process id wins over a quarter, and its records count before they are approved.
  const all = process
    ? severalOf(store, CLASSIFIED, process)
    : approved.filter(({ content }) => content.formData.quarter === quarter);
  // Records without a class form a group of their own, shown under the id open, so the sums still
  // cover all assets.
  const classes = groupBy(all, ({ content }) => content.formData.riskResult ?? '');
  return sortBy(Object.keys(classes)).map((riskResult) => ({
    id: riskResult || 'open',
    uniqueId: riskResult || 'open',
    riskResult,
    count: classes[riskResult]?.length,
    remainingPrincipal: sumOf(classes[riskResult] ?? [], ({ content }) => content.formData.remainingPrincipal),
  }));
};
