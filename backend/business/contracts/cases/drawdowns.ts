/*
 * Describes two runs of the drawdown process, one sent back to the partner and one just submitted.
 * Both contexts are worked out from the id of a drawdown as soon as the module loads, by going
 * from the drawdown to its limit and on to the customer.
 */
import { companyOf, nameOf } from '@backend/story/customers';
import { codeOfLimit, drawdowns, find, limits } from '@backend/story/deals';
import type { Case } from '@backend/story/playing';
import { userId } from '@backend/story/records';
import { USES_LABEL } from '@/business/discounts/records';

/**
 * For 'contract3b' the riskConditionId becomes 'conditions3b', so ids must contain 'contract'.
 * Without a discount, the key discountLabelState is absent altogether.
 */
function contextOf(id: string) {
  const { limit, business, discount } = find(drawdowns, id);
  const { customer } = find(limits, limit);
  const own = { custId: customer, custName: nameOf(customer), businessType: business };
  return {
    ...own,
    custUniqueId: customer,
    ...(discount && { discountLabelState: USES_LABEL }),
    factorUniqueId: id,
    LimitUniqueId: limit,
    sales: userId(companyOf(customer).manager),
    OP: [userId('chenjing'), userId('gaofei')],
    limitCode: codeOfLimit(limit),
    riskConditionId: id.replace('contract', 'conditions'),
  };
}

export const cases: Case[] = [
  {
    id: 'process3',
    process: 'drawdown',
    by: 'partner',
    daysAgo: 3,
    context: contextOf('contract3b'),
    steps: [
      ['partner', 'submit', 3],
      ['chenjing', 'backSpecial', 2, '第二张发票缺少发票号码，请补充。', 'partner'],
    ],
  },
  {
    id: 'process4',
    process: 'drawdown',
    by: 'huangbo',
    daysAgo: 1,
    context: contextOf('contract4b'),
    steps: [['huangbo', 'submit', 1]],
  },
];
