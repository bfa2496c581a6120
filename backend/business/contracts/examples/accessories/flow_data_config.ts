/*
 * Ties contractAccessoryProcess to the list limitsToSecure, with a message that asks for a limit.
 */
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('contractAccessoryProcess', {
    serviceName: 'contract',
    queryCode: 'limitsToSecure',
    emptyMsg: '请先选择一条额度信息！',
    contextMap: { creditUniqueId: 'uniqueId' },
  }),
];
