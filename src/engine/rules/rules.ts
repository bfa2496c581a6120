/** A field's rules as the kit's form checks them. */
import { cloneDeep, omit } from 'lodash-es';
import type { RuleRecord } from '@/admin/templates/types';
import type { FormValues } from '@/core/documents';
import { computeSettings } from '@/core/expressions';
import { readAmount } from '@/core/money';
import { trStr } from '@/core/utilsI18n';
import { isEmptyValue } from '@/core/values';
import type { WidgetProps } from '../contract';
import { labelOf } from '../formItem';
import type { ValidatorCall } from './pluginContract';
import { findRule } from './plugins';

export interface KitRule {
  required?: boolean;
  message?: string;
  type?: 'number';
  transform?: (value: unknown) => unknown;
  validator?: (rule: object, value: unknown) => Promise<void>;
  [setting: string]: unknown;
}

/** Resolves the rules' expressions, puts the named validators in place and words the messages of plain ranges. */
export function wrapRules(rules: readonly RuleRecord[] | undefined, props: WidgetProps): KitRule[] {
  if (!rules?.length) return [];
  const { schema, label, ...context } = props;
  return computeSettings(cloneDeep(rules), props).map((rule): KitRule => {
    const { validator, ...settings } = rule;
    if (typeof validator === 'string') {
      // The kit would say the rule's message whatever the validator answers, also when that could not ask the server.
      return { ...omit(settings, 'message'), validator: (_, value) => check(validator, rule, value, label, context) };
    }
    const wrapped = settings as KitRule;
    if (wrapped.message) wrapped.message = trStr(wrapped.message);
    for (const [bound, words] of RANGES) {
      if (isEmptyValue(rule[bound])) continue;
      // Another field may hold the limit as a text, and the kit lets every value pass by a text.
      wrapped[bound] = readAmount(rule[bound]);
      if (wrapped.message) continue;
      wrapped.message = `${schema.description ? labelOf(props as never) : ''}${words}${rule[bound]}！`;
      wrapped.type = 'number';
      wrapped.transform = (value) => (isEmptyValue(value) ? undefined : Number(value));
    }
    return wrapped;
  });
}

/** The kit says a rule's one message whichever limit is crossed, so each limit of a range gets a rule of its own. */
export const oneLimitEach = (rule: RuleRecord): RuleRecord[] => {
  const isRange = !rule.validator && !rule.message && RANGES.every(([bound]) => !isEmptyValue(rule[bound]));
  return isRange ? [omit(rule, 'max'), omit(rule, 'min')] : [rule];
};

const RANGES = [
  ['min', ' must >= '],
  ['max', ' must <= '],
] as const;

async function check(
  validator: string,
  rule: RuleRecord,
  value: unknown,
  name: string,
  context: Omit<WidgetProps, 'schema' | 'label'>,
): Promise<void> {
  // In a cell of a list a rule also finds the row's own fields, as it does in the row's form.
  const rootFormData: FormValues = { ...context.rootFormData, ...context.formData, [name]: value };
  const call: ValidatorCall = { ...context, rule: { ...rule, field: name }, value, rootFormData };
  const message = await findRule('validators', validator)?.(call);
  if (message) throw new Error(String(message));
}
