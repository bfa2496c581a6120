/*
 * Checks which template `textFor` picks for guarantees, mortgages and pledges. Each case runs
 * twice, as a templated contract and as an uploaded one, which must give no text at all.
 */
import { expect, test } from 'vitest';
import type { AccessoryContract } from '../accessories/contracts';
import { textFor } from './texts';

const company = (modeOfResolution: string): AccessoryContract => ({
  contractType: '1',
  customerType: 'BP',
  enterpriseGuaranteeList: [{ modeOfResolution }],
});
const person: AccessoryContract = { contractType: '1', customerType: 'person' };

// For a company the mode and the business decide together: mode "1" gives another template in
// "lease" than in "0,1". A mortgage without a type still gets a request, only with an undefined
// `templateSign`.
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
])('%o in a business of %s is written from %s', (contract, businessType, template) => {
  const row = { contractId: 'accessory1', contractType: contract.contractType };
  const text = textFor(row, { ...contract, isFormContract: '1' }, { businessType });
  expect(text).toMatchObject({ templateSign: template, uniqueId: 'accessory1' });
  expect(textFor(row, { ...contract, isFormContract: '0' }, { businessType })).toBeUndefined();
});
