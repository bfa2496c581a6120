/** Whether running processes are about something, whatever they call it. */
import type { Store } from '@backend/server/contract';
import { documentsOf, findDefinition } from './definitions';
import { runningRecords } from './records';

/** Whether a running process, or what it decides on, names one of these ids. */
export const isNamedInProcess = (store: Store, ids: ReadonlySet<unknown>): boolean =>
  runningRecords(store).some((record) => {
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
