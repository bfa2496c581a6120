import type { Store, Stored } from '@backend/server/contract';

/** The document of a parameter type, whose `items` are the codes with their names. */
export const paramTable = (store: Store, typeName = ''): Stored | undefined =>
  store.all('pm_param').find(({ content }) => content.formData.typeName === typeName);
