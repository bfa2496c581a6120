/** The list of the translation dictionary, and the form of its entries. */
import { type FieldRow, fields, together } from '../forms/parts/fields';

const entry = (options: { must?: boolean }): FieldRow[] => [
  ['Chinese', '中文', 'Chinese', 'InputWidget', { width: 360, ...options }],
  ['English', '英文', 'English', 'InputWidget', { width: 480, ...options }],
];

const template = (uniqueCode: string, title: string, schema: object) => ({
  uniqueCode,
  content: { title, serviceName: 'archive', collectionName: 'langs', category: 'system', schema },
});

export const examples = [
  template('langsQuery', '翻译词典', {
    type: 'object',
    ...together(fields(entry({}))),
    buttons: [
      { btnName: '查询', enName: 'Search', type: 'primary', onClick: 'onQuery' },
      { btnName: '重置', enName: 'Reset', onClick: 'onReset' },
      { btnName: '导出', enName: 'Export', onClick: 'onExport' },
    ],
    listSchema: { displayColumns: { Chinese: {}, English: {} }, isCloseModalOnSave: true },
  }),
  template('langs', '词条', {
    type: 'object',
    ...together(fields(entry({ must: true }))),
    buttons: [{ btnName: '保存', enName: 'Save', type: 'primary', onClick: 'saveHandler' }],
  }),
];
