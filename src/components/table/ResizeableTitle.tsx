/*
 * Draws a table's header cell and, given `onResize` and a width in numbers, a handle that reports
 * new widths during a drag; the caller has to keep the width and pass it back.
 */
import type { PointerEvent, ThHTMLAttributes } from 'react';
import { trStr } from '@/core/utilsI18n';

interface ResizeableTitleProps extends Omit<ThHTMLAttributes<HTMLTableCellElement>, 'onResize' | 'width'> {
  onResize?: (event: unknown, change: { size: { width: number } }) => void;
  width?: number | string;
}

const NARROWEST = 40;

/** A header cell whose right edge can be dragged. */
export function ResizeableTitle({ onResize, width, children, style, ...cell }: ResizeableTitleProps) {
  if (!onResize || typeof width !== 'number') {
    return (
      <th {...cell} style={style}>
        {children}
      </th>
    );
  }
  const start = (down: PointerEvent<HTMLButtonElement>) => {
    down.preventDefault();
    const handle = down.currentTarget;
    // Keeps the moves coming to the handle when the pointer leaves it.
    handle.setPointerCapture(down.pointerId);
    // Counts from the width and pointer position at the start of the drag, so redrawing meanwhile
    // adds nothing twice. From 120, 50 px to the left gives 70, and 100 px gives 40 instead of 20.
    handle.onpointermove = (move) =>
      onResize(move, { size: { width: Math.max(NARROWEST, width + move.clientX - down.clientX) } });
    handle.onpointerup = () => {
      handle.onpointermove = null;
    };
  };
  return (
    <th {...cell} style={style}>
      {children}
      <button
        type="button"
        tabIndex={-1}
        aria-label={trStr('调整列宽', 'Change the width')}
        className="column-resizer"
        onPointerDown={start}
        onClick={(event) => event.stopPropagation()}
      />
    </th>
  );
}
