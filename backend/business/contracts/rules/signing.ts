import type { Rules } from '@backend/server/collectionRules';

export const rules: Rules = {
  // Identity numbers: nobody reads those of others.
  electronic_sign_register: { owner: 'userId', write: 'everybody' },
};
