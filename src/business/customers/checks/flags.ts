/** What the signed-in user may see and change of a customer's fields. */
import { set, unset } from 'lodash-es';
import { configOf } from '@/admin/templates/fields';
import type { TemplateRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { signedInUser } from '@/core/user';
import { hasRole, ROLE } from '../records';
import { getCustomerButtonConfig, getCustomerFieldConfig } from './sheets';

/** Of the flags of several roles the one with the highest order counts, so that each role can open what another closes. */
const FLAGS = {
  /** As the template has it. */
  S: { flag: 'S', order: 0 },
  H: { flag: 'H', order: 1, isHidden: true },
  R: { flag: 'R', order: 2, isLocked: true },
  W: { flag: 'W', order: 3 },
} as const satisfies Record<string, Flag>;

interface Flag {
  flag: string;
  order: number;
  isHidden?: true;
  isLocked?: true;
}

/** Nothing for a user without any role. */
export function getFieldPermissionConfig(template: string, field: string, formData?: FormValues): Flag | undefined {
  const codes = signedInUser().userRole?.flatMap(({ code }) => code ?? []) ?? [];
  // Whoever develops the business with an introducer does there what the sales do elsewhere.
  const isForSales = codes.includes('BD') && hasRole(formData ?? {}, ROLE.introducer) && !codes.includes('Sales');
  const rule = getCustomerFieldConfig()[template]?.[field];
  const flags = [...codes, ...(isForSales ? ['Sales'] : [])].map((code): Flag => {
    const flag = rule?.role[code] ?? 'S';
    return flag in FLAGS ? FLAGS[flag as keyof typeof FLAGS] : FLAGS.S;
  });
  return flags.reduce<Flag | undefined>((best, one) => (best && best.order >= one.order ? best : one), undefined);
}

/** Leaves fields and buttons of a template as the user may have them; it is a copy already. */
export function withFieldRights(template: TemplateRecord, formData?: FormValues): TemplateRecord {
  const { uniqueCode = '', content } = template;
  const { schema } = content;
  const buttons = getCustomerButtonConfig()[uniqueCode] ?? {};
  schema.buttons = schema.buttons?.filter(({ onClick = '' }) => buttons[onClick] !== 'N');
  for (const name of Object.keys(getCustomerFieldConfig()[uniqueCode] ?? {})) {
    const field = schema.properties?.[name];
    const { isHidden, isLocked } = getFieldPermissionConfig(uniqueCode, name, formData) ?? {};
    if (!field || !(isHidden || isLocked)) continue;
    set(field, 'uiSchema.uiWidget.uiConfig', {
      ...configOf(field),
      ...(isHidden ? { showExpression: 'false' } : { disabled: true }),
    });
    if (isHidden) unset(schema, ['listSchema', 'displayColumns', name]);
  }
  return template;
}
