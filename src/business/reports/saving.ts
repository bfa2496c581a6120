/** Stores and releases suites: statuses and versions are the server's, and each version is opened once. */
import { isEqual } from 'lodash-es';
import { type Manner, strict } from '@/core/documents';
import { RequestFailure, STAYS } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import type { Suite } from './suites';

export interface SuitePlace {
  collectionName: string;
  serviceName: string;
  /** Code of the header's form. */
  form: string;
}

interface Order {
  place: SuitePlace;
  /** As it was stored last; none for a new one. */
  stored?: Suite;
  content: Suite['content'];
  /** Stands for the new document, however often it is tried. */
  once: object;
}

const HOW: Manner = STAYS;

/** Stores the content; that of a released suite in its next version. */
export async function saveSuite({ place, stored, content, once }: Order): Promise<Suite> {
  const { serviceName, collectionName, form } = place;
  const schema = { uniqueCode: form, content: { collectionName } };
  if (!stored) return strict.createDocument<Suite>({ schema, serviceName, content }, { ...HOW, once });
  const { id, revision } = await opened(place, stored);
  return strict.updateDocument<Suite>({ schema, serviceName, id, revision, content }, HOW);
}

/** Stores the content and releases it. */
export async function releaseSuite(order: Order): Promise<Suite> {
  const { place, content } = order;
  const { serviceName, collectionName, form: schemaUniqueCode } = place;
  const { id, revision } = order.stored ? await opened(place, order.stored) : await saveSuite(order);
  const address = { serviceName, collectionName, schemaUniqueCode };
  return strict.release<Suite>({ ...address, id, revision, commitData: content }, HOW);
}

/** A version is opened for released suites only: whoever publishes what was saved opens no other. */
async function opened({ collectionName, serviceName }: SuitePlace, stored: Suite): Promise<Suite> {
  if (stored.status !== 'RELEASE') return stored;
  const next = await strict.newVersion<Suite>({ collectionName, serviceName, id: stored.id, subObjs: [] }, HOW);
  if (isEqual(next.content, stored.content)) return next;
  // Somebody else has begun the version in the meantime.
  throw new RequestFailure('refused', {
    status: 412,
    said: trStr('他人已修改该财报', 'Somebody else has changed this report'),
  });
}
