/*
 * Serves the rows that `rowsOf` makes of the business side.
 */
import { businessSide, rowsOf } from '../comparison';

export const query = rowsOf(businessSide);
