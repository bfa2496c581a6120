/** Writes parameter types and their items. Whatever became of it, the next read of a type asks the server. */
import { paths } from '@/core/paths';
import { createOnce, type RequestOptions, strictData } from '@/core/request';
import { forgetParams } from './paramUtil';
import type { ParameterItem, ParameterType } from './types';

interface Made {
  id: string;
}

const write =
  <T extends object>(path: string, method: 'POST' | 'PUT' | 'DELETE') =>
  async (record: T, how?: RequestOptions): Promise<Made> => {
    try {
      return await strictData(path, { ...how, method, body: record });
    } finally {
      forgetParams();
    }
  };

type InType = Pick<ParameterItem, 'paramId'>;

export const addItem = write<InType & Omit<ParameterItem, 'id' | 'typeName'>>(paths.paramItems, 'POST');
export const changeItem = write<InType & Made & Partial<ParameterItem>>(paths.paramItems, 'PUT');
/** Its sub-items go with it. */
export const removeItem = write<InType & Made>(paths.paramItems, 'DELETE');

export const readTypes = (): Promise<ParameterType[]> => strictData(paths.paramTypes);
export const addType = write<Omit<ParameterType, 'id'>>(paths.paramTypes, 'POST');
export const changeType = write<Made & Partial<ParameterType>>(paths.paramTypes, 'PUT');
/** Its items go with it. */
export const removeType = write<Made>(paths.paramTypes, 'DELETE');

/** Adds what a dialog holds. `once` stands for the dialog: what arrived although its answer was lost doesn't arise again. */
export const addOnce = <T extends object>(
  once: object,
  record: T,
  add: (record: T, how: RequestOptions) => Promise<Made>,
  change: (record: T & Made) => Promise<Made>,
): Promise<Made> =>
  createOnce(
    once,
    record,
    () => add(record, { once }),
    ({ id }) => change({ ...record, id }),
  );
