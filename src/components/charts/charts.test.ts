/*
 * Tests the functions that prepare data for the charts, and the data of the map, without rendering
 * anything. The cases cover periods, the joining of shares, the zeros that `changeData` adds, and
 * the reading of stored charts. `ROWS` and `geometry` serve the tests of stored charts further
 * down.
 */
import { type GeoPermissibleObjects, geoArea } from 'd3-geo';
import { expect, test } from 'vitest';
import { changeData } from './changeData';
import china from './china.json';
import { type ChartNode, unknownIn } from './elements';
import { chartRowsIn, figuresIn } from './figures';
import { filled, lastQuarters, quarterOf } from './periods';
import { largest } from './shares';

test('quarters go on over the turn of the year, and groups have an amount in each', () => {
  // The day lies in the first quarter of 2027, so counting back three quarters crosses the year.
  const periods = lastQuarters('2027-01-02', 3);
  expect(periods).toEqual(['2026Q3', '2026Q4', '2027Q1']);
  expect(quarterOf('2026-12-31')).toBe('2026Q4');
  const row = { groupName: 'A', name: '2026Q4', value: 5 };
  // The row falls in the middle period; those before and after it are filled with 0.
  expect(filled([row], periods).map(({ value }) => value)).toEqual([0, 5, 0]);
});

test('what comes after the largest ones counts together', () => {
  const shares = [1, 5, 3, 2].map((value) => ({ name: `${value}`, value }));
  // Equal names are joined before the largest are chosen: 1 and 9 make 10, which puts "1" ahead of
  // "5". The remaining 3 and 2 make the 5 of the others.
  expect(largest([...shares, { name: '1', value: 9 }], 2, 'others')).toEqual([
    { name: '1', value: 10 },
    { name: '5', value: 5 },
    { name: 'others', value: 5 },
  ]);
  // Four shares with a limit of four leave nothing to put together, so no entry is added.
  expect(largest(shares, 4, 'others')).toHaveLength(4);
});

test('the map has all provinces under their codes', () => {
  expect(china.features).toHaveLength(34);
  // An outline that runs the wrong way round would cover the globe.
  const areas = china.features.map((feature) => geoArea(feature as GeoPermissibleObjects));
  // The area is in steradians, of which the whole globe has about 12.6; a reversed outline would
  // come close to that.
  expect(Math.max(...areas)).toBeLessThan(0.05);
  expect(china.features.every(({ geometry }) => geometry.coordinates.length)).toBe(true);
});

// Each case names the one period in which P has a row already; P and Q get the rest. A start after
// the end in the same year gives no quarters, and a unit other than year or quarter adds nothing.
test.each([
  [{ dateUnit: 'year', startYear: 2022, endYear: 2024 }, '2023', ['2022 P', '2022 Q', '2023 Q', '2024 P', '2024 Q']],
  [
    { dateUnit: 'quarter', startYear: '2023', startQuarter: 'D', endYear: '2024', endQuarter: 'A' },
    '2024一季度',
    ['2023四季度 P', '2023四季度 Q', '2024一季度 Q'],
  ],
  [{ dateUnit: 'quarter', startYear: 2023, startQuarter: 'C', endYear: 2023, endQuarter: 'B' }, '2023', []],
  [{ dateUnit: 'month', startYear: 2023, endYear: 2023 }, '2023', []],
])('groups get a zero in each period that they lack: %o', (periods, name, added) => {
  const rows = [{ groupName: 'P', name, value: 5 }];
  changeData(rows, periods, [{ name: 'P' }, { name: 'Q' }]);
  // `changeData` appends to the array it is given, so the first row is the one from the test.
  expect(rows.slice(1).map((row) => `${row.name} ${row.groupName}`)).toEqual(added);
});

/**
 * Has equal names, an amount as text and one that is missing. 0.1 and 0.2 must give exactly 0.3
 * below, which a plain sum of floating-point numbers doesn't.
 */
const ROWS = [
  { month: '1', kind: 'a', amount: 0.1 },
  { month: '1', kind: 'a', amount: '0.2' },
  { month: '2', kind: 'b', amount: null },
  { month: '2', kind: 'b', amount: 3 },
];
const geometry = (props: object): ChartNode => ({ type: 'Geom', props: { position: 'month*amount', ...props } });

test('rows without a name count together, amounts may come as texts, and what has none is left out', () => {
  const rows = [{ name: null, value: '3' }, { value: 2 }, null, 7, { name: 'a', value: null }];
  // A name of null and a missing one both become empty, so 3 and 2 add up to 5. Entries that
  // aren't records are passed over.
  expect(chartRowsIn(rows)).toEqual([{ name: '', groupName: '', value: 5 }]);
});

test('a stored chart is read by its geometries, and equal names count together', () => {
  const round: ChartNode = { type: 'Coord', props: { type: 'theta', innerRadius: 0.6 } };
  const read = (parts: ChartNode[]) => figuresIn({ data: ROWS }, parts).map(({ kind, data }) => [kind, data.length]);
  // Points over a line make no second figure, as the mark for lines draws points itself.
  expect(read([geometry({ type: 'line', color: 'kind' }), geometry({ type: 'point' })])).toEqual([['line', 2]]);
  expect(read([geometry({ type: 'interval', adjust: [{ type: 'stack' }] })])).toEqual([['stack', 2]]);
  expect(read([{ type: 'View', children: [geometry({ type: 'area' })] }])).toEqual([['area', 2]]);
  // Every object inherits `toString`, so a careless look-up by name would take it for a mark.
  expect(read([geometry({ type: 'toString' })])).toEqual([]);
  const [shares] = figuresIn({ data: ROWS }, [
    round,
    geometry({ type: 'interval', color: ['kind', ['#111', '#222']] }),
  ]);
  expect(shares).toMatchObject({ kind: 'shares', hole: 0.6, colors: ['#111', '#222'] });
  expect(shares?.data).toEqual([
    { name: 'a', groupName: '', value: 0.3 },
    { name: 'b', groupName: '', value: 3 },
  ]);
});

test('what charts have no element or property for is told', () => {
  const tree: ChartNode = {
    type: 'div',
    props: { onClick: 'run', style: {} },
    children: [
      { type: 'script', children: 'run' },
      { type: 'constructor' },
      { type: 'Chart', children: [geometry({ type: 'heatmap' })] },
    ],
  };
  // Findings come in the order of the tree, an element's properties before its children. `style`
  // is known and isn't told; "constructor" must not pass as an inherited name.
  expect(unknownIn(tree)).toEqual(['div.onClick', 'script', 'constructor', 'Geom heatmap']);
});
