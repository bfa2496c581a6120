/** What customers ask to have changed after the payout. */
import { type FieldRow, fields, SAVE, together, wide } from '@backend/exampleData/templates';
import { guarantees, guaranteesBefore, importOfGuarantees } from './guarantees';

/**
 * Builds the condition as text for the form to evaluate. The empty list stands in while
 * `applyType` has no value, so that `includes` does not fail.
 */
const asked = (kind: string) => ({ showExpression: `(rootFormData.applyType || []).includes('${kind}')` });

/**
 * The choices in `applyType` open the parts below: '0' the extension, '1' the early repayment, '2'
 * both lists of security, '3' the other files.
 */
const REQUEST: FieldRow[] = [
  ['custName', '客户名称', 'Customer', 'DisplayWidget'],
  [
    'applyType',
    '申请类型',
    'Asked for',
    'CheckboxesParamWidget',
    { must: true, paramCode: 'postLoanApplyType', colspan: 12 },
  ],
  ['remark', '申请说明', 'Explanation', 'TextAreaWidget', { must: true, ...wide }],
];

/** Each kind of request has a part of the form, called like its field. */
const part = (...rows: FieldRow[]) => fields(rows, { group: [rows[0]?.[1] ?? '', rows[0]?.[2] ?? ''] });
/**
 * One widget serves both kinds of loan change, told apart by `changes`. The title pair labels the
 * field and, through `part`, heads its group.
 */
const loans = (name: string, title: readonly [string, string], changes: 'prepayment' | 'extension', kind: string) =>
  part([name, ...title, 'LoanChangesWidget', { changes, ...asked(kind) }]);

/**
 * The import link needs two conditions, so it takes the bare text out of `asked('2')` and puts the
 * check for a read-only page before it.
 */
export const amendmentSchema = {
  type: 'object' as const,
  ...together(
    fields(REQUEST),
    loans('prepaySchedule', ['提前还款', 'Early repayment'], 'prepayment', '1'),
    loans('extensionSchedule', ['展期', 'Extension'], 'extension', '0'),
    part(guaranteesBefore('guaranteesBefore', '变更前的担保', 'Security before', asked('2'))),
    part(
      guarantees('guarantees', '变更后的担保', 'Security after', asked('2')),
      importOfGuarantees('guarantees', `!props.readonlyPage && ${asked('2').showExpression}`),
    ),
    part([
      'otherFiles',
      '其他贷后申请附件',
      'Files of the other request',
      'FileUploadWidget',
      {
        fileListProps: { condition: '$:context.props.refData.files' },
        isMust: asked('3').showExpression,
        ...asked('3'),
      },
    ]),
  ),
  buttons: [SAVE],
  uiSchema: { facts: ['applyType'] },
};
