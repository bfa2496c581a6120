import { App, ConfigProvider } from 'antd';
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { store } from '@/core/store';
import type { Bench, Result } from './bench';

const files = import.meta.glob<Bench>('./*.bench.tsx', { eager: true, import: 'bench' });

const ROUNDS = 9;
const KEYS = 20;

const median = (values: number[]) => [...values].sort((one, other) => one - other)[values.length >> 1] ?? 0;
const pause = (ms = 0) => new Promise((resolve) => setTimeout(resolve, ms));
/** Lets everything that is ready to run do so. */
const turn = () =>
  new Promise((resolve) => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = resolve;
    port2.postMessage(null);
  });
const layOut = () => document.body.offsetHeight;

const frame = (content: ReactNode) => (
  <Provider store={store}>
    <ConfigProvider>
      <App>{content}</App>
    </ConfigProvider>
  </Provider>
);

async function measure(draw: () => ReactNode, typeInto?: string): Promise<{ open: number; key: number }> {
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  const begun = performance.now();
  flushSync(() => root.render(frame(draw())));
  // A page that asks for its data first is open when its inputs are there.
  while (typeInto && !place.querySelector(typeInto)) await turn();
  layOut();
  const open = performance.now() - begun;
  await pause(50);
  const keys: number[] = [];
  const inputs = typeInto ? [...place.querySelectorAll<HTMLInputElement>(typeInto)] : [];
  for (let at = 0; at < KEYS && inputs.length; at += 1) {
    const input = inputs[(at * 7) % inputs.length] as HTMLInputElement;
    const start = performance.now();
    Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set?.call(input, `${input.value}a`);
    input.dispatchEvent(new Event('input', { bubbles: true }));
    // Checks of the rules answer later and draw once more; that belongs to the key.
    await turn();
    layOut();
    keys.push(performance.now() - start);
    await pause(5);
  }
  root.unmount();
  place.remove();
  return { open, key: median(keys) };
}

async function run(name: string): Promise<Result> {
  const bench = Object.values(files).find((one) => one.name === name);
  if (!bench) throw new Error(`there is no bench "${name}"`);
  await bench.prepare?.();
  const rounds: Record<'ours' | 'byHand', { open: number; key: number }[]> = { ours: [], byHand: [] };
  for (let round = 0; round <= ROUNDS; round += 1) {
    for (const side of round % 2 ? (['ours', 'byHand'] as const) : (['byHand', 'ours'] as const)) {
      const result = await measure(bench[side], bench.typeInto);
      // The first round warms the engine up.
      if (round) rounds[side].push(result);
    }
  }
  const both = (part: 'open' | 'key') => ({
    ours: median(rounds.ours.map((one) => one[part])),
    byHand: median(rounds.byHand.map((one) => one[part])),
  });
  return { name, open: both('open'), ...(bench.typeInto && { key: both('key') }) };
}

Object.assign(window, { benches: Object.values(files).map(({ name }) => name), runBench: run });
