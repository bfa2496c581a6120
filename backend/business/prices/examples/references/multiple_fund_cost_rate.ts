/** What the firm's own money costs for each term, in percent. */
import { day, written } from '@backend/story/records';

const TODAY = [2.85, 3.05, 3.25, 3.45, 3.6, 3.75];

export const examples = TODAY.map((multipleFundCostRate, term) =>
  written(
    `fundcost${term}`,
    { term: String(term), multipleFundCostRate, effectiveDate: day(-60), state: '1', createUser: 'user-tangli' },
    { by: 'tangli', on: -65, schemaUniqueCode: 'multipleFundCostRateInfo' },
  ),
);
