import { beforeEach, expect, test, vi } from 'vitest';
import { installNotices, type Notices } from '@/core/notices';
import { RequestFailure } from '@/core/request';
import { dispatch, getState } from '@/core/store';
import { type ShapeOf, serviceModel } from './serviceModel';

const said = { success: vi.fn(), error: vi.fn() };
installNotices({ message: said } as unknown as Notices);
beforeEach(() => {
  said.success.mockClear();
  said.error.mockClear();
});

let reply: () => unknown = () => undefined;
/**
 * Being async, it turns a throw inside `reply` into a rejection, as a failed request would be.
 * `reply` is read at each call, so a test can swap it.
 */
const service = async () => reply() as { code: number; message?: string; data: string[] };

const cards = serviceModel('cardsForTests', { list: ['old'], isOpen: true }, ({ ask, done }) => ({
  load: done(service, { keep: 'list' }),
  search: done(service, { keep: (list) => ({ list }) }),
  more: done(service, {
    // Reads the list when the answer arrives, not when the call starts, so additions in between
    // survive. The stated return type keeps the type of `cards` from depending on itself through
    // getState.
    keep: (more): { list: string[] } => ({ list: [...getState().cardsForTests.list, ...more] }),
    adds: true,
  }),
  save: done((_: { card: string; callback?: (data: string[]) => void }) => service(), {
    // Changes only `isOpen`; the list is renewed by the `load` that follows.
    keep: () => ({ isOpen: false }),
    next: 'load',
    say: ['保存成功!'],
  }),
  find: ask(service),
}));

declare module '@/core/store' {
  interface Models {
    cardsForTests: ShapeOf<typeof cards>;
  }
}

const save = (callback?: (data: string[]) => void) => dispatch({ type: 'cardsForTests/save', card: 'x', callback });

test('a success is kept, told and followed by the next effect', async () => {
  reply = () => ({ code: 200, data: ['new'] });
  const heard = vi.fn();
  expect(await save(heard)).toBe(true);
  expect(heard).toHaveBeenCalledWith(['new']);
  expect(said.success).toHaveBeenCalledWith('保存成功!');
  // The follower isn't awaited by `save`, so the list may still be the old one when the dispatch
  // resolves; hence the polling. The same `reply` serves both calls.
  await expect.poll(() => getState().cardsForTests).toEqual({ list: ['new'], isOpen: false });
  expect(await dispatch({ type: 'cardsForTests/find' })).toEqual({ code: 200, data: ['new'] });
});

test.each([
  ['load', ['newer']],
  ['search', ['newer']],
  ['more', ['newer', 'older']],
] as const)('%s: of two answers in the wrong order the state holds %j', async (name, kept) => {
  await dispatch({ type: 'cardsForTests/put', payload: { list: [] } });
  const answers: ((data: unknown) => void)[] = [];
  // Leaves both calls open and collects their resolvers in call order, so the test decides which
  // is answered first.
  reply = () => new Promise((resolve) => answers.push((data) => resolve({ code: 200, data })));
  const loads = [dispatch({ type: `cardsForTests/${name}` }), dispatch({ type: `cardsForTests/${name}` })];
  await expect.poll(() => answers).toHaveLength(2);
  answers[1]?.(['newer']);
  await loads[1];
  answers[0]?.(['older']);
  // The late answer is a success even where it isn't kept. If the calls have turns 5 and 6, the
  // sixth marks `list` with 6, and 5 > 6 fails, so "older" is dropped. `more` has `adds`, which
  // skips that comparison and appends it.
  expect(await loads[0]).toBe(true);
  expect(getState().cardsForTests.list).toEqual(kept);
});

const reject = (told: boolean) => () => {
  throw new RequestFailure('refused', { said: '不行', told });
};

// A reply that came but is no success is told by `say`, with a general text where it has no
// message. A rejection is told by tellFailure instead, unless it is marked as told, and mustn't be
// shown again by `say`. An undefined reply counts as a failure but shows nothing.
test.each([
  ['a refusal', () => ({ code: 20001, message: '不行' }), ['不行']],
  ['a raw reply', () => new Response('', { status: 400 }), ['操作失败']],
  ['a failure that nobody told of', reject(false), ['不行']],
  ['a failure that was told', reject(true), []],
  ['no answer', () => undefined, []],
])('%s keeps nothing and is told once', async (_, answer, texts) => {
  await dispatch({ type: 'cardsForTests/put', list: ['old'], isOpen: true });
  reply = answer;
  expect(await save()).toBe(false);
  expect(getState().cardsForTests).toEqual({ list: ['old'], isOpen: true });
  expect(said.success).not.toHaveBeenCalled();
  expect(said.error.mock.calls.flat()).toEqual(texts);
});

test('a follower that the model lacks is an error at start', () => {
  // Followers are checked once the table is built and before the model is defined, so a misspelt
  // name leaves no model behind.
  const broken = () => serviceModel('brokenForTests', {}, ({ done }) => ({ save: done(service, { next: 'lod' }) }));
  expect(broken).toThrow('no effect "lod"');
});

interface Bank {
  id: number;
  name: string;
}
let answers: ((banks: Bank[]) => void)[] = [];

/**
 * `read` answers with the bare list and `store` with an envelope; both count as successes, and the
 * data is taken from either.
 */
const banks = serviceModel('banksForTests', { banks: [] as Bank[] }, ({ done }) => ({
  read: done(() => new Promise<Bank[]>((resolve) => answers.push(resolve)), { keep: 'banks' }),
  store: done(async (bank: Bank) => ({ code: 200, data: bank }), { enters: 'banks' }),
}));

declare module '@/core/store' {
  interface Models {
    banksForTests: ShapeOf<typeof banks>;
  }
}

test('a stored record takes its place in the list, also when an earlier reading is answered later', async () => {
  const names = () => getState().banksForTests.banks.map(({ name }) => name);
  const store = (id: number, name: string) => dispatch({ type: 'banksForTests/store', payload: { id, name } });
  // Must start before the record is stored: its lower turn is what makes the stored record newer
  // than the list it brings.
  const reading = dispatch({ type: 'banksForTests/read' });
  await store(3, 'new');
  expect(names()).toEqual(['new']);
  answers[0]?.([
    { id: 1, name: 'one' },
    { id: 2, name: 'two' },
  ]);
  await reading;
  // The answer replaces the whole list, which would lose "new". As that entered at a later turn
  // than the reading's, it is entered again and, having an unknown id, comes first.
  expect(names()).toEqual(['new', 'one', 'two']);
  await store(2, 'changed');
  // Id 2 is already at index 2, so the record is replaced there and the order stays.
  expect(names()).toEqual(['new', 'one', 'changed']);
  answers = [];
});
