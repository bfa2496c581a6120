// @vitest-environment jsdom
import { expect, test, vi } from 'vitest';
import { mayLose, mayReload } from './unsaved';

vi.mock('./notices', () => ({ askToDiscard: async () => true }));

/** Whether the browser would ask before the page goes. */
const isHeldBack = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));

test('who signs out agrees for himself: what the next user types is asked about again', async () => {
  document.body.innerHTML = '<i data-unsaved></i>';
  expect(await mayLose()).toBe(true);
  expect(isHeldBack()).toBe(true);
  expect(await mayReload()).toBe(true);
  expect(isHeldBack()).toBe(false);
});
