/*
 * Checks isForCeo and labelFor with tables of cases. Each price is judged by what standardOf makes
 * of a label, so the limits and the comparison are tested together.
 */
import { expect, test } from 'vitest';
import { isForCeo, labelFor, standardOf } from './standards';

/**
 * Less the leeway of 10 this gives a leastRoe of 5: at a yield of 7.44 or more, returns from 5 up
 * to but not including 15 stay with the head of division.
 */
const LABEL = { standardXIRR: 7.44, standardROE: 15 };

test.each([
  ['exactly ten below the standard return', LABEL, { xirr: 7.44, roe: 5 }, false],
  ['more than ten below it', LABEL, { xirr: 7.44, roe: 4.99 }, true],
  ['at the standard return', LABEL, { xirr: 7.44, roe: 15 }, true],
  ['just below the standard yield', LABEL, { xirr: 7.4399, roe: 12 }, true],
  ['stored as texts', LABEL, { xirr: '7.44', roe: '14.99' }, false],
  ['without a label', undefined, { xirr: 20, roe: 0 }, true],
  ['of a label that names no return', { standardXIRR: 7.44 }, { xirr: 7.44, roe: -5 }, true],
])('a price %s', (_, label, price, isHis) => {
  expect(isForCeo(price, standardOf(label))).toBe(isHis);
});

test.each([
  ['a public hospital', { businessUnit: '1', custProperty: ['05'], custClassify: '1' }, ['0', '0']],
  ['a private hospital', { businessUnit: '1', custProperty: ['05'], custClassify: '2' }, ['0', '1']],
  ['a dealer in health care', { businessUnit: '1', custProperty: ['01'] }, ['1', undefined]],
  ['a bus line', { businessUnit: '4', custProperty: ['05'], custClassify: '1' }, [undefined, undefined]],
])('the label of %s', (_, customer, kind) => {
  // businessType is left out, since labelFor sets it alike for every customer.
  const { segment, businessAttribute, hospitalCategory } = labelFor(customer);
  expect([segment, businessAttribute, hospitalCategory]).toEqual([customer.businessUnit, ...kind]);
});
