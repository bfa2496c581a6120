import type { Rules } from '@backend/server/collectionRules';

export const rules: Rules = {
  /** The conditions that users keep for their lists. */
  user_define_query_condition: { owner: 'userId', write: 'everybody' },
};
