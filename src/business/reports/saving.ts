/** Stores and releases suites: statuses and versions are the server's, and each version is opened once. */
import { isEqual } from 'lodash-es';
import { strict } from '@/core/documents';
import { isOutdated, RequestFailure } from '@/core/request';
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
  /** Takes what a step before the last one has stored, so that the next try goes on from there. */
  onStep?: (suite: Suite) => void;
}

/** Stores the content; that of a released suite in its next version. */
export const saveSuite = (order: Order): Promise<Suite> => knowingOwn(order, save);

/** Stores the content and releases it. */
export const releaseSuite = (order: Order): Promise<Suite> => knowingOwn(order, release);

/** What was sent last for a page without an answer. */
const unanswered = new WeakMap<object, unknown>();

/** What had arrived although its answer was lost is no change of somebody else: it is written over. */
async function knowingOwn(order: Order, write: (order: Order) => Promise<Suite>): Promise<Suite> {
  const { place, stored, content, once } = order;
  try {
    return await write(order);
  } catch (error) {
    if (!stored || !isOutdated(error)) {
      unanswered.set(once, JSON.parse(JSON.stringify(content)));
      throw error;
    }
    const { collectionName, serviceName } = place;
    const newest = await strict.getDocumentById<Suite>({ collectionName, serviceName, id: stored.id });
    if (!newest || !isEqual(newest.content, unanswered.get(once))) throw error;
    unanswered.delete(once);
    return knowingOwn({ ...order, stored: newest }, write);
  }
}

async function save({ place, stored, content, once, onStep }: Order): Promise<Suite> {
  const { serviceName, collectionName, form } = place;
  const schema = { uniqueCode: form, content: { collectionName } };
  if (!stored) return strict.createDocument<Suite>({ schema, serviceName, content }, { once });
  const { id, revision } = await opened(place, stored, onStep);
  return strict.updateDocument<Suite>({ schema, serviceName, id, revision, content });
}

async function release(order: Order): Promise<Suite> {
  const { place, stored, content, onStep } = order;
  const { serviceName, collectionName, form: schemaUniqueCode } = place;
  const { id, revision } = stored ? await opened(place, stored, onStep) : await created(order);
  const address = { serviceName, collectionName, schemaUniqueCode };
  return strict.release<Suite>({ ...address, id, revision, commitData: content });
}

async function created(order: Order): Promise<Suite> {
  const suite = await save(order);
  order.onStep?.(suite);
  return suite;
}

/** A version is opened for released suites only: whoever publishes what was saved opens no other. */
async function opened(
  { collectionName, serviceName }: SuitePlace,
  stored: Suite,
  onStep: Order['onStep'],
): Promise<Suite> {
  if (stored.status !== 'RELEASE') return stored;
  const next = await strict.newVersion<Suite>({ collectionName, serviceName, id: stored.id, subObjs: [] });
  if (isEqual(next.content, stored.content)) {
    onStep?.(next);
    return next;
  }
  // Somebody else has begun the version in the meantime.
  throw new RequestFailure('refused', {
    status: 412,
    said: trStr('他人已修改该财报', 'Somebody else has changed this report'),
  });
}
