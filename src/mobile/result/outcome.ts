import { isEmpty } from 'lodash-es';
import { trStr } from '@/core/utilsI18n';

/** The workflow's reply to an operation on a work item. */
export interface OperationReply {
  /** "success", or none, when the step was done. */
  code?: string | null;
  message?: string | null;
  data?: { message?: string; messageList?: FollowUp[]; [key: string]: unknown } | null;
}

/** What happened next, and to whom. */
interface FollowUp {
  message?: string;
  messageUser?: string[];
}

export interface Outcome {
  status: 'success' | 'error' | 'warning' | 'info';
  title: string;
  lines: string[];
}

/** The workflow reports these in its own words, whether it calls them errors or not. */
const KNOWN_FAILURES = [
  [
    '资源管理器获取参与者集匹配的所有参与者ID',
    '没有配置下一环节执行人，请联系管理员进行配置',
    'Nobody is set up for the next step, please ask an administrator',
  ],
  [
    '工作流状态不允许转移异常',
    '当前任务已被其他人处理，请查看其他任务',
    'Somebody else has dealt with this task, please look at your other tasks',
  ],
] as const;

/** What to tell the user of an operation. Only what the reply calls done is a success. */
export function outcomeOf(reply: OperationReply | undefined, operationName?: string): Outcome {
  const { code, message, data } = reply ?? {};
  const lines = (data?.messageList ?? []).flatMap(linesOf);
  const outcome = (status: Outcome['status'], title: string): Outcome => ({ status, title, lines });

  if (!reply) {
    // The reply is handed over in memory and is gone after a reload of the page.
    return outcome(
      'info',
      trStr('操作结果已不再显示，请查看任务列表', 'The result is gone, please look at your tasks'),
    );
  }
  const known = KNOWN_FAILURES.find(([words]) => message?.includes(words));
  if (known) return outcome('warning', trStr(known[1], known[2]));
  if (code === 'error') return outcome('error', message ? trStr(message) : trStr('系统内部错误', 'Internal error'));
  const isDone = !code || code === 'success';
  if (isDone && !isEmpty(data)) {
    const title = operationName === '否决' ? trStr('否决成功', 'Vetoed') : trStr(data?.message || message || '');
    return outcome('success', title);
  }
  // Without data and without a code, the words alone may as well tell of a failure.
  return outcome(code === 'success' ? 'success' : isDone ? 'info' : 'warning', trStr(message ?? ''));
}

const TRANSLATED = [
  ['提交至', 'Submitted to '],
  ['任务已被退至', 'The task was sent back to '],
  ['仍在处理：', 'Still at work: '],
] as const;

const linesOf = ({ message = '', messageUser = [] }: FollowUp): string[] => [lineOf(message), ...messageUser];

/** Behind the words that the engine always uses stands the name of a step. */
function lineOf(message: string): string {
  const known = TRANSLATED.find(([words]) => message.includes(words));
  if (!known) return trStr(message);
  const [words, english] = known;
  const [before, ...after] = message.split(words);
  return before + trStr(words, english) + trStr(after.join(words));
}
