/*
 * Checks the rules for contracts below a main contract: which are missing, whether a purchase is
 * overpaid, whether a supplement is empty, and which template a text is written from. The
 * functions are pure, so each case is just values in and a result out.
 */
import { expect, test } from 'vitest';
import { isOverpaid, lacksSupplement, missingIn, templateFor } from './kinds';

/**
 * Written out in full, so a changed sentence in the rules fails here.
 */
const LACKS = { mortgage: '请维护抵押合同！', guarantee: '请维护保证合同！', purchase: '请维护买卖合同！' };

// Each collateral is judged by itself, so two mortgages without a contract are told twice. One
// form of the right kind is enough to cover them.
test.each<[Parameters<typeof missingIn>[0], string[]]>([
  [{ ways: [], forms: [] }, []],
  [{ ways: ['mortgage', 'mortgage'], forms: [] }, [LACKS.mortgage, LACKS.mortgage]],
  [{ ways: ['mortgage'], forms: ['pledgeContractGroup'] }, [LACKS.mortgage]],
  [{ ways: ['mortgage', 'guarantee'], forms: ['factorMortgageContactPerson'] }, [LACKS.guarantee]],
  // Nothing is signed for a promise to buy back.
  [{ ways: ['repurchase'], forms: [] }, []],
  [{ ways: [], forms: [], needsPurchase: true }, [LACKS.purchase]],
  [{ ways: [], forms: ['dealContract'], needsPurchase: true }, []],
])('of %o is missing: %o', (facts, missing) => {
  expect(missingIn(facts).map(([chinese]) => chinese)).toEqual(missing);
});

// In plain floating point 0.1 + 0.2 comes to slightly more than 0.3 and would count as overpaid. A
// price of 0, or no payments, is not judged at all.
test.each([
  [{ accessoryContractCount: 0.3, payment: [{ paymentAmount: 0.1 }, { paymentAmount: 0.2 }] }, false],
  [{ accessoryContractCount: 0.3, payment: [{ paymentAmount: 0.31 }] }, true],
  [{ accessoryContractCount: 0, payment: [{ paymentAmount: 1 }] }, false],
  [{ accessoryContractCount: 1 }, false],
])('%o is paid more than its price: %s', (values, isMore) => expect(isOverpaid(values)).toBe(isMore));

test('only a supplement that was agreed on has to say something', () => {
  expect(lacksSupplement({ supplementaryAgreement: 'yes', rateList: [] })).toBe(true);
  expect(lacksSupplement({ supplementaryAgreement: 'yes', rateList: [{ agreed: '…' }] })).toBe(false);
  expect(lacksSupplement({ supplementaryAgreement: 'no' })).toBe(false);
});

// A template's code without its last four characters has to equal the form:
// "pledgeContractGroupJson" fits "pledgeContractGroup". No code fits "dealContract", so it gets
// the sixth, and "yes" overrules both.
test('a contract is written from the template that its step names for it, or from the last one', () => {
  const attributes = { templateSign1: 'pledgeContractGroupJson', templateSign6: 'anyOtherJson' };
  expect(templateFor('pledgeContractGroup', attributes)).toBe('pledgeContractGroupJson');
  expect(templateFor('dealContract', attributes)).toBe('anyOtherJson');
  expect(templateFor('pledgeContractGroup', attributes, 'yes')).toBe('contractByLeasesJson');
});
