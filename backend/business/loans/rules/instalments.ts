import type { Rules } from '@backend/server/collectionRules';
import { begun } from '@backend/workflow/begun';
import { INSTALMENTS } from '../instalments';

/** What is owed, and by whom, follows from the contract. */
const OF_CONTRACT = ['factorUniqueId', 'singleFactorProtocolCode', 'custId', 'sellerId', 'principal', 'instalmentList'];

export const rules: Rules = {
  [INSTALMENTS]: { customer: 'custId', ...begun(INSTALMENTS, OF_CONTRACT) },
};
