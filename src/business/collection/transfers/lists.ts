/*
 * Describes the list of cases to hand over; the ticked rows go to handOver, loaded when first
 * needed.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/Collection/CasesToTransfer',
    title: ['案件移交', 'Hand-over of cases'],
    list: 'casesToTransfer',
    hide: ['add', 'remove', 'operations'],
    handlers: { onSelectFinish: async (list) => (await import('./starting')).handOver(list) },
  },
];
