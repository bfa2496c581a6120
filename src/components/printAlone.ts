interface How {
  /** Names the print, and the file that it is saved as. */
  title?: string;
  /** Rules for the paper. */
  css?: string;
}

/** Prints a part of the page, looking as it does there. */
export function printAlone(part: HTMLElement, { title, css }: How = {}): void {
  const frame = document.createElement('iframe');
  frame.hidden = true;
  document.body.append(frame);
  const page = frame.contentWindow;
  if (!page) return;
  for (const style of document.querySelectorAll('style, link[rel="stylesheet"]')) {
    page.document.head.append(style.cloneNode(true));
  }
  if (css) page.document.head.append(Object.assign(document.createElement('style'), { textContent: css }));
  if (title) page.document.title = title;
  page.document.body.append(withTyped(part));
  page.addEventListener('afterprint', () => frame.remove());
  // Styles that are files have to be there first.
  setTimeout(() => page.print(), 300);
}

/** A copy has only what its fields began with. */
function withTyped(part: HTMLElement): Node {
  const copy = part.cloneNode(true) as HTMLElement;
  const fieldsIn = (place: HTMLElement) =>
    place.querySelectorAll<HTMLInputElement | HTMLTextAreaElement>('input, textarea');
  const typed = [...fieldsIn(part)];
  for (const [at, field] of [...fieldsIn(copy)].entries()) {
    const value = typed[at]?.value ?? '';
    if (field instanceof HTMLTextAreaElement) field.textContent = value;
    else field.setAttribute('value', value);
  }
  return copy;
}
