/** How the window of a document reaches the screen that opened it: through a slot of the page, which holds one function. */
declare global {
  interface Window {
    contract?: { handePageOffice(): void };
  }
}

export function refreshAfterSaving(refresh: (() => void) | undefined): void {
  window.contract = refresh && { handePageOffice: refresh };
}
