import type { Rules } from '@backend/server/collectionRules';
import { ruleOfSeveral } from '@backend/workflow/begun';
import { LETTERS } from '../letters';

export const rules: Rules = {
  [LETTERS.collection]: ruleOfSeveral(LETTERS),
};
