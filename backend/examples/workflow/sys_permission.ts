import { workflowRights } from '@/workflow/constants';
import { permissions } from '../../exampleAccess';

const { agents, terminate, unlock, test, debug } = workflowRights;

export const examples = permissions('', [
  [agents, '代理管理', ['admin']],
  [terminate, '终止流程', ['admin']],
  [unlock, '解锁流程', ['admin']],
  [test, '发起测试流程', ['admin']],
  [debug, '查看流程调试信息', ['admin']],
]);
