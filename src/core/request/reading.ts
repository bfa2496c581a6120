import { trStr } from '@/core/utilsI18n';
import { RequestFailure } from './failure';

const lists = import.meta.glob<readonly string[]>('/src/**/reads.ts', { eager: true, import: 'reads' });
const patterns = Object.values(lists).flat().map(segmentsOf);

/** The platform's servers also make schedules, send letters and run jobs by GET; their addresses say so. */
const DOING = /create|save|send|update|delete|submit|run(job|bfcompare)/;

/** Whether a call changes nothing: by GET, or by POST as some `reads.ts` has it. Those below "/user" concern the session. */
export function isReading(url: string, method = 'GET'): boolean {
  const path = segmentsOf(url);
  if (path[0] === 'user') return false;
  const verb = method.toUpperCase();
  if (verb === 'GET' && !path.some((piece) => DOING.test(piece))) return true;
  // By DELETE, some of these addresses remove what they find.
  return verb === 'POST' && patterns.some((pattern) => matches(path, pattern));
}

/** Where people decide, send on, book and pay, service by service, and where a record begins to count. */
const DECIDING = [
  /^api\/(job|processinstances|taskguide)\b/,
  /^api\/archive\/(voucher|waivewriteoff|updateflow|(delete|upload)orderinfo)/,
  /^api\/contract\/(contractstate|drawdown|electronicsign|paymentresult|monthbalance|runbfcompare)\b/,
  /^api\/contract\/(bills?|batchapply|inputtaxbill|\w*invoice)\b/,
  /^api\/credit\/limit/,
  /^api\/customer\/owners\b/,
  /^api\/financing\/(bookkeeping|(import|update)manualentry|updateclearinginfo)/,
  /^api\/manufacturer\/loans\b/,
  /^api\/rent\/verificationmanage\b/,
  /\/(adaptfilepreview|release)/,
];

/**
 * Fails where a call that a template names would decide or pay: whoever writes templates would act with the rights of whoever
 * presses "save" in one. It may call all other services, those that an installation has added, too.
 */
export function checkConfigured(url: string, method: string): void {
  refuseAccess(url, method);
  const address = segmentsOf(url).join('/');
  if (isReading(url, method) || !DECIDING.some((place) => place.test(address))) return;
  const call = `${method} ${url}`;
  console.error(`a template may not call "${call}": people decide, book or pay there`);
  throw new RequestFailure('refused', {
    said: trStr(`模板不能审批、记账或付款：${call}`, `Templates cannot decide, book or pay: ${call}`),
  });
}

/** Where the client also writes by POST: what some pieces of an address begin with, what others end with, and single services. */
const WRITING = [
  DOING,
  /\/(adjust|import|remove|upload)/,
  /\/(add|new|upsert|documents?|schemas?|templates|organizations|personals)$/,
  /\/(contracttypes|contractpackages|templatepackages|parameters|paramitems|productplans?)$/,
  /\/(account|bank|exchangerate|libor|lpr|rate)$/,
  /^api\/archive\/(daskj11|downloadinvoiceinfo)$/,
  /^api\/contract\/(accessorylist|emscall\/emsplace|shipping)/,
  /^api\/message\/messagedirectory\/(read|state|transfer)$/,
  /^api\/(rent\/contractadjimport|webfs\/fileupload)/,
];

/**
 * Fails unless a stored setting may ask this. A template asks with the rights of whoever opens it, who has pressed
 * nothing: so it only reads. Services of an installation do so by POST, too.
 */
export function checkReading(url: string, method = 'GET'): void {
  checkConfigured(url, method);
  const address = segmentsOf(url).join('/');
  if (isReading(url, method)) return;
  if (method.toUpperCase() === 'POST' && !WRITING.some((place) => place.test(address))) return;
  const call = `${method} ${url}`;
  // The screen only says that it could not read; this is for whoever wrote the template.
  console.error(`a stored setting may not ask "${call}": it writes`);
  throw new RequestFailure('refused', {
    said: trStr(`数据源只能读取数据：${call}`, `A data source can only read: ${call}`),
  });
}

/** Of the access service, a template may read what forms choose from. */
const CHOICES = ['organization', 'dict'];
/** Another service locks accounts. */
const LOCKING = 'invalidbyusername';

/**
 * Fails where a call that a template names concerns the session, accounts, roles or permissions: whoever writes templates
 * would act with the rights of the administrator who opens one.
 */
function refuseAccess(url: string, method: string): void {
  const [top, service, kind = ''] = segmentsOf(url);
  const isOfRights = top === 'api' && service === 'rbac' && !(CHOICES.includes(kind) && isReading(url, method));
  const isAccess = top === 'user' || isOfRights || kind === LOCKING;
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
  const path: string[] = [];
  for (const written of decodeURIComponent(pathname).toLowerCase().split(/[\\/]/)) {
    const piece = written.replace(/;.*/, '');
    // Some servers go up a piece at "..;" and "%2F..", too.
    if (piece === '..') path.pop();
    else if (piece && piece !== '.') path.push(piece);
  }
  return path;
}

const matches = (path: string[], pattern: string[]) =>
  path.length === pattern.length && pattern.every((piece, at) => piece.startsWith(':') || piece === path[at]);
