/*
 * Draws amounts as lines, areas, points, columns or stacks over one axis of names. Rows are split
 * into groups by `groupName`; the vertical scale follows from the data and the height alone, while
 * the places of the names are worked out inside `Plot`, where the width is known. The functions in
 * `MARKS` get the same groups and places and return only shapes, so that several can lie over each
 * other. A rectangle for each name comes last and hands its amounts to `Plot` when it is pointed
 * at.
 */
import { type ScaleLinear, scaleBand, scaleLinear } from 'd3-scale';
import { area, line } from 'd3-shape';
import { groupBy, sortBy } from 'lodash-es';
import type { ReactNode } from 'react';
import { trStr } from '@/core/utilsI18n';
import { periodText } from './changeData';
import styles from './charts.module.css';
import { Legend } from './Legend';
import { Plot } from './Plot';
import type { ChartRow } from './periods';
import { COLORS, colorAt } from './shares';
import { READING, type Reading, widthOf } from './texts';

/**
 * Pixels around the drawing; those below hold the names. The left margin depends on the widest
 * text of a tick and is worked out for each chart.
 */
const [TOP, RIGHT, BOTTOM] = [12, 8, 24];
const FILLED = 0.2;
/** Of a column. */
const WIDEST = 48;

interface Group {
  name: string;
  color: string;
  /** In the order of the names along the axis. */
  rows: readonly ChartRow[];
}

interface Place {
  /** The middle of a name's place, and the place's width. */
  across: (name: string) => number;
  room: number;
  up: ScaleLinear<number, number>;
}

type Draw = (groups: readonly Group[], place: Place) => ReactNode;

/**
 * Joins the rows as they are ordered, so they must be sorted along the axis. A name that a group
 * lacks is passed over, not drawn as 0: the line runs straight on to the next one.
 */
const lines: Draw = (groups, { across, up }) => {
  const path = line<ChartRow>(
    ({ name }) => across(name),
    ({ value }) => up(value),
  );
  return groups.map(({ name, color, rows }) => (
    <path key={name} d={path(rows) ?? ''} fill="none" stroke={color} strokeWidth={2} />
  ));
};

const points: Draw = (groups, { across, up }) =>
  groups.flatMap(({ name: group, color, rows }) =>
    rows.map(({ name, value }) => (
      <circle key={`${group} ${name}`} cx={across(name)} cy={up(value)} r={3} fill={color} />
    )),
  );

/**
 * Fills from the place of 0 to the amount, so amounts below 0 hang down from it.
 */
const areas: Draw = (groups, { across, up }) => {
  const path = area<ChartRow>(
    ({ name }) => across(name),
    () => up(0),
    ({ value }) => up(value),
  );
  return groups.map(({ name, color, rows }) => (
    <path key={name} d={path(rows) ?? ''} fill={color} fillOpacity={FILLED} />
  ));
};

const columns: Draw = (groups, { across, room, up }) => {
  // With room 90 and three groups each column gets 30, and they start 45 and 15 left and 15 right
  // of the middle. A single group with room 200 stops at 48.
  const width = Math.min(room / groups.length, WIDEST);
  return groups.flatMap(({ name: group, color, rows }, at) =>
    rows.map(({ name, value }) => (
      <rect
        key={`${group} ${name}`}
        x={across(name) + (at - groups.length / 2) * width}
        y={up(Math.max(value, 0))}
        width={Math.max(width - 1, 1)}
        height={Math.abs(up(value) - up(0))}
        fill={color}
      />
    )),
  );
};

/**
 * Each group starts where the one before it ended, so the order of the groups is the order of the
 * pile. `ends` is made anew for each drawing; kept longer, the piles would grow with every render.
 */
const stacks: Draw = (groups, { across, room, up }) => {
  const width = Math.min(room, WIDEST);
  // What is below 0 is stacked downwards.
  const ends = new Map<string, number>();
  return groups.flatMap(({ name: group, color, rows }) =>
    rows.map(({ name, value }) => {
      // Amounts of 3, -2 and 4 under one name give 0 to 3, 0 to -2 and 3 to 7, as the two signs
      // have piles of their own.
      const pile = `${name} ${value < 0}`;
      const from = ends.get(pile) ?? 0;
      ends.set(pile, from + value);
      // Places on the screen count downwards, so the larger end is the top and the height can't be
      // negative.
      const [top, bottom] = [up(Math.max(from, from + value)), up(Math.min(from, from + value))];
      const place = { x: across(name) - width / 2, y: top, width, height: bottom - top };
      return <rect key={`${group} ${name}`} {...place} fill={color} />;
    }),
  );
};

/** Each way of drawing amounts over an axis, from the lowest layer to the one on top. */
const MARKS = {
  line: [lines, points],
  area: [areas, lines],
  point: [points],
  column: [columns],
  stack: [stacks],
} satisfies Record<string, readonly Draw[]>;

export type Mark = keyof typeof MARKS;

export interface AxisChartProps extends Reading {
  data: readonly ChartRow[];
  mark: Mark;
  /** What the chart shows, for those who don't see it. */
  label?: string;
  height?: number;
  colors?: readonly string[];
}

/** Amounts of one or several groups over periods or other names, which stand in the order of the rows. */
export function AxisChart({ data, mark, label, height = 200, colors = COLORS, ...reading }: AxisChartProps) {
  const { valueText, tickText } = { ...READING, ...reading };
  // A set keeps the order in which names first come, and this becomes the order of the axis.
  const names = [...new Set(data.map(({ name }) => name))];
  const order = new Map(names.map((name, at) => [name, at]));
  // Rows of a group may come in another order than the axis; unsorted, its line would run back and
  // forth. Colours go by the place of the group.
  const groups = Object.entries(groupBy(data, 'groupName')).map(([name, rows], at): Group => {
    return { name, color: colorAt(at, colors), rows: sortBy(rows, (row) => order.get(row.name)) };
  });
  const [least, most] = boundsOf(data, mark);
  // The scale takes in 0, from which columns and areas start. Without any amount above 0 it ends
  // at 1 before rounding, so that it has an extent even when there are no rows.
  const up = scaleLinear([Math.min(least, 0), Math.max(most, 0) || 1], [height - BOTTOM, TOP]).nice(4);
  const ticks = up.ticks(4);
  const left = Math.max(...ticks.map((tick) => widthOf(tickText(tick)))) + 8;
  return (
    <>
      <Plot label={label ?? trStr('图表', 'Chart')} height={() => height}>
        {(width, tell) => {
          const band = scaleBand(names, [left, width - RIGHT]);
          const room = band.bandwidth();
          const across = (name: string) => (band(name) ?? 0) + room / 2;
          const widest = Math.max(...names.map((name) => widthOf(periodText(name))), 0) + 8;
          // Names that need 60 pixels with room for 25 are written at every third place, beginning
          // with the first.
          const isWritten = (at: number) => at % Math.max(1, Math.ceil(widest / room)) === 0;
          return (
            <>
              {ticks.map((tick) => (
                <g key={tick} transform={`translate(0 ${up(tick)})`}>
                  <line x1={left} x2={width - RIGHT} className={styles.grid} />
                  <text x={left - 6} dy="0.32em" textAnchor="end">
                    {tickText(tick)}
                  </text>
                </g>
              ))}
              {names
                .filter((_, at) => isWritten(at))
                .map((name) => (
                  <text key={name} x={across(name)} y={height - 6} textAnchor="middle">
                    {periodText(name)}
                  </text>
                ))}
              {MARKS[mark].map((draw) => draw(groups, { across, room: room * 0.8, up }))}
              {names.map((name) => {
                // Groups without a row here are left out. A group should have one row for a name:
                // only the first is told, and the keys of the shapes are built from both.
                const rows = groups.flatMap((group) => {
                  const row = group.rows.find((one) => one.name === name);
                  return row ? [[group.name, valueText(row.value)] as const] : [];
                });
                const place = { x: band(name), width: room, y: TOP, height: height - BOTTOM - TOP };
                return (
                  <rect key={name} {...place} className={styles.band} {...tell({ title: periodText(name), rows })} />
                );
              })}
            </>
          );
        }}
      </Plot>
      {groups.some(({ name }) => name) && <Legend entries={groups} isInLine />}
    </>
  );
}

/** The lowest and the highest place that is drawn. */
function boundsOf(data: readonly ChartRow[], mark: Mark): [least: number, most: number] {
  const values = data.map(({ value }) => value);
  // Without rows these are infinite; the caller's comparison with 0 takes care of that.
  if (mark !== 'stack') return [Math.min(...values), Math.max(...values)];
  const piles = Object.values(groupBy(data, 'name')).map((rows) => rows.map(({ value }) => value));
  const sum = (pile: number[]) => pile.reduce((total, value) => total + value, 0);
  // Must add up as `stacks` does, signs apart: 3, -2 and 4 reach from -2 to 7.
  return [
    Math.min(...piles.map((pile) => sum(pile.filter((value) => value < 0)))),
    Math.max(...piles.map((pile) => sum(pile.filter((value) => value > 0)))),
  ];
}
