import { configureStore, type Middleware, type Reducer, Tuple, type UnknownAction } from '@reduxjs/toolkit';
import { type Dispatch, type Loading, type Model, onModelDefined, type RootState } from './model';

type Tree = Record<string, object>;
type Action = UnknownAction & { payload?: unknown };

/** Files named like their model's namespace; a model nobody has imported yet is loaded at its first action. */
const files = import.meta.glob<unknown>(['/src/**/models/*.{ts,tsx}', '!/src/**/*.test.{ts,tsx}']);
const fileOf = new Map<string, () => Promise<unknown>>();
for (const [path, load] of Object.entries(files)) {
  const namespace = path.replace(/^.*\/(.+)\.tsx?$/, '$1');
  if (fileOf.has(namespace)) throw new Error(`two model files claim the namespace "${namespace}"`);
  fileOf.set(namespace, load);
}

const models = new Map<string, Model>();
const running = new Map<string, number>();

const JOIN = 'store/join';
const LOADING = 'store/loading';
const SIGN_OUT = 'store/signOut';

const split = (type: string) => {
  const slash = type.lastIndexOf('/');
  return [type.slice(0, slash), type.slice(slash + 1)] as const;
};

/**
 * The data of an action: its payload, to which a callback belongs that stands beside it, or all its fields but `type`,
 * where a `payload` may be one of several.
 */
function dataOf({ type: _, ...fields }: Action): unknown {
  if (!('payload' in fields)) return Object.keys(fields).length ? fields : undefined;
  const { payload, callback, ...others } = fields;
  if (Object.keys(others).length) return fields;
  return callback ? { ...(payload as object | undefined), callback } : payload;
}

const IDLE: Loading = { effects: {}, models: {} };

const reducer: Reducer<Tree, Action> = (tree = { loading: IDLE }, action) => {
  if (action.type === JOIN) {
    const model = action.payload as Model;
    return { ...tree, [model.namespace]: model.state };
  }
  if (action.type === LOADING) return { ...tree, loading: action.payload as Loading };
  if (action.type === SIGN_OUT) {
    const fresh = [...models.values()].filter((model) => !model.keepAtSignOut);
    return { ...tree, ...Object.fromEntries(fresh.map((model) => [model.namespace, model.state])) };
  }
  const [namespace, name] = split(action.type);
  const change = models.get(namespace)?.reducers[name];
  const state = tree[namespace];
  if (!change || !state) return tree;
  const next = change(state as never, dataOf(action) as never);
  return next === state ? tree : { ...tree, [namespace]: next };
};

const runEffects: Middleware = () => (next) => (raw) => {
  const action = raw as Action;
  const [namespace, name] = split(action.type);
  if (namespace === 'store' || !action.type.includes('/')) return next(action);
  const model = models.get(namespace);
  if (!model) return loadModel(namespace).then(() => store.dispatch(action));
  const effect = model.effects[name];
  if (effect) return runEffect(model, action.type, () => effect(dataOf(action) as never, toolsOf(model) as never));
  if (!model.reducers[name]) return Promise.reject(new Error(`"${action.type}" names no effect and no reducer`));
  next(action);
  return Promise.resolve();
};

const toolsOf = (model: Model) => ({ dispatch, getState, own: () => getState()[model.namespace as never] });

async function loadModel(namespace: string): Promise<void> {
  const load = fileOf.get(namespace);
  if (!load) throw new Error(`there is no model "${namespace}"`);
  await load();
  if (!models.has(namespace)) throw new Error(`the file of the model "${namespace}" defines another one`);
}

async function runEffect(model: Model, type: string, run: () => unknown): Promise<unknown> {
  count(type, model.namespace, 1);
  try {
    return await run();
  } finally {
    count(type, model.namespace, -1);
  }
}

/** Effects overlap, so they are counted; the store only hears when a flag turns. */
function count(effect: string, namespace: string, by: 1 | -1): void {
  const loading = getState().loading;
  const turned = { effects: loading.effects, models: loading.models };
  for (const [kind, key] of [
    ['effects', effect],
    ['models', namespace],
  ] as const) {
    const at = `${kind}:${key}`;
    const now = (running.get(at) ?? 0) + by;
    running.set(at, now);
    if (Boolean(loading[kind][key]) !== now > 0) turned[kind] = { ...turned[kind], [key]: now > 0 };
  }
  if (turned.effects !== loading.effects || turned.models !== loading.models) {
    store.dispatch({ type: LOADING, payload: turned });
  }
}

export const store = configureStore({
  reducer,
  // Documents run to thousands of rows: walking them at every action to look for changes would be felt.
  middleware: () => new Tuple(runEffects),
  devTools: import.meta.env.DEV,
});

onModelDefined((model) => {
  models.set(model.namespace, model);
  if (!(model.namespace in store.getState())) store.dispatch({ type: JOIN, payload: model });
});

export const dispatch = store.dispatch as unknown as Dispatch;
export const getState = store.getState as unknown as () => RootState;

/** For action names that come from stored configuration; a name nobody has rejects. */
export const dispatchByName = (type: string, payload?: unknown): Promise<unknown> =>
  Promise.resolve(store.dispatch({ type, payload }));

/** The next user must not find the last one's records. */
export const forgetUserState = (): void => void store.dispatch({ type: SIGN_OUT });

/** Whether stored configuration names a model that there is. */
export const isModel = (namespace: string): boolean => models.has(namespace) || fileOf.has(namespace);
