/** What lies over the page: dialogs, drawers, the sheets that rise from a phone's lower edge, and what unfolds at a control. */
const KINDS = [
  ...['.ant-modal-wrap', '.ant-drawer-open', '.adm-popup'],
  ...['dropdown', 'popover', 'select-dropdown', 'picker-dropdown', 'tabs-dropdown'].map((kind) => `.ant-${kind}`),
].join();

/** Closes the uppermost as Escape or a tap beside it would. Answers whether there was one. */
export function closeUppermost(): boolean {
  const open = [...document.querySelectorAll<HTMLElement>(KINDS)].filter((one) => one.checkVisibility()).at(-1);
  if (!open) return false;
  const beside = open.querySelector<HTMLElement>('.adm-mask');
  if (beside) beside.click();
  else open.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  return true;
}
