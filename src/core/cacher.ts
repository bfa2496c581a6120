/**
 * Keeps what a look-up answered, per argument list, for the life of the page. All cachers empty together: at sign-out,
 * after imports of parameters and templates, and from the debugging bar.
 */

/** A falsy answer isn't kept, so a look-up answers records or lists; callers share them and must not change them. */
type Answer = object | null | undefined;

interface Cacher {
  clear(): void;
  /** One bucket per wrapped function: the answers by the JSON text of their arguments. */
  readonly _cache: readonly Map<string, unknown>[];
}

/**
 * Gives the cached form of a look-up. A failed look-up answers an empty list, also where a record is expected (reading
 * a member of either gives nothing), and is tried again at the next call.
 */
type AsyncCacher = Cacher &
  (<A extends unknown[], R extends Answer>(lookUp: (...args: A) => Promise<R>) => (...args: A) => Promise<R>);

/** The same for functions that answer at once. */
type SyncCacher = Cacher & (<A extends unknown[], R extends Answer>(lookUp: (...args: A) => R) => (...args: A) => R);

const cachers: Cacher[] = [];
Object.assign(globalThis, { _cacherList: cachers });

export function clearAllCacher(): void {
  for (const cacher of cachers) cacher.clear();
}

export const createCacher = (): AsyncCacher => cacherThat(nothingAfter);

/** The same for look-ups whose failure must not be taken for "nothing found": it reaches the callers and isn't kept. */
export const createStrictCacher = (): AsyncCacher =>
  cacherThat((error) => {
    throw error;
  });

function cacherThat(afterFailure: <R extends Answer>(error: unknown) => R): AsyncCacher {
  const { newBucket, members } = createStore();
  return Object.assign(<A extends unknown[], R extends Answer>(lookUp: (...args: A) => Promise<R>) => {
    // Holds the promises, so that the many widgets of a screen that ask at the same moment share one call.
    const bucket = newBucket<Promise<R>>();
    return (...args: A): Promise<R> => {
      const key = keyOf(args);
      if (key === undefined) return lookUp(...args);
      const known = bucket.get(key);
      if (known) return known;
      const forget = () => {
        if (bucket.get(key) === call) bucket.delete(key);
      };
      const call = (async () => lookUp(...args))().then(
        (answer) => {
          if (!answer) forget();
          return answer;
        },
        (error) => {
          forget();
          return afterFailure<R>(error);
        },
      );
      bucket.set(key, call);
      return call;
    };
  }, members);
}

export function createSyncCacher(): SyncCacher {
  const { newBucket, members } = createStore();
  return Object.assign(<A extends unknown[], R extends Answer>(lookUp: (...args: A) => R) => {
    const bucket = newBucket<R>();
    return (...args: A): R => {
      const key = keyOf(args);
      if (key === undefined) return lookUp(...args);
      const known = bucket.get(key);
      if (known) return known;
      try {
        const answer = lookUp(...args);
        bucket.set(key, answer);
        return answer;
      } catch (error) {
        return nothingAfter<R>(error);
      }
    };
  }, members);
}

function createStore() {
  const buckets: Map<string, unknown>[] = [];
  const members: Cacher = {
    _cache: buckets,
    clear() {
      for (const bucket of buckets) bucket.clear();
    },
  };
  cachers.push(members);
  return {
    members,
    newBucket<V>(): Map<string, V> {
      const bucket = new Map<string, V>();
      buckets.push(bucket);
      return bucket;
    },
  };
}

function keyOf(args: unknown[]): string | undefined {
  try {
    return JSON.stringify(args);
  } catch (error) {
    console.error(error);
    return undefined;
  }
}

function nothingAfter<R extends Answer>(error: unknown): R {
  console.error('调用方法时出错了', error);
  return [] as unknown[] as R;
}
