/*
 * Colours the outlines from `china.json` by amount and writes names over them. The outlines are
 * projected once, when the module loads, into a drawing of fixed size, which each render only
 * scales to its width. Amounts find their outline by `adcode`; a province without one counts as 0.
 */
import { type GeoPermissibleObjects, geoMercator, geoPath } from 'd3-geo';
import type { FeatureCollection, MultiPolygon } from 'geojson';
import { sortBy } from 'lodash-es';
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

/** The provinces, the darker the larger their amount. */
export function RegionMapChart({ data, valueText = READING.valueText }: { data: readonly Region[] } & Reading) {
  const values = new Map(data.map(({ adcode, value }) => [adcode, value]));
  const most = Math.max(...values.values(), 1);
  // Shades begin at 30%, so that a small amount still differs from none. Where the largest is 200,
  // an amount of 100 gets 65%.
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
            {namesFor((12 * WIDTH) / width, values).map(({ text, size, x, y }) => (
              <text key={text} x={x} y={y} fontSize={size} className={styles.regionName}>
                {text}
              </text>
            ))}
          </g>
        )}
      </Plot>
    </div>
  );
}

/**
 * Two characters would cut these two names short: "黑龙江省" becomes "黑龙江", but "广东省" becomes "广东".
 */
const shortName = (name: string) => name.slice(0, /^(内蒙古|黑龙江)/.test(name) ? 3 : 2);

/** Where two names would cover each other, the one with the larger amount stays. */
function namesFor(size: number, values: ReadonlyMap<string, number>) {
  // `size` is in units of the drawing: at a width of 540 it is 8, which the scale of 1.5 turns
  // into 12 pixels. Sorting by amount, largest first, decides who keeps a contested place.
  const names = sortBy(outlines, ({ adcode }) => -(values.get(adcode) ?? 0)).map(({ name, enName, middle: [x, y] }) => {
    const text = trStr(shortName(name), enName);
    // Half the width of the text, estimated: a Chinese character is as wide as it is high, a Latin
    // letter about 0.6 of that.
    return { text, size, x, y, reach: (text.length * size * (isEnglish() ? 0.6 : 1)) / 2 };
  });
  const shown: typeof names = [];
  for (const one of names) {
    const isCovered = ({ x, y, reach }: typeof one) =>
      Math.abs(x - one.x) < reach + one.reach && Math.abs(y - one.y) < size;
    // Compared only with names already accepted, so one that was dropped doesn't push out others.
    if (!shown.some(isCovered)) shown.push(one);
  }
  return shown;
}
