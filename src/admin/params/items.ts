/** Writes items of a parameter type. Whatever became of it, the next read of the type asks the server. */
import { paths } from '@/core/paths';
import { strictData } from '@/core/request';
import { forgetParams } from './paramUtil';
import type { ParameterItem } from './types';

const write =
  <T extends Partial<ParameterItem>>(method: 'POST' | 'PUT' | 'DELETE') =>
  async (item: T & Pick<ParameterItem, 'paramId'>): Promise<void> => {
    try {
      await strictData(paths.paramItems, { method, body: item });
    } finally {
      forgetParams();
    }
  };

export const addItem = write<Omit<ParameterItem, 'id' | 'typeName'>>('POST');
export const changeItem = write<Pick<ParameterItem, 'id'> & Partial<ParameterItem>>('PUT');
/** Its sub-items go with it. */
export const removeItem = write<Pick<ParameterItem, 'id'>>('DELETE');
