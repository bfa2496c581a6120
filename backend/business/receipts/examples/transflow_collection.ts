/*
 * Turns the receipts of the story into stored lines of the bank. `fieldsOf` flattens one receipt,
 * works out what is left of it and joins its customers with commas; the export wraps that in a
 * record and sets the id and the time beside it.
 */
import { companyOf, nameOf } from '@backend/story/customers';
import { type Receipt, receipts, transCodeOf } from '@backend/story/receipts';
import { written } from '@backend/story/records';
import { subtractAmounts } from '@/core/money';

/** The lines of the bank's statements. */
const fieldsOf = ({ id, payer, customers = [], ...receipt }: Receipt, at: number) => ({
  flowid: id,
  transCode: transCodeOf(at),
  bankAccTransCode: '',
  transDate: receipt.date,
  transType: '网银转账',
  currency: 'CNY',
  transAmount: receipt.amount,
  verifiedAmount: receipt.verified,
  unVerifiedAmount: subtractAmounts(receipt.amount, receipt.verified, receipt.carried, receipt.refundable),
  mountedAmount: receipt.carried ?? 0,
  backAmount: receipt.refundable ?? 0,
  otherAmount: 0,
  custAccountName: payer ? nameOf(payer) : receipt.payerName,
  custId: customers.join(','),
  custCode: customers.map((customer) => companyOf(customer).number).join(','),
  custName: customers.map(nameOf).join(','),
  loanId: receipt.loan,
  term: receipt.term,
  verificationStatus: receipt.status,
});

/**
 * The place in `receipts` goes into `transCodeOf`, so the order of the story matters. The two
 * fields after the spread win over whatever `written` returns for them.
 */
export const examples = receipts.map((receipt, at) => ({
  ...written(receipt.id, fieldsOf(receipt, at), { by: 'wangqiang' }),
  flowid: receipt.id,
  createdTime: `${receipt.date} 17:00:00`,
}));
