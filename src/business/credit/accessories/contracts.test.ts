/*
 * Checks which template a contract is written from, given its type, its customer and the business.
 * Each row runs twice: marked as a form contract it must give the expected template, and marked as
 * uploaded it must give nothing.
 */
import { expect, test } from 'vitest';
import { type AccessoryContract, writtenFrom } from './contracts';

const company = (modeOfResolution: string): AccessoryContract => ({
  contractType: '1',
  customerType: 'BP',
  enterpriseGuaranteeList: [{ modeOfResolution }],
});
const person: AccessoryContract = { contractType: '1', customerType: 'person' };

// An expected undefined covers two cases: a mortgage without a type gives a result that lacks its
// template, while type "4" gives no result at all.
test.each<[AccessoryContract, string, string | undefined]>([
  [company('5'), '0,1', 'RevolvingCNDebtorShareholder'],
  [company('1'), '0,1', 'LOGCompanyRevolvingCNGuaranteedecide'],
  [company('1'), 'lease', 'ForfaitingCNDebtorDecide'],
  [company('4'), '2', 'LOGCompanyRevolvingCNGuaranteedecide'],
  [person, '1', 'PersonalorCoupleRevolvingCN'],
  [person, '2', 'PersonalorCoupleForfaitingCN'],
  [{ contractType: '2', mortgageType: '3' }, '2', 'mortgagorDevice'],
  [{ contractType: '2' }, '2', undefined],
  [{ contractType: '3', pledgeType: '5' }, '2', 'pledgeOfReceiveable'],
  [{ contractType: '4' }, '2', undefined],
])('%o in a business of %s is written from %s', (contract, business, template) => {
  expect(writtenFrom({ ...contract, isFormContract: '1' }, business)?.templateSign).toBe(template);
  expect(writtenFrom({ ...contract, isFormContract: '0' }, business)).toBeUndefined();
});
