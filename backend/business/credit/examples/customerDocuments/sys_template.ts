/*
 * Describes the screens around the documents of customers: the past lists, the analyst's opinions,
 * the configuration of what is asked, and the schedule, whose schema comes from parts/schedule.
 * The configuration has a column for each kind of customer, built from KINDS.
 */
import { apart, type FieldRow, form, innerList, list, SAVE, sublist, template } from '@backend/exampleData/templates';
import { scheduleSchema } from './parts/schedule';

const LIST: FieldRow[] = [['custName', '客户名称', 'Customer', 'InputWidget']];

/** What the analyst has said. */
const OPINION: FieldRow[] = [
  ['opinion', '意见', 'Opinion', 'TextAreaWidget', { width: 400 }],
  ['saidBy', '提出人', 'By', 'InputWidget', { width: 100 }],
  ['saidAt', '提出时间', 'At', 'InputWidget', { width: 160 }],
];

/** For whom a document is asked. */
const KINDS: readonly (readonly [field: string, chinese: string, english: string])[] = [
  ['IND', '工业', 'Industry'],
  ['HCdealer', '经销商', 'Distributors'],
  ['HCpublicHospital', '公立医院', 'Public hospitals'],
  ['HCprivatehospital', '民营医院', 'Private hospitals'],
  ['TECSanitation', '环卫', 'Sanitation'],
  ['TECBus', '公交', 'Buses'],
  ['TECEnergy', '能源', 'Energy'],
  ['AnnualReview', '年审', 'Annual review'],
];
/**
 * The field of each column is the category key in a row, and its value is an array of marks: ['1',
 * '2'] ticks both boxes. A new kind of customer needs an entry in KINDS and the same key in the
 * rows.
 */
const ASKED: FieldRow[] = [
  ['dataName', '资料名称', 'Document', 'InputWidget', { must: true, width: 220 }],
  ...KINDS.map(
    ([field, chinese, english]): FieldRow => [
      field,
      chinese,
      english,
      'CheckboxesParamWidget',
      { paramCode: 'documentMark', width: 116, ...apart },
    ],
  ),
];
/**
 * The three lists share their columns, and their names are the keys of the configured record.
 * "Change" shows only while reading and "Release" only while editing, so they never stand
 * together; both need state.id, so neither shows before the record has one.
 */
const SETUP = form(
  [
    innerList('lawCompanyFile', '法律文件及公司基本信息', 'Legal and company documents', ASKED),
    innerList('financialFile', '财务资料', 'Financial documents', ASKED),
    innerList('otherFile', '其他资料', 'Other documents', ASKED),
  ],
  [
    {
      btnName: '修改',
      enName: 'Change',
      type: 'primary',
      onClick: 'newVersion',
      showExpression: 'props.readonlyPage && state.id',
    },
    { btnName: '发布', enName: 'Release', onClick: 'release', showExpression: '!props.readonlyPage && state.id' },
    SAVE,
  ],
);

/**
 * Two of the templates share this service; the others name credit.
 */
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
  template(
    'limitDocClarificationQuery',
    ['资料澄清意见', 'What is to be clarified'],
    'opinion_edit_info',
    list(OPINION, { search: [], searchButtons: [] }),
    { serviceName: 'credit' },
  ),
  template('DocumentList', ['资料管理配置', 'Documents to hand in'], 'documentList_list', SETUP, 'credit'),
  template('documentAttached', ['资料附表', 'Schedule'], 'document_attached', scheduleSchema, customer),
];
