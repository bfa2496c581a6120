// @vitest-environment jsdom
import { act, useLayoutEffect } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test } from 'vitest';
import { later } from './later';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/** Runs something when it is drawn, before its neighbours look around. */
function Arriving({ run }: { run: () => void }) {
  useLayoutEffect(run);
  return null;
}

test('a place is filled although the code came between its drawing and its first look', async () => {
  let arrive = () => {};
  const Part = later(
    () =>
      ({
        finally: () => ({
          // biome-ignore lint/suspicious/noThenProperty: answers at a chosen moment, before anything else has its turn
          then: (loaded: (module: { default: () => string }) => void) => {
            arrive = () => loaded({ default: () => 'part' });
          },
        }),
      }) as unknown as Promise<{ default: () => string }>,
  );
  const place = document.createElement('div');
  const root = createRoot(place);
  await act(async () => root.render(<Part />));
  expect(place.textContent).toBe('');
  await act(async () =>
    root.render(
      <>
        <Part key="second" />
        <Arriving run={() => arrive()} />
      </>,
    ),
  );
  expect(place.textContent).toBe('part');
  await act(async () => root.unmount());
});
