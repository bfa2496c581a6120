// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { type ReadRows, type RowsQuery, type ShownRows, useRows } from './useRows';

// React's `act` warns in environments that don't set this flag.
Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

interface Row {
  id: string;
}

/**
 * A question that the test answers or fails by hand, at a moment of its choice. Each letter of
 * `ids` becomes the id of a row.
 */
interface Asked extends RowsQuery {
  answer: (ids: string, count: number) => void;
  fail: () => void;
}

/**
 * The hook gets new `conditions` on each render, which starts no request. A new `read` would,
 * because `ask` depends on it, so the test makes it once.
 */
function List({ read, keep }: { read: ReadRows<Row>; keep: (rows: ShownRows<Row>) => void }) {
  const rows = useRows(read, { conditions: {}, pageSize: 2 });
  keep(rows);
  return rows.rows?.map(({ id }) => id).join('');
}

test('only the newest question fills the list, and its rows keep the order of their pages', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const asked: Asked[] = [];
  const read = (query: RowsQuery) =>
    new Promise<{ dataArray: Row[]; count: number }>((done, reject) => {
      const answer = (ids: string, count: number) => done({ dataArray: [...ids].map((id) => ({ id })), count });
      asked.push({ ...query, answer, fail: () => reject(new Error('offline')) });
    });
  let list = {} as ShownRows<Row>;
  const keep = (rows: ShownRows<Row>) => {
    list = rows;
  };
  const place = document.createElement('div');
  await act(async () => createRoot(place).render(<List read={read} keep={keep} />));
  const last = () => asked.at(-1) as Asked;
  // `void` drops the promise of the step; otherwise `act` would wait for an answer that only a
  // later step gives.
  const run = (step: () => unknown) => act(async () => void step());

  await run(() => last().answer('ab', 5));
  await run(() => list.more());
  await run(() => list.more());
  // The second `more` came while the first was still reading, and so shared its request.
  expect(asked.length).toBe(2);
  // A task in front of them has ended meanwhile.
  await run(() => last().answer('bc', 4));
  // Page two begins with b again, which is dropped by its id.
  expect(place.textContent).toBe('abc');

  await run(() => list.more());
  const late = last();
  await run(() => list.ask({ currentPage: 1, conditions: { name: 'x' } }));
  await run(() => last().answer('x', 1));
  // This answer to page three comes after another query has taken its place, so it is ignored.
  await run(() => late.answer('d', 4));
  expect([place.textContent, list.isSearched]).toEqual(['x', true]);

  await run(() => list.ask({ conditions: {} }));
  await run(() => last().fail());
  expect([place.textContent, list.failure]).toEqual(['', new Error('offline')]);

  await run(() => list.ask());
  await run(() => last().answer('ab', 4));
  await run(() => list.more());
  await run(() => last().answer('cd', 4));
  await run(() => list.renew());
  // Two pages of 2 are renewed as one of 4. Three rows come back, so the current page is 3 / 2
  // rounded up, 2.
  expect(last()).toMatchObject({ currentPage: 1, pageSize: 4 });
  await run(() => last().answer('acd', 3));
  expect([place.textContent, list.query.currentPage]).toEqual(['acd', 2]);

  // The page was deleted with its rows.
  await run(() => list.ask({ currentPage: 5 }));
  await run(() => last().answer('', 3));
  // Page 5 is empty while 3 rows exist, so the hook itself asks for the last page, again 2.
  expect(last().currentPage).toBe(2);
  await run(() => last().answer('d', 3));
  expect([place.textContent, list.query.currentPage, list.isReading]).toEqual(['d', 2, false]);
});
