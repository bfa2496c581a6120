import { widgetNameOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';

type Fields = Pick<FieldSchema, 'properties' | 'items'>;

/** The names of the fields that hold passwords, those of nested records and of rows included. */
export const passwordNames = ({ properties = {}, items }: Fields): string[] => [
  ...Object.entries(properties).flatMap(([name, field]) =>
    widgetNameOf(field) === 'PasswordWidget' ? [name] : passwordNames(field),
  ),
  ...(items ? passwordNames(items) : []),
];

/** A copy as plain data in which passwords don't show. */
export function withoutPasswords(value: unknown, names: readonly string[]): unknown {
  if (!names.length || !value) return value;
  return JSON.parse(JSON.stringify(value, (key, one: unknown) => (one && names.includes(key) ? '******' : one)));
}
