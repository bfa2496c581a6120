import type { Rules } from '../rules';

export const rules: Rules = {
  // All ratings are made on these.
  uni_rating_template: { write: ['admin', 'CA'] },
};
