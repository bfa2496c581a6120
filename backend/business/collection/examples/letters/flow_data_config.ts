/*
 * Describes the start page for letters to customers: the collector ticks customers in the list of
 * those who are late, and their ids go into the process as custIdList.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('JoxWaive', {
    queryCode: 'overdueCustomers',
    serviceName: 'archive',
    emptyMsg: text(['请先勾选逾期客户', 'Please tick a customer who is late first']),
    contextMap: { custIdList: ['custId'] },
  }),
];
