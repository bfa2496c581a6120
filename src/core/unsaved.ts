/** The question before something that was typed and not saved goes away. */
import { askToDiscard } from './notices';
import { isUnsavedElsewhere } from './request';
import { goBack, navigate, openTab } from './routing/navigation';
import { getState } from './store';

/**
 * Whether the user agrees to lose what these tabs hold; all tabs when none are named. A screen marks an element with
 * `data-unsaved` for as long as it holds what was typed and not saved.
 */
export async function mayLose(keys?: readonly (string | number)[]): Promise<boolean> {
  if (!unsavedTabs().some((tab) => !keys || keys.some((key) => String(key) === tab))) return true;
  return askToDiscard();
}

/** Leads from a screen to another one in its tab, unless the user would rather keep what was typed. */
export async function leaveFor(path: string): Promise<void> {
  if (await mayLose([getState().menuTabs.activeKey])) navigate(path);
}

/** Follows a link inside a screen: in its tab, or in one of its own where something was typed. */
export function followLink(path: string): void {
  (holdsUnsaved(getState().menuTabs.activeKey) ? openTab : navigate)(path);
}

/** What stands in front of the tabs, as many screens of a phone do, is gone once it is left. */
const IN_FRONT = '';

/** Leads back from a screen that stands in front of the tabs. */
export async function leaveFront(): Promise<void> {
  if (await mayLose([IN_FRONT])) goBack();
}

/** Whether something was typed and not saved in front of the tabs. */
export const isFrontUnsaved = (): boolean => holdsUnsaved(IN_FRONT);

/** Whether a tab holds something that was typed and not saved. */
export const holdsUnsaved = (key: string | number): boolean => unsavedTabs().includes(String(key));

/** A sign-out in one window is one in all. */
export const maySignOut = async (): Promise<boolean> =>
  !unsavedTabs().length && (await isUnsavedElsewhere()) ? askToDiscard() : mayLose();

let isLeaving = false;

/** The same for all tabs, asked by who loads the page anew right away: the browser then doesn't ask a second time. */
export async function mayReload(): Promise<boolean> {
  isLeaving = await mayLose();
  return isLeaving;
}

const unsavedTabs = () =>
  [...document.querySelectorAll('[data-unsaved]')].map(
    (element) => element.closest<HTMLElement>('[data-tab]')?.dataset.tab ?? '',
  );

/** Closing the window or loading the page anew: the browser asks in its own words. */
globalThis.window?.addEventListener('beforeunload', (event) => {
  if (!isLeaving && unsavedTabs().length) event.preventDefault();
});
