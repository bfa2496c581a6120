/** Attributes that an installation adds to users and organisations. A record keeps their values under `attributes`. */
import { isRecord } from '@backend/server/calls';
import type { Store } from '@backend/server/contract';

export const COLLECTION_OF_ENTITY: Record<string, 'sys_user' | 'sys_organization'> = {
  'com.marbex.domain.User': 'sys_user',
  'com.marbex.domain.Organization': 'sys_organization',
};

type Values = Record<string, unknown>;

/** The values that a save carries, as the record keeps them. */
export function attributesIn({ entityExtAttributes }: Values): { attributes?: Values } {
  if (!Array.isArray(entityExtAttributes)) return {};
  const pairs = entityExtAttributes.filter(isRecord).map(({ code, value }) => [String(code), value ?? '']);
  return { attributes: Object.fromEntries(pairs) as Values };
}

/** The attributes of a kind of record in their order, with the values of one record if it is named. */
export function describeAttributes(store: Store, entityType: string, entityId?: string | null): Values[] {
  const collection = COLLECTION_OF_ENTITY[entityType];
  const definition = store.all('sys_extend').find(({ content }) => content.formData.entityType === entityType);
  const record = collection && entityId ? store.find(collection, entityId) : undefined;
  const values = (record?.content.formData.attributes ?? {}) as Values;
  const attributes = (definition?.content.formData.attributes ?? []) as { code: string; title: string }[];
  return attributes.map((attribute) => ({ ...attribute, value: values[attribute.code] ?? '' }));
}
