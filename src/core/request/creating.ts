import { isInDoubt } from './marks';

/** The content that a creation was last sent with; null when tries whose answer was lost have differed. */
const tried = new WeakMap<object, string | null>();
/** What a lost creation has left on the server, until the newest content is there as well. */
const arrived = new WeakMap<object, unknown>();

/**
 * Creates something that exists once for an object, such as the document of a page. `create` passes `once` to its
 * request: a creation that had arrived although its answer was lost comes back as it was made. What the user has changed
 * since is then brought to it by `change`.
 */
export async function createOnce<T>(
  once: object,
  content: unknown,
  create: () => Promise<T>,
  change: (made: T) => Promise<T>,
): Promise<T> {
  if (!arrived.has(once)) {
    const text = JSON.stringify(content);
    const isUnchanged = !isInDoubt(once) || tried.get(once) === text;
    tried.set(once, isUnchanged ? text : null);
    const made = await create();
    if (isUnchanged) return made;
    arrived.set(once, made);
  }
  const changed = await change(arrived.get(once) as T);
  arrived.delete(once);
  return changed;
}
