import { message } from '@/core/notices';
import { replaceRoute } from '@/core/routing/navigation';
import { trStr } from '@/core/utilsI18n';
import { engineTexts } from '../constants';
import type { EngineReply } from '../records';
import { isDone, tellReason } from '../service';

const GONE = [
  [engineTexts.taken, '该任务已被其他人员接收', 'Somebody else has taken this task'],
  [engineTexts.ended, '该流程已结束', 'This process has ended'],
] as const;

/** A task that isn't the user's any more leads back to the list. False where the reply says something else. */
export function leaveGone({ message: text }: EngineReply): boolean {
  const known = GONE.find(([words]) => text?.includes(words));
  if (!known) return false;
  message.warning(trStr(known[1], known[2]));
  replaceRoute('/taskguide/workList');
  return true;
}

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
  if (leaveGone(reply)) return false;
  const known = KNOWN.find(([words]) => reply.message?.includes(words));
  if (!known && isDone(reply)) return true;
  message.warning(known ? trStr(known[1], known[2]) : tellReason(reply) || trStr('操作失败'));
  return false;
}
