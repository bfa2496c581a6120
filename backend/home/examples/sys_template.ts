/*
 * Describes the form and the searchable list of `questions_info`. Both are built from the same
 * field rows, so a changed field changes both, and both name the same service for their data.
 */
import { apart, type FieldRow, form, list, template, wide } from '@backend/exampleData/templates';

const QUESTION: FieldRow[] = [
  ['question', '问题', 'Question', 'InputWidget', { must: true, isDefaultSearchLabel: true, maxLength: 200, ...apart }],
  ['answer', '解答', 'Answer', 'TextAreaWidget', { must: true, ...wide, width: 480, ...apart }],
];
const archive = { serviceName: 'archive' };

export const examples = [
  template('question', ['问题', 'Question'], 'questions_info', form(QUESTION), archive),
  template(
    'questionList',
    ['问题库', 'Questions'],
    'questions_info',
    list(QUESTION, { search: ['question'], isCloseModalOnSave: true }),
    archive,
  ),
];
