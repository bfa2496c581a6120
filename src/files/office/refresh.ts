/**
 * How the window of a document reaches the screen that opened it: the page has a function for its workspace, and a slot
 * with another one for the screen.
 */
interface Refreshed {
  handePageOffice?: () => void;
}

declare global {
  interface Window {
    contract?: Refreshed;
  }
}

export function refreshAfterSaving(refresh: (() => void) | undefined): void {
  window.contract = refresh && { handePageOffice: refresh };
}

/** Called in the window itself. A page of another origin can't be reached, and isn't asked. */
export function refreshOpener(): void {
  const opener = window.opener as (Window & Refreshed) | null;
  try {
    if (opener?.location.origin !== window.location.origin) return;
    opener.handePageOffice?.();
    opener.contract?.handePageOffice?.();
  } catch {
    // It leads elsewhere by now.
  }
}
