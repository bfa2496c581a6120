/*
 * Registers the start page for closing a contract, which begins from a ticked contract and carries
 * its fields into the context.
 */
import { likeNamed, startPage } from '@/workflow/start/startPage';

export default [
  startPage('contractFinish', ['合同结清', 'End of a contract'], {
    queryCode: 'contractFinishStart',
    serviceName: 'contract',
    emptyMsg: ['请先勾选合同！', 'Please tick a contract first!'],
    contextMap: likeNamed('contractId', 'custName', 'custEnName'),
  }),
];
