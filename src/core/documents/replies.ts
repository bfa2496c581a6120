import { RequestFailure } from '@/core/request';
import { isEmptyValue } from '@/core/values';
import type { ReplyKind } from './endpoints';
import type { Page } from './types';

export type Reply<T, K extends ReplyKind> = K extends 'list'
  ? T[]
  : K extends 'record'
    ? T | null
    : K extends 'written'
      ? T
      : K extends 'page'
        ? Page<T>
        : unknown;

export const isList = (value: unknown): value is readonly unknown[] => Array.isArray(value);
const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null && !isList(value);

/** The rows of a loose answer: a list, bare or under `content`; none for anything else. */
export function rowsOf<T>(reply: unknown): T[] {
  if (reply instanceof Response) return [];
  const rows = isRecord(reply) ? reply.content : reply;
  return isList(rows) ? (rows as T[]) : [];
}

/** The record of a loose answer, or nothing. */
export const recordOf = <T extends object>(reply: T | Response | undefined | null): T | undefined =>
  isRecord(reply) && !(reply instanceof Response) ? (reply as T) : undefined;

/** An answer of the promised kind; anything else is a failure, whatever its status said. */
export function replyAs(kind: ReplyKind, reply: unknown): unknown {
  const isNothing = isEmptyValue(reply);
  switch (kind) {
    case 'list':
      if (isNothing) return [];
      if (isList(reply)) return reply;
      if (isRecord(reply) && isList(reply.content)) return reply.content;
      break;
    case 'record':
      if (isNothing) return null;
      if (isRecord(reply) && !isRefusal(reply)) return reply;
      break;
    case 'written':
      if (isRecord(reply) && reply.id) return reply;
      break;
    case 'page':
      if (isRecord(reply) && isList(reply.content)) return reply;
      break;
    case 'done':
      if (reply !== false && !isRefusal(reply)) return reply;
  }
  const { code, message, msg } = isRecord(reply) ? reply : {};
  throw new RequestFailure('refused', {
    status: 200,
    code: typeof code === 'number' ? code : undefined,
    said: [message, msg].find((text) => typeof text === 'string'),
    body: reply,
  });
}

/** Some services wrap their answer, also a refusal, in an envelope with a result code. */
const isRefusal = (reply: unknown) =>
  isRecord(reply) && typeof reply.code === 'number' && reply.code !== 200 && !('id' in reply);
