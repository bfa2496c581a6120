import { halvesOf, isEnglish } from '@/core/utilsI18n';

export type FailureKind = 'session' | 'forbidden' | 'missing' | 'server' | 'refused' | 'offline' | 'silent';

const TEXTS: Record<FailureKind, readonly [chinese: string, english: string]> = {
  session: ['登录超时，请重新登录', 'Your session has ended, please sign in again'],
  forbidden: ['抱歉，您无权进行此操作', 'You have no right to do this'],
  missing: ['请求的内容不存在', 'What was asked for does not exist'],
  server: ['服务器出现错误，请稍后再试', 'The server reported an error, please try again later'],
  refused: ['操作失败', 'The operation failed'],
  offline: ['您的网络发生异常，无法连接服务器', 'The server cannot be reached, please check your network'],
  silent: ['服务器长时间没有响应，请再试一次', 'The server has not answered for a while, please try again'],
};

/** Why a request brought no success: thrown by everything strict. `message` is readable in the current language. */
export class RequestFailure extends Error {
  override readonly name = 'RequestFailure';
  readonly text: { zh: string; en: string };

  constructor(
    readonly kind: FailureKind,
    readonly details: {
      status?: number;
      /** The result code inside the body. */
      code?: number | string;
      /** What the server said in words. */
      said?: string;
      /** The same in English, where the server speaks Chinese only. */
      inEnglish?: string;
      /** These words say by themselves what has failed. */
      isWhole?: boolean;
      /** See `isLost`. */
      isLost?: boolean;
      /** Whether a notice or a dialog has already told the user. */
      told?: boolean;
      body?: unknown;
    } = {},
  ) {
    super(kind);
    const [zh, en] = TEXTS[kind];
    const [saidChinese, saidEnglish] = halvesOf(details.said);
    this.text = { zh: saidChinese || zh, en: details.inEnglish || saidEnglish || en };
    this.message = isEnglish() ? this.text.en : this.text.zh;
  }

  get status(): number | undefined {
    return this.details.status;
  }
  get code(): number | string | undefined {
    return this.details.code;
  }
  get told(): boolean {
    return this.details.told ?? false;
  }
}

/** Whether a write had no answer: the server may have done it all the same. */
export const isLost = (error: unknown): boolean => error instanceof RequestFailure && error.details.isLost === true;

/** What the user is told of a failure. Whoever took a lost write for one that failed would do the same a second time. */
export function reasonOf(error: unknown): string {
  const why = error instanceof Error ? error.message : String(error);
  if (!isLost(error)) return why;
  return isEnglish() ? `${why}. It may be done all the same: please look first` : `${why}。操作可能已经完成，请先核对`;
}

/** The same failure with what the server said about it. */
export async function withWords({ kind, details }: RequestFailure, response: Response): Promise<RequestFailure> {
  const text = await response.text().catch(() => '');
  return new RequestFailure(kind, { ...details, ...wordsOf(text) });
}

/** A refusal comes in several forms. */
function wordsOf(text: string): { code?: number | string; said?: string; body?: unknown } {
  try {
    const body = JSON.parse(text) as { code?: number | string; message?: string; msg?: string };
    return { body, code: body?.code, said: body?.message ?? body?.msg };
  } catch {
    return { body: text, said: text.length < 200 && !text.includes('<') ? text : undefined };
  }
}
