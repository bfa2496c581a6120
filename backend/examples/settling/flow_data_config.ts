/*
 * Sets up the start page for early repayment, which begins from ticked terms and hands on loan,
 * term and customer.
 */
import { startOf } from '../../exampleStarts';
import { text } from '../../exampleTexts';

export const examples = [
  startOf('earlyRepaymentProcess', {
    queryCode: 'prePaymentDetail',
    serviceName: 'rent',
    emptyMsg: text(['请先勾选期次！', 'Please tick a term first!']),
    contextMap: { loanUniqueId: 'content.loanId', term: 'term', custName: 'custName' },
  }),
];
