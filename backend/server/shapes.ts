/** What somebody stores has the shape that its forms give their fields: the screens of all others count on that. */
import { oncePerList } from '@backend/store/finding';
import { changedFields, isNothing } from '@backend/workflow/pageFields';
import { isEqual, omitBy } from 'lodash-es';
import type { DocumentSchema } from '@/admin/templates/types';
import { readAmount } from '@/core/money';
import { unprocessable } from './calls';
import { type Owned, originalOf } from './collectionRules';
import type { Store } from './contract';

const isList = (value: unknown): boolean => Array.isArray(value) && value.every((one) => one !== null);

/** By the types of fields; those of other types hold anything. Several choices often stand in a field for one text. */
const FITS: Readonly<Record<string, (value: unknown) => boolean>> = {
  string: (value) => typeof value !== 'object' || isList(value),
  number: (value) => !Number.isNaN(readAmount(value)),
  integer: (value) => !Number.isNaN(readAmount(value)),
  array: isList,
};

/** Of each collection the types that its forms give a field. */
const declared = oncePerList((templates) => {
  const all = new Map<string, Set<string>>();
  for (const { content } of templates) {
    const { properties = {} } = (content.schema ?? {}) as DocumentSchema;
    for (const [name, field] of Object.entries(properties)) {
      const key = `${content.collectionName} ${name}`;
      all.set(key, (all.get(key) ?? new Set()).add(String(field.type)));
    }
  }
  return all;
});

/** By the names of fields. */
function typesIn(store: Store, collection: string): (field: string) => string[] {
  const types = declared(store.all('sys_template'));
  const name = originalOf(collection.slice(collection.indexOf(':') + 1));
  return (field) => [...(types.get(`${name} ${field}`) ?? [])];
}

/** A cleared field may leave an empty text where all others read a list, or nothing: it is stored as nothing. */
export function withoutEmptyTexts(store: Store, collection: string, document: Owned): Owned {
  const { content } = document;
  const typesOf = typesIn(store, collection);
  const isNoList = (value: unknown, name: string) => value === '' && isEqual(typesOf(name), ['array']);
  return { ...document, content: { ...content, formData: omitBy(content.formData, isNoList) } };
}

/** Refuses fields that are changed to something that no form of theirs could hold. */
export function demandShape(store: Store, collection: string, document: Owned, before: Owned | undefined): void {
  const typesOf = typesIn(store, collection);
  const { formData } = document.content;
  const misshapen = changedFields(document, before?.content.formData).filter((field) => {
    const known = typesOf(field);
    const value = formData[field];
    return !isNothing(value) && known.length > 0 && !known.some((type) => FITS[type]?.(value) ?? true);
  });
  if (!misshapen.length) return;
  const names = misshapen.join(', ');
  throw unprocessable(`这些字段的值格式不正确：${names} / The values of these fields are malformed: ${names}`);
}
