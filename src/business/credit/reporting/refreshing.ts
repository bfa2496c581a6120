/** Brings a request or report up to date without touching what somebody wrote into it. */
import { pickBy } from 'lodash-es';
import type { DocumentSchema } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { keptTicks, mergedRows } from './merging';
import { getNewListInfo } from './overview';

type Rows = readonly FormValues[];

const MERGED: Record<string, (before: never, fresh: never) => Rows> = {
  limitOverviewList: getNewListInfo as never,
  roleInfoList: mergedRows as never,
  obligorRatingHistory: mergedRows as never,
  riskConditionList: keptTicks as never,
  creditRequstList1: mergedRows as never,
  creditRequstList2: mergedRows as never,
};

export const withWords = (before: FormValues, fresh: FormValues): FormValues =>
  Object.fromEntries(
    Object.entries(fresh).map(([name, value]) => [
      name,
      MERGED[name]?.(before[name] as never, value as never) ?? value,
    ]),
  );

/**
 * Of what was read, the fields that the template wants anew: some always, others only when the document is about another
 * customer by now.
 */
export function refreshedValues(schema: DocumentSchema, before: FormValues, fresh: FormValues): FormValues {
  const { refreshField = {} } = schema;
  const isSameCustomer = before.custId === fresh.custId;
  const isWanted = (_: unknown, name: string) =>
    name in refreshField && (!isSameCustomer || Boolean(refreshField[name]?.alwaysRefresh));
  return withWords(before, pickBy(fresh, isWanted));
}
