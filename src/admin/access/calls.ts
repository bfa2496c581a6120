import { codeConstants } from '@/core/constant';
import type { Page } from '@/core/documents/types';
import { type Envelope, RequestFailure, type RequestOptions, strictRequest } from '@/core/request';
import { withQuery } from '@/core/routing/addresses';
import type { RowsOfPage, RowsQuery } from '@/lists/rows/useRows';
import { englishFor } from './refusals';

/** The access service's reply. A refusal has a code of its own and no data. */
export type Answer<T = unknown> = Envelope<T | undefined>;

/** Both resolve with the reply, whatever its code, and reject when there was none, which the screen tells in its place. */
export const read = <T>(path: string, query: object = {}): Promise<Answer<T>> => strictRequest(withQuery(path, query));

export const write = <T = unknown>(
  method: 'POST' | 'PUT' | 'DELETE',
  path: string,
  body?: unknown,
  how?: RequestOptions,
): Promise<Answer<T>> => strictRequest(path, { ...how, method, body });

export interface Paging {
  current: number;
  pageSize: number;
}

/** A search: states, field values and the page that is asked for. */
export interface Search {
  valid?: readonly string[];
  page?: Paging;
  [field: string]: unknown;
}

/** The states stand first in the address, the paging last. */
export const search = <T>(path: string, { valid, page, ...fields }: Search = {}): Promise<Answer<T>> =>
  read(path, { valid, ...fields, ...page });

/** "add" creates a record and "edit" changes it; for anything else nothing is sent. */
export async function save(
  path: string,
  addOrEdit: string | undefined,
  body: unknown,
  how?: RequestOptions,
): Promise<Answer<{ id: string }> | undefined> {
  if (addOrEdit === 'add') return write('POST', path, body, how);
  if (addOrEdit === 'edit') return write('PUT', path, body, how);
}

/** The page that a list asks for, as the service wants it named, and its rows out of the answer. */
export const pagingOf = ({ currentPage, pageSize }: RowsQuery): Paging => ({ current: currentPage, pageSize });
export async function rowsIn<T>(asked: Promise<Answer<Partial<Page<T>>>>): Promise<RowsOfPage<T>> {
  const { content = [], totalElements = 0 } = dataIn(await asked) ?? {};
  return { dataArray: content, count: totalElements };
}

/** What an answer holds; rejects where it is a refusal, or none. */
export function dataIn<T>(answer: Answer<T> | undefined): T | undefined {
  const { code, data, message: said } = answer ?? {};
  if (code !== codeConstants.SUCCESS.code) {
    throw new RequestFailure('refused', { code, said, inEnglish: englishFor(code, said) });
  }
  return data;
}
