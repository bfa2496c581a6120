/*
 * Lists who is granted each workflow right, under the ids that `workflowRights` shares with the
 * handlers.
 */
import { permissions } from '@backend/exampleData/menus';
import { workflowRights } from '@/workflow/constants';

const { agents, terminate, unlock, test, debug, records } = workflowRights;

/** Beside one's own organisation, which all staff reach. */
const FURTHER = [
  'SalesHead',
  'BDHead',
  'CA',
  'CRO',
  'OP',
  'OPTL',
  'Finance',
  'CFO',
  'CEO',
  'Legal',
  'Collector',
  'admin',
];

/**
 * Only the process records go beyond admin, and only they carry `hasRowRules`: the grant opens the
 * list, with rules for its rows besides.
 */
export const examples = permissions('', [
  [agents, ['代理管理', 'Agents of everybody'], ['admin']],
  [terminate, ['终止流程', 'End processes'], ['admin']],
  [unlock, ['解锁流程', 'Unlock processes'], ['admin']],
  [test, ['发起测试流程', 'Start test processes'], ['admin']],
  [debug, ['查看流程调试信息', 'See how processes run inside'], ['admin']],
  [records, ['流程业务记录', 'Process records'], ['staff', ...FURTHER], { hasRowRules: true }],
]);
