import type { Rules } from '@backend/server/collectionRules';
import { ruleOfSeveral } from '@backend/workflow/begun';
import { LETTERS } from '../letters';
import { TRANSFERS } from '../transfers';

export const rules: Rules = {
  [LETTERS.collection]: ruleOfSeveral(LETTERS),
  [TRANSFERS.collection]: ruleOfSeveral(TRANSFERS),
};
