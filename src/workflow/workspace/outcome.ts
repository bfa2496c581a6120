import { message } from '@/core/notices';
import { trStr } from '@/core/utilsI18n';
import { engineTexts } from '../constants';
import type { EngineReply } from '../records';
import { isDone, tellReason } from '../service';

const KNOWN = [
  [
    engineTexts.nobodyNext,
    '没有配置下一环节执行人，请联系管理员进行配置',
    'Nobody is set up for the next step, please ask an administrator',
  ],
  [engineTexts.wrongState, '该任务已被其他人处理', 'Somebody else has dealt with this task'],
] as const;

/** Tells why an operation was not done; true when it was. */
export function tellOutcome(reply: EngineReply | undefined): boolean {
  // Its effect has told the reason already.
  if (!reply) return false;
  const known = KNOWN.find(([words]) => reply.message?.includes(words));
  if (!known && isDone(reply)) return true;
  message.warning(known ? trStr(known[1], known[2]) : tellReason(reply) || trStr('操作失败'));
  return false;
}
