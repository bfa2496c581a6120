import { RequestFailure } from '@/core/request';

/** "保存失败! 您的网络发生异常…": what failed and why, in one sentence. */
export function sentenceOf(what: string, error: unknown): string {
  const why = error instanceof RequestFailure || error instanceof Error ? error.message : '';
  return why && !why.startsWith(what) ? `${what} ${why}` : why || what;
}
