/*
 * Measures from 09:26:00 each time: leading units of zero are left out, later ones stay, as in
 * "1小时0分5秒".
 */
import { expect, test } from 'vitest';
import { durationText } from './duration';

test.each([
  ['2026-03-12 09:26:00', '0秒'],
  ['2026-03-12 09:26:59', '59秒'],
  ['2026/03/12 09:27:01', '1分1秒'],
  ['2026-03-12 10:26:05', '1小时0分5秒'],
  ['2026-03-13 10:27:01', '1天1小时1分1秒'],
])('until %s it took %s', (end, text) => expect(durationText('2026-03-12 09:26:00', end)).toBe(text));
