// @vitest-environment jsdom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { LookUpFailure, useLookUp } from './lookUp';

Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: true });

/**
 * One call of `ask`, left open until the test settles it through `answer` or `fail`, in whatever
 * order it likes.
 */
interface Question {
  key: string;
  answer: (text: string) => void;
  fail: (error: Error) => void;
}

function Field({ type, ask }: { type?: string; ask: (type: string) => Promise<string> }) {
  const { value, isLoading, ...lookUp } = useLookUp(type, () => ask(type ?? ''));
  return (
    <>
      {isLoading ? 'loading' : value}
      <LookUpFailure {...lookUp} />
    </>
  );
}

test('only the answer to the newest question counts, and a failure can be asked again', async () => {
  // `useLookUp` logs each failure; this keeps the expected one out of the test's output.
  vi.spyOn(console, 'error').mockReturnValue();
  const asked: Question[] = [];
  const ask = (key: string) =>
    new Promise<string>((answer, fail) => {
      asked.push({ key, answer, fail });
    });
  const place = document.createElement('div');
  const root = createRoot(place);
  // Draws into the same root each time, so the hook keeps its state and sees only a changed key.
  const draw = (type?: string) => act(async () => root.render(<Field type={type} ask={ask} />));

  await draw();
  expect([place.textContent, asked.length]).toEqual(['', 0]);
  await draw('companies');
  await draw('persons');
  // The newer question is answered first. The late answer to the older one must be dropped, as its
  // effect was already cleaned up.
  await act(async () => asked[1]?.answer('李娜'));
  await act(async () => asked[0]?.answer('某公司'));
  expect(place.textContent).toBe('李娜');

  await draw('companies');
  expect(place.textContent).toBe('loading');
  await act(async () => asked[2]?.fail(new Error('offline')));
  expect(place.textContent).toContain('读取失败');
  // Trying again raises the count in the question from "0 companies" to "1 companies", which makes
  // the effect ask a fourth time under the same key.
  await act(async () => place.querySelector('button')?.click());
  await act(async () => asked[3]?.answer('某公司'));
  expect([place.textContent, asked.map(({ key }) => key)]).toEqual([
    '某公司',
    ['companies', 'persons', 'companies', 'companies'],
  ]);
  await act(async () => root.unmount());
});
