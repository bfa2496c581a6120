/**
 * Documents of which a process has several of a kind, such as one for each of its customers. `onStart` makes them, each names
 * the process in `flowId`, and the context names it as `procInstId`:
 *
 *   export const LETTERS: Several = { collection: 'vorb_csgl_hjsq', pages: { 'collection/Letters': 'vorbCsglHjsqApply' } };
 *
 * The definition gets `restsOn: saidIn(LETTERS)`, the unit that fills them in `holds: areFilledIn(LETTERS, page)`, and `onEnd`
 * calls `settleSeveral`; the collection's rule is `ruleOfSeveral(LETTERS)` of `begun.ts`.
 */
import type { Store, StoredIn } from '@backend/server/contract';
import { allBy } from '@backend/store/finding';
import { publish } from '@backend/store/versions';
import type { ContextFacts } from '@/workflow/context';
import type { Pages, ProcessEnd, UnitOfStation } from './definition';
import { isFilledIn } from './pageFields';
import { said } from './said';

declare module '@/workflow/context' {
  interface ProcessContext {
    /** The process itself, where several documents belong to it. */
    procInstId?: string;
  }
}

export interface Several<C extends string = string> {
  collection: C;
  pages: Pages;
  /** Their fields that nobody decides on. */
  immaterial?: readonly string[];
}

const byProcess = allBy(({ content }) => content.formData.flowId);

export const severalOf = <C extends string>(store: Pick<Store, 'all'>, { collection }: Several<C>, process: unknown) =>
  (process ? byProcess(store.all(collection), process) : []) as readonly StoredIn<C>[];

type Holds = NonNullable<UnitOfStation['holds']>;

/** Each of them is complete, not only as many saves as there are documents. */
export function areFilledIn(papers: Several, page: string): Holds {
  return (store, { procInstId }) => {
    const all = severalOf(store, papers, procInstId);
    const written = papers.pages[page];
    return all.length > 0 && all.every((one) => written && isFilledIn(store, written, one));
  };
}

/** What an approval rests on. */
export function saidIn(papers: Several) {
  return (store: Store, { procInstId }: ContextFacts): unknown =>
    severalOf(store, papers, procInstId).map(({ id, content }) => [id, said(content.formData, papers.immaterial)]);
}

/** A good end releases them; after any other they stay drafts, which nobody changes any more. */
export function settleSeveral(papers: Several, { outcome, record, store }: ProcessEnd): void {
  if (outcome !== 'approved') return;
  for (const one of severalOf(store, papers, record.id)) publish(store, papers.collection, one, record.createdUserId);
}
