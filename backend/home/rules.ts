import type { Rules } from '@backend/server/collectionRules';

export const rules: Rules = {
  quick_start_card: { owner: 'userId', write: 'everybody' },
  questions_info: { write: ['message:edit'] },
};
