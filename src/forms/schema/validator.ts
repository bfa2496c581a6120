import { type Schema, Validator } from '@cfworker/json-schema';
import type { Definitions, JsonSchema } from './types';

export interface SchemaError {
  /** Dotted path of the value, empty for the root. */
  property: string;
  message: string;
  stack: string;
}

/** What is wrong with data by the keywords of JSON Schema. The check interprets the schema and makes no code of it. */
export function validateData(data: unknown, schema: JsonSchema, definitions: Definitions = {}): SchemaError[] {
  if (data === undefined) return [{ property: '', message: 'There is no value.', stack: 'There is no value.' }];
  // JSON knows no `undefined`; an entry without a value counts as absent, as it will on the server.
  const plain: unknown = JSON.parse(JSON.stringify(data));
  const whole = { definitions, ...schema } as Schema;
  const { errors } = new Validator(whole, '7', false).validate(plain);
  return errors
    .filter(({ keyword }) => !CONTAINERS.has(keyword))
    .map(({ instanceLocation, error }) => {
      const property = instanceLocation.replace(/^#\/?/, '').replaceAll('/', '.');
      return { property, message: error, stack: property ? `${property}: ${error}` : error };
    });
}

/** They only say that something below them is wrong. */
const CONTAINERS = new Set(['properties', 'items', '$ref', 'allOf']);

export const isValid = (data: unknown, schema: JsonSchema, definitions?: Definitions): boolean =>
  !validateData(data, schema, definitions).length;
