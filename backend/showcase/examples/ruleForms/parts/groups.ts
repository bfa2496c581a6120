import { type FieldRow, fields, SAVE, together } from '@backend/exampleData/templates';
import type { Title } from '@backend/server/texts';
import type { DocumentSchema } from '@/admin/templates/types';

type Group = readonly [title: Title, rows: readonly FieldRow[]];

/** A form in groups, which a button saves. */
export function grouped(groups: readonly Group[], more: Partial<DocumentSchema> = {}): DocumentSchema {
  const sets = groups.map(([group, rows]) => fields(rows, { group }));
  const order = groups.map(([[title]]) => title);
  return { type: 'object', ...together(...sets), 'ui:groupOrder': order, buttons: [SAVE], ...more };
}

/** A list with its buttons above it. */
export const ownGroup = (list: FieldRow): Group => [[list[1], list[2]], [list]];
