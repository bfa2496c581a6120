/** The list of the translation dictionary, and the form of its entries. */
import { type FieldRow, form, list, template } from '@backend/exampleData/templates';

const ENTRY: FieldRow[] = [
  ['Chinese', '中文', 'Chinese', 'InputWidget', { must: true, width: 360 }],
  ['English', '英文', 'English', 'InputWidget', { must: true, width: 480 }],
];

export const examples = [
  template(
    'langsQuery',
    '翻译词典',
    'langs',
    list(ENTRY, { search: ['Chinese', 'English'], isCloseModalOnSave: true }),
    'system',
  ),
  template('langs', ['词条', 'Entry'], 'langs', form(ENTRY), 'system'),
];
