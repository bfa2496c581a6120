/*
 * Handlers built by `guarded` and `narrowSearch` run here against a stub list and stub notices.
 * `tone` writes what is said as "tone: text" into the shared `said`, which is emptied after each
 * test, so a test can compare everything that the user was told. `pay` holds one table of words
 * and rules, in which a test exchanges the answer or single entries.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { installNotices, type Notices } from '@/core/notices';
import type { QueryListHandle } from './contract';
import { type GuardedAction, guarded, narrowSearch } from './guardedActions';

// On a phone, `runGuarded` would call `changeSelectingMode` when nothing is ticked, and the stub
// list has no such method.
vi.mock('@/core/device', () => ({ isPhone: () => false }));

const said: string[] = [];
const tone = (name: string) => (text: string) => void said.push(`${name}: ${text}`);
beforeEach(() =>
  installNotices({
    message: Object.fromEntries(['warning', 'error', 'success'].map((name) => [name, tone(name)])),
    modal: { confirm: ({ onOk }: { onOk: () => unknown }) => void onOk() },
  } as unknown as Notices),
);
afterEach(() => void said.splice(0));

interface Row {
  no: string;
  state: string;
}
const listOf = (...selectedRows: Row[]) =>
  ({ state: { selectedRows }, onQuery: vi.fn(), onResetSelectRow: vi.fn() }) as unknown as QueryListHandle & {
    onQuery: ReturnType<typeof vi.fn>;
  };

const pay = (reply: unknown, more?: Partial<GuardedAction<Row>>) =>
  guarded<Row>({
    none: ['请选择', 'Choose'],
    refuses: [
      [({ state }) => state === 'paid', ['{no}已付', '{no} is paid']],
      [({ no }) => !no, ['没有编号', 'No number']],
    ],
    asks: ['付款?', 'Pay?'],
    call: async () => reply,
    replies: { 50002: ['接口未开通', 'Off'] },
    done: ['完成', 'Done'],
    ...more,
  });
const [a, b, paid] = ['a', 'b', 'c'].map((no) => ({ no, state: no === 'c' ? 'paid' : 'open' })) as [Row, Row, Row];

test.each([
  ['nothing', [], {}, 'warning: 请选择', 0],
  ['one that may not', [a, paid, { no: '', state: '' }], {}, 'warning: c已付', 0],
  ['a good answer', [a, b], { code: 200 }, 'success: 完成', 1],
  ['a refusal within a good answer', [a], { code: 400, message: '余额不足 / Too little' }, 'error: 余额不足', 1],
  ['a code of its own', [a], { code: '50002' }, 'warning: 接口未开通', 1],
])('with %s ticked, one thing is said', async (_, rows, reply, expected, queries) => {
  const list = listOf(...rows);
  expect(await pay(reply)(list)).toBe(expected.startsWith('success'));
  expect(said).toEqual([expected]);
  // An objection returns before the call, hence 0 queries. A refusal by the server still asks for
  // the rows again, but leaves them ticked.
  expect(list.onQuery).toHaveBeenCalledTimes(queries);
  expect(list.onResetSelectRow).toHaveBeenCalledTimes(expected.startsWith('success') ? 1 : 0);
});

test('a closed gate and a lost answer are no success', async () => {
  // The answer `{}` has no code and would count as a success, so false can only come from the
  // gate.
  expect(await pay({}, { gate: async () => ['已关闭', 'Closed'] })(listOf(a))).toBe(false);
  expect(await pay({}, { call: () => Promise.reject(new Error('连接中断')) })(listOf(a))).toBe(false);
  expect(said).toEqual(['warning: 已关闭', 'error: 连接中断']);
});

test('200 rows are searched for, 201 are not', async () => {
  const list = listOf();
  // The limit itself still passes, as 200 > 200 is false, and the options reach the query
  // unchanged.
  await narrowSearch(async () => 200)(list, { pageFlag: true });
  await narrowSearch(async () => 201)(list);
  expect(list.onQuery.mock.calls).toEqual([[{ pageFlag: true }]]);
  expect(said).toEqual(['warning: 查询的数据量过大，请完善查询条件！']);
});
