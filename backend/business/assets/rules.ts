/*
 * Puts classified records under the rule for processes over several records, and lets Finance
 * write impairments.
 */
import type { Rules } from '@backend/server/collectionRules';
import { ruleOfSeveral } from '@backend/workflow/begun';
import { CLASSIFIED } from './recognitions';

export const rules: Rules = {
  [CLASSIFIED.collection]: ruleOfSeveral(CLASSIFIED),
  asset_Impairment: { write: ['Finance'] },
};
