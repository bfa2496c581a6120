/** What shapes everybody's screens: all read it, and who writes it needs a permission. */
import type { Rules } from '@backend/server/collectionRules';

/**
 * For tables that every screen may read but only parameter editors change.
 */
const parameters = { read: 'everybody', write: ['param:edit'] } as const;
/**
 * Names no `read`, unlike the two beside it.
 */
const registers = { write: ['param:edit'] } as const;
/**
 * Nobody writes these directly. Services do it through `call.internals.store` after checks of
 * their own, as the calendar does.
 */
const checked = { read: 'everybody', write: 'nobody' } as const;

export const rules: Rules = {
  sys_template: {
    read: 'everybody',
    write: ['template:edit'],
    // The spelling has to equal the stored value exactly; changed here alone, it would no longer
    // match those documents.
    isKept: ({ content }) => content.serviceName === 'hiden',
  },
  contract_template: { write: ['template:edit'] },
  contract_template_past: { write: ['template:edit'] },
  info_template: { read: 'everybody', write: ['template:edit'] },
  langs: { read: 'everybody', write: ['langs:edit'] },
  // These change through services of their own.
  pm_param: checked,
  pm_exchange_rate: checked,
  pm_lending_rate: checked,
  pm_libor_rate: checked,
  pm_lpr_rate: checked,
  pm_bank: checked,
  pm_calendar: checked,
  system_date: checked,
  pm_product_plan: checked,
  pm_institution: { read: ['param:query'], write: 'nobody' },
  pm_shibor_rate: parameters,
  vat_rate: parameters,
  tax_rate: parameters,
  open_bank: parameters,
  bank_account: registers,
  subject_number: registers,
  unit_mapping: registers,
  eptAp1_Mapping: registers,
  prApp_Mapping: registers,
  machine_account: { write: 'nobody' },
  business_rule_config: parameters,
  image_icon: parameters,
};
