/*
 * Lets a collector start `LPCWaive` from the list `lateLoans`: the ticked loan's `id` goes into
 * the process as `loanId`, next to the customer's id and name.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('LPCWaive', {
    queryCode: 'lateLoans',
    serviceName: 'contract',
    emptyMsg: text(['请先勾选借据！', 'Please tick a loan first!']),
    contextMap: { loanId: 'id', custId: 'custId', custName: 'custName' },
  }),
];
