import { type FieldRow, form, template } from '@backend/exampleData/templates';

const AGREEMENTS = { enum: ['yes', 'no'], enumNames: ['同意', '不同意'] };

/** What somebody says at a station. The workspace adds whose it is. */
const OPINION: FieldRow[] = [
  [
    'agree',
    '是否同意',
    'Do you agree?',
    'RadioWidget',
    {
      must: true,
      colspan: 12,
      linkCalc: [{ function: 'checkAgree', params: { yes: '同意' }, target: 'agree,opinion' }],
    },
    AGREEMENTS,
  ],
  ['opinion', '意见', 'Opinion', 'TextAreaWidget', { must: true, colspan: 12 }],
];

export const examples = [template('opinionEdit', '岗位意见', 'opinion_edit_info', form(OPINION), 'workflow')];
