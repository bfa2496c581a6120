import { INSTALMENTS } from '../rents/instalments';
import type { Rules } from '../rules';
import { begun } from './contracts';

/** What is owed, and by whom, follows from the contract. */
const OF_CONTRACT = ['factorUniqueId', 'singleFactorProtocolCode', 'custId', 'sellerId', 'principal', 'instalmentList'];

export const rules: Rules = {
  [INSTALMENTS]: { customer: 'custId', ...begun(INSTALMENTS, OF_CONTRACT) },
};
