/*
 * Provides one stored record with a certificate kind, an identity number and a credit code.
 */
import { written } from '@backend/story/records';

export const examples = [
  written('identity1', { certificate: '1', idNum: '320105198503124417', creditCode: '91320106MA3Q9L6T8B' }),
];
