import { companies } from '../../story/customers';
import { day, idOf, released } from '../../story/records';

/** The kinds of rating pages. */
const PRIVATE_HOSPITAL = '2';
const DISTRIBUTOR = '3';
const EXPRESS = '4';
const MANUFACTURER = '5';

const kindOf = ({ businessUnit, property = [] }: { businessUnit: string; property?: string[] }): string => {
  if (businessUnit === '0') return MANUFACTURER;
  if (businessUnit !== '1') return EXPRESS;
  return property.includes('05') ? PRIVATE_HOSPITAL : DISTRIBUTOR;
};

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
        ratingDate: day(-age),
        nextReviewDate: day(-age, '+1y'),
        RtngAuthHolderId: ['user-hejun'],
        _isValidate: true,
      },
      { by: 'lina', on: -age, schemaUniqueCode: 'custRatingInfo' },
    ),
  ),
);
