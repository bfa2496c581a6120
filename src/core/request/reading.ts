import { trStr } from '@/core/utilsI18n';
import { RequestFailure } from './failure';

const lists = import.meta.glob<readonly string[]>('/src/**/reads.ts', { eager: true, import: 'reads' });
const patterns = Object.values(lists).flat().map(segmentsOf);

/** The platform's servers also make schedules, send letters and run jobs by GET; their addresses say so. */
const DOING = /create|save|send|update|delete|submit|run(job|bfcompare)/;

/** Whether a call changes nothing: by GET, or in the `reads.ts` of some folder. Those below "/user" concern the session. */
export function isReading(url: string, method = 'GET'): boolean {
  const path = segmentsOf(url);
  if (path[0] === 'user') return false;
  const isGet = method.toUpperCase() === 'GET' && !path.some((piece) => DOING.test(piece));
  return isGet || patterns.some((pattern) => matches(path, pattern));
}

/**
 * Fails unless a stored setting may ask this. A template asks with the rights of whoever opens it, who has pressed
 * nothing: so it only reads.
 */
export function checkReading(url: string, method = 'GET'): void {
  refuseAccess(url);
  if (isReading(url, method)) return;
  const call = `${method} ${url}`;
  // The screen only says that it could not read; this is for whoever wrote the template.
  console.error(`a stored setting may not ask "${call}": it writes, or no "reads.ts" lists it`);
  throw new RequestFailure('refused', {
    said: trStr(`数据源只能读取数据：${call}`, `A data source can only read: ${call}`),
  });
}

/** What templates save and remove by calls of their own: documents, for which the server knows who may write them. */
const isOfDocuments = ([top, , kind = '', what]: readonly string[]): boolean =>
  top === 'api' && ['document', 'documents'].includes(kind) && what !== 'release';

/**
 * Fails where a call that a template names would decide or pay: whoever writes templates would act with the rights of whoever
 * presses "save" in one.
 */
export function checkConfigured(url: string, method: string): void {
  refuseAccess(url);
  if (isReading(url, method) || isOfDocuments(segmentsOf(url))) return;
  const call = `${method} ${url}`;
  console.error(`a template may not call "${call}": it writes something else than documents`);
  throw new RequestFailure('refused', {
    said: trStr(`模板只能保存和删除单据：${call}`, `Templates can only save and delete documents: ${call}`),
  });
}

/** Of the access service, a template may use what forms choose from. */
const CHOICES = ['organization', 'dict'];

/**
 * Fails where a call that a template names concerns the session, accounts, roles or permissions: whoever writes templates
 * would act with the rights of the administrator who opens one.
 */
function refuseAccess(url: string): void {
  const [top, service, kind = ''] = segmentsOf(url);
  const isAccess = top === 'user' || (top === 'api' && service === 'rbac' && !CHOICES.includes(kind));
  if (!isAccess) return;
  console.error(`a template may not call "${url}": it concerns accounts and rights`);
  throw new RequestFailure('refused', {
    said: trStr(
      `模板不能调用账户和权限服务：${url}`,
      `Templates cannot call the services for accounts and rights: ${url}`,
    ),
  });
}

/** The pieces of a path as a server reads them, whatever way they are written. */
function segmentsOf(url: string): string[] {
  const { pathname } = new URL(url.replace(/^[\\/]+/, '/'), 'http://server');
  return decodeURIComponent(pathname)
    .toLowerCase()
    .split('/')
    .map((piece) => piece.replace(/;.*/, ''))
    .filter(Boolean);
}

const matches = (path: string[], pattern: string[]) =>
  path.length === pattern.length && pattern.every((piece, at) => piece.startsWith(':') || piece === path[at]);
