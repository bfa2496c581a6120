import { trStr } from '@/core/utilsI18n';
import { RequestFailure } from './failure';

const lists = import.meta.glob<readonly string[]>('/src/**/reads.ts', { eager: true, import: 'reads' });
const patterns = Object.values(lists).flat().map(segmentsOf);

/**
 * Fails unless a stored setting may ask this. A template asks with the rights of whoever opens it, who has pressed
 * nothing: so it only reads, by GET or with a call that stands in the `reads.ts` of some folder. Calls below "/user"
 * concern the session and are never its business.
 */
export function checkReading(url: string, method = 'GET'): void {
  const path = segmentsOf(url);
  const isRead = method.toUpperCase() === 'GET' || patterns.some((pattern) => matches(path, pattern));
  if (path[0] !== 'user' && isRead) return;
  const call = `${method} ${url}`;
  // The screen only says that it could not read; this is for whoever wrote the template.
  console.error(`a stored setting may not ask "${call}": it writes, or no "reads.ts" lists it`);
  throw new RequestFailure('refused', {
    said: trStr(`数据源只能读取数据：${call}`, `A data source can only read: ${call}`),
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
