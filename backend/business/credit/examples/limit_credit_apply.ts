/*
 * Builds one application document for each distinct `apply` code among the story's limits. The
 * limits of a group become its customer list and their totals its credit amount, while the first
 * limit supplies the customer, type, manager, date and approval.
 */
import { companyOf, nameOf } from '@backend/story/customers';
import { limits } from '@backend/story/deals';
import { released, userId, written } from '@backend/story/records';
import { groupBy } from 'lodash-es';
import { sumOf } from '@/core/money';

/** What each application was for. */
const PURPOSES: Record<string, string> = {
  apply1: '集团两家医院购置 CT、磁共振和超声设备，直租',
  apply2: '20 辆公交车售后回租',
  apply3: '医疗器械销售的应收账款保理',
  apply4: '经销商应收账款保理，无追索权',
  apply5: '冷链运输应收账款保理，无追索权',
  apply7: '江宁院区新楼医疗设备，直租',
  apply10: '妇儿医院磁共振设备，直租',
};

/** The applications with which the limits began. */
export const examples = Object.entries(groupBy(limits, 'apply')).map(([id, own]) => {
  // groupBy makes no empty groups, so the throw below mainly settles the type of `first`.
  const [first] = own;
  if (!first) throw new Error(`${id} has no limit`);
  const { manager } = companyOf(first.customer);
  const customers = own.map((limit) => ({
    custId: limit.customer,
    custName: nameOf(limit.customer),
    custCode: companyOf(limit.customer).number,
    custRole: companyOf(limit.customer).roles,
    limitId: limit.id,
  }));
  const formData = {
    custId: first.customer,
    custName: nameOf(first.customer),
    limitType: first.type,
    onlineDocument: '0',
    purpose: PURPOSES[id],
    totalCreditAmount: sumOf(own, 'total'),
    primaryMG: userId(manager),
    customerList: customers,
    customerListMain: customers,
    BPlist: customers.map(({ custId }) => ({ custUniqueId: custId })),
    _isValidate: true,
  };
  // `applied` counts days back, so 450 becomes an offset of -450.
  const origin = { by: manager, on: -first.applied, schemaUniqueCode: 'newCreditApproval:newCreditApproval' };
  return (first.approved ? released : written)(id, formData, origin);
});
