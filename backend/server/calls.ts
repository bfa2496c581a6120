/** What services read from a request. */
import dayjs from 'dayjs';
import { decipher } from '@/core/cipher';
import { codeConstants, type ResultName } from '@/core/constant';
import { addDate, dayOf, isThere } from '@/core/dateUtil';
import type { Page } from '@/core/documents/types';
import { listIn } from '@/core/values';
import { mayWrite } from './collectionRules';
import { type Call, Refusal, refuse, type Stored } from './contract';

export const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** A day that there is, as "YYYY-MM-DD". */
export const isDay = (text: unknown): text is string =>
  typeof text === 'string' && /^[12]\d{3}-/.test(text) && dayjs(text).format('YYYY-MM-DD') === text;

/** The day in a cell of a workbook, if there is one. Without a format it holds the days since the end of 1899. */
export function dayIn(cell: unknown): string {
  const text = String(cell ?? '').trim();
  if (/^\d{5}(\.\d+)?$/.test(text)) return addDate('1899-12-30', Math.floor(Number(text)), 'day');
  return isThere(text) ? dayOf(text) : '';
}

export const bodyOf = ({ body }: Pick<Call, 'body'>): Record<string, unknown> => (isRecord(body) ? body : {});

/** The records in a list that was sent; whatever else stands in it is nothing. */
export const rowsIn = <T = Record<string, unknown>>(given: unknown): T[] => listIn(given).filter(isRecord) as T[];

/** Whoever goes through lists of documents later would run out of room in one that is nested deeper. */
export const DEEPEST = 100;

export const isWithin = (value: unknown, levels = DEEPEST): boolean =>
  typeof value !== 'object' ||
  value === null ||
  (levels > 0 && Object.values(value).every((one) => isWithin(one, levels - 1)));

/** A request that makes no sense, or that would do harm; `message` says so in both languages. */
export const unprocessable = (message: string) => new Refusal(422, refuse(50001, message));

/** What somebody else may do; `why` says whose it is, in both languages. */
export const forbidden = (why = '抱歉，您无权进行此操作 / You have no right to do this') =>
  new Refusal(403, refuse(401, why));

export const ofOtherRoles = () => forbidden('此类数据由其他岗位维护 / Colleagues with another role keep these records');

/** Refuses who doesn't hold the permission. */
export function demand({ user }: Call, functionString: string): void {
  if (!user.may(functionString)) throw forbidden();
}

/** A write may say which state it was made from. When that isn't the newest any more, it would undo somebody's work. */
export function refuseOlder({ headers }: Call, document: Stored | undefined): void {
  const made = headers['if-match'];
  if (!made || !document?.revision || made === `"${document.revision}"`) return;
  throw new Refusal(412, refuse(50001, '已被他人修改 / Somebody else has changed it'));
}

/** The reply with one of the result codes that client and server share. */
export const result = (name: ResultName, data?: unknown, message: string = codeConstants[name].msg) =>
  refuse(codeConstants[name].code, message, data);

/** A value that the query must have. */
export function value({ query }: Call, name: string): string {
  const given = query.get(name);
  if (given) return given;
  throw unprocessable(`缺少参数“${name}” / The value "${name}" is missing`);
}

/** A new password, which travels enciphered. */
export function decipherPassword({ internals }: Pick<Call, 'internals'>, enciphered: unknown): string {
  try {
    const password = decipher(String(enciphered), internals.cipherKey);
    if (password) return password;
  } catch {
    // Reported below, like an empty one.
  }
  throw unprocessable('密码不能为空 / The password is missing');
}

/** Ids come one by one or joined by commas. */
export const ids = ({ query }: Call): string[] =>
  query.getAll('ids').flatMap((some) => some.split(',').filter(Boolean));

/** All services share the collections; only this one has its own, with its name before theirs. Large queries take a detour. */
const MANUFACTURER = /^(bigquery\/)?manufacturer$/;

/** What stands before the names of all collections that belong together with this one. */
export const spaceOf = (collection: string): string => collection.slice(0, collection.indexOf(':') + 1);

/** What services call it, which know where they keep their own. */
export const nameBeside = (collection: string): string => collection.slice(spaceOf(collection).length);

/** Deals stand apart; customers, files and what was paid on a loan are everybody's. */
const SHARED = /^(customer_|webfs_file|pageoffice_file|document_list|rent_collection|account_receivable)/;

/** The collection of this name beside others. */
export const inSpace = (space: string, name: string): string => (SHARED.test(name) ? name : space + name);

/** The collection that a request names, or `named`. */
export function collection({ params, query, body }: Call, named: unknown = query.get('collectionName')): string {
  const name = named ?? (isRecord(body) ? (body.collectionName ?? body.collection) : undefined);
  if (typeof name !== 'string' || !name) throw unprocessable('没有指明集合 / No collection is named');
  if (/^_|:/.test(name)) throw forbidden();
  return MANUFACTURER.test(params.service ?? '') ? inSpace('manufacturer:', name) : name;
}

/** The same for a change, which needs the right to it. */
export function writable(call: Call, named?: string): string {
  const name = collection(call, named);
  if (mayWrite(call, name)) return name;
  throw ofOtherRoles();
}

/** One page, or the block of pages that a list asks for ahead. */
export function pageOf<T>({ query }: Pick<Call, 'query'>, rows: readonly T[]): Page<T> {
  const size = Number(query.get('pageSize')) || 10;
  const start = (Math.max(Number(query.get('current')) || 1, 1) - 1) * size;
  const pages = Math.max(Number(query.get('preloadPageCount')) || 1, 1);
  return {
    content: rows.slice(start, start + size * pages),
    totalElements: rows.length,
    totalPages: Math.ceil(rows.length / size),
  };
}

/** Upload controls take a refusal as an answer like any other. */
export async function answering(work: () => Promise<unknown>): Promise<unknown> {
  try {
    return await work();
  } catch (refusal) {
    if (refusal instanceof Refusal && refusal.status === 422) return refusal.body;
    throw refusal;
  }
}

/** The file of an upload, and the form fields that came with it. */
export async function uploaded({ raw, headers }: Call): Promise<{ file: File; links: Record<string, string> }> {
  const form = await new Response(new Uint8Array(raw), { headers: { 'content-type': headers['content-type'] ?? '' } })
    .formData()
    .catch(() => {
      throw unprocessable('上传的内容不完整 / The upload is incomplete');
    });
  const file = form.get('file');
  if (!(file instanceof File)) throw unprocessable('没有上传文件 / No file was uploaded');
  const links = [...form].filter(
    (field): field is [string, string] => field[0] !== 'file' && typeof field[1] === 'string',
  );
  return { file, links: Object.fromEntries(links) };
}
