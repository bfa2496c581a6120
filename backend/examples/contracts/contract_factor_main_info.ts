/*
 * Releases a factoring contract for each master agreement of the story, dated and recorded on the
 * day of signing.
 */
import { companyOf } from '../../story/customers';
import { masters } from '../../story/deals';
import { day, released } from '../../story/records';

export const examples = masters.map(({ id, code, seller, hasRecourse, signed }) => {
  // The seller is the customer here, so custId and sellerId hold the same id.
  const { name, number } = companyOf(seller);
  // Three codes follow from hasRecourse and must agree: '0', 'CR' and '10' with recourse, '1',
  // 'NCR' and '08' without.
  const formData = {
    ContractCode: code,
    custId: seller,
    sellerId: seller,
    sellerName: name,
    sellerCode: number,
    factorType: hasRecourse ? '0' : '1',
    BizType: hasRecourse ? 'CR' : 'NCR',
    ContractTemplate: hasRecourse ? '10' : '08',
    signDate: day(-signed),
    state: '1',
    _isValidate: true,
  };
  return released(id, formData, { by: 'huangbo', on: -signed });
});
