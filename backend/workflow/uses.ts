/** Whether running processes are about something, whatever they call it. */
import type { Store, Stored } from '@backend/server/contract';
import { documentsOf, findDefinition } from './definitions';
import { runningRecords } from './records';

export const isNamedInProcess = (store: Store, ids: ReadonlySet<unknown>): boolean =>
  Boolean(processNaming(store, ids));

/** The running process that names one of these ids, itself or in what it decides on. */
export const processNaming = (store: Store, ids: ReadonlySet<unknown>): Stored | undefined =>
  runningRecords(store).find((record) => {
    const { flowDefId, formData } = record.content;
    const definition = findDefinition(String(flowDefId));
    const documents = (definition ? documentsOf(definition) : []).map(({ key, collection }) =>
      store.find(collection, String(formData[key] ?? '')),
    );
    return [formData, ...documents.map((one) => one?.content.formData)].some((fields) => names(fields, ids));
  });

const names = (value: unknown, ids: ReadonlySet<unknown>): boolean =>
  typeof value === 'object' && value !== null
    ? Object.values(value).some((inner) => names(inner, ids))
    : ids.has(value);
