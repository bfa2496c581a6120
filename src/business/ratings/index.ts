/** What other areas do with ratings. */
import { later } from '@/components/later';

export * from './history';
export { kindOf, reportSignOf } from './kinds';
export { RATING, type Rating, type RatingDocument, ratingTemplateFor } from './records';
export { figureOf, inThousands, type Subject } from './statements';

/** The rating of one of several customers of a process. */
export const CustomerRating = later(() => import('./pages/CustomerRatingPage'));
