/*
 * Checks what the dialog of mayOverwrite says about a row that one side deleted and the other
 * changed, and that the answer given there becomes the result.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test, vi } from 'vitest';
import { ask } from '@/core/notices';
import { mayOverwrite } from './mayOverwrite';

vi.mock('@/core/notices', async (original) => ({ ...(await original<object>()), ask: vi.fn(async () => false) }));

test('whoever deleted a row that somebody else has changed reads which one', async () => {
  const row = (id: string, note: string) => ({ id, note });
  const [before, mine, theirs] = [
    { rows: [row('a', '1'), row('b', '1')] },
    { rows: [row('a', '1')] },
    { rows: [row('a', '1'), row('b', '2')] },
  ];
  const schema = { properties: { rows: { type: 'array' as const, description: '明细' } } };
  expect(await mayOverwrite({ before, mine, theirs }, schema)).toBe(false);
  // Each tag turns into a blank, so the words of neighbouring cells stay apart and the pattern has
  // to allow several blanks.
  const text = renderToStaticMarkup(vi.mocked(ask).mock.lastCall?.[0].content as never).replace(/<[^>]*>/g, ' ');
  expect(text).toMatch(/明细 · 第2行 +已删除 +已修改/);
});
