/*
 * Registers the risk classification of assets as a read-only list without adding, removing or
 * selecting.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Assets/Recognition',
    title: ['资产风险分类', 'Risk of assets'],
    list: 'assetsRecognitionQuery',
    form: 'assetsRecognition',
    readonly: true,
    hide: ['add', 'remove', 'selection'],
  },
];
