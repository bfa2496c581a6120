/*
 * Builds the basic document of each limit from the story's deals and customers, working out its
 * amounts, guarantors, sharing customers and pricing codes. `fieldsOf` fills the form, with
 * `guarantee` shaping each security, and the export wraps the result as released or written.
 * limit_credit_report looks these documents up by limit id, so each must keep the id of its limit.
 */
import { companyOf, englishOf, nameOf } from '@backend/story/customers';
import { availableOf, codeOfLimit, type Guarantee, type Limit, limits, usedOf } from '@backend/story/deals';
import { day, released, userId, written } from '@backend/story/records';

const VALID = '1';

/**
 * The asset fields come in only when `assets` is set; without it `details` is dropped too.
 */
const guarantee = ({ by, type, assets, details }: Guarantee) => ({
  guarantorId: by,
  guarantorName: nameOf(by),
  guarantorEnglishName: englishOf(by),
  guarantorType: by.startsWith('person') ? 'person' : 'BP',
  guaranteeType: type,
  ...(assets && { assetsType: assets, ...details }),
  relation: '关联方',
});

const fieldsOf = (limit: Limit, at: number) => {
  const { name, english, manager } = companyOf(limit.customer);
  // A limit with 'lease' among its kinds counts wholly as a lease: a total of 5,000,000 goes to
  // `leasingAmount` and the forfaiting amounts are 0. For other limits it is the reverse.
  const isLease = limit.kinds.includes('lease');
  const { approved } = limit;
  return {
    title: '额度',
    limitCode: codeOfLimit(limit.id),
    applyId: limit.apply,
    custId: limit.customer,
    custName: name,
    custEnglishName: english,
    limitType: limit.type,
    limitStatus: VALID,
    businessType: limit.kinds,
    primaryMG: userId(manager),
    totalLimitAmount: limit.total,
    applyLimitAmount: limit.total,
    leasingAmount: isLease ? limit.total : 0,
    forfaitingAmount: isLease ? 0 : limit.total,
    forfaitingUsedAmount: isLease ? 0 : usedOf(limit),
    forfaitingAvailableAmount: isLease ? 0 : availableOf(limit),
    usedAmount: usedOf(limit),
    availableAmount: availableOf(limit),
    borrowAmount: 0,
    overdraft: 0,
    guarantees: (limit.guarantees ?? []).map(guarantee),
    shareCustomers: [limit.sharedWith ?? []].flat().map((custId) => ({
      custId,
      custName: nameOf(custId),
      custEnglishName: englishOf(custId),
    })),
    creditor: isLease ? [] : ['cust1007'],
    creditorDisplay: isLease ? '' : nameOf('cust1007'),
    pricingCode: `Q${String(at + 1).padStart(4, '0')}`,
    pricingUniqueId: limit.id.replace('limit', 'quotation'),
    pricingUniqueCommitId: `${limit.id.replace('limit', 'quotation')}_1`,
    annualInterestRate: limit.terms.rate,
    applyDate: day(-limit.applied),
    ...(approved && { reportApproveDate: day(-approved), limitEndDate: day(-approved, '+3y') }),
    _isValidate: true,
  };
};

/**
 * The position feeds the pricing code: index 0 gives Q0001, so reordering the limits renumbers
 * them.
 */
export const examples = limits.map((limit, at) => {
  const origin = { by: companyOf(limit.customer).manager, on: -limit.applied, schemaUniqueCode: 'limitBasicInfo' };
  return (limit.approved ? released : written)(limit.id, fieldsOf(limit, at), origin);
});
