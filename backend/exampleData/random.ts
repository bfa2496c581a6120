/** Numbers that look random and are the same at every start, so that tests can count on them. */
export function random(seed: number) {
  let state = seed;
  const below = (limit: number): number => {
    state = (Math.imul(state, 1_664_525) + 1_013_904_223) >>> 0;
    return Math.floor((state / 2 ** 32) * limit);
  };
  return {
    below,
    of: <T>(list: readonly T[]): T => list[below(list.length)] as T,
    /** From "01" to the limit. */
    two: (limit: number): string => String(1 + below(limit)).padStart(2, '0'),
  };
}
