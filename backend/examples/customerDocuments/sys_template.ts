import { type FieldRow, sublist, template } from '../../exampleTemplates';
import { scheduleSchema } from './parts/schedule';

const LIST: FieldRow[] = [['custName', '客户名称', 'Customer', 'InputWidget']];

const customer = { serviceName: 'customer' };

export const examples = [
  template(
    'customerDocumentLists',
    ['历次资料清单', 'Lists of documents'],
    'documentList_list_info',
    // The screen has columns of its own.
    sublist(LIST, { displayColumns: {} }),
    customer,
  ),
  template('documentAttached', ['资料附表', 'Schedule'], 'document_attached', scheduleSchema, customer),
];
