/*
 * Derives the rules for checks, letters and transfers from their own definitions. Letters add an
 * objection about recipients, which goes after the spread to take precedence.
 */
import type { Rules } from '@backend/server/collectionRules';
import { ruleOfSeveral } from '@backend/workflow/begun';
import { CHECKS } from '../checks';
import { LETTERS, objectionToRecipients } from '../letters';
import { TRANSFERS } from '../transfers';

export const rules: Rules = {
  [CHECKS.collection]: ruleOfSeveral(CHECKS),
  [LETTERS.collection]: { ...ruleOfSeveral(LETTERS), objection: objectionToRecipients },
  [TRANSFERS.collection]: ruleOfSeveral(TRANSFERS),
};
