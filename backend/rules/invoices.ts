import type { Rules } from '../rules';

export const rules: Rules = {
  bill_info: { customer: 'custId' },
};
