/*
 * Pins down when a cached look-up calls through again and when it shares an earlier answer. Each
 * test wraps its own look-up in a new cacher, so no answers pass between tests. The cases count
 * calls or hand out different answers in turn.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { clearAllCacher, createCacher } from './cacher';

// Failed look-ups and arguments without JSON text are logged on purpose.
beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));
afterEach(() => void vi.restoreAllMocks());

describe('a cached look-up', () => {
  // Only a falsy answer is dropped; an empty list is truthy and stays, so the second question
  // costs no call.
  test.each([
    ['an empty list', [], 1],
    ['a record', {}, 1],
    ['nothing', undefined, 2],
  ])('that answers %s, asked twice', async (_, answer, calls) => {
    const lookUp = vi.fn(async (_code: string) => answer);
    const cached = createCacher()(lookUp);
    expect([await cached('a'), await cached('a')]).toEqual([answer, answer]);
    expect(lookUp).toHaveBeenCalledTimes(calls);
  });

  // The promise is stored before it settles, which lets the second call find it.
  test('is asked once for calls that overlap, and anew for other arguments', async () => {
    const lookUp = vi.fn(async (...args: string[]) => args);
    const cached = createCacher()(lookUp);
    await Promise.all([cached('image_icon', 'a'), cached('image_icon', 'a'), cached('image_icon', 'b')]);
    expect(lookUp).toHaveBeenCalledTimes(2);
  });

  test('answers a failure with an empty list and tries again', async () => {
    const cached = createCacher()(vi.fn(async () => ['rule']).mockRejectedValueOnce(new Error('offline')));
    expect(await cached()).toEqual([]);
    expect(await cached()).toEqual(['rule']);
  });

  // `JSON.stringify` throws on the cycle, which leaves no key to store under.
  test('calls through when the arguments have no JSON text', async () => {
    const lookUp = vi.fn(async (_: object) => ['x']);
    const cached = createCacher()(lookUp);
    const cycle: { self?: object } = {};
    cycle.self = cycle;
    await cached(cycle);
    await cached(cycle);
    expect(lookUp).toHaveBeenCalledTimes(2);
  });
});

// The first call takes its answer before the clearing, and its promise isn't put back when it
// settles. The two later calls share one new look-up.
test('a call that was running while the caches were cleared is not kept', async () => {
  const answers = ['before the import', 'after the import'];
  const cached = createCacher()(async () => [answers.shift()]);
  const running = cached();
  clearAllCacher();
  expect(await Promise.all([running, cached(), cached()])).toEqual([
    ['before the import'],
    ['after the import'],
    ['after the import'],
  ]);
});
