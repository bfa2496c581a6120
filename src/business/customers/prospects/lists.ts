/*
 * Describes the prospect's record to the lists: related documents name it in `customerUniqueId`,
 * and `isOver` tells when it is closed.
 */
import type { RecordRoute } from '@/lists/contract';
import { isOver } from './records';

export const records: RecordRoute[] = [
  {
    path: '/Customer/BusinessInfoAdd',
    title: ['商机客户', 'Prospect'],
    relation: 'businessRelation',
    service: 'customer',
    values: ({ id }) => ({ customerUniqueId: id }),
    isClosed: isOver,
  },
];
