/*
 * Puts two report pages, one for a year and one for a month, under the statistics menu.
 */
import { menu } from '@backend/exampleData/menus';

export const examples = menu('menu-statistics', [
  ['menu-yearly-statistics', ['年度应收统计', 'Rents of a year'], '', '/Receipts/yearlyStatistics', ['staff']],
  ['menu-monthly-report', ['月度报表', 'Monthly report'], '', '/Receipts/monthlyReport', ['staff']],
]);
