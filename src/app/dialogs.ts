/** How the kit's dialogs take the focus and clicks, wherever they are. */
import { isTouched } from '@/core/device';

const FIELD = [
  'input:not([type=hidden], [readonly], :disabled, .ant-pagination *)',
  'textarea:not([readonly], :disabled)',
]
  .map((field) => `.ant-modal-body ${field}`)
  .join();

/** The kit gives the focus of a dialog that opens to its ×. Whoever opened it wants to type, so the first field takes it. */
window.addEventListener('focusin', ({ target, relatedTarget }) => {
  if (!(target instanceof HTMLElement) || !target.matches('.ant-modal-close')) return;
  const dialog = target.closest('.ant-modal');
  // The keyboard of a phone would cover the dialog; who comes from inside wants the × itself.
  if (!dialog || isTouched() || dialog.contains(relatedTarget as Node | null)) return;
  const take = () => {
    if (document.activeElement === target) dialog.querySelector<HTMLElement>(FIELD)?.focus({ preventScroll: true });
    if (document.activeElement !== target) waiting.disconnect();
  };
  // A form may still be on its way, or not ready to be typed in.
  const waiting = new MutationObserver(take);
  waiting.observe(dialog, { childList: true, subtree: true, attributeFilter: ['inert'] });
  take();
});

/**
 * Many click everything twice. When the first click has opened a dialog, the second one falls beside it, which would close it
 * before anybody has seen it.
 */
window.addEventListener(
  'click',
  (click) => {
    if (click.detail > 1 && (click.target as Element).matches('.ant-modal-wrap, .ant-drawer-mask'))
      click.stopPropagation();
  },
  { capture: true },
);
