/*
 * Checks which stored calculations roeReportOf turns into a report, and where the report gets its
 * funding type.
 */
import { expect, test } from 'vitest';
import { roeReportOf } from './roeReport';

const Input = { IsRequestParameter: { principal: 1 }, ItCashflow: [{ cashflow: 1 }] };
const Output = { EtResult: { ROE_RK: 0.1 } };

// An empty list of flows or an empty result counts as missing, just like an absent one.
test.each([
  [undefined],
  [{}],
  [{ Input }],
  [{ Output, Input: { ...Input, ItCashflow: [] } }],
  [{ Input, Output: { EtResult: {} } }],
])('%j is no report', (content) => expect(roeReportOf(content)).toBeUndefined());

test('the first message says how it is funded', () => {
  expect(roeReportOf({ Input, Output })?.fundingType).toBe('');
  const EtMessage = { item: [{ Text: '自有资金' }, { Text: 'other' }] };
  expect(roeReportOf({ Input, Output: { ...Output, EtMessage } })?.fundingType).toBe('自有资金');
});
