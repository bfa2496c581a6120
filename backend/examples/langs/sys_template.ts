/** The list of the translation dictionary, and the form of its entries. */
import type { DocumentSchema } from '@/admin/templates/types';
import { EXPORT, type FieldRow, fields, form, RESET, SEARCH, template, together } from '../../exampleTemplates';

/**
 * The list and the form share these rows. Only the form passes `must`, so both languages are
 * required in an entry but may stay empty in a search.
 */
const entry = (options: { must?: boolean }): FieldRow[] => [
  ['Chinese', '中文', 'Chinese', 'InputWidget', { width: 360, ...options }],
  ['English', '英文', 'English', 'InputWidget', { width: 480, ...options }],
];

/**
 * The keys of `displayColumns` repeat the field names from `entry` and have to change with them.
 */
const query: DocumentSchema = {
  type: 'object',
  ...together(fields(entry({}))),
  buttons: [SEARCH, RESET, EXPORT],
  listSchema: { displayColumns: { Chinese: {}, English: {} }, isCloseModalOnSave: true },
};

export const examples = [
  template('langsQuery', '翻译词典', 'langs', query, 'system'),
  template('langs', '词条', 'langs', form(entry({ must: true })), 'system'),
];
