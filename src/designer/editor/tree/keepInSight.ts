import { flushSync } from 'react-dom';

/** A row that moves stays where the user looks and points, as far as there is room, and the others pass by. */
export function keepInSight(row: Element | null, move: () => void): void {
  const before = row?.getBoundingClientRect().top;
  flushSync(move);
  if (row && before !== undefined) scrollerOf(row)?.scrollBy(0, row.getBoundingClientRect().top - before);
}

function scrollerOf(element: Element): Element | null {
  for (let place = element.parentElement; place; place = place.parentElement) {
    if (/auto|scroll/.test(getComputedStyle(place).overflowY)) return place;
  }
  return document.scrollingElement;
}
