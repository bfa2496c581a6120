/** The rents of the first contracts, twelve each: neighbours share contract and customer. */
import { random } from '@backend/exampleData/random';
import { examples as contracts } from './example_contract';

const next = random(99);

/**
 * Yields 25 × 12 = 300 rows, contract by contract, an order that the list needs to merge
 * neighbours.
 */
export const examples = contracts.slice(0, 25).flatMap(({ id, contractNo, custName, amount, signedDate }) =>
  Array.from({ length: 12 }, (_, month) => {
    // Rounded to cents, so twelve parts can miss the amount slightly: 500,000 gives 41,666.67
    // each.
    const principal = Math.round((amount / 12) * 100) / 100;
    // Counted on what is still owed: for 1,200,000 it falls from 5,040 in the first month to 420
    // in the twelfth.
    const interest = Math.round(((amount * (12 - month)) / 12) * 0.0042 * 100) / 100;
    // Drawn once, so that the amount received and the status agree.
    const isReceived = next.below(10) < 7;
    return {
      id: `${id}-rent-${month + 1}`,
      contractId: id,
      contractNo,
      custName,
      period: month + 1,
      dueDate: `${Number(signedDate.slice(0, 4)) + 1}-${String(month + 1).padStart(2, '0')}-20`,
      principal,
      interest,
      received: isReceived ? principal + interest : 0,
      verificationStatus: isReceived ? '1' : '2',
    };
  }),
);
