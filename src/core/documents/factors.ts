import { mapKeys } from 'lodash-es';
import type { FieldType, FieldUpdate, Operation, SearchFactor } from './types';

/** Where the released documents of a place stand. */
export const released = <C extends string>({
  collectionName,
  serviceName,
}: {
  collectionName: C;
  serviceName: string;
}) => ({ collectionName: `${collectionName}_res`, serviceName }) as const;

/** Tests on fields, by their paths: each equals its value, or passes another operation with it. */
export const where = (values: object, operation: Operation = 'is'): SearchFactor[] =>
  Object.entries(values).map(([conditionKey, conditionValue]) => ({ conditionKey, operation, conditionValue }));

/** The same for fields of the form, by their names. */
export const whereForm = (values: object, operation?: Operation): SearchFactor[] =>
  where(
    mapKeys(values, (_, name) => pathOf(name)),
    operation,
  );

/** New values for fields of the form. */
export const formFields = (values: object, fieldType?: FieldType): FieldUpdate[] =>
  Object.entries(values).map(([name, fieldValue]) => ({
    fieldName: pathOf(name),
    fieldValue,
    ...(fieldType && { fieldType }),
  }));

const pathOf = (name: string) => `content.formData.${name}`;
