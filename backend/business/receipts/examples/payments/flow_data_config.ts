/*
 * Sets how four payment requests are started, each from a list of its own. An entry names the list
 * by its template code, gives the message for when nothing is ticked, and maps the fields that the
 * request takes over.
 */
import { text } from '@backend/server/texts';
import { startOf } from '@backend/workflow/startPages';

const customer = { custId: 'custId', custName: 'custName' };

/**
 * projectUniqueId maps to the plain name uniqueId, lawFeeUniqueId to an array holding it; keep the
 * two forms apart.
 */
export const examples = [
  startOf('marginReturn', {
    queryCode: 'maginInfo',
    serviceName: 'contract',
    emptyMsg: text(['请先勾选保证金！', 'Please tick a deposit first!']),
    contextMap: { ...customer, custEnName: 'custEnName', loanId: 'loanId', payer: 'payer' },
  }),
  startOf('paymentOtherRefund', {
    queryCode: 'OtherRefundStart',
    serviceName: 'contract',
    emptyMsg: text(['请先勾选待退款项！', 'Please tick what is to be refunded first!']),
    contextMap: { ...customer, itemId: 'itemId' },
  }),
  startOf('paymentOtherProcess', {
    queryCode: 'OtherPaymentStart',
    serviceName: 'contract',
    emptyMsg: text(['请先勾选项目！', 'Please tick a project first!']),
    contextMap: { ...customer, projectUniqueId: 'uniqueId' },
  }),
  startOf('LawFeePaymentApply', {
    queryCode: 'lawFeesToPay',
    serviceName: 'contract',
    emptyMsg: text(['请先勾选法律费用！', 'Please tick the fees first!']),
    contextMap: { ...customer, lawFeeUniqueId: ['uniqueId'] },
  }),
];
