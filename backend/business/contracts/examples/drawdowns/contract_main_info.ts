/** The drawdowns that are under way: contracts without a code. */
import { companyOf, englishOf, nameOf } from '@backend/story/customers';
import { availableOf, codeOfLimit, drawdowns, find, limits } from '@backend/story/deals';
import { discounts } from '@backend/story/discounts';
import { day, written } from '@backend/story/records';
import { applicationFor, withOwnList } from '@/business/factoring/receivables';
import { sumOf } from '@/core/money';

export const examples = drawdowns.map(({ id, limit: limitId, business, amount, on, receivables, discount }) => {
  const limit = find(limits, limitId);
  // `one` is spread last, so a receivable that brings its own `id` or `ContractNo` keeps it, and
  // the values before it are only defaults.
  const sold = receivables.map((one, at) => ({ id: `${id}invoice${at + 1}`, ContractNo: 'TY2026-118', ...one }));
  // The drawdown has already taken its amount from the limit, so that is added back to show what
  // it could draw on. With 300 left and a drawdown of 200, the form shows 500.
  const free = availableOf(limit) + amount;
  // The fields pass through `withOwnList` before they are written, so name the receivables
  // `accountsReceivableList1` here whatever the business.
  const formData = withOwnList({
    custId: limit.customer,
    custName: nameOf(limit.customer),
    custEnName: englishOf(limit.customer),
    limitId,
    limitCode: codeOfLimit(limitId),
    applyId: limit.apply,
    businessType: business,
    // On the debtor's own agreement nobody else sells.
    ...(business !== '0' && { sellerId: 'cust1007', sellerName: nameOf('cust1007') }),
    amountAcailable: free,
    creditBalance: free,
    applicationAmount: amount,
    startDate: day(on),
    ifMorePayment: '0',
    grantPlan: [{ id: `${id}grant`, payDate: day(on), payAmount: amount, retsn: 1, remark: '' }],
    accountsReceivableList1: sold,
    accountsReceivableTransfer: sumOf(receivables, 'amount'),
    ...(discount && { discountLabelId: discount, discountLabelCode: find(discounts, discount).code }),
    reportCommitId: '',
    firstSubmitDate: '',
  });
  // These are only `written`, not `released` as the contracts in force are. The business decides
  // under which application form the record stands.
  return written(id, formData, {
    by: companyOf(limit.customer).manager,
    on: -3,
    schemaUniqueCode: applicationFor(business),
  });
});
