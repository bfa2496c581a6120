import { UserOutlined } from '@ant-design/icons';
import { type PointerEvent, useRef, useState } from 'react';
import { usePhone } from '@/core/device';
import { nameSeparator } from '@/core/utilsI18n';
import styles from './relationGraph.module.css';

interface GraphParty {
  id: string;
  label: string;
  /** What the party is to the one in the middle of it all. */
  relation: string;
  /** Of its name. */
  color?: string;
}

interface Props {
  /** The name of the one whose parties these are. */
  of: string;
  parties: readonly GraphParty[];
  /** A dot runs along the lines. */
  isRunning?: boolean;
}

interface Point {
  x: number;
  y: number;
}

interface Dragged {
  /** A party's id; none moves all of it. */
  id?: string;
  from: Point;
  start: Point;
}

const HUB = 'hub';
const STILL: Point = { x: 0, y: 0 };
/** A name takes two lines beside its picture. */
const NODE = { height: 88, radius: 20 };

const distance = (one: Point, other: Point) => Math.hypot(one.x - other.x, one.y - other.y);

/** The parties around somebody, on a circle. Each can be moved with the pointer, and so can the whole; the wheel or two fingers zoom. */
export function RelationGraph({ of, parties, isRunning }: Props) {
  const isPhone = usePhone();
  const [moved, setMoved] = useState<Readonly<Record<string, Point>>>({});
  const [shift, setShift] = useState(STILL);
  const [zoom, setZoom] = useState(1);
  const [dragged, setDragged] = useState<Dragged>();
  const pointers = useRef(new Map<number, Point>());
  const zoomBy = (by: number) => setZoom((before) => Math.min(3, Math.max(0.3, before * by)));

  const width = isPhone ? 358 : 960;
  const height = Math.max(isPhone ? 420 : parties.length > 3 ? 700 : 500, parties.length * (isPhone ? 80 : 56));
  const nameWidth = isPhone ? 100 : 152;
  const nodes: Omit<GraphParty, 'relation'>[] = [{ id: HUB, label: of }, ...parties];
  const placeOf = (at: number): Point => {
    // The first stands at the left, or on a phone on top, so that the lines lead away from it.
    const angle = (isPhone ? -0.5 : 1) * Math.PI + (2 * Math.PI * at) / nodes.length;
    const by = moved[nodes[at]?.id ?? ''] ?? STILL;
    return {
      x: width / 2 + (width / 2 - nameWidth / 2) * Math.cos(angle) * (isPhone ? 1 : 0.75) + by.x,
      y: height / 2 - NODE.height / 4 + (height / 2 - NODE.height) * Math.sin(angle) + by.y,
    };
  };

  const drag = (event: PointerEvent<SVGElement>, id?: string) => {
    event.stopPropagation();
    event.currentTarget.setPointerCapture(event.pointerId);
    pointers.current.set(event.pointerId, { x: event.clientX, y: event.clientY });
    const start = (id ? moved[id] : shift) ?? STILL;
    setDragged({ id, start, from: { x: event.clientX, y: event.clientY } });
  };
  const move = ({ pointerId, clientX, clientY, currentTarget }: PointerEvent<SVGSVGElement>) => {
    if (!dragged) return;
    const before = pointers.current.get(pointerId);
    const now = { x: clientX, y: clientY };
    pointers.current.set(pointerId, now);
    const [, other] = [...pointers.current].find(([id]) => id !== pointerId) ?? [];
    if (other && before) {
      zoomBy(distance(now, other) / Math.max(1, distance(before, other)));
      return;
    }
    const scale = (width / currentTarget.clientWidth || 1) / (dragged.id ? zoom : 1);
    const { id, start, from } = dragged;
    const to = { x: start.x + (clientX - from.x) * scale, y: start.y + (clientY - from.y) * scale };
    if (id) setMoved((before) => ({ ...before, [id]: to }));
    else setShift(to);
  };
  const drop = ({ pointerId }: PointerEvent<SVGSVGElement>) => {
    pointers.current.delete(pointerId);
    setDragged(undefined);
  };
  /** The finger turned out to scroll the page. */
  const cancel = (event: PointerEvent<SVGSVGElement>) => {
    if (dragged && !dragged.id) setShift(dragged.start);
    drop(event);
  };

  const hub = placeOf(0);
  return (
    <svg
      className={styles.graph}
      viewBox={`0 0 ${width} ${height}`}
      style={{ maxWidth: width, ...(zoom > 1 && { touchAction: 'none' }) }}
      role="img"
      aria-label={[of, ...parties.map(({ label, relation }) => `${label} ${relation}`)].join(nameSeparator())}
      onPointerDown={(event) => drag(event)}
      onPointerMove={move}
      onPointerUp={drop}
      onPointerCancel={cancel}
      onWheel={({ deltaY }) => zoomBy(deltaY > 0 ? 0.9 : 1.1)}
    >
      <g
        transform={`translate(${shift.x + (width / 2) * (1 - zoom)} ${shift.y + (height / 2) * (1 - zoom)}) scale(${zoom})`}
      >
        {parties.map(({ id }, at) => {
          const end = placeOf(at + 1);
          const path = `M${hub.x} ${hub.y} L${end.x} ${end.y}`;
          return (
            <g key={id}>
              <path className={styles.line} d={path} />
              {isRunning && (
                <circle className={styles.dot} r={3}>
                  <animateMotion dur="3s" repeatCount="indefinite" path={path} />
                </circle>
              )}
            </g>
          );
        })}
        {nodes.map(({ id, label, color }, at) => {
          const { x, y } = placeOf(at);
          // On top of all its lines a name has the whole width, and stands above them.
          const isOnTop = isPhone && id === HUB;
          const room = isOnTop ? width : nameWidth;
          return (
            <foreignObject
              key={id}
              x={x - room / 2}
              y={isOnTop ? y + NODE.radius - NODE.height : y - NODE.radius}
              width={room}
              height={NODE.height}
              className={styles.node}
              onPointerDown={(event) => drag(event, id)}
            >
              <div className={isOnTop ? styles.onTop : undefined}>
                <span className={id === HUB ? `${styles.picture} ${styles.hub}` : styles.picture}>
                  <UserOutlined />
                </span>
                <span style={{ color }}>{label}</span>
              </div>
            </foreignObject>
          );
        })}
        {parties.map(({ id, relation }, at) => {
          const end = placeOf(at + 1);
          return (
            <text key={id} className={styles.relation} x={(hub.x + end.x) / 2} y={(hub.y + end.y) / 2 - 6}>
              {relation}
            </text>
          );
        })}
      </g>
    </svg>
  );
}
