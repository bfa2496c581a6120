import { type GeoPermissibleObjects, geoMercator, geoPath } from 'd3-geo';
import type { FeatureCollection, MultiPolygon } from 'geojson';
import { isEnglish, trStr } from '@/core/utilsI18n';
import styles from './charts.module.css';
import china from './china.json';
import { Plot } from './Plot';
import { READING, type Reading } from './texts';

export interface Region {
  /** The code of a province. */
  adcode: string;
  value: number;
}

const WIDTH = 360;
const HEIGHT = 280;
const MOST = 600;
const map = china as unknown as FeatureCollection<MultiPolygon, Record<'adcode' | 'name' | 'enName', string>>;
const path = geoPath(geoMercator().fitSize([WIDTH, HEIGHT], map as GeoPermissibleObjects));
const outlines = map.features.map((feature) => ({
  ...feature.properties,
  d: path(feature) ?? '',
  middle: path.centroid(feature),
}));
const shortName = (name: string) => name.slice(0, /^(内蒙古|黑龙江)/.test(name) ? 3 : 2);

/** The provinces, the darker the larger their amount. */
export function RegionMapChart({ data, valueText = READING.valueText }: { data: readonly Region[] } & Reading) {
  const values = new Map(data.map(({ adcode, value }) => [adcode, value]));
  const most = Math.max(...values.values(), 1);
  const colorOf = (value: number) =>
    value > 0
      ? `color-mix(in srgb, var(--ant-color-primary) ${Math.round(30 + (70 * value) / most)}%, var(--ant-color-bg-container))`
      : 'var(--ant-color-fill-secondary)';
  return (
    <div className={styles.map} style={{ maxWidth: MOST }}>
      <Plot label={trStr('地图', 'Map')} height={(width) => (width * HEIGHT) / WIDTH}>
        {(width, tell) => (
          <g transform={`scale(${width / WIDTH})`}>
            {outlines.map(({ adcode, name, enName, d }) => {
              const value = values.get(adcode) ?? 0;
              const said = { rows: [[trStr(name, enName), valueText(value)]] as const };
              return <path key={adcode} d={d} fill={colorOf(value)} className={styles.region} {...tell(said)} />;
            })}
            {/* Whole English names would cover each other. */}
            {!isEnglish() &&
              outlines.map(({ adcode, name, middle: [x, y] }) => (
                <text key={adcode} x={x} y={y} fontSize={(12 * WIDTH) / width} className={styles.regionName}>
                  {shortName(name)}
                </text>
              ))}
          </g>
        )}
      </Plot>
    </div>
  );
}
