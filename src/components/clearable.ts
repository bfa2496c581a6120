import type { KeyboardEvent } from 'react';

/**
 * For selects that can be emptied. The kit's button for it is left to the mouse: for the keyboard it would be one more stop
 * after each field, and Enter there would undo what was just chosen. The keyboard empties the select with Delete.
 */
export const clearable = {
  allowClear: { tabIndex: -1 },
  onKeyDown: ({ key, target }: KeyboardEvent<HTMLElement>): void => {
    if (key !== 'Delete' || !(target instanceof HTMLInputElement) || target.value) return;
    target.closest('.ant-select:not(.ant-select-multiple)')?.querySelector<HTMLElement>('.ant-select-clear')?.click();
  },
  /** Tab takes the option under the cursor and goes on. The kit would also take back one that is chosen already. */
  onInputKeyDown: (event: KeyboardEvent<HTMLElement>): void => {
    const option = event.key === 'Tab' && event.currentTarget.getAttribute('aria-activedescendant');
    if (option && document.getElementById(option)?.ariaSelected === 'true') event.stopPropagation();
  },
};
