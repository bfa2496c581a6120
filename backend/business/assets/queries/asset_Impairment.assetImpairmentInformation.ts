import type { StoredQuery } from '@backend/server/contract';

/** The figures of a reporting date, the newest without one: sums over several months would say nothing. */
export const query: StoredQuery = ({ 'queryFormData.reportingdate': date }, { store }) => {
  const rows = store
    .all('asset_Impairment')
    .map(({ id, content }) => ({ ...content.formData, id, uniqueId: id }) as Record<string, unknown>);
  const newest = rows.map(({ reportingdate }) => String(reportingdate)).sort();
  const wanted = date ? String(date).slice(0, 10) : newest.at(-1);
  return rows.filter(({ reportingdate }) => reportingdate === wanted);
};
