/** Draws definitions and what became of them: stations from left to right in the order in which work reaches them. */
import { taskguideConstants as words } from '@/workflow/constants';
import type { PictureStation, PictureTransition, ProcessPicture } from '@/workflow/picture';
import type { ProcessDefinition, Station } from './definition';
import { actsOf, definitionId, stationId, transitionsOf } from './definitions';
import { definitionOf } from './engine';
import type { Acting } from './people';
import { itemsOf, type Process, type WorkItem } from './records';

const START = 'START';
const END = 'END';
const TYPES = { start: 5, end: 6, copy: 7, ordinary: 1 };
/**
 * A state that is missing here isn't an error: processPicture draws it as BROKEN_OFF.
 */
const STATES: Record<string, number> = {
  [words.STATE_NOTSTARTED]: 5,
  [words.STATE_RUNNING]: 1,
  [words.STATE_BACKRUNNING]: 1,
  [words.STATE_SUSPENDED]: 6,
  [words.STATE_COMPLETED]: 3,
  [words.STATE_BACK]: 7,
};
/**
 * OF_DEFINITION marks boxes in a picture without a process, the other three what became of a
 * station in a real one.
 */
const [NOT_REACHED, BROKEN_OFF, COMPLETED, OF_DEFINITION] = [0, 2, 3, 4];

/** Distances between the boxes, and from the edge. */
const [STEP_X, STEP_Y, EDGE] = [150, 130, 40];

/**
 * No work exists here, so each box takes its station's id as its own and no way counts as
 * performed.
 */
export function definitionPicture(definition: ProcessDefinition): ProcessPicture {
  const places = placesOf(definition);
  const ways = waysOf(definition);
  return {
    mainActs: [...places].map(([defId, place]) => ({
      ...place,
      defId,
      id: defId,
      state: OF_DEFINITION,
    })),
    mainTrans: ways.map((way) => transition(places, way, false)),
    blockActs: {},
    processDefName: definition.name,
  };
}

/**
 * Draws one box for each work item, not for each station: a station worked on twice gives two
 * boxes at the same place, told apart by the item's id. Stations without any item get a single
 * plain box.
 */
export function processPicture(acting: Acting, process: Process): ProcessPicture {
  const definition = definitionOf(process);
  const places = placesOf(definition);
  const items = itemsOf(acting.store, process.id).filter(
    ({ state, kind }) => state !== words.STATE_HIDDEN && kind !== 'question',
  );
  const idOf = ({ act }: WorkItem) => stationId(process.key, act);
  const hasEnded = process.state === words.STATE_COMPLETED;
  const worked = items.map((item): PictureStation => {
    const defId = idOf(item);
    return {
      ...(places.get(defId) as Place),
      defId,
      id: item.id,
      actInsId: item.id,
      state: STATES[item.state] ?? BROKEN_OFF,
      ...(item.sentBack && { backState: '0' }),
      actIns: { processModelId: definitionId(process.key), actDefinitionId: defId },
    };
  });
  // Built from the filtered items, so a station with nothing but hidden items or questions still
  // counts as not reached.
  const reached = new Set(worked.map(({ defId }) => defId));
  const plain = (defId: string, state: number): PictureStation[] => {
    const place = places.get(defId);
    return place ? [{ ...place, defId, id: defId, state }] : [];
  };
  const others = [...places.keys()].filter((id) => id !== START && id !== END && !reached.has(id));
  /** Whether work has gone from one station to the other. */
  const isTaken = ([from, to]: Way) => {
    // No work item stands at START, so its way is taken once the first station has an item.
    if (from === START) return reached.has(to);
    // Items are linked by group: the `after` of an item is compared with the groups worked at the
    // station before. What was sent back didn't go onward and opens no way.
    const before = new Set(items.filter((item) => idOf(item) === from && !item.sentBack).map(({ group }) => group));
    // Several stations may lead to the end; only the one whose group holds the last step is shown
    // as having ended the case. Copies listed after that step don't count.
    if (to === END) return hasEnded && before.has(items.findLast(({ kind }) => kind === 'step')?.group ?? '');
    return items.some((item) => idOf(item) === to && !item.isReturned && before.has(item.after ?? ''));
  };
  return {
    mainActs: [
      ...plain(START, COMPLETED),
      ...worked,
      ...others.flatMap((id) => plain(id, NOT_REACHED)),
      ...plain(END, hasEnded ? COMPLETED : NOT_REACHED),
    ],
    mainTrans: waysOf(definition).map((way) => transition(places, way, isTaken(way))),
    blockActs: {},
    processInsName: definition.name,
    processDefName: definition.name,
  };
}

type Way = readonly [from: string, to: string];
type Place = Pick<PictureStation, 'name' | 'x' | 'y' | 'type'>;

function waysOf({ key, stations }: ProcessDefinition): Way[] {
  const idOf = (act: number) => stationId(key, act);
  const [first] = stations;
  // Copy stations lead nowhere, but placesOf still gives them a box.
  const ways = stations
    .filter(({ copy }) => !copy)
    .flatMap((station) =>
      transitionsOf(key, station).flatMap((one): Way[] => {
        const from = idOf(station.act);
        return one.to === 'end' ? [[from, END]] : actsOf(one).map((act) => [from, idOf(act)]);
      }),
    );
  const all: Way[] = first ? [[START, idOf(first.act)], ...ways] : ways;
  // Two transitions between the same stations make one arrow; the first is kept.
  return all.filter(([from, to], index) => all.findIndex((one) => one[0] === from && one[1] === to) === index);
}

/** A station stands behind everything that leads to it. */
function placesOf(definition: ProcessDefinition): Map<string, Place> {
  const { key, stations } = definition;
  // The order of the stations in the definition decides what counts as onward, and lets one pass
  // suffice below: whatever leads onward to a station already has its column.
  const order = [START, ...stations.map(({ act }) => stationId(key, act)), END];
  // Ways that lead back put nothing behind them.
  const onward = waysOf(definition).filter(([from, to]) => order.indexOf(from) < order.indexOf(to));
  const columns = new Map<string, number>();
  for (const id of order) {
    const before = onward.filter(([, to]) => to === id).map(([from]) => columns.get(from) ?? 0);
    // With nothing before it a station gets -1 + 1 = 0, the column of START. One reached from
    // columns 1 and 2 gets 3, so its x is 40 + 3 * 150 = 490.
    columns.set(id, Math.max(-1, ...before) + 1);
  }
  const rows = new Map<number, number>();
  // Each call uses up a row of its column, so the order of the calls below decides who stands on
  // top. The second box in column 2 lies at x 340, y 170.
  const place = (id: string, name: string, type: number): [string, Place] => {
    const column = columns.get(id) ?? 0;
    const row = rows.get(column) ?? 0;
    rows.set(column, row + 1);
    return [id, { name, type, x: EDGE + column * STEP_X, y: EDGE + row * STEP_Y }];
  };
  const typeOf = ({ copy }: Station) => (copy ? TYPES.copy : TYPES.ordinary);
  return new Map([
    place(START, '开始', TYPES.start),
    ...stations.map((station) => place(stationId(key, station.act), station.name, typeOf(station))),
    place(END, '结束', TYPES.end),
  ]);
}

function transition(places: ReadonlyMap<string, Place>, [from, to]: Way, performed: boolean): PictureTransition {
  const [start, target] = [places.get(from) as Place, places.get(to) as Place];
  const isBelow = start.x === target.x;
  // Straight on it would run through the stations between.
  const isAround = start.y === target.y && target.x - start.x > STEP_X;
  // Neighbours in a row are 150 apart, which isn't more than STEP_X, so they join side to side;
  // from x 40 to x 340 the way goes over the top. Ways that lead back leave and arrive at the
  // bottom.
  const [fromActDefEdge, toActDefEdge] = isBelow
    ? ['BottomCenter', 'TopCenter']
    : isAround
      ? ['TopCenter', 'TopCenter']
      : start.x < target.x
        ? ['RightMiddle', 'LeftMiddle']
        : ['BottomCenter', 'BottomCenter'];
  const lineType = start.y === target.y && !isAround ? '0' : '1';
  return {
    actFrom: { defId: from },
    actTo: { defId: to },
    fromActDefEdge,
    toActDefEdge,
    lineType,
    bendpointList: [],
    performed,
  };
}
