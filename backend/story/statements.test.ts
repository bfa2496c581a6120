/*
 * Builds one period's panes with `reportedPanes`, in each unit and for two different years, and
 * reads the calculated grids by row and column.
 */
import { expect, test } from 'vitest';
import { reportedPanes } from './statements';

test.each([
  ['1', 1],
  ['2', 3],
] as const)('statements in unit %s balance, and hold figures where ratings read them', (unit, yearsAgo) => {
  const panes = reportedPanes({ turnover: 1.2, capital: 20_000, until: '2025年12月31日', yearsAgo, unit });
  const [balance = [], income = []] = panes.map(({ content }) => content.sheetData ?? []);
  const named = (grid: typeof balance, ...rows: number[]) =>
    rows.map((row) => [grid[row]?.[1]?.value, Number(grid[row]?.[2]?.value) > 0]);

  // An index in the grid is the sheet's own row number: 53 holds total assets, 93 liabilities with
  // equity. Column 2 is B, the period, and 3 is C, its comparison.
  for (const column of [2, 3])
    expect(balance[53]?.[column]?.value).toBeCloseTo(Number(balance[93]?.[column]?.value), 2);
  expect(named(balance, 15, 16, 18, 70, 73)).toEqual([
    ['应收账款原值', true],
    ['减：坏账准备', true],
    ['应收票据', true],
    ['应付账款', true],
    ['应付票据', true],
  ]);
  expect(balance[50]?.[1]?.value).toBe('长期应收款');
  expect(named(income, 3, 6)).toEqual([
    ['营业收入', true],
    ['营业成本', true],
  ]);
  // Retained profits are the remainder that balances the sheet, so too much capital or debt would
  // show here as a loss, not as a difference above.
  expect(balance[91]?.[2]?.value).toBeGreaterThan(0);
});
