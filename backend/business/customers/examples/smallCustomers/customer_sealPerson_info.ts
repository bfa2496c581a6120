/** Who seals for customers. */
import { nameOf } from '@backend/story/customers';
import { written } from '@backend/story/records';

/**
 * The id takes the digits after 'cust' and the index keeps the phone numbers apart: cust1001, at
 * index 0, becomes seal1001 with a 1 before the final 077.
 */
export const examples = [
  ['cust1001', '钟晴', '2'],
  ['cust1002', '温浩', '1'],
  ['cust1007', '段飞', '2'],
].map(([customerId = '', name, sealType], at) =>
  written(
    `seal${customerId.slice(4)}`,
    {
      customerId,
      customerUniqueId: customerId,
      custName: nameOf(customerId),
      name,
      sealType,
      cellNum: `1370000${at + 1}077`,
    },
    { by: 'chenjing', on: -30 },
  ),
);
