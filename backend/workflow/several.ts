/**
 * Documents of which a process has several of a kind, such as one for each of its customers. `onStart` makes them, each names
 * the process in `flowId`, and the context names it as `procInstId`:
 *
 *   export const LETTERS: Several = { collection: 'vorb_csgl_hjsq', pages: { 'collection/Letters': 'vorbCsglHjsqApply' } };
 *
 * The definition is an `approvalOfSeveral(LETTERS, …)`, whose unit that fills them in `holds: areFilledIn(LETTERS, page)`; the
 * collection's rule is `ruleOfSeveral(LETTERS)` of `begun.ts`.
 */
import type { FieldsIn, Store, Stored, StoredIn } from '@backend/server/contract';
import { type Title, text } from '@backend/server/texts';
import { allBy } from '@backend/store/finding';
import { publish, save, withFields } from '@backend/store/versions';
import {
  type Pages,
  type ProcessDefinition,
  type ProcessEnd,
  type ProcessSteps,
  type Station,
  type Step,
  stationsOf,
  type UnitOfStation,
} from './definition';
import { changedFields, isFilledIn } from './pageFields';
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

interface ApprovalOfSeveral<C extends string> extends Omit<ProcessSteps, 'name' | 'stations' | 'restsOn'> {
  name: Title;
  /** Of the first step; the others read them, where they don't say more. */
  units: readonly UnitOfStation[];
  steps: readonly [Step, ...Step[]];
  /** What a document says of the day: anew whenever the first step is opened, and as it was decided on from then on. */
  figures?(store: Store, document: StoredIn<C>, now: Date): FieldsIn<C>;
  /** Follows the release of the documents. */
  onEnd?(end: ProcessEnd): void;
}

const renewing = <C extends string>(
  papers: Several<C>,
  figures: NonNullable<ApprovalOfSeveral<C>['figures']>,
): Partial<Station> => ({
  onOpened({ context, store, user, now }) {
    for (const one of severalOf(store, papers, context.procInstId)) {
      const newest: Stored = withFields<Stored>(one, figures(store, one, now));
      if (changedFields(newest, one.content.formData).length) save(store, papers.collection, newest, user.id);
    }
  },
});

/** Somebody fills them in, and an approval rests on what all of them say. */
export const approvalOfSeveral = <C extends string>(
  papers: Several<C>,
  { name, units, steps: [first, ...others], keeps, figures, onEnd, ...definition }: ApprovalOfSeveral<C>,
): ProcessDefinition => ({
  ...definition,
  name: text(name),
  keeps: { procInstId: null, ...keeps },
  stations: stationsOf(units, [
    [first[0], first[1], first[2], { ...(figures && renewing(papers, figures)), ...first[3] }],
    ...others,
  ]),
  restsOn: (store, { procInstId }) =>
    severalOf(store, papers, procInstId).map(({ id, content }) => [id, said(content.formData, papers.immaterial)]),
  // After any other end they stay drafts, which nobody changes any more.
  onEnd(end) {
    const { outcome, record, store } = end;
    for (const one of outcome === 'approved' ? severalOf(store, papers, record.id) : []) {
      publish(store, papers.collection, one, record.createdUserId);
    }
    onEnd?.(end);
  },
});
