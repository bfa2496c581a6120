/** What shapes everybody's screens: all read it, and who writes it needs a permission. */
import type { Rules } from '../rules';

const parameters = { read: 'everybody', write: ['param:edit'] } as const;

export const rules: Rules = {
  sys_template: { read: 'everybody', write: ['template:edit'] },
  langs: { read: 'everybody', write: ['langs:edit'] },
  // Its tables change through the parameter service only.
  pm_param: { read: 'everybody', write: 'nobody' },
  pm_exchange_rate: parameters,
  pm_lending_rate: parameters,
  pm_lpr_rate: parameters,
  pm_shibor_rate: parameters,
  business_rule_config: parameters,
  image_icon: parameters,
};
