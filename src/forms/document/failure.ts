import { message } from '@/core/notices';
import { RequestFailure } from '@/core/request';

/** "保存失败! 您的网络发生异常…": what failed and why, in one sentence. */
export function sentenceOf(what: string, error: unknown): string {
  const why = error instanceof Error ? error.message : '';
  return why && !why.startsWith(what) ? `${what} ${why}` : why || what;
}

/** For steps that have no words of their own: says why the server refused, unless the user knows already. */
export function tellRefusal(error: unknown): void {
  console.error(error);
  if (error instanceof RequestFailure && !error.told) message.error(error.message);
}
