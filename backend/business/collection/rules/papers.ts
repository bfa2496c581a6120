import type { Rules } from '@backend/server/collectionRules';
import { ruleOfSeveral } from '@backend/workflow/begun';
import { CHECKS } from '../checks';
import { LETTERS } from '../letters';
import { TRANSFERS } from '../transfers';

export const rules: Rules = {
  [CHECKS.collection]: ruleOfSeveral(CHECKS),
  [LETTERS.collection]: ruleOfSeveral(LETTERS),
  [TRANSFERS.collection]: ruleOfSeveral(TRANSFERS),
};
