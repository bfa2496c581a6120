/*
 * Sums up the limits of the story into one line for each application. The limits are grouped by
 * their application; the first of a group gives the customer and the date, and the whole group
 * gives the amount.
 */
import { groupBy } from 'lodash-es';
import { sumOf } from '@/core/money';
import { companyOf, nameOf } from '../../story/customers';
import { limits } from '../../story/deals';
import { day, written } from '../../story/records';

/** What each application was for. */
const PURPOSES: Record<string, string> = {
  apply1: '集团两家医院购置 CT、磁共振和超声设备，直租',
  apply2: '20 辆公交车售后回租',
  apply3: '医疗器械销售的应收账款保理',
  apply4: '经销商应收账款保理，无追索权',
  apply5: '冷链运输应收账款保理，无追索权',
  apply7: '江宁院区新楼医疗设备，直租',
};

/** The applications as they stand beside the contracts: one line each. */
export const examples = Object.entries(groupBy(limits, 'apply')).map(([apply, own], at) => {
  // A group from groupBy has at least one limit, so the defaults serve the types alone.
  const [{ customer = '', applied = 0 } = {}] = own;
  // The number counts groups and isn't read from the id: the first group gets SQ0001. An
  // application that PURPOSES lacks has no remark.
  const formData = {
    applyCode: `SQ${String(at + 1).padStart(4, '0')}`,
    applyId: apply,
    custName: nameOf(customer),
    applyAmount: sumOf(own, 'total'),
    applyDate: day(-applied),
    remark: PURPOSES[apply],
  };
  // 'apply1' becomes 'application1', which keeps this line apart from the application itself,
  // stored as 'apply1'.
  return written(apply.replace('apply', 'application'), formData, {
    by: companyOf(customer).manager,
    on: -applied,
    schemaUniqueCode: 'creditApplication',
  });
});
