/*
 * Releases a record for every rating of every company. The rating template comes from the same
 * function that the business code exports, and the requested limit is summed from the limits of
 * the story's deals.
 */
import { companies } from '@backend/story/customers';
import { limits } from '@backend/story/deals';
import { day, idOf, released } from '@backend/story/records';
import { ratingTemplateFor } from '@/business/ratings/records';
import { sumOf } from '@/core/money';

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
 * Index 0 is the newest rating; other examples rely on this when they read ratings[0].
 */
export const examples = companies.flatMap((company) =>
  company.ratings.map(([ratingResult, age], at) => {
    const { businessUnit, property: custProperty = [], classify: custClassify } = company;
    const kind = ratingTemplateFor({ businessUnit, custProperty, custClassify });
    // The index goes into the id, so each rating is a document of its own. A limit that a customer
    // both holds and guarantees counts once, and a rating of NR requests 0.
    return released(
      idOf('rating', company.id, at),
      {
        customerId: company.id,
        customerUniqueId: company.id,
        custId: company.id,
        custName: company.name,
        ratingTemplate: kind,
        ratingMethod: kind,
        ratingResult,
        requestedLimit: ratingResult === 'NR' ? 0 : requestedBy(company.id),
        ratingDate: day(-age),
        nextReviewDate: day(-age, '+1y'),
        RtngAuthHolderId: ['user-hejun'],
        _isValidate: true,
      },
      { by: 'lina', on: -age, schemaUniqueCode: 'custRatingInfo' },
    );
  }),
);
