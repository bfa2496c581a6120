import { isTouched } from './device';

/** What a keyboard can type into at once; the inputs of the kit's pickers would open their panels. */
const TYPED =
  'input:not([readonly], [disabled], [role=combobox], .ant-picker input), textarea:not([readonly], [disabled])';

/** Lets the user type on in an input, unless it only opens something or the screen's keyboard would cover the page. */
export function typeInto(input: Element | null | undefined): void {
  if (input instanceof HTMLElement && input.matches(TYPED) && !isTouched()) input.focus({ preventScroll: true });
}
