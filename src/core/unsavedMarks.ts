/** What holds something that isn't saved bears `data-unsaved`; `unsaved.ts` asks before it goes. */
export const hasUnsaved = (): boolean => Boolean(globalThis.document?.querySelector('[data-unsaved]'));

/** For what would be lost with the page, but belongs to no screen, such as a file on its way. Call the answer at its end. */
export function markUnsaved(): () => void {
  const mark = document.createElement('i');
  mark.hidden = true;
  mark.dataset.unsaved = '';
  document.body.append(mark);
  return () => mark.remove();
}
