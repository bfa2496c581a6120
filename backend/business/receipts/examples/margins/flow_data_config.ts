/*
 * Sets how marginDeduction is started from the maginInfo list: the message when no deposit is
 * ticked, and the fields handed on.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('marginDeduction', {
    queryCode: 'maginInfo',
    serviceName: 'contract',
    emptyMsg: text(['请先勾选保证金！', 'Please tick a deposit first!']),
    contextMap: { loanId: 'loanId', payer: 'payer', custName: 'custName', custEnName: 'custEnName' },
  }),
];
