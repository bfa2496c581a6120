/*
 * Checks both rules of completeness against the same two ways, known by code and by name. Credit
 * or another way needs nothing only when it stands alone: ['4', '5'] still lacks 'all'.
 */
import { expect, test } from 'vitest';
import { missingAtAll, missingByWay } from './completion';

const items = [
  { name: 'mortgage', codeId: '2' },
  { name: 'pledge', codeId: '3' },
];

test.each([
  [['2'], ['pledge'], undefined],
  [['5'], [], undefined],
  [['4'], [], undefined],
  [['4', '5'], [], 'all'],
  [[], [], 'all'],
])('a project with %j and collateral %j lacks %j', (ways, given, missing) =>
  expect(missingAtAll({ ways, given, items })).toEqual(missing),
);

// Ways ['2', '3'] with two mortgages lack ['3']: a second mortgage does not stand in for the
// pledge.
test.each([
  [['4', '2'], [], undefined],
  [['5'], [], undefined],
  [[], [], 'all'],
  [['2'], [], 'all'],
  [['5', '2'], ['mortgage'], undefined],
  [['2', '3'], ['mortgage', 'mortgage'], ['3']],
  [['2'], ['pledge', 'mortgage'], undefined],
  [['pledge'], ['pledge'], undefined],
])('where each way counts, a project with %j and collateral %j lacks %j', (ways, given, missing) =>
  expect(missingByWay({ ways, given, items })).toEqual(missing),
);
