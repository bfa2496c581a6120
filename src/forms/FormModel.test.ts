/*
 * Checks how FormModel stores data and tells its listeners, calling it directly without React.
 * Spies count the listeners' calls, and data is compared by content, or by identity where
 * unchanged entries must stay the same object.
 */
import { expect, test, vi } from 'vitest';
import { ANY, FormModel } from './FormModel';

test('only what is drawn from a changed entry hears of it', () => {
  const model = new FormModel({ a: 1, b: 1 });
  const [a, all] = [vi.fn(), vi.fn()];
  const stop = model.listen(['a'], a);
  model.listen([ANY], all);
  const before = model.versionOf(['a']);
  // Changing b raises the version kept for b and for ANY, but not the one for a, so versionOf
  // still gives the earlier number.
  model.change({ b: 2 });
  expect([a.mock.calls.length, all.mock.calls.length, model.versionOf(['a'])]).toEqual([0, 1, before]);
  model.change({ a: 2 });
  stop();
  model.change({ a: 3 });
  expect([a.mock.calls.length, model.data]).toEqual([1, { a: 3, b: 2 }]);
});

test('an owner that refuses a change gets the old value back, and keeps what it set itself', () => {
  const model = new FormModel({ a: 1, total: 0 }, (_, changed) => {
    // This merge runs while change is still waiting for the answer. A refusal puts back only the
    // names passed to change, here a, so total stays 5.
    model.merge({ total: 5 });
    return changed.a !== 'wrong';
  });
  expect(model.change({ a: 'wrong' })).toBe(false);
  expect(model.data).toEqual({ a: 1, total: 5 });
});

test('nested values change without touching what lies beside them', () => {
  const other = { name: 'x' };
  const model = new FormModel({ rows: [other, { name: 'y' }] });
  model.changeAt(['rows', 1, 'name'], 'z');
  model.changeAt(['address', 'city'], 'Nanjing');
  expect(model.data).toEqual({ rows: [{ name: 'x' }, { name: 'z' }], address: { city: 'Nanjing' } });
  expect((model.data.rows as object[])[0]).toBe(other);
});

test('new data that say the same leave the fields alone', () => {
  const rows = [{ id: 1 }];
  const model = new FormModel({ rows, gone: 1 });
  const drawRows = vi.fn();
  model.listen(['rows'], drawRows);
  // The equal rows keep their old array, so only gone and added count as changed.
  model.replace({ rows: [{ id: 1 }], added: 2 });
  expect(drawRows).not.toHaveBeenCalled();
  expect(model.data).toEqual({ rows, added: 2 });
  expect(model.data.rows).toBe(rows);
});
