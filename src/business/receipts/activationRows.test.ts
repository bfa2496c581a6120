/*
 * Checks how a payment's row is shown: which rate is taken, and how missing values appear.
 */
import { expect, test } from 'vitest';
import { displayedActivation } from './activationRows';

const rates = { annualInterestRate: '7.2', annualInterestRate1: 0.05, annualInterestRateThr: 6.6 };

// Type 2 takes the third rate, 6.6, instead of 0.05. Fields outside the copied list, like
// `secret`, must not come through.
test.each([
  [{ ...rates, businessType: '1' }, '7.2000', '0.0500'],
  [{ ...rates, businessType: 2 }, '7.2000', '6.6000'],
  [{ businessType: '1', algTemplate: 3 }, '--', '--'],
  [{ annualInterestRate: 'none', annualInterestRate1: '' }, '--', '--'],
])('%j has the rates %s and %s', (row, annualInterestRate, annualInterestRate1) =>
  expect(displayedActivation({ ...row, secret: 1 })).toEqual({
    ...{ annualInterestRate, annualInterestRate1 },
    ...{ factorType: '', Division: '0' },
  }),
);
