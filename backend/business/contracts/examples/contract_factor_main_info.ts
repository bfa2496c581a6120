/*
 * Turns the master agreements of the story into released records. The party of an agreement stands
 * in it both as customer and as seller, with name and number taken from its company. `KINDS` adds
 * the fields that depend on the kind of factoring.
 */
import { companyOf } from '@backend/story/customers';
import { masters } from '@backend/story/deals';
import { day, released } from '@backend/story/records';

/** How an agreement is called in its records, by the kind of factoring. */
const KINDS = {
  0: { factorType: '2', ContractTemplate: '09', ifMorePayment: '0' },
  1: { factorType: '0', ContractTemplate: '10', BizType: 'CR' },
  2: { factorType: '1', ContractTemplate: '08', BizType: 'NCR' },
};

export const examples = masters.map(({ id, code, party, business, signed }) => {
  const { name, number } = companyOf(party);
  const formData = {
    ContractCode: code,
    custId: party,
    sellerId: party,
    sellerName: name,
    sellerCode: number,
    businessType: business,
    ...KINDS[business],
    signDate: day(-signed),
    state: '1',
    _isValidate: true,
  };
  return released(id, formData, { by: 'huangbo', on: -signed });
});
