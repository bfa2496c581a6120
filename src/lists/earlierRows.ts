import type { ListRow } from './contract';

/** The rows with those that only the earlier version has, each behind the one that it followed there. */
export function withRemoved(rows: readonly ListRow[], earlier: readonly ListRow[]): ListRow[] {
  const all = [...rows];
  let place = 0;
  for (const row of earlier) {
    const at = all.findIndex(({ uniqueId }) => uniqueId === row.uniqueId);
    if (at >= 0) place = at + 1;
    else if (row.content?.formData.id) {
      all.splice(place, 0, { ...row, _removed: true });
      place += 1;
    }
  }
  return all;
}
