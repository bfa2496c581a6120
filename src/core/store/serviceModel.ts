/**
 * Most models call a service, keep what it answers and perhaps say so. Such a model is a table:
 *
 *   const bankinfo = serviceModel('bankinfo', { bankList: [] as Bank[] }, ({ ask, done }) => ({
 *     apiBankAll: done(() => strictRequest<Bank[]>('/api/param/bank'), { keep: 'bankList' }),
 *     apiAdd: done(({ newBank }: { newBank: Bank }) => addBank(newBank), { next: 'apiBankAll', say: ['保存成功!', 'Saved'] }),
 *     apiFind: ask(findBanks),
 *   }));
 *   declare module '@/core/store' {
 *     interface Models { bankinfo: ShapeOf<typeof bankinfo> }
 *   }
 *   export default bankinfo;
 *
 * `ask` resolves with the reply, `done` with whether it was a success. A call that rejects, answers with a refusal or
 * answers nothing at all has failed: nothing is kept, and nobody says "saved". Where a service's success has an empty
 * body, the call says so: `strictRequest(…).then(() => true)`.
 *
 * `strict` resolves with the data and rejects after a failure, for screens that tell it in its place: a list that shows
 * why there are no rows, a dialog that stays open. Its calls are strict ones, so that an empty answer is a success.
 */
import { pickBy } from 'lodash-es';
import { message } from '@/core/notices';
import { type Envelope, RequestFailure, tellFailure } from '@/core/request';
import { trStr } from '@/core/utilsI18n';
import { defineModel, type Model, type ModelShape } from './model';
import { dispatchByName } from './store';

/** What a reply is about: the `data` of an envelope, or the reply itself. */
type DataOf<R> = R extends undefined | Response ? never : R extends Envelope<infer D> ? NonNullable<D> : R;

type KeyFor<S, D> = { [K in keyof S]-?: D extends S[K] ? K : never }[keyof S];

/** The parts that are lists of such records. */
type ListFor<S, D> = {
  [K in keyof S]-?: NonNullable<S[K]> extends readonly (infer E)[] ? (D extends E ? K : never) : never;
}[keyof S];

interface Options<S, A extends unknown[], D> {
  /** The part of the state that becomes the data, or the parts that a success changes. */
  keep?: KeyFor<S, D> | ((data: D, ...args: A) => Partial<S>);
  /**
   * The list that the answered record stands in: in place of the one with its `id`, or first when it is new. So the list
   * needn't be read again.
   */
  enters?: ListFor<S, D>;
  /** `keep` adds to what a part holds, so that the late answer to an earlier call counts, too. */
  adds?: boolean;
  /** Another effect of this model, started after a success: as a rule the one that reads the list. */
  next?: string;
  /** Shown after a success; a failure then shows its own reason. */
  say?: readonly [chinese: string, english?: string];
}

interface Kinds<S> {
  ask<A extends unknown[], R>(
    call: (...args: A) => Promise<R>,
    options?: Options<S, A, DataOf<R>>,
  ): (...args: A) => Promise<R | undefined>;
  done<A extends unknown[], R>(
    call: (...args: A) => Promise<R>,
    options?: Options<S, A, DataOf<R>>,
  ): (...args: A) => Promise<boolean>;
  strict<A extends unknown[], R>(
    call: (...args: A) => Promise<R>,
    options?: Options<S, A, DataOf<R>>,
  ): (...args: A) => Promise<DataOf<R>>;
  /** Changes parts of the state, for effects that are written out. */
  put(change: Partial<S>): void;
}

type Reducers<S> = Record<string, (state: S, payload: never) => S>;
type Effects = Record<string, (...args: never[]) => unknown>;

interface ServiceModel<S extends object, E, R extends Reducers<S>> extends Model {
  readonly shape: {
    state: S;
    reducers: { put: Partial<S> } & { [K in keyof R]: Parameters<R[K]>[1] };
    effects: E;
  };
}

/** What a model adds to `Models`. */
export type ShapeOf<M extends { shape: ModelShape }> = M['shape'];

export function serviceModel<S extends object, E extends Effects, R extends Reducers<S> = Record<never, never>>(
  namespace: string,
  state: S,
  table: (kinds: Kinds<S>) => E,
  reducers = {} as R,
): ServiceModel<S, E, R> {
  const put = (change: Partial<S>) => void dispatchByName(`${namespace}/put`, change);
  /** What entered a list after a reading had begun that isn't answered yet. */
  let entered: { part: string; entry: unknown; turn: number }[] = [];
  const followers: string[] = [];
  const enter = ({ part, entry }: { part: string; entry: unknown }) =>
    void dispatchByName(`${namespace}/enter`, { part, entry });
  let turns = 0;
  /** Whose answer each part of the state holds: the late answer to an earlier call isn't kept. */
  const keptFrom = new Map<string, number>();

  const kind =
    <T>(resultOf: (reply: unknown, succeeded: boolean) => T, isStrict = false) =>
    (call: (...args: unknown[]) => Promise<unknown>, options: Options<S, unknown[], unknown> = {}) => {
      const { keep, enters, adds, next, say } = options;
      if (next) followers.push(next);
      return async (payload?: unknown): Promise<T> => {
        turns += 1;
        const turn = turns;
        const reply = await (async () => call(payload))().catch(isStrict ? undefined : tellFailure);
        const succeeded = isSuccess(reply) || (isStrict && reply === undefined);
        if (isStrict && !succeeded) {
          throw new RequestFailure('refused', isEnvelope(reply) ? { code: reply.code, said: reasonOf(reply) } : {});
        }
        if (succeeded) {
          const data = dataOf(reply);
          if (keep) {
            const change = typeof keep === 'function' ? keep(data, payload) : { [keep]: data ?? state[keep] };
            const newest = pickBy(change, (_, part) => adds || turn > (keptFrom.get(part) ?? 0)) as Partial<S>;
            for (const part of Object.keys(newest)) keptFrom.set(part, turn);
            put(newest);
            entered = entered.filter((one) => !(one.part in newest) || one.turn > turn);
            for (const one of entered) if (one.part in newest) enter(one);
          }
          if (enters) {
            const one = { part: String(enters), entry: data, turn };
            entered = [...entered, one];
            enter(one);
          }
          if (say) message.success(trStr(...say));
          await callbackOf(payload)?.(data);
          if (next) void dispatchByName(`${namespace}/${next}`);
        } else if (say && reply) message.error(reasonOf(reply));
        return resultOf(reply, succeeded);
      };
    };

  const effects = table({
    ask: kind((reply) => reply),
    done: kind((_, succeeded) => succeeded),
    strict: kind(dataOf, true),
    put,
  } as Kinds<S>);
  const unknown = followers.find((name) => !(name in effects));
  if (unknown) throw new Error(`the model "${namespace}" has no effect "${unknown}"`);

  const definition = {
    state,
    reducers: {
      put: (before: S, change: Partial<S>) => ({ ...before, ...change }),
      enter: (before: S, { part, entry }: { part: keyof S; entry: unknown }) => ({
        ...before,
        [part]: withEntry(before[part] as readonly unknown[] | undefined, entry),
      }),
      ...reducers,
    },
    effects,
  };
  return defineModel(namespace as never, definition as never) as ServiceModel<S, E, R>;
}

function withEntry(list: readonly unknown[] = [], entry: unknown): unknown[] {
  const idOf = (one: unknown) => (one as { id?: unknown } | null)?.id;
  const at = list.findIndex((one) => idOf(one) !== undefined && idOf(one) === idOf(entry));
  return at < 0 ? [entry, ...list] : list.with(at, entry);
}

const isEnvelope = (reply: unknown): reply is Envelope =>
  typeof reply === 'object' && reply !== null && 'code' in reply && typeof reply.code === 'number';

const dataOf = (reply: unknown) => (isEnvelope(reply) ? reply.data : reply);

const reasonOf = (reply: unknown) =>
  (isEnvelope(reply) && (reply.message ?? reply.msg)) || trStr('操作失败', 'The operation failed');

const isSuccess = (reply: unknown) =>
  reply !== undefined && reply !== null && !(reply instanceof Response) && (!isEnvelope(reply) || reply.code === 200);

/** An action may carry a `callback`, which hears of a success before the dispatch resolves. */
function callbackOf(payload: unknown): ((data: unknown) => unknown) | undefined {
  const { callback } = (payload ?? {}) as { callback?: unknown };
  return typeof callback === 'function' ? (callback as (data: unknown) => unknown) : undefined;
}
