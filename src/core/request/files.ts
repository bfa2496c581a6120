/** Files travel outside the JSON requests, under the same session checks and the same routing of failures. */
import type { UploadProps } from 'antd';
import { message } from '@/core/notices';
import { appendQueryString, withQuery } from '@/core/routing/addresses';
import { settings } from '@/core/settings';
import { markUnsaved } from '@/core/unsavedMarks';
import { isEnglish, trStr } from '@/core/utilsI18n';
import { isHeldBack } from './checks';
import { RequestFailure } from './failure';
import { fetchWhole, Silence, SLOW } from './fetching';
import { markWrite } from './marks';
import { failureOfStatus, routeFailure } from './routing';
import { isBelowServer, type RequestOptions } from './send';
import { noteActivity, sessionValue } from './session';

/**
 * What every upload control starts from. It has no `onError`: that would take the place of the control's own, and a
 * failed file would stay on its way for ever instead of getting the status "error".
 */
export const getDefaultProps = (how?: Manner) => ({
  headers: { token: sessionValue('currentToken') },
  customRequest: uploadBy(how),
});

type Manner = Pick<RequestOptions, 'stays'>;

/** Whoever chooses a file again after a lost answer means the same upload. */
const subjectOf = ({ file, data }: Parameters<NonNullable<UploadProps['customRequest']>>[0]) =>
  file instanceof File ? JSON.stringify([file.name, file.size, file.lastModified, data]) : file;

/** Uploads as the control does by itself, but with the token that counts when the file leaves, and once. */
const uploadBy =
  (how?: Manner): NonNullable<UploadProps['customRequest']> =>
  (options, { defaultRequest }) => {
    let stop: (() => void) | undefined;
    let isStopped = false;
    const send = async () => {
      if (await isHeldBack(options.action)) return options.onError?.(new RequestFailure('session', { told: true }));
      if (isStopped) return;
      const token = sessionValue('currentToken');
      const write = markWrite(`POST ${options.action}`, subjectOf(options));
      const silence = new Silence(SLOW.patience);
      const unmark = markUnsaved();
      const end = () => {
        silence.end();
        unmark();
      };
      const fail: typeof options.onError = (error, body) => {
        end();
        const { status } = error as { status?: number };
        if (status) write.settle();
        else write.lose();
        if (!isOfLastSession(status, token)) tellOf(status, how);
        options.onError?.(error, body);
      };
      const running = defaultRequest({
        ...options,
        headers: { ...options.headers, ...write.headers, token },
        onProgress(...progress) {
          silence.broken();
          options.onProgress?.(...progress);
        },
        onSuccess(...reply) {
          end();
          write.settle();
          noteActivity();
          options.onSuccess?.(...reply);
        },
        onError: fail,
      });
      stop = () => {
        end();
        write.lose();
        running?.abort();
      };
      silence.signal.addEventListener('abort', () => {
        running?.abort();
        fail(silence.signal.reason as RequestFailure);
      });
    };
    void send();
    return {
      abort() {
        isStopped = true;
        stop?.();
      },
    };
  };

/** Files take their time: where a new session has followed meanwhile, nobody must sign in again for the last one. */
const isOfLastSession = (status: number | undefined, token: string) =>
  status === 401 && token !== sessionValue('currentToken');

/** Tells the user as for any request, if this status is told; a 401 asks for a new sign-in whatever its body says. */
function tellOf(status: number | undefined, how?: Manner): boolean {
  const failure = status === undefined ? undefined : failureOfStatus(status);
  if (!failure || (how?.stays && failure.kind !== 'session')) return false;
  routeFailure(failure);
  return true;
}

interface Stoppable {
  preventDefault(): void;
  stopPropagation(): void;
}

interface FileOptions {
  method?: 'GET' | 'POST';
  /** Goes as JSON. */
  body?: unknown;
  /** The file lies beside this page, not below the server's base address. */
  ownOrigin?: boolean;
  /** Tells the user of a status other than 200. */
  tell?: (status: number) => void;
}

/** Fetches a file with the session token and saves it under the given name. The path begins with one "/". */
export async function exportFile(
  event: Stoppable | undefined,
  path: string,
  query: Record<string, unknown> | undefined,
  fileName: string,
): Promise<void> {
  event?.preventDefault();
  event?.stopPropagation();
  const tell = (status: number) => {
    if (!tellOf(status)) tellOfDownload();
  };
  const file = await fetchFile(withStates(path, query), { tell });
  if (file) saveAs(file, fileName);
}

/**
 * The bytes of a file; nothing after a failure, which the user was told of: in a message, since whoever misses one file
 * of several wants to stay with the others. Only a lost session asks for more.
 */
export async function fetchFile(
  path: string,
  { method = 'GET', body, ownOrigin = false, tell = tellInPlace }: FileOptions = {},
): Promise<Blob | undefined> {
  if (!isBelowServer(path)) return void tellOfDownload();
  if (await isHeldBack(path)) return undefined;
  const token = sessionValue('currentToken');
  try {
    const content = body !== undefined && { 'Content-Type': 'application/json' };
    const response = await fetchWhole(
      (ownOrigin ? '' : settings.nginxAddress) + path,
      // Files that the server writes are in the language of the page.
      {
        method,
        headers: { token, 'Accept-Language': isEnglish() ? 'en-US' : 'zh-CN', ...content },
        ...(content && { body: JSON.stringify(body) }),
      },
      SLOW,
    );
    noteActivity();
    if (response.status === 200) return await response.blob();
    if (isOfLastSession(response.status, token)) tellOfDownload();
    else tell(response.status);
  } catch {
    tellOfDownload();
  }
}

function tellInPlace(status: number): void {
  const failure = failureOfStatus(status);
  if (failure?.kind === 'session') routeFailure(failure);
  else if (failure?.kind === 'missing')
    message.error(trStr('文件不存在或已被删除', 'The file does not exist any more'));
  else if (failure?.kind === 'forbidden') message.error(failure.message);
  else tellOfDownload();
}

const tellOfDownload = () => message.error(trStr('文件下载失败', 'The download failed'));

/** Each of the states asked for stands in the address, before the other values. */
function withStates(path: string, query: Record<string, unknown> | undefined): string {
  const valid = Array.isArray(query?.valid) ? query.valid : [];
  return appendQueryString(withQuery(path, { valid }), query);
}

/** Hands bytes to the browser as a download. */
export function saveAs(content: Blob, fileName: string): void {
  const address = URL.createObjectURL(content);
  downloadFrom(address, fileName);
  setTimeout(() => URL.revokeObjectURL(address), 60_000);
}

/**
 * Lets the browser fetch a file of this page's origin by itself. The page stays, whatever the server answers; without a
 * name the server gives one.
 */
export function downloadFrom(address: string, fileName = ''): void {
  const link = document.createElement('a');
  link.href = address;
  link.download = fileName;
  document.body.append(link);
  link.click();
  link.remove();
}
