/** Where the stations and the ways between them stand in the diagram of a process. */
import { mapValues, sortBy, uniq, uniqBy } from 'lodash-es';
import type { PictureStation, PictureTransition, ProcessPicture } from '../picture';

export const BOX = { width: 112, height: 48 };
/** How far a way runs straight out of a box before it turns. */
const STUB = 16;

export interface DrawnStation extends PictureStation {
  /** All times that it was worked on, the last one in front. */
  times: readonly PictureStation[];
}

interface DrawnWay {
  id: string;
  path: string;
  isTaken: boolean;
}

export interface Drawing {
  stations: readonly DrawnStation[];
  ways: readonly DrawnWay[];
  width: number;
  height: number;
}

type Point = readonly [x: number, y: number];

/** What happened in the main diagram, or inside of a block, in its order. */
export const entriesOf = ({ blockActs, mainActs }: ProcessPicture, blockId: string): readonly PictureStation[] =>
  blockActs[blockId] ?? mainActs;

/** The main diagram, or the inside of a block of it. With `until` only so much of what happened counts. */
export function draw(picture: ProcessPicture, blockId: string, until = Number.POSITIVE_INFINITY): Drawing {
  const entries = entriesOf(picture, blockId);
  const across = closed('x', entries, spreadOf(entries), BOX.width);
  const down = closed('y', entries, 1, BOX.height);
  const happened = entries.filter((_, at) => at <= until);
  const stations = uniqBy(entries, 'defId').map((first): DrawnStation => {
    const times = happened.filter(({ defId }) => defId === first.defId).reverse();
    const [last = { ...first, state: 0, backState: undefined, details: undefined }] = times;
    return { ...last, x: across(first), y: down(first), times };
  });
  const placed = new Map(stations.map((station) => [station.defId, station]));
  const ways = blockId ? [] : picture.mainTrans.flatMap((way) => drawWay(way, placed));
  const edge = (side: 'x' | 'y', size: number) => Math.max(0, ...stations.map((one) => one[side])) + size + 2.5 * STUB;
  // What was taken lies above what wasn't.
  return { stations, ways: sortBy(ways, 'isTaken'), width: edge('x', BOX.width), height: edge('y', BOX.height) };
}

const TURNED: Record<string, string> = {
  TopCenter: 'LeftMiddle',
  LeftMiddle: 'TopCenter',
  BottomCenter: 'RightMiddle',
  RightMiddle: 'BottomCenter',
};

/** From top to bottom, as it fits a phone. */
export function upright(picture: ProcessPicture): ProcessPicture {
  const turn = (stations: readonly PictureStation[]) =>
    stations.map((one) => ({ ...one, x: one.y - 12, y: one.x / 2 }));
  return {
    ...picture,
    mainActs: turn(picture.mainActs),
    blockActs: mapValues(picture.blockActs, turn),
    mainTrans: picture.mainTrans.map((way) => ({
      ...way,
      fromActDefEdge: TURNED[way.fromActDefEdge] ?? '',
      toActDefEdge: TURNED[way.toActDefEdge] ?? '',
    })),
  };
}

/** Diagrams were laid out for small pictures; boxes with names in them need more room at their sides. */
function spreadOf(stations: readonly PictureStation[]): number {
  const gaps = stations.flatMap((one) =>
    stations
      .filter((other) => other.x > one.x && Math.abs(other.y - one.y) < BOX.height)
      .map((other) => other.x - one.x),
  );
  return gaps.length ? Math.max(1, (BOX.width + 2 * STUB) / Math.min(...gaps)) : 1;
}

/** Where stations stand along one side, without the wide gaps that some diagrams have between them. */
function closed(side: 'x' | 'y', stations: readonly PictureStation[], factor: number, size: number) {
  const places = new Map<number, number>();
  let [last, end] = [0, 0];
  for (const place of sortBy(uniq(stations.map((one) => one[side])))) {
    end += Math.min((place - last) * factor, places.size ? size + 4 * STUB : 2.5 * STUB);
    places.set(place, end);
    last = place;
  }
  return (station: PictureStation) => places.get(station[side]) ?? 0;
}

function drawWay(way: PictureTransition, stations: ReadonlyMap<string, DrawnStation>): DrawnWay[] {
  const [from, to] = [stations.get(way.actFrom.defId), stations.get(way.actTo.defId)];
  if (!from || !to) return [];
  return [
    {
      id: `${from.defId} ${to.defId}`,
      path: from === to ? loopAt(from) : between(from, to, way),
      isTaken: to.times.length > 0 && isTaken(way, from),
    },
  ];
}

const [RUNNING, NOT_STARTED, ENDED] = [1, 5, 7];

const isTaken = ({ actTo, performed }: PictureTransition, { state, times }: DrawnStation): boolean =>
  times.length > 0 &&
  ((actTo.defId === 'END' && state === ENDED) || (performed && state !== RUNNING && state !== NOT_STARTED));

/** The middle of each side, and the direction that leads away from it. */
const SIDES: Record<string, { at: Point; out: Point }> = {
  TopCenter: { at: [0.5, 0], out: [0, -1] },
  RightMiddle: { at: [1, 0.5], out: [1, 0] },
  BottomCenter: { at: [0.5, 1], out: [0, 1] },
  LeftMiddle: { at: [0, 0.5], out: [-1, 0] },
};

function endOf({ x, y }: PictureStation, edge: string) {
  const { at, out } = SIDES[edge] ?? { at: [0.5, 0.5], out: [0, 0] };
  const point: Point = [x + at[0] * BOX.width, y + at[1] * BOX.height];
  return { point, out, stub: [point[0] + out[0] * STUB, point[1] + out[1] * STUB] as Point };
}

function between(from: PictureStation, to: PictureStation, way: PictureTransition): string {
  const start = endOf(from, way.fromActDefEdge);
  const end = endOf(to, way.toActDefEdge);
  if (way.lineType === '0' && !way.bendpointList.length) return line([start.point, end.point]);
  return line([start.point, ...turns(start, end), end.point]);
}

type End = ReturnType<typeof endOf>;

/** Right angles only: around what stands between two ends on the same side, else by way of the middle. */
function turns(start: End, end: End): Point[] {
  const [isLevel, endsLevel] = [start.out[0] !== 0, end.out[0] !== 0];
  const isSameSide = start.out[0] === end.out[0] && start.out[1] === end.out[1];
  if (isLevel !== endsLevel) {
    return [isLevel ? [end.stub[0], start.stub[1]] : [start.stub[0], end.stub[1]]];
  }
  const along = (side: 0 | 1) => {
    const [one, other] = [start.stub[side], end.stub[side]];
    if (!isSameSide) return (one + other) / 2;
    // Longer ways run further out, so that they don't cover the shorter ones.
    const reach = Math.hypot(start.point[0] - end.point[0], start.point[1] - end.point[1]) / 64;
    return start.out[side] > 0 ? Math.max(one, other) + reach : Math.min(one, other) - reach;
  };
  if (isLevel) {
    const x = along(0);
    return [
      [x, start.point[1]],
      [x, end.point[1]],
    ];
  }
  const y = along(1);
  return [
    [start.point[0], y],
    [end.point[0], y],
  ];
}

const RADIUS = 5;

/** A line through the points, with round corners. */
function line(points: readonly Point[]): string {
  const towards = ([x, y]: Point, [toX, toY]: Point): Point => {
    const length = Math.hypot(toX - x, toY - y) || 1;
    const step = Math.min(RADIUS, length / 2) / length;
    return [x + (toX - x) * step, y + (toY - y) * step];
  };
  return points
    .map((point, at) => {
      const [before, after] = [points[at - 1], points[at + 1]];
      if (!before) return `M${point}`;
      return after ? `L${towards(point, before)}Q${point},${towards(point, after)}` : `L${point}`;
    })
    .join('');
}

function loopAt(station: PictureStation): string {
  const [[x, y], [toX, toY]] = [endOf(station, 'TopCenter').point, endOf(station, 'RightMiddle').point];
  return `M${x},${y}C${x},${y - 3 * STUB} ${toX + 3 * STUB},${toY} ${toX},${toY}`;
}
