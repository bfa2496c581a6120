import type { FieldSchema } from '@/admin/templates/types';
import { evaluateRule } from '@/core/expressions';
import { trField } from '@/core/utilsI18n';

interface Labelled {
  schema: FieldSchema;
  label?: string;
  name?: string;
  [member: string]: unknown;
}

interface FormItemParts {
  label: string;
  /** The text that the message of an empty required field begins with. */
  requireMessage: string;
}

/** Label of the form item that wraps a widget, from the widget's properties. */
export function getFormItemProps(props: Labelled): FormItemParts {
  const label = labelOf(props);
  return { label, requireMessage: label };
}

const EXPRESSION = 'eval:';

/** A field's label in the current language. A description that begins with "eval:" is an expression. */
export function labelOf({ schema, label, name, ...props }: Labelled): string {
  const { description, title } = schema;
  if (!description?.startsWith(EXPRESSION)) return trField(description || title || label || name || '', schema) ?? '';
  try {
    const scope = { ...props, props: { schema, label, ...props }, schema };
    return String(evaluateRule(description.slice(EXPRESSION.length), scope) ?? '');
  } catch {
    return description;
  }
}
