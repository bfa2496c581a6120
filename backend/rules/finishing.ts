/*
 * Ties the records under `FINISHES` to a customer by `custId` and leaves their checks to `begun`.
 */
import { FINISHES } from '../rents/finishing';
import type { Rules } from '../rules';
import { begun } from './contracts';

const FIXED = ['contractId', 'contractCode', 'custId', 'custName', 'marginRemain'];

export const rules: Rules = { [FINISHES]: { customer: 'custId', ...begun(FINISHES, FIXED) } };
