import { type PointerEvent, type ReactNode, useEffect, useLayoutEffect, useRef, useState } from 'react';
import styles from './charts.module.css';

/** What a part of a chart says when it is pointed at: whose values they are, then each with its name. */
export interface Said {
  title?: string;
  rows: readonly (readonly [name: string, value: string])[];
}

/** The properties by which an element of the drawing says its values, to a mouse and to a finger. */
type Tell = (said: Said) => Record<'onPointerEnter' | 'onPointerLeave', (event: PointerEvent) => void>;

interface Props {
  /** What the drawing shows, for those who don't see it. */
  label: string;
  height: (width: number) => number;
  /** Draws in pixels of the screen, so that texts are as large as all others. */
  children: (width: number, tell: Tell) => ReactNode;
}

/** The drawing of a chart, as wide as its place. */
export function Plot({ label, height, children }: Props): ReactNode {
  const place = useRef<HTMLDivElement>(null);
  const [width, setWidth] = useState(0);
  const [shown, show] = useState<{ said: Said; x: number; y: number }>();

  useLayoutEffect(() => {
    const element = place.current;
    if (!element) return;
    const measure = () => setWidth(element.clientWidth);
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, []);

  // A finger leaves as soon as it is lifted: what it has asked for stays until it touches something else.
  const isShown = Boolean(shown);
  useEffect(() => {
    if (!isShown) return;
    const hide = ({ target }: Event) => place.current?.contains(target as Node) || show(undefined);
    document.addEventListener('pointerdown', hide);
    return () => document.removeEventListener('pointerdown', hide);
  }, [isShown]);

  const follow = ({ clientX, clientY }: PointerEvent) => {
    const { left = 0, top = 0 } = place.current?.getBoundingClientRect() ?? {};
    return { x: clientX - left, y: clientY - top };
  };
  const tell: Tell = (said) => ({
    onPointerEnter: (event) => show({ said, ...follow(event) }),
    onPointerLeave: ({ pointerType }) => pointerType === 'mouse' && show(undefined),
  });

  return (
    <div ref={place} className={styles.plot} onPointerMove={(event) => shown && show({ ...shown, ...follow(event) })}>
      {width > 0 && (
        <svg width={width} height={height(width)} role="img" aria-label={label}>
          {children(width, tell)}
        </svg>
      )}
      {shown && (
        <dl
          className={styles.said}
          style={{ top: shown.y, ...(shown.x > width / 2 ? { right: width - shown.x + 12 } : { left: shown.x + 12 }) }}
        >
          {shown.said.title && <strong>{shown.said.title}</strong>}
          {shown.said.rows.map(([name, value]) => (
            <div key={name}>
              <dt>{name}</dt>
              <dd>{value}</dd>
            </div>
          ))}
        </dl>
      )}
    </div>
  );
}
