/** What lies over the page: dialogs, drawers and the sheets that rise from a phone's lower edge. */
const KINDS = '.ant-modal-wrap, .ant-drawer-open, .adm-popup';

/** Closes the uppermost as Escape or a tap beside it would. Answers whether there was one. */
export function closeUppermost(): boolean {
  const open = [...document.querySelectorAll<HTMLElement>(KINDS)].filter((one) => one.checkVisibility()).at(-1);
  if (!open) return false;
  const beside = open.querySelector<HTMLElement>('.adm-mask');
  if (beside) beside.click();
  else open.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  return true;
}
