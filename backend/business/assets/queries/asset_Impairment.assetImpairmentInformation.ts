import type { StoredQuery } from '@backend/server/contract';
import { orderBy } from 'lodash-es';

/** The figures of a reporting date; without one all of them, the newest first. */
export const query: StoredQuery = ({ 'queryFormData.reportingdate': date }, { store }) => {
  const rows = store
    .all('asset_Impairment')
    .map(({ id, content }) => ({ ...content.formData, id, uniqueId: id }) as Record<string, unknown>);
  return orderBy(
    rows.filter(({ reportingdate }) => !date || reportingdate === String(date).slice(0, 10)),
    'reportingdate',
    'desc',
  );
};
