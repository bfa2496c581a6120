/*
 * Turns the guarantees of approved limits into relations for the bureau, one for each pair of
 * customer and guarantor.
 */
import { nameOf } from '@backend/story/customers';
import { limits } from '@backend/story/deals';
import { day, written } from '@backend/story/records';
import { uniqBy } from 'lodash-es';

/**
 * Where a pair occurs in several limits, uniqBy keeps the first, whose approval sets the start
 * date.
 */
const granted = limits.flatMap(({ customer, approved, guarantees = [] }) =>
  approved ? guarantees.map(({ by }) => ({ customer, by, approved })) : [],
);

/** The credit bureau is told who stands in for a customer. */
export const examples = uniqBy(granted, ({ customer, by }) => `${customer} ${by}`).map(({ customer, by, approved }) =>
  written(
    `bureauRelation_${customer}_${by}`,
    { custName: nameOf(customer), relatedName: nameOf(by), relation: '担保人', startDate: day(-approved) },
    { by: 'lina', on: -approved },
  ),
);
