/*
 * Defines the screens for the documents of a customer: the lists handed in earlier, the points to
 * be clarified and the schedule. The first and last belong to the customer service, the
 * clarifications to the credit service.
 */
import { type FieldRow, list, sublist, template } from '../../exampleTemplates';
import { scheduleSchema } from './parts/schedule';

/**
 * A single column is enough, as the screen brings its own.
 */
const LIST: FieldRow[] = [['custName', '客户名称', 'Customer', 'InputWidget']];

/** What the analyst has said. */
const OPINION: FieldRow[] = [
  ['opinion', '意见', 'Opinion', 'TextAreaWidget', { width: 400 }],
  ['saidBy', '提出人', 'By', 'InputWidget', { width: 100 }],
  ['saidAt', '提出时间', 'At', 'InputWidget', { width: 160 }],
];

const customer = { serviceName: 'customer' };

/**
 * The clarifications are given no search fields and no search buttons; the schedule takes its
 * schema ready-made from parts.
 */
export const examples = [
  template(
    'customerDocumentLists',
    ['历次资料清单', 'Lists of documents'],
    'documentList_list_info',
    // The screen has columns of its own.
    sublist(LIST, { displayColumns: {} }),
    customer,
  ),
  template(
    'limitDocClarificationQuery',
    ['资料澄清意见', 'What is to be clarified'],
    'opinion_edit_info',
    list(OPINION, { search: [], searchButtons: [] }),
    { serviceName: 'credit' },
  ),
  template('documentAttached', ['资料附表', 'Schedule'], 'document_attached', scheduleSchema, customer),
];
