/*
 * Declares the list of business awaiting payout; toBacklog works on its queried rows, and its
 * module is loaded only then.
 */
import type { ListRoute } from '@/lists/contract';

export const lists: ListRoute[] = [
  {
    path: '/quotationManage/backlogPipeline',
    title: ['待放款业务', 'Backlog'],
    list: 'BacklogPipeline',
    service: 'archive',
    authority: 'staff',
    hide: ['add', 'remove', 'selection', 'operations'],
    props: { afterQuery: async (rows) => (await import('./backlog')).toBacklog(rows) },
  },
];
