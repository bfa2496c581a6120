/*
 * Has objectionToRelief measure waiver requests against the charges still open.
 */
import type { Rules } from '@backend/server/collectionRules';
import { objectionToRelief } from './relief';

export const rules: Rules = { lpc_waive_info: { objection: objectionToRelief } };
