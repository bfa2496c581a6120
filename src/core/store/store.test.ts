/*
 * Exercises the store through one small counter model: how data reaches reducers and effects, how
 * the loading flags behave, and what happens to wrong names and at sign-out. The model is
 * registered once and its count carries over from test to test, so a test that needs a known start
 * clears it first.
 */
import { expect, test, vi } from 'vitest';
import { defineModel, dispatch, dispatchByName, forgetUserState, getState } from '@/core/store';

interface Counter {
  n: number;
}

declare module '@/core/store' {
  interface Models {
    counterForTests: {
      state: Counter;
      reducers: { add: { by: number }; clear: undefined };
      effects: {
        addLater(payload: { by: number; wait: Promise<void> }): Promise<number>;
        load(payload?: { callback?: (n: number) => void }): Promise<void>;
        fail(): Promise<void>;
      };
    };
  }
}

defineModel('counterForTests', {
  state: { n: 0 },
  reducers: { add: (state, { by }) => ({ n: state.n + by }), clear: () => ({ n: 0 }) },
  effects: {
    async addLater({ by, wait }, { dispatch, own }) {
      await wait;
      await dispatch({ type: 'counterForTests/add', by });
      // `own` reads the state anew, so the result includes what other runs added during the wait.
      return own().n;
    },
    async load(payload) {
      payload?.callback?.(7);
    },
    async fail() {
      throw new Error('no');
    },
  },
});

/**
 * A function, since a state read once wouldn't show later changes of the flags.
 */
const loading = () => getState().loading;

test('data travels as payload or beside the type, and a reducer has changed the state when dispatch comes back', () => {
  void dispatch({ type: 'counterForTests/add', payload: { by: 2 } });
  void dispatch({ type: 'counterForTests/add', by: 3 });
  // Nothing is awaited before this line: 0 + 2 + 3 is already there.
  expect(getState().counterForTests.n).toBe(5);
  // @ts-expect-error a misspelt name does not build
  void dispatch({ type: 'counterForTests/ad', by: 3 }).catch(() => undefined);
  // @ts-expect-error nor does a wrong payload
  void dispatch({ type: 'counterForTests/add', by: '3' });
});

test('a callback may stand beside the payload', async () => {
  const callback = vi.fn();
  await dispatch({ type: 'counterForTests/load', payload: {}, callback });
  // Without a payload the callback still arrives inside the effect's argument, as it does beside
  // an empty one.
  await dispatch({ type: 'counterForTests/load', callback });
  expect(callback.mock.calls).toEqual([[7], [7]]);
});

test('an effect resolves with its result; its flags stand until the last overlapping run ends', async () => {
  // Needed because the ill-typed dispatch above still runs: 5 + '3' leaves the string '53' as the
  // count.
  await dispatch({ type: 'counterForTests/clear' });
  let go: () => void = () => undefined;
  const wait = new Promise<void>((resolve) => {
    go = resolve;
  });
  const slow = dispatch({ type: 'counterForTests/addLater', by: 1, wait });
  // The second run starts later but ends first and returns 1. The flag must stay true, as the slow
  // run still waits; that one then adds to the 1 and returns 2.
  expect(await dispatch({ type: 'counterForTests/addLater', by: 1, wait: Promise.resolve() })).toBe(1);
  expect(loading().effects['counterForTests/addLater']).toBe(true);
  go();
  expect(await slow).toBe(2);
  expect(loading().models.counterForTests).toBe(false);
  await expect(dispatch({ type: 'counterForTests/fail' })).rejects.toThrow('no');
  // A rejected effect has to lower its flag too, or a screen would show it as loading for ever.
  expect(loading().effects['counterForTests/fail']).toBe(false);
});

test('names that nobody has reject; signing out forgets what models held', async () => {
  // dispatchByName takes any string, so a wrong name shows only at run time, with different
  // messages for a missing effect and a missing model.
  await expect(dispatchByName('counterForTests/none')).rejects.toThrow('names no effect');
  await expect(dispatchByName('noSuchModel/none')).rejects.toThrow('there is no model');
  void dispatch({ type: 'counterForTests/add', by: 2 });
  forgetUserState();
  // The model doesn't set `keepAtSignOut`, so it returns to the state it was defined with.
  expect(getState().counterForTests.n).toBe(0);
});
