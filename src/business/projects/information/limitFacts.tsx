import { Late } from '@/components/StateMark';
import { formatAmount } from '@/core/money';
import { strictRequest } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { LeftForProject } from '../records';

/** Others draw on the limits, too, while a project is decided on. That they have too little keeps nobody from it. */
export async function limitFacts(projectId: string) {
  const path = `/api/contract/projects/${encodeURIComponent(projectId)}/available`;
  const { left, isEnough } = await strictRequest<LeftForProject>(path);
  if (left === undefined) return [];
  const amount = formatAmount(left);
  return isEnough
    ? [[trStr('可用额度', 'Free of its limits'), amount] as const]
    : [[trStr('额度不足，仅余', 'Too little: its limits have only'), <Late key="left">{amount}</Late>] as const];
}
