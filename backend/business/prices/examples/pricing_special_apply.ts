/*
 * Turns the special prices of the story into applications, each filled from the limit it belongs
 * to. Approved ones are released, others just written.
 */
import { codeOfLimit, limits } from '@backend/story/deals';
import { effective, specialPrices } from '@backend/story/prices';
import { released, written } from '@backend/story/records';

export const examples = specialPrices.map(({ id, limit: limitId, rate, returnOnEquity, reason, asked, approved }) => {
  // The position gives the quotation's code: index 3 becomes 'Q0004'. The quotation's id follows
  // from the limit's, 'limit4' giving 'quotation4'.
  const at = limits.findIndex((one) => one.id === limitId);
  const { customer, total } = limits[at] ?? {};
  const formData = {
    custId: customer,
    limitId,
    limitCode: codeOfLimit(limitId),
    pricingCode: `Q${String(at + 1).padStart(4, '0')}`,
    pricingUniqueId: limitId.replace('limit', 'quotation'),
    startDate: '{next15th}',
    annualInterestRate: rate,
    xirr: effective(rate),
    selledReceivables: total,
    forfaitingAmount: total,
    roe: returnOnEquity,
    reason,
    _isValidate: true,
  };
  const origin = { by: 'huangbo', schemaUniqueCode: 'specialPriceApply' };
  // The date is that of the approval if there is one, else that of the asking.
  return approved
    ? released(id, formData, { ...origin, on: -approved })
    : written(id, formData, { ...origin, on: -asked });
});
