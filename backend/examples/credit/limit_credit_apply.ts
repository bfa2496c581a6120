/*
 * Rebuilds the applications from the limits that came out of them. Limits with the same
 * application form one record, in which the first limit gives the main customer, the manager and
 * the date.
 */
import { groupBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { companyOf, nameOf } from '../../story/customers';
import { limits } from '../../story/deals';
import { released, userId, written } from '../../story/records';

/** The applications with which the limits began. */
export const examples = Object.entries(groupBy(limits, 'apply')).map(([id, own]) => {
  const [first] = own;
  // groupBy makes no empty groups; the check narrows the type for the lines below.
  if (!first) throw new Error(`${id} has no limit`);
  const { manager } = companyOf(first.customer);
  // One row for each limit, so a customer with two limits in an application stands here twice.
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
    applyAmount: sumOf(own, 'total'),
    totalCreditAmount: sumOf(own, 'total'),
    primaryMG: userId(manager),
    customerList: customers,
    customerListMain: customers,
    BPlist: customers.map(({ custId }) => ({ custUniqueId: custId })),
    _isValidate: true,
  };
  // The origin takes the bare name of the manager, while primaryMG above needs the user id.
  const origin = { by: manager, on: -first.applied, schemaUniqueCode: 'newCreditApproval:newCreditApproval' };
  // Without a day of approval the application is only written, not released. A day of 0 would
  // count as not approved too.
  return (first.approved ? released : written)(id, formData, origin);
});
