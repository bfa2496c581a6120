/**
 * Models hold the shared state. Each model states its shape first and adds it to `Models`, so that every `dispatch` in
 * the system is checked against it:
 *
 *   declare module '@/core/store' {
 *     interface Models {
 *       currency: { state: CurrencyState; reducers: { save: Currency[] }; effects: { load(day: string): Promise<boolean> } };
 *     }
 *   }
 *   export default defineModel('currency', { state: …, reducers: …, effects: … });
 *
 * The file is called like its namespace and stands in a folder `models`; nothing else needs to know it.
 */

// biome-ignore lint/suspicious/noEmptyInterface: every model adds itself by declaration merging
export interface Models {}

export interface ModelShape {
  state: object;
  /** Name of each reducer to the payload it takes; `undefined` for none. */
  reducers: object;
  effects: object;
}

type Namespace = keyof Models & string;
type ShapeOf<N extends Namespace> = Models[N] extends ModelShape ? Models[N] : never;
export type StateOf<N extends Namespace> = ShapeOf<N>['state'];

type ReducerName<N extends Namespace> = keyof ShapeOf<N>['reducers'] & string;
type EffectName<N extends Namespace> = keyof ShapeOf<N>['effects'] & string;

export type RootState = { [N in Namespace]: StateOf<N> } & { loading: Loading };

/** True while an effect, or any effect of a model, runs. */
export interface Loading {
  effects: Readonly<Record<string, boolean>>;
  models: Readonly<Record<string, boolean>>;
}

type ActionName = { [N in Namespace]: `${N}/${ReducerName<N> | EffectName<N>}` }[Namespace];

type Split<T extends ActionName> = T extends `${infer N extends Namespace}/${infer M}` ? [N, M] : never;
type EffectOf<T extends ActionName> =
  Split<T> extends [infer N extends Namespace, infer M]
    ? M extends keyof ShapeOf<N>['effects']
      ? ShapeOf<N>['effects'][M]
      : never
    : never;
type ReducerPayload<T extends ActionName> =
  Split<T> extends [infer N extends Namespace, infer M]
    ? M extends keyof ShapeOf<N>['reducers']
      ? ShapeOf<N>['reducers'][M]
      : never
    : never;

type PayloadOf<T extends ActionName> = [EffectOf<T>] extends [never]
  ? ReducerPayload<T>
  : EffectOf<T> extends (...args: infer A) => unknown
    ? A extends []
      ? undefined
      : A[0]
    : never;

type ResultOf<T extends ActionName> =
  EffectOf<T> extends (...args: never[]) => infer R ? Promise<Awaited<R>> : Promise<void>;

/** An action carries its data as `payload`, or, when the data is a record, as fields beside `type`; never in both. */
type DataOf<P> = [P] extends [undefined]
  ? { payload?: undefined }
  : [undefined] extends [P]
    ? ({ payload?: P } & NoFieldsOf<NonNullable<P>>) | (P extends object ? P : never)
    : ({ payload: P } & NoFieldsOf<P>) | (P extends readonly unknown[] ? never : P extends object ? P : never);

/** A field beside `payload` would be lost, but for a `callback`. */
type NoFieldsOf<P> = P extends readonly unknown[]
  ? unknown
  : P extends object
    ? { [K in keyof P as string extends K ? never : K extends 'type' | 'payload' | 'callback' ? never : K]?: never } & {
        [K in keyof P as string extends K ? never : K extends 'callback' ? K : never]?: P[K];
      }
    : unknown;

type ActionOf<T extends ActionName> = { type: T } & DataOf<PayloadOf<T>>;

/** Resolves with what the effect returns; a reducer's change stands before the call comes back. */
export type Dispatch = <T extends ActionName>(action: ActionOf<T>) => ResultOf<T>;

interface EffectTools<N extends Namespace = Namespace> {
  dispatch: Dispatch;
  getState: () => RootState;
  /** This model's state as it is now. */
  own: () => StateOf<N>;
}

export interface Definition<N extends Namespace> {
  state: StateOf<N>;
  reducers: { [M in ReducerName<N>]: (state: StateOf<N>, payload: ShapeOf<N>['reducers'][M]) => StateOf<N> };
  effects: {
    [M in EffectName<N>]: (
      payload: PayloadOf<`${N}/${M}` & ActionName>,
      tools: EffectTools<N>,
    ) => ReturnType<Extract<ShapeOf<N>['effects'][M], (...args: never[]) => unknown>>;
  };
  /** Survives a sign-out, as the language or the look of the page do. */
  keepAtSignOut?: boolean;
}

export interface Model {
  readonly namespace: string;
  readonly state: object;
  readonly reducers: Readonly<Record<string, (state: never, payload: never) => object>>;
  readonly effects: Readonly<Record<string, (payload: never, tools: never) => unknown>>;
  readonly keepAtSignOut: boolean;
}

const known = new Map<string, Model>();
let announce: (model: Model) => void = () => undefined;

/** Defines a model and hands it to the store; importing its file is enough to have it there. */
export function defineModel<N extends Namespace>(namespace: N, definition: Definition<N>): Model {
  const model: Model = { keepAtSignOut: false, ...definition, namespace };
  known.set(namespace, model);
  announce(model);
  return model;
}

export function onModelDefined(listener: (model: Model) => void): void {
  announce = listener;
  for (const model of known.values()) listener(model);
}
