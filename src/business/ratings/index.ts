/** What other areas do with ratings. */
export * from './history';
export { kindOf } from './kinds';
export { RATING, type Rating, type RatingDocument, ratingTemplateFor } from './records';
