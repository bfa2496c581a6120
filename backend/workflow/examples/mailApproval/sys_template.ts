/** Approval by mail: which operations of a process can be answered so, and how the mails look. */
import { type FieldRow, form, list, RESET, SEARCH, template } from '@backend/exampleData/templates';

/**
 * Picking a process also fills flowDefId with its id, so that field is read-only below and cannot
 * be typed to differ from the name.
 */
const PICKED = { must: true, width: 240, mapValues: { flowDefId: 'id' } };
/**
 * The remark has to stay last: the query list takes slice(0, -1), so of these five rows it shows
 * the first four. A row added after it would be missing there and bring the remark in.
 */
const OPERATIONS: FieldRow[] = [
  ['flowName', '流程名称', 'Process', 'ProcessDefinitionWidget', PICKED],
  ['flowDefId', '流程标识', 'Process definition', 'InputWidget', { width: 240 }, { readonly: 'true' }],
  ['approveOper', '批准按钮', 'Approving operation', 'InputWidget', { must: true, width: 160 }],
  ['rejectOper', '退回按钮', 'Refusing operation', 'InputWidget', { width: 160 }],
  ['remark', '备注', 'Remark', 'TextAreaWidget', { colspan: 12, maxLength: 500 }],
];

const SETTINGS: FieldRow[] = [
  ['sender', '发件邮箱', 'Sender', 'InputWidget', { must: true }],
  ['validHours', '有效时间（小时）', 'Valid for (hours)', 'InputNumberWidget', { must: true }],
  ['subject', '邮件标题', 'Subject', 'InputWidget', { must: true, colspan: 12 }],
  ['body', '邮件正文', 'Text', 'TextAreaWidget', { must: true, colspan: 12, maxLength: 2000 }],
];

/**
 * The first two share one collection, so the list finds what the form stores; a change of its name
 * has to reach both.
 */
export const examples = [
  template(
    'ProcessWorkitemOper',
    ['审批按钮配置', 'Operations by mail'],
    'process_workitem_oper_info',
    form(OPERATIONS),
    'archive',
  ),
  template(
    'ProcessWorkitemOperQuery',
    ['审批按钮配置', 'Operations by mail'],
    'process_workitem_oper_info',
    list(OPERATIONS.slice(0, -1), { search: ['flowName', 'flowDefId'], searchButtons: [SEARCH, RESET] }),
    'archive',
  ),
  template(
    'mailApproval',
    ['邮件审批设置', 'Approval by mail'],
    'mailApproval_dispose_info',
    form(SETTINGS),
    'archive',
  ),
];
