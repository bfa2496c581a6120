import { type GeoPermissibleObjects, geoArea } from 'd3-geo';
import { expect, test } from 'vitest';
import china from './china.json';
import { filled, lastQuarters, quarterOf } from './periods';
import { largest } from './shares';

test('quarters go on over the turn of the year, and groups have an amount in each', () => {
  const periods = lastQuarters('2027-01-02', 3);
  expect(periods).toEqual(['2026Q3', '2026Q4', '2027Q1']);
  expect(quarterOf('2026-12-31')).toBe('2026Q4');
  const row = { groupName: 'A', name: '2026Q4', value: 5 };
  expect(filled([row], periods).map(({ value }) => value)).toEqual([0, 5, 0]);
});

test('what comes after the largest ones counts together', () => {
  const shares = [1, 5, 3, 2].map((value) => ({ name: `${value}`, value }));
  expect(largest([...shares, { name: '1', value: 9 }], 2, 'others')).toEqual([
    { name: '1', value: 10 },
    { name: '5', value: 5 },
    { name: 'others', value: 5 },
  ]);
  expect(largest(shares, 4, 'others')).toHaveLength(4);
});

test('the map has all provinces under their codes', () => {
  expect(china.features).toHaveLength(34);
  // An outline that runs the wrong way round would cover the globe.
  const areas = china.features.map((feature) => geoArea(feature as GeoPermissibleObjects));
  expect(Math.max(...areas)).toBeLessThan(0.05);
  expect(china.features.every(({ geometry }) => geometry.coordinates.length)).toBe(true);
});
