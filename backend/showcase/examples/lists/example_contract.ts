/** Contracts of the first customers: several kinds and states, amounts that can be totalled. */
import { random } from '@backend/exampleData/random';
import { examples as customers } from './example_customer';

/**
 * Every drawn value comes from this one sequence, so adding or moving a call shifts the values
 * after it.
 */
const next = random(7);

export const examples = Array.from({ length: 240 }, (_, at) => {
  // Draws from the first 90 customers, so 240 contracts leave several with the same customer.
  const customer = customers[next.below(90)] as (typeof customers)[number];
  // Gives 2019 to 2025, the same years that the chart of quarters spans.
  const year = 2019 + next.below(7);
  // From 500,000 to 40,400,000 in steps of 100,000.
  const amount = (5 + next.below(400)) * 100_000;
  // Kept for both dates: a contract signed on 2021-05-17 ends on 2024-05-01. Days stop at 28, so
  // each date exists in every month.
  const month = next.two(12);
  return {
    id: `example-contract-${at + 1}`,
    contractNo: `ZL${year}${String(at + 1).padStart(4, '0')}`,
    customerId: customer.id,
    custName: customer.custName,
    leaseType: next.of(['0', '1']),
    amount,
    deposit: amount * next.of([0, 0.05, 0.1]),
    fee: Math.round(amount * 0.0125 * 100) / 100 + next.below(100) / 100,
    signedDate: `${year}-${month}-${next.two(28)}`,
    endDate: `${year + 3}-${month}-01`,
    collateral: next.of(['mortgage', 'pledge', 'repo', 'guarantee']),
    state: next.of(['草拟', '生效', '生效', '生效', '结清']),
  };
});
