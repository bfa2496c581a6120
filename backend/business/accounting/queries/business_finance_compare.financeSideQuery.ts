/*
 * Serves the rows that `rowsOf` makes of the finance side.
 */
import { financeSide, rowsOf } from '../comparison';

export const query = rowsOf(financeSide);
