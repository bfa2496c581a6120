import { multiply, roundTo } from '@/core/money';
import { nameOf } from '../../story/customers';
import { type Limit, limits, planCodes } from '../../story/deals';
import { day, idOf, released } from '../../story/records';

/** What a yearly rate comes to with monthly payments. */
const effective = (rate: number): number => roundTo(((1 + rate / 1200) ** 12 - 1) * 100);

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
    xirr: effective(limit.terms.rate),
    minPeriod: 1,
    maxPeriod: 36,
    leasePeriod: limit.terms.terms,
    ...planCodes(limit.terms),
    rateSubsection: '0',
    chargeList: [{ chargeType: '1', chargeScale: 1, chargeAmount: multiply(limit.total, 0.01) }],
    marginList: isLease ? [{ payer: limit.customer, marginCollectAmount: multiply(limit.total, 0.05) }] : [],
    startDateRent: day(-(limit.approved ?? limit.applied)),
    startDate: day(-(limit.approved ?? limit.applied)),
    _isValidate: true,
  };
};

/**
 * Offers that no limit has taken: one that fits short leases, one that runs too long, one for bought receivables, and one
 * for an amendment that enlarges `limit3b`, whose payments have to begin on the day that the rule for value dates names.
 */
const OFFERS = [
  { quotationName: '标准租赁报价', leasePeriod: 12, selledReceivables: 0 },
  { quotationName: '长期租赁报价', leasePeriod: 48, selledReceivables: 0 },
  { quotationName: '无追索权保理报价', leasePeriod: 4, selledReceivables: 1_000_000, businessType: ['2'] },
  {
    quotationName: '增额保理报价',
    leasePeriod: 4,
    selledReceivables: 2_500_000,
    businessType: ['2'],
    startDate: '{next15th}',
    startDateRent: '{next15th}',
  },
];

const offers = OFFERS.map((offer, at) => {
  const quotationCode = `Q${String(limits.length + at + 1).padStart(4, '0')}`;
  const price = { annualInterestRate: 5.8, xirr: effective(5.8), minPeriod: 1, maxPeriod: 36 };
  const formData = { quotationCode, ...price, startDateRent: day(0), startDate: day(0), _isValidate: true, ...offer };
  return released(idOf('quotation', 'limit0', at), formData, { by: 'huangbo', on: -30 });
});

/** Each limit has its price for the whole amount. */
export const examples = [
  ...offers,
  ...limits.map((limit, at) =>
    released(limit.id.replace('limit', 'quotation'), fieldsOf(limit, at), { by: 'huangbo', on: -limit.applied }),
  ),
];
