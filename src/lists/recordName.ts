import { nameFieldOf, numberFieldOf } from '@/admin/templates/fields';
import type { DocumentSchema } from '@/admin/templates/types';
import type { Deleted } from '@/components/askToDelete';
import type { ListRow } from './contract';

/** What people call a row by: its name, and its number if it has one. */
export function recordNameOf(row: ListRow, schema: DocumentSchema): Deleted {
  const data = row.content?.formData ?? row;
  const textOf = (field = '') => (typeof data[field] === 'string' ? data[field] : '');
  return { name: textOf(nameFieldOf(schema)), number: textOf(numberFieldOf(schema)) };
}
