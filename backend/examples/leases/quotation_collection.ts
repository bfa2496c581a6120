import { multiply } from '@/core/money';
import { nameOf } from '../../story/customers';
import { type Limit, limits, planCodes } from '../../story/deals';
import { day, released } from '../../story/records';

const fieldsOf = (limit: Limit, at: number) => {
  const isLease = limit.kinds.includes('lease');
  return {
    quotationCode: `Q${String(at + 1).padStart(4, '0')}`,
    quotationName: `${nameOf(limit.customer)}报价`,
    custId: limit.customer,
    custName: nameOf(limit.customer),
    limitId: limit.id,
    businessType: limit.kinds,
    principal: limit.total,
    selledReceivables: isLease ? 0 : limit.total,
    annualInterestRate: limit.terms.rate,
    leasePeriod: limit.terms.terms,
    ...planCodes(limit.terms),
    rateSubsection: '0',
    chargeList: [{ chargeType: '1', chargeScale: 1, chargeAmount: multiply(limit.total, 0.01) }],
    marginList: isLease ? [{ payer: limit.customer, marginCollectAmount: multiply(limit.total, 0.05) }] : [],
    startDateRent: day(-(limit.approved ?? limit.applied)),
    _isValidate: true,
  };
};

/** Each limit has its price for the whole amount. */
export const examples = limits.map((limit, at) =>
  released(limit.id.replace('limit', 'quotation'), fieldsOf(limit, at), { by: 'huangbo', on: -limit.applied }),
);
