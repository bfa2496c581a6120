import type { Rules } from '@backend/server/collectionRules';

export const rules: Rules = {
  quick_start_card: {
    owner: 'userId',
    write: 'everybody',
    // The id is known beforehand, so that two windows make no second record; nobody takes that of another.
    takes: ({ id = '' }, user) => !id.startsWith('shortcuts-') || id === `shortcuts-${user.id}`,
  },
  questions_info: { write: ['message:edit'] },
};
