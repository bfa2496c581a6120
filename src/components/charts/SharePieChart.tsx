/*
 * Draws shares as a pie or a ring beside a legend. `slices` turns amounts into angles, `outline`
 * turns these into paths, and `Plot` shows name, percentage and amount of the slice that is
 * pointed at. Slices and legend take their colours by position, so both must keep the order of
 * `data`.
 */
import { arc, type PieArcDatum, pie } from 'd3-shape';
import type { ReactNode } from 'react';
import { roundTo } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import styles from './charts.module.css';
import { Legend } from './Legend';
import { Plot } from './Plot';
import { COLORS, colorAt, type Share } from './shares';
import { READING, type Reading } from './texts';

const DIAMETER = 160;
/** With room for an amount in the middle. */
const OF_RINGS = 200;
/**
 * By default the slices would be sorted by size, and their `index` would no longer match the entry
 * of the legend. Amounts below 0 get no angle.
 */
const slices = pie<Share>()
  .sort(null)
  .value(({ value }) => Math.max(0, value));

interface SharePieChartProps extends Reading {
  data: readonly Share[];
  label?: string;
  colors?: readonly string[];
  height?: number;
  /** The part of the radius that stays free: 0 draws a full pie, more a ring. */
  hole?: number;
  /** Stands in the middle of a ring. */
  centre?: ReactNode;
  /** The names say how much it is, too. */
  hasAmountsInNames?: boolean;
}

/** Parts of a whole, with their amounts. */
export function SharePieChart({
  data,
  hole = 0,
  centre,
  height = hole ? OF_RINGS : DIAMETER,
  ...rest
}: SharePieChartProps) {
  const { colors = COLORS, label = trStr('占比', 'Shares'), valueText = READING.valueText, hasAmountsInNames } = rest;
  const radius = height / 2;
  // A `hole` of 0.75 in a height of 200 leaves a radius of 75 free out of 100.
  const outline = arc<PieArcDatum<Share>>()
    .innerRadius(radius * hole)
    .outerRadius(radius);
  // Leaves out amounts below 0, as the slices do, so that the percentages fit the angles.
  const total = data.reduce((sum, { value }) => sum + Math.max(0, value), 0);
  // Amounts 1 and 3 give 25% and 75%. When all are 0 it divides by 1 and says 0%.
  const partOf = (value: number) => `${roundTo((100 * Math.max(0, value)) / (total || 1), 1)}%`;
  return (
    <div className={styles.shares}>
      <div className={styles.pie} style={{ width: height }}>
        <Plot label={label} height={() => height}>
          {(_, tell) => (
            <g transform={`translate(${radius} ${radius})`}>
              {slices([...data]).map((slice) => {
                const { name, value } = slice.data;
                const said = { title: name, rows: [[partOf(value), valueText(value)]] as const };
                return (
                  <path
                    key={name}
                    d={outline(slice) ?? ''}
                    fill={colorAt(slice.index, colors)}
                    className={styles.region}
                    {...tell(said)}
                  />
                );
              })}
            </g>
          )}
        </Plot>
        {centre && <div className={styles.centre}>{centre}</div>}
      </div>
      <Legend
        entries={data.map(({ name, value }, at) => ({
          name,
          color: colorAt(at, colors),
          value: hasAmountsInNames ? undefined : valueText(value),
        }))}
      />
    </div>
  );
}
