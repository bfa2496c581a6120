import { arc, type PieArcDatum, pie } from 'd3-shape';
import { formatAmount } from '@/core/money';
import styles from './charts.module.css';
import { colorAt, type Share } from './shares';

const RADIUS = 80;
const slices = pie<Share>()
  .sort(null)
  .value(({ value }) => Math.max(0, value));
const outline = arc<PieArcDatum<Share>>().innerRadius(0).outerRadius(RADIUS);

/** Parts of a whole, with their amounts. */
export function SharePieChart({ data }: { data: readonly Share[] }) {
  return (
    <>
      <svg
        className={styles.chart}
        style={{ maxWidth: RADIUS * 2, margin: '0 auto' }}
        viewBox={`${-RADIUS} ${-RADIUS} ${RADIUS * 2} ${RADIUS * 2}`}
        aria-hidden="true"
      >
        {slices([...data]).map((slice) => (
          <path key={slice.data.name} d={outline(slice) ?? ''} fill={colorAt(slice.index)} className={styles.region}>
            <title>{`${slice.data.name} ${formatAmount(slice.data.value)}`}</title>
          </path>
        ))}
      </svg>
      <ul className={styles.legend}>
        {data.map(({ name, value }, at) => (
          <li key={name}>
            <i style={{ background: colorAt(at) }} />
            <span>{name}</span>
            {formatAmount(value)}
          </li>
        ))}
      </ul>
    </>
  );
}
