/*
 * Ties finish documents to their customer through custId and hands begun the fields listed in
 * FIXED.
 */
import type { Rules } from '@backend/server/collectionRules';
import { begun } from '@backend/workflow/begun';
import { FINISHES } from '../finishing';

const FIXED = ['contractId', 'contractCode', 'custId', 'custName', 'marginRemain'];

export const rules: Rules = { [FINISHES]: { customer: 'custId', ...begun(FINISHES, FIXED) } };
