/*
 * Derives the choices of a field from its `enum` or the constants in `oneOf`, with yes and no for
 * booleans that list nothing.
 */
import { type EnumOption, type JsonSchema, optionsList } from '../schema';

/** What a field lets the user choose from, if its schema lists the values. */
export function enumOptionsOf(schema: JsonSchema): EnumOption[] | undefined {
  if (schema.type === 'boolean') return booleanOptions(schema);
  return schema.enum || schema.oneOf?.some((option) => option.const !== undefined) ? optionsList(schema) : undefined;
}

function booleanOptions({ oneOf, enum: values = [true, false], enumNames }: JsonSchema): EnumOption[] {
  if (Array.isArray(oneOf)) {
    return oneOf.map((option) => ({
      value: option.const,
      label: option.title ?? (option.const === true ? 'yes' : 'no'),
    }));
  }
  // Default names follow the first value: `[false, true]` gives no, yes, so each label still fits
  // its value.
  const names = enumNames ?? (values[0] === false ? ['no', 'yes'] : ['yes', 'no']);
  return optionsList({ enum: values, enumNames: names });
}
