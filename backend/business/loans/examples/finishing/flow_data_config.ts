/*
 * Sets up the start of contractFinish, where contracts are ticked in the contractFinishStart list.
 */
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('contractFinish', {
    queryCode: 'contractFinishStart',
    serviceName: 'contract',
    emptyMsg: '请先勾选合同！',
    contextMap: { contractId: 'contractId', custName: 'custName', custEnName: 'custEnName' },
  }),
];
