/*
 * Makes the example quotations from two sources: the few offers written out here and the
 * quotations of the story. Both end in `released`, and they share one run of codes, so the
 * position that each group passes to `codeAt` has to follow on from the group before it.
 */
import { PRICED_MONTHS } from '@backend/business/schedules/quotations';
import { englishOf, nameOf } from '@backend/story/customers';
import { effective } from '@backend/story/prices';
import { type Offer, quotations } from '@backend/story/quotations';
import { day, idOf, released } from '@backend/story/records';

/**
 * Positions count from 0 and codes from 1: `codeAt(0)` is Q0001 and `codeAt(11)` is Q0012.
 */
const codeAt = (at: number) => `Q${String(at + 1).padStart(4, '0')}`;

/**
 * `terms` is spread late, so its values win over the fields above it. `startDateRent` follows it
 * and repeats the start date of the terms.
 */
const fieldsOf = ({ name, custId, limitId, kinds, isDirect, terms }: Offer) => {
  const isLease = kinds.includes('lease');
  return {
    quotationName: `${nameOf(custId)}${name ?? '报价'}`,
    custId,
    custName: nameOf(custId),
    custEnglishName: englishOf(custId),
    limitId,
    businessType: kinds,
    ...(isLease && { leaseType: isDirect ? '0' : '1' }),
    selledReceivables: isLease ? 0 : terms.principal,
    xirr: effective(terms.annualInterestRate ?? 0),
    ...PRICED_MONTHS,
    ...terms,
    startDateRent: terms.startDate,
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
  { quotationName: '无追索权保理报价', leasePeriod: 12, selledReceivables: 1_000_000, businessType: ['2'] },
  {
    quotationName: '增额保理报价',
    leasePeriod: 12,
    selledReceivables: 2_500_000,
    businessType: ['2'],
    startDate: '{next15th}',
    startDateRent: '{next15th}',
  },
];

/**
 * These take the first codes. With ten of them, they get Q0001 to Q0010, the four `OFFERS` Q0011
 * to Q0014, and quotations without a limit go on from Q0015.
 */
const ofLimits = quotations.filter(({ limitId }) => limitId);

const offers = OFFERS.map((offer, at) => {
  const quotationCode = codeAt(ofLimits.length + at);
  const price = { annualInterestRate: 5.8, xirr: effective(5.8), ...PRICED_MONTHS };
  // A lease offer has 0 receivables, so `||` falls through to a principal of 1,000,000; the
  // enlarging offer keeps its 2,500,000.
  const rents = { algTemplate: '1', rentalFrequency: '3', principal: offer.selledReceivables || 1_000_000 };
  // `offer` comes last, so its '{next15th}' replaces both start dates set here.
  const formData = {
    quotationCode,
    ...price,
    ...rents,
    startDateRent: day(0),
    startDate: day(0),
    _isValidate: true,
    ...offer,
  };
  return released(idOf('quotation', 'limit0', at), formData, { by: 'huangbo', on: -30 });
});

const documentOf = (offer: Offer, at: number) =>
  released(offer.id, { quotationCode: codeAt(at), ...fieldsOf(offer) }, { by: offer.by, on: offer.on });

export const examples = [
  ...offers,
  ...ofLimits.map(documentOf),
  ...quotations
    .filter(({ limitId }) => !limitId)
    .map((one, at) => documentOf(one, ofLimits.length + OFFERS.length + at)),
];
