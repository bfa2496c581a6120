/*
 * Offers the benches to whoever drives the page: their names and a `runBench` function are put on
 * `window`. A run looks its bench up by name, awaits its preparation and then mounts both sides in
 * turn, round after round. `measure` draws one side into an element of its own, times opening,
 * typing, ticking and scrolling as the bench asks, and clears it away again. Typing and ticking
 * give a median within a round, and the result is the median over the rounds.
 */
import { App, ConfigProvider } from 'antd';
import type { ReactNode } from 'react';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { Provider } from 'react-redux';
import { store } from '@/core/store';
import { type Bench, type Part, type Result, write } from './bench';

/**
 * `eager` loads the modules with the page, and `import: 'bench'` takes that one export, so the
 * values are the benches themselves and not modules or loaders.
 */
const files = import.meta.glob<Bench>('./*.bench.tsx', { eager: true, import: 'bench' });

const ROUNDS = 9;
const KEYS = 20;

/**
 * Sorts a copy, since `sort` changes its array. Nine values give the fifth smallest, twenty the
 * eleventh, and none gives 0.
 */
const median = (values: number[]) => [...values].sort((one, other) => one - other)[values.length >> 1] ?? 0;
const pause = (ms = 0) => new Promise((resolve) => setTimeout(resolve, ms));
/** Lets everything that is ready to run do so. */
const turn = () =>
  new Promise((resolve) => {
    // A message arrives as a task of its own, without the minimum delay that browsers put on
    // nested timeouts and that would blur short times.
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = resolve;
    port2.postMessage(null);
  });
/**
 * Reading `offsetHeight` makes the browser bring the layout up to date at once, so its cost falls
 * within the time being taken.
 */
const layOut = () => document.body.offsetHeight;

const frame = (content: ReactNode) => (
  <Provider store={store}>
    <ConfigProvider>
      <App>{content}</App>
    </ConfigProvider>
  </Provider>
);

type Times = Partial<Record<Part, number>>;

async function measure(draw: () => ReactNode, { typeInto, type = addLetter, tick, isScrolled }: Bench): Promise<Times> {
  const place = document.body.appendChild(document.createElement('div'));
  const root = createRoot(place);
  const begun = performance.now();
  // Without `flushSync` React would draw after `render` had returned, and the clock could be read
  // before anything stood on the page.
  flushSync(() => root.render(frame(draw())));
  // A page that asks for its data first is open when its inputs are there.
  while (typeInto && !place.querySelector(typeInto)) await turn();
  layOut();
  const times: Times = { open: performance.now() - begun };
  await pause(50);
  if (typeInto) times.key = await medianOf(place.querySelectorAll<HTMLInputElement>(typeInto), type);
  if (tick) times.tick = await medianOf(place.querySelectorAll<HTMLInputElement>(tick), (box) => box.click());
  if (isScrolled) times.scroll = await scrolling();
  root.unmount();
  place.remove();
  return times;
}

const addLetter = (input: HTMLInputElement): void => write(input, `${input.value}a`);

async function medianOf(inputs: NodeListOf<HTMLInputElement>, work: (input: HTMLInputElement) => void) {
  const times: number[] = [];
  for (let at = 0; at < KEYS && inputs.length; at += 1) {
    const start = performance.now();
    // Steps of 7 spread the work over the page: 300 inputs give 0, 7, 14 and so on up to 133,
    // while few inputs are used again from the start.
    work(inputs[(at * 7) % inputs.length] as HTMLInputElement);
    // Checks of the rules answer later and draw once more; that belongs to the key.
    await turn();
    layOut();
    times.push(performance.now() - start);
    await pause(5);
  }
  return median(times);
}

const nextFrame = () => new Promise(requestAnimationFrame);

/** How long a frame takes while the page moves. */
async function scrolling(): Promise<number> {
  const { scrollHeight, clientHeight } = document.documentElement;
  const steps = 40;
  // Starts the clock at the beginning of a frame, so the first step isn't measured from somewhere
  // in the middle of one.
  await nextFrame();
  const start = performance.now();
  for (let step = 1; step <= steps; step += 1) {
    window.scrollTo(0, ((scrollHeight - clientHeight) * step) / steps);
    await nextFrame();
  }
  const time = (performance.now() - start) / steps;
  window.scrollTo(0, 0);
  return time;
}

async function run(name: string): Promise<Result> {
  const bench = Object.values(files).find((one) => one.name === name);
  if (!bench) throw new Error(`there is no bench "${name}"`);
  await bench.prepare?.();
  const rounds: Record<'ours' | 'byHand', Times[]> = { ours: [], byHand: [] };
  // Runs ten rounds for nine results, as round 0 isn't kept.
  for (let round = 0; round <= ROUNDS; round += 1) {
    // The sides swap places every round, so that neither always follows the other and meets the
    // memory it has left behind.
    for (const side of round % 2 ? (['ours', 'byHand'] as const) : (['byHand', 'ours'] as const)) {
      const result = await measure(bench[side], bench);
      // The first round warms the engine up.
      if (round) rounds[side].push(result);
    }
  }
  const both = (part: Part) => ({
    ours: median(rounds.ours.map((one) => one[part] ?? 0)),
    byHand: median(rounds.byHand.map((one) => one[part] ?? 0)),
  });
  const parts = Object.keys(rounds.ours[0] ?? {}) as Part[];
  return { name, parts: Object.fromEntries(parts.map((part) => [part, both(part)])) };
}

Object.assign(window, { benches: Object.values(files).map(({ name }) => name), runBench: run });
