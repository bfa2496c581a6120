/*
 * Sets up the start of an early settlement: a ticked term hands its loan over, `content.loanId`
 * becoming `loanUniqueId`.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

export const examples = [
  startOf('earlyRepaymentProcess', {
    queryCode: 'prePaymentDetail',
    serviceName: 'rent',
    emptyMsg: text(['请先勾选期次！', 'Please tick a term first!']),
    contextMap: { loanUniqueId: 'content.loanId', term: 'term', custName: 'custName' },
  }),
];
