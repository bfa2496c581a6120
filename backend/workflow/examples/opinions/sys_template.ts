/*
 * Builds the form for an opinion at a station and the list of earlier ones, both over the same
 * collection.
 */
import { type FieldRow, form, sublist, template } from '@backend/exampleData/templates';

/**
 * Paired by position: 'yes' shows as 同意, so both arrays need the same order.
 */
const AGREEMENTS = { enum: ['yes', 'no'], enumNames: ['同意', '不同意'] };

/**
 * A condition kept as text: both fields are compulsory unless refData.mayApprove is set.
 */
const isMust = '!refData.mayApprove';

/** What somebody says at a station. The workspace adds whose it is. */
const OPINION: FieldRow[] = [
  [
    'agree',
    '是否同意',
    'Do you agree?',
    'RadioWidget',
    {
      isMust,
      colspan: 12,
      linkCalc: [{ function: 'checkAgree', params: { yes: '同意' }, target: 'agree,opinion' }],
    },
    AGREEMENTS,
  ],
  ['opinion', '意见', 'Opinion', 'TextAreaWidget', { isMust, colspan: 12 }],
];

/** What others have said before. */
const OPINIONS: FieldRow[] = [
  ['operUserName', '操作员', 'Person', 'InputWidget', {}],
  ['agreeName', '是否同意', 'Agreed', 'InputWidget', { isState: true }],
  ['opinion', '意见', 'Opinion', 'TextAreaWidget', { colspan: 12 }],
  ['activityName', '岗位', 'Step', 'InputWidget', {}],
  ['workDate', '日期', 'Date', 'DateWidget', {}],
];

/**
 * Two codes share one form, so a change to its rows reaches both.
 */
export const examples = [
  ...['opinionEdit', 'OpinonInfo'].map((code) =>
    template(code, '岗位意见', 'opinion_edit_info', form(OPINION), 'workflow'),
  ),
  template('OpinionList', '前手意见', 'opinion_edit_info', sublist(OPINIONS), 'workflow'),
];
