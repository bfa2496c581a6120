/*
 * Puts a field's configured default into it through the field's own onChange, unless the page is a
 * preview or only read.
 */
import { configOf } from '@/admin/templates/fields';
import type { FieldSchema } from '@/admin/templates/types';
import { getDefaultValue } from '@/core/utils';
import { isEmptyValue } from '@/core/values';

interface FieldComponent {
  props: {
    schema: FieldSchema;
    value?: unknown;
    readonlyPage?: boolean;
    refData?: { __preview?: boolean };
    onChange: (value: never) => void;
  };
}

/** Fills an empty field with its configured default and answers it. */
export function initDefaultValue({ props }: FieldComponent): unknown {
  if (props.refData?.__preview || props.readonlyPage) return null;
  const { defaultValue } = configOf(props.schema);
  // Zero is a value on both sides: a default of 0 is reported, and a field holding 0 keeps it.
  if (isEmptyValue(defaultValue) || !isEmptyValue(props.value)) return undefined;
  const value = getDefaultValue(defaultValue, props);
  props.onChange(value as never);
  return value;
}
