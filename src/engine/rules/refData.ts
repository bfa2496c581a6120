import type { DocumentSchema } from '@/admin/templates/types';
import type { RefData } from '../contract';
import { findRule, loadRules } from './plugins';

/**
 * The reference data that a schema asks for, each value under its key. One that can't be had is left out. `context` are
 * the properties of the page or list that loads them.
 */
export async function getRefData(
  schema: DocumentSchema,
  context: object,
  extInfo: { schemaCode?: string } = {},
): Promise<RefData | undefined> {
  if (!schema.refData) return undefined;
  await loadRules();
  const shared: { schemaCode?: string; key: string } = { ...extInfo, key: '' };
  const refData: RefData = {};
  for (const [key, { function: name, params }] of Object.entries(schema.refData)) {
    shared.key = key;
    try {
      const getter = findRule('refData', name);
      refData[key] = getter ? await getter({ params, context: context as never, extInfo: shared }) : '';
    } catch (error) {
      console.error('获取引用数据时出现异常!', error);
    }
  }
  return refData;
}
