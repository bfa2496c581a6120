/**
 * The parameter items that screens have asked for: each type's items in the server's order under its name, and the same
 * items as a tree under the name followed by "_tree". A type that was not loaded, or could not be read, has no entry.
 */
import { defineModel } from '@/core/store';
import { paramUtil, rootsOf, UNREAD } from '../paramUtil';
import type { ParamItem } from '../types';

export type ParamsState = Readonly<Record<string, ParamItem[]>>;

declare module '@/core/store' {
  interface Models {
    params: {
      state: ParamsState;
      reducers: { keep: ParamsState };
      effects: {
        /** Resolves, and calls back, with the items; those of several types stand one after the other. */
        getParamItems(action: {
          paramCode: string | readonly string[];
          callback?: (items: ParamItem[]) => unknown;
        }): Promise<ParamItem[]>;
        getParamCodes(action: {
          paramCodes: readonly string[];
          callback?: (itemsOfType: Record<string, ParamItem[]>) => unknown;
        }): Promise<Record<string, ParamItem[]>>;
        getTree(action: {
          paramCode: string | readonly string[];
          callback?: (roots: ParamItem[]) => unknown;
        }): Promise<ParamItem[]>;
        /** Loads every type that the schema's fields and widgets name. */
        getSchemaParam(action: {
          schema: unknown;
          callback?: (itemsOfType: Record<string, ParamItem[]>) => unknown;
        }): Promise<Record<string, ParamItem[]>>;
      };
    };
  }
}

type ItemsOfType = Record<string, ParamItem[]>;

async function load(typeNames: readonly string[], keep: (read: ItemsOfType) => unknown): Promise<ItemsOfType> {
  const lists = await Promise.all(typeNames.map(async (name) => [name, await paramUtil.get(name)] as const));
  keep(Object.fromEntries(lists.filter(([, items]) => items !== UNREAD)));
  return Object.fromEntries(lists);
}

const listOf = (names: string | readonly string[]) => (typeof names === 'string' ? [names] : names);

/** A code that holds "$" is an expression; the types that it can give stand in `moreParamCodes`. */
function typesIn(schema: unknown, found = new Set<string>()): Set<string> {
  if (typeof schema !== 'object' || schema === null) return found;
  for (const [key, value] of Object.entries(schema)) {
    if (typeof value !== 'string') typesIn(value, found);
    else if (key === 'paramCode' || key === 'moreParamCodes') {
      for (const name of value.split(',')) if (name && !name.includes('$')) found.add(name);
    }
  }
  return found;
}

export default defineModel('params', {
  state: {},
  reducers: {
    keep(state, read) {
      // Every select asks for its type; only what is new may make the screens draw again.
      const fresh = Object.entries(read).filter(([name, items]) => state[name] !== items);
      if (!fresh.length) return state;
      const trees = fresh.map(([name, items]) => [`${name}_tree`, rootsOf(items)]);
      return { ...state, ...Object.fromEntries([...fresh, ...trees]) };
    },
  },
  effects: {
    async getParamItems({ paramCode, callback }, { dispatch }) {
      const names = listOf(paramCode);
      const loaded = await load(names, (payload) => dispatch({ type: 'params/keep', payload }));
      const items = names.length === 1 ? (loaded[names[0] as string] as ParamItem[]) : Object.values(loaded).flat();
      await callback?.(items);
      return items;
    },
    async getParamCodes({ paramCodes, callback }, { dispatch }) {
      const loaded = await load(paramCodes, (payload) => dispatch({ type: 'params/keep', payload }));
      await callback?.(loaded);
      return loaded;
    },
    async getTree({ paramCode, callback }, { dispatch }) {
      const loaded = await load(listOf(paramCode), (payload) => dispatch({ type: 'params/keep', payload }));
      const roots = Object.values(loaded).flatMap(rootsOf);
      await callback?.(roots);
      return roots;
    },
    async getSchemaParam({ schema, callback }, { dispatch }) {
      return dispatch({ type: 'params/getParamCodes', paramCodes: [...typesIn(schema)], callback });
    },
  },
});
