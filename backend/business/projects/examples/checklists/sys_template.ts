import { type FieldRow, form, list, template } from '@backend/exampleData/templates';

/** What the firm keeps of each document that a record needs; its files belong to it. */
const DOCUMENT: FieldRow[] = [
  ['name', '资料名称', 'Document', 'InputWidget', { must: true }],
  ['required', '是否必填', 'Required', 'RadioWidget', {}, { enum: ['1', '0'], enumNames: ['必填', '选填'] }],
  ['relateUniqueId', '所属单据', 'Belongs to', 'InputWidget', { showExpression: 'false' }],
  ['files', '文件', 'Files', 'ShowFileListWidget', { colspan: 12 }],
];

const PLACE = { serviceName: 'contract', category: 'lease' };

export const examples = [
  template('documentInfo', ['资料', 'Documents'], 'document_list', form(DOCUMENT), PLACE),
  template(
    'documentListQuery',
    ['资料清单', 'Documents'],
    'document_list',
    list(DOCUMENT.slice(0, 2), { search: ['name'] }),
    PLACE,
  ),
];
