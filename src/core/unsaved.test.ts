// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { onNavigation } from './routing/navigation';
import { followLink, mayLose, mayReload } from './unsaved';

// Every question is agreed to here, so `mayLose` gives true even while a mark stands on the page.
vi.mock('./notices', () => ({ askToDiscard: async () => true }));
vi.mock('./store', async (load) => ({ ...(await load<object>()), getState: () => ({ menuTabs: { activeKey: 1 } }) }));

/** Whether the browser would ask before the page goes. */
const isHeldBack = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));

test('who signs out agrees for himself: what the next user types is asked about again', async () => {
  document.body.innerHTML = '<i data-unsaved></i>';
  expect(await mayLose()).toBe(true);
  // `mayLose` leaves `isLeaving` as it was, so the browser would still ask; only `mayReload` sets
  // it. The flag then stays set in the module, so the order of these checks matters.
  expect(isHeldBack()).toBe(true);
  expect(await mayReload()).toBe(true);
  expect(isHeldBack()).toBe(false);
});

test('a link takes the place of its screen only where nothing was typed', () => {
  const moved = vi.fn();
  const stop = onNavigation((_, arrival) => moved(arrival));
  // The mark lies in tab 2 while tab 1 is active, so `followLink` navigates in place.
  document.body.innerHTML = '<div data-tab="1"></div><div data-tab="2"><i data-unsaved></i></div>';
  followLink('/one');
  expect(moved).toHaveBeenLastCalledWith('onward');
  document.body.innerHTML = '<div data-tab="1"><i data-unsaved></i></div>';
  followLink('/other');
  // The second link goes through `openTab`: the hash changes, yet the listener isn't called again.
  expect(moved).toHaveBeenCalledTimes(1);
  expect(window.location.hash).toBe('#/other');
  stop();
});
