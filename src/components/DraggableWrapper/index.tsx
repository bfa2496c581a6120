import { clamp } from 'lodash-es';
import { type ComponentProps, type MouseEvent, useEffect, useRef, useState } from 'react';

type Pair = readonly [number, number];

/** A block that the mouse moves within its positioned parent. */
export default function DraggableWrapper({ style, onMouseDown, ...props }: ComponentProps<'div'>) {
  const [offset, setOffset] = useState<Pair>([0, 0]);
  // Every wrapper listens for itself, and only while it is dragged.
  const drag = useRef<AbortController>(undefined);
  useEffect(() => () => drag.current?.abort(), []);

  const start = (event: MouseEvent<HTMLDivElement>) => {
    onMouseDown?.(event);
    const block = event.currentTarget;
    const parent = block.offsetParent;
    if (!parent || event.button !== 0 || isTypedInto(event.target)) return;
    // Otherwise the browser selects text, and drags that the next time.
    event.preventDefault();
    const { clientX, clientY } = event;
    const horizontal = room(block.offsetLeft, block.offsetWidth, parent.clientWidth);
    const vertical = room(block.offsetTop, block.offsetHeight, parent.clientHeight);

    drag.current?.abort();
    drag.current = new AbortController();
    const { signal } = drag.current;
    const move = (now: globalThis.MouseEvent) =>
      setOffset([
        clamp(offset[0] + now.clientX - clientX, ...horizontal),
        clamp(offset[1] + now.clientY - clientY, ...vertical),
      ]);
    document.addEventListener('mousemove', move, { signal });
    document.addEventListener('mouseup', () => drag.current?.abort(), { signal });
  };

  const transform = `translate(${offset[0]}px, ${offset[1]}px)`;
  const block = { ...props, style: { ...style, transform }, onMouseDown: start };
  return <div {...block} />;
}

/** How far a block may be moved to either side before it leaves its parent. */
const room = (place: number, size: number, whole: number): Pair => [-place, Math.max(whole - place - size, -place)];

const isTypedInto = (target: EventTarget) =>
  target instanceof Element && target.closest('input, textarea, select, [contenteditable]') !== null;
