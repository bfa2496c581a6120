/** Records that keep their earlier versions in a collection beside them, each under the id of its commit. */
import { bodyOf, isRecord, unprocessable } from '@backend/server/calls';
import type { Call, Store, Stored } from '@backend/server/contract';

/**
 * Binds the operations to one collection and its `_past` neighbour; `missing` is the message
 * thrown when a record isn't found.
 */
export function committed(collection: string, missing: string) {
  const past = `${collection}_past`;
  // Cuts at the last underscore because ids may contain some themselves: 'a_b_2' belongs to 'a_b'.
  const pastOf = (store: Store, id: string) =>
    store.all(past).filter(({ commitId = '' }) => commitId.slice(0, commitId.lastIndexOf('_')) === id);
  const find = (store: Store, id = ''): Stored => {
    const record = store.find(collection, id);
    if (record) return record;
    throw unprocessable(missing);
  };
  /** All versions, the newest last. */
  const commitsOf = (store: Store, record: Stored): Stored[] => {
    // The current version's number is counted, not stored: with two earlier versions of 'x' it is
    // 'x_3'.
    const earlier = pastOf(store, record.id);
    return [...earlier, { ...record, commitId: `${record.id}_${earlier.length + 1}` }];
  };
  return {
    find,
    commitsOf,
    /** Stores another content; what stood there becomes an earlier version. */
    change: (store: Store, record: Stored, content: Stored['content'], by: string): Stored =>
      store.together(() => {
        // Has to come before the record is overwritten: the number depends on how many versions
        // are already past, and the content kept is that of the record passed in, so pass the one
        // now stored.
        const { commitId = '', content: before } = commitsOf(store, record).at(-1) as Stored;
        store.put(past, { id: commitId, uniqueId: commitId, commitId, content: before }, by, record.alteredTime);
        return store.put(collection, { ...record, content }, by);
      }),
    // An unknown id throws before anything is removed. The count covers the record alone, not its
    // earlier versions.
    remove: (store: Store, id: string): { count: number } =>
      store.together(() => {
        const earlier = pastOf(store, find(store, id).id);
        store.remove(
          past,
          earlier.map((commit) => commit.id),
        );
        return { count: store.remove(collection, [id]) };
      }),
  };
}

/**
 * A content without formData gets an empty one, while its own takes precedence.
 */
export function contentIn(call: Pick<Call, 'body'>, missing: string): Stored['content'] {
  const { content } = bodyOf(call);
  if (!isRecord(content)) throw unprocessable(missing);
  return { formData: {}, ...content };
}
