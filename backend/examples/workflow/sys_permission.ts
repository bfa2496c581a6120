/*
 * Gives admin five rights over processes. Their names come from workflowRights, so the examples
 * follow when a name changes there.
 */
import { workflowRights } from '@/workflow/constants';
import { permissions } from '../../exampleAccess';

const { agents, terminate, unlock, test, debug } = workflowRights;

export const examples = permissions('', [
  [agents, ['代理管理', 'Agents of everybody'], ['admin']],
  [terminate, ['终止流程', 'End processes'], ['admin']],
  [unlock, ['解锁流程', 'Unlock processes'], ['admin']],
  [test, ['发起测试流程', 'Start test processes'], ['admin']],
  [debug, ['查看流程调试信息', 'See how processes run inside'], ['admin']],
]);
