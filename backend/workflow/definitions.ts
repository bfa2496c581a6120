/** Finds process definitions. */
import type { Stored } from '@backend/server/contract';
import type { ContextKey } from '@/workflow/context';
import type { ProcessDefinition, Station, Subject, Transition } from './definition';

const files = import.meta.glob<ProcessDefinition[]>(['/backend/**/processes.ts', '/backend/**/processes/*.ts'], {
  eager: true,
  import: 'definitions',
});

export const definitions: ReadonlyMap<string, ProcessDefinition> = collect(Object.values(files).flat());

/** By the key, or by the definition's id. */
export const findDefinition = (id: string): ProcessDefinition | undefined => definitions.get(id.split(':')[0] ?? '');

export const definitionId = (key: string): string => `${key}:${key}`;

export function stationId(key: string, act: number): string {
  const { actPrefix = key } = definitions.get(key) ?? {};
  return stationOf(key, act).id ?? `${actPrefix}_Act${act}`;
}

export function stationOf(key: string, act: number): Station {
  const station = definitions.get(key)?.stations.find((one) => one.act === act);
  if (!station) throw new Error(`there is no station ${act} of ${key}`);
  return station;
}

export function transitionsOf(key: string, station: Station): readonly Transition[] {
  if (station.next) return station.next;
  const stations = (definitions.get(key)?.stations ?? []).filter(({ copy }) => !copy);
  const following = stations[stations.indexOf(station) + 1];
  return [{ to: following?.act ?? 'end' }];
}

/** The stations to which a transition hands the work, without those that are only told of it. */
export const receiving = (key: string, transition: Transition): Station[] =>
  actsOf(transition)
    .map((act) => stationOf(key, act))
    .filter(({ copy }) => !copy);

export function actsOf({ to }: Transition): readonly number[] {
  if (to === 'end') return [];
  return typeof to === 'number' ? [to] : to;
}

/** A mistake in a definition is an error at start, not one in the middle of somebody's case. */
function collect(list: readonly ProcessDefinition[]): Map<string, ProcessDefinition> {
  const found = new Map<string, ProcessDefinition>();
  for (const definition of list) {
    const { key, stations } = definition;
    if (found.has(key)) throw new Error(`the process "${key}" is defined twice`);
    found.set(key, definition);
    const filledIn = stations.flatMap(({ units, associated = [] }) =>
      [...units, ...associated].map(({ page }) => page),
    );
    const missing = documentsOf(definition).find(
      ({ pages }) => !Object.keys(pages).length || Object.keys(pages).some((one) => !filledIn.includes(one)),
    );
    if (missing) throw new Error(`no station of ${key} has the pages of "${missing.key}"`);
    const acts = stations.map(({ act }) => act);
    refuseDoubles(`stations of ${key}`, acts);
    for (const { act, units, associated = [], operations, next = [] } of stations) {
      refuseDoubles(
        `units of ${key} ${act}`,
        [...units, ...associated].map(({ id }) => id),
      );
      refuseDoubles(
        `operations of ${key} ${act}`,
        operations.map(({ id }) => id),
      );
      const unknown = next.flatMap(actsOf).find((to) => !acts.includes(to));
      if (unknown) throw new Error(`station ${act} of ${key} leads to ${unknown}, which isn't there`);
    }
  }
  const decided = [...found.values()].flatMap(documentsOf);
  const both = decided.flatMap(({ parts = {} }) => decided.filter(({ collection }) => collection in parts))[0];
  // Whoever fills in the part would need a step of the other process.
  if (both) throw new Error(`processes decide on ${both.collection} by itself and as a part of something else`);
  return found;
}

function refuseDoubles(what: string, ids: readonly unknown[]): void {
  const double = ids.find((id, index) => ids.indexOf(id) !== index);
  if (double !== undefined) throw new Error(`"${double}" stands twice among the ${what}`);
}

/** The documents that it fills in and decides on, the subject first. */
export function documentsOf({ subject, papers = [] }: ProcessDefinition): readonly Subject[] {
  return subject ? [subject, ...papers] : papers;
}

/**
 * What a running process is about, under a key that the server or its subject gives it. The same key in the context of another
 * process says nothing: whoever begins one can write there what others decide on.
 */
export function namedIn({ content }: Pick<Stored, 'content'>, key: ContextKey): unknown {
  const definition = findDefinition(String(content.flowDefId));
  const isNamed =
    definition && (key in (definition.keeps ?? {}) || documentsOf(definition).some((one) => one.key === key));
  return isNamed ? content.formData[key] : undefined;
}

export const decidedDocuments = (): readonly Subject[] => [...definitions.values()].flatMap(documentsOf);

/** Whether processes decide on documents of the collection, by themselves or as parts of others. */
export const isDecidedOn = (collection: string): boolean =>
  decidedDocuments().some(({ collection: main, parts = {} }) => main === collection || collection in parts);
