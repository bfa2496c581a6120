/*
 * Releases the ratings of each company, with the page its business calls for and the sum it has
 * requested. That sum counts a limit in full, and once, if the company is its customer or backs it
 * with a guarantee of type '1'; mortgages and pledges don't count.
 */
import { sumOf } from '@/core/money';
import { companies } from '../../story/customers';
import { limits } from '../../story/deals';
import { day, idOf, released } from '../../story/records';

/** The kinds of rating pages. */
const PRIVATE_HOSPITAL = '2';
const DISTRIBUTOR = '3';
const EXPRESS = '4';
const MANUFACTURER = '5';

/**
 * The order matters: unit '0' is a manufacturer and any unit but '1' is express, so property is
 * looked at for '1' alone. There '05' gives '2', anything else '3'.
 */
const kindOf = ({ businessUnit, property = [] }: { businessUnit: string; property?: string[] }): string => {
  if (businessUnit === '0') return MANUFACTURER;
  if (businessUnit !== '1') return EXPRESS;
  return property.includes('05') ? PRIVATE_HOSPITAL : DISTRIBUTOR;
};

/** What a customer has, applies for and guarantees. */
const requestedBy = (id: string): number =>
  sumOf(
    limits.filter(
      ({ customer, guarantees = [] }) =>
        customer === id || guarantees.some(({ by, type }) => by === id && type === '1'),
    ),
    'total',
  );

/**
 * The position in ratings makes the id. 'NR' requests 0, whatever limits there are, and the next
 * review falls a year after the rating.
 */
export const examples = companies.flatMap((company) =>
  company.ratings.map(([ratingResult, age], at) =>
    released(
      idOf('rating', company.id, at),
      {
        customerId: company.id,
        customerUniqueId: company.id,
        custName: company.name,
        ratingTemplate: kindOf(company),
        ratingResult,
        requestedLimit: ratingResult === 'NR' ? 0 : requestedBy(company.id),
        ratingDate: day(-age),
        nextReviewDate: day(-age, '+1y'),
        RtngAuthHolderId: ['user-hejun'],
        _isValidate: true,
      },
      { by: 'lina', on: -age, schemaUniqueCode: 'custRatingInfo' },
    ),
  ),
);
