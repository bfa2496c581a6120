import { type PointerEvent, useEffect, useRef, useState } from 'react';
import { trStr } from '@/core/utilsI18n';
import styles from './signin.module.css';

interface Point {
  x: number;
  y: number;
}

const CELL = 100;
const DOTS: readonly Point[] = Array.from({ length: 9 }, (_, at) => ({
  x: (at % 3) * CELL + CELL / 2,
  y: Math.floor(at / 3) * CELL + CELL / 2,
}));
/** How near to a dot the finger has to come. */
const REACH = 34;

interface Props {
  /** Gets the touched dots in their order, numbered from 0 in reading direction, as one text: "0124". */
  onDraw: (pattern: string) => void;
  /** Shows the last drawing as wrong and takes no new one; the pad is clean again when this is taken back. */
  isWrong?: boolean;
}

/** Nine dots that a finger joins to a pattern. */
export function PatternPad({ onDraw, isWrong = false }: Props) {
  const pad = useRef<SVGSVGElement>(null);
  const [touched, setTouched] = useState<readonly number[]>([]);
  const [finger, setFinger] = useState<Point>();
  /** The dots of the running drawing. A fast finger moves on and lifts before the state has followed. */
  const drawing = useRef<readonly number[]>(undefined);

  useEffect(() => {
    if (!isWrong) setTouched([]);
  }, [isWrong]);

  const follow = (event: PointerEvent, before: readonly number[]) => {
    const box = pad.current?.getBoundingClientRect();
    if (!box) return;
    const scale = (3 * CELL) / box.width;
    const at = { x: (event.clientX - box.left) * scale, y: (event.clientY - box.top) * scale };
    drawing.current = withDot(before, at);
    setFinger(at);
    setTouched(drawing.current);
  };

  const finish = () => {
    const drawn = drawing.current;
    if (!drawn) return;
    drawing.current = undefined;
    setFinger(undefined);
    // A single touch is no drawing.
    if (drawn.length > 1) onDraw(drawn.join(''));
    else setTouched([]);
  };

  const line = [...touched.map((dot) => DOTS[dot]), finger].flatMap((point) =>
    point ? [`${point.x},${point.y}`] : [],
  );
  return (
    <svg
      ref={pad}
      viewBox={`0 0 ${3 * CELL} ${3 * CELL}`}
      className={[styles.pad, isWrong && styles.wrongPad].filter(Boolean).join(' ')}
      role="img"
      aria-label={trStr('手势密码', 'Gesture password')}
      onPointerDown={(event) => {
        if (isWrong) return;
        pad.current?.setPointerCapture(event.pointerId);
        follow(event, []);
      }}
      onPointerMove={(event) => drawing.current && follow(event, drawing.current)}
      onPointerUp={finish}
      onPointerCancel={finish}
    >
      <polyline points={line.join(' ')} />
      {DOTS.map(({ x, y }, dot) => (
        <g key={`${x}-${y}`} className={touched.includes(dot) ? styles.touched : undefined}>
          <circle cx={x} cy={y} r={30} />
          <circle cx={x} cy={y} r={8} />
        </g>
      ))}
    </svg>
  );
}

/** Takes the dot under the finger in, and the one that a straight line to it passes over. */
export function withDot(touched: readonly number[], { x, y }: Point): number[] {
  const dot = dotAt({ x, y }, REACH);
  const [from, to] = [DOTS[touched.at(-1) ?? -1], DOTS[dot]];
  if (!to || touched.includes(dot)) return [...touched];
  const passed = from ? dotAt({ x: (from.x + to.x) / 2, y: (from.y + to.y) / 2 }, 1) : -1;
  return passed < 0 || touched.includes(passed) ? [...touched, dot] : [...touched, passed, dot];
}

const dotAt = ({ x, y }: Point, reach: number) => DOTS.findIndex((one) => Math.hypot(one.x - x, one.y - y) < reach);
