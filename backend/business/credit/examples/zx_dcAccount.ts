import { nameOf } from '@backend/story/customers';
import { codeOfLimit, limits } from '@backend/story/deals';
import { day, written } from '@backend/story/records';

/** Every limit in force is an account at the credit bureau. */
export const examples = limits.flatMap(({ id, customer, approved, total }) => {
  if (!approved) return [];
  const account = { accountNo: `ZX${codeOfLimit(id)}`, custName: nameOf(customer), openDate: day(-approved) };
  return [written(`bureauAccount_${id}`, { ...account, amount: total }, { by: 'lina', on: -approved })];
});
