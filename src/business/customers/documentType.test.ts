/*
 * Checks the category for individual kinds of customers, among them a missing customer, codes kept
 * as numbers and a transport customer without a subtype, who gets the empty text.
 */
import { expect, test } from 'vitest';
import { getCustomerDocumentType } from './documentType';

test.each([
  [undefined, ''],
  [{ businessUnit: 0 }, 'IND'],
  [{ businessUnit: '1' }, 'HCdealer'],
  [{ businessUnit: '1', custProperty: ['05'], custClassify: 1 }, 'HCpublicHospital'],
  [{ businessUnit: '1', custProperty: ['01', '05'] }, 'HCprivatehospital'],
  [{ businessUnit: '4', transportationSubtype: '1' }, 'TECSanitation'],
  [{ businessUnit: '4' }, ''],
])('the documents of %o are those of "%s"', (customer, type) => expect(getCustomerDocumentType(customer)).toBe(type));
