/** What a customer's documents lack at a business event. */
import { configOf } from '@/admin/templates/fields';
import type { TemplateRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { getValue, orElse, scopeOf } from '@/core/expressions';
import { type FieldRule, getCustomerFieldConfig } from './sheets';

interface Missing {
  schemaCode: string;
  checkTime: string;
  /** Whom to tell. */
  notifyRole?: string;
}

export interface EmptyField extends Missing {
  type: 'fieldEmptyCheck';
  fieldEnName: string;
  fieldName: string;
  schemaName?: string;
}

export interface TooFew extends Missing {
  type: 'dataSizeCheck';
  schema: Pick<TemplateRecord, 'content'>;
  minSize: number;
}

/**
 * `type` tells the two kinds apart, and the notices sort the results by it.
 */
export type CheckResult = EmptyField | TooFew;

const HEADER = 'custBasicInfo';
/**
 * Compared strictly, so an expression that gives undefined or null doesn't hide its field.
 */
const HIDDEN: readonly unknown[] = [false, 0, '', '0'];

/** Whether a field must have a value now. What the form doesn't show can't be filled in. */
export function isCheckFieldMandatory(
  schemaCode: string,
  field: string,
  template: TemplateRecord,
  formData: FormValues,
  customer: FormValues,
): boolean {
  const { showExpression } = configOf(template.content.schema.properties?.[field]);
  if (showExpression) {
    // A child's expression can reach the customer through `refData`; for the customer's own form,
    // `rootFormData` is that already.
    const refData = schemaCode === HEADER ? undefined : { [HEADER]: customer };
    const names = scopeOf({ rootFormData: formData, refData });
    // The leading `$` is optional in templates: `rootFormData.kind` and `$rootFormData.kind` are
    // both evaluated as the latter.
    if (HIDDEN.includes(getValue(showExpression.replace(/^\$?/, '$'), names))) return false;
  }
  const rule: Partial<FieldRule> = getCustomerFieldConfig()[schemaCode]?.[field] ?? {};
  const { isCheckMandatory: setting = 'N' } = rule;
  // Apart from expressions after `$:`, exactly 'Y' demands a value; a missing rule counts as 'N'.
  if (typeof setting !== 'string' || !setting.startsWith('$:')) return setting === 'Y';
  // For `$:context.custBasicInfo.kind == 'x' ? 1 : 0`, a customer of kind 'x' gives 1, so the
  // field is mandatory.
  return Boolean(getValue(setting, { [schemaCode]: formData, [HEADER]: customer }));
}

export function checkCustomerFieldExist(
  checkTime: string,
  schemaCode: string,
  formData: FormValues | undefined,
  template: TemplateRecord,
  customer: FormValues,
): EmptyField[] {
  if (typeof formData !== 'object') return [];
  const { title, schema } = template.content;
  return Object.entries(getCustomerFieldConfig()[schemaCode] ?? {}).flatMap(([fieldEnName, rule]) => {
    // The time and the value are looked at first, so expressions are evaluated only for fields
    // that are due and empty.
    if (rule.checkTime !== checkTime || isThere(formData[fieldEnName])) return [];
    if (!isCheckFieldMandatory(schemaCode, fieldEnName, template, formData, customer)) return [];
    const fieldName = nameOf(schema.properties?.[fieldEnName]?.description, formData);
    const { notifyRole } = rule;
    return [{ type: 'fieldEmptyCheck', schemaCode, checkTime, notifyRole, fieldEnName, fieldName, schemaName: title }];
  });
}

/**
 * Lists and objects count by having an entry. Of the plain values zero counts, whereas false and
 * an empty text don't.
 */
const isThere = (value: unknown): boolean =>
  typeof value === 'object' && value !== null ? Object.keys(value).length > 0 : value === 0 || Boolean(value);

/** Some fields are called by what the others say. */
const nameOf = (description = '', rootFormData: FormValues): string =>
  description.startsWith('eval:')
    ? orElse('', () => String(getValue(`$${description.slice(5)}`, scopeOf({ rootFormData }))))
    : description;
