import { scaleLinear, scalePoint } from 'd3-scale';
import { line } from 'd3-shape';
import { groupBy } from 'lodash-es';
import { formatAmount } from '@/core/money';
import { isEnglish } from '@/core/utilsI18n';
import styles from './charts.module.css';
import type { ChartRow } from './periods';
import { colorAt } from './shares';

const WIDTH = 360;
const HEIGHT = 200;
const [LEFT, RIGHT, TOP, BOTTOM] = [44, 20, 8, 24];

const short = (value: number) => (isEnglish() ? `${value / 1e6}m` : `${value / 1e4}万`);

/** A line for each group over the periods, which come in their order. */
export function GroupLineChart({ data }: { data: readonly ChartRow[] }) {
  const periods = [...new Set(data.map(({ name }) => name))].sort();
  const across = scalePoint(periods, [LEFT, WIDTH - RIGHT]);
  const up = scaleLinear([0, Math.max(...data.map(({ value }) => value), 1)], [HEIGHT - BOTTOM, TOP]).nice(4);
  const groups = Object.entries(groupBy(data, 'groupName'));
  const draw = line<ChartRow>()
    .x(({ name }) => across(name) ?? 0)
    .y(({ value }) => up(value));
  return (
    <>
      <svg className={styles.chart} viewBox={`0 0 ${WIDTH} ${HEIGHT}`} aria-hidden="true">
        {up.ticks(4).map((tick) => (
          <g key={tick} transform={`translate(0 ${up(tick)})`}>
            <line x1={LEFT} x2={WIDTH - RIGHT} className={styles.grid} />
            <text x={LEFT - 6} dy="0.32em" textAnchor="end">
              {short(tick)}
            </text>
          </g>
        ))}
        {periods.map((period) => (
          <text key={period} x={across(period)} y={HEIGHT - 6} textAnchor="middle">
            {period}
          </text>
        ))}
        {groups.map(([group, rows], at) => (
          <g key={group} fill="none" stroke={colorAt(at)} strokeWidth={2}>
            <path d={draw(rows.toSorted((one, other) => one.name.localeCompare(other.name))) ?? ''} />
            {rows.map((row) => (
              <circle key={row.name} cx={across(row.name)} cy={up(row.value)} r={3} fill={colorAt(at)}>
                <title>{`${group} ${row.name} ${formatAmount(row.value)}`}</title>
              </circle>
            ))}
          </g>
        ))}
      </svg>
      <ul className={styles.legend}>
        {groups.map(([group], at) => (
          <li key={group}>
            <i style={{ background: colorAt(at) }} />
            <span>{group}</span>
          </li>
        ))}
      </ul>
    </>
  );
}
